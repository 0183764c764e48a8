import { expect, test } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { AppEventRegistry, appEventsProvider } from './appEvents';

const baseEvents = [
  'bbuttonclick',
  'preferencechange',
  'switchviewchange',
  'extraParamsHandler',
  'widgetexpand',
  'widgetcollapsed',
  'ctappbeforeinitialize',
  'ctappondestroy',
  'vqappbeforeinitialize',
  'vqappondestroy',
];

test("a view type's own events stand before those of all widgets", () => {
  const { getEventMappingForViews } = appEventsProvider;
  expect(getEventMappingForViews('CHART')).toEqual(['drilldown', ...baseEvents]);
  expect(getEventMappingForViews('EMPTY')).toEqual(baseEvents);
  expect(getEventMappingForViews('LIST')?.slice(8)).toEqual(['rowclick', ...baseEvents]);
  expect(getEventMappingForViews('constructor')).toBeUndefined();
});

test('a widget has the handlers of its own events, those registered later too', () => {
  const registry = new AppEventRegistry({ viewType: 'CHART', widgetId: 'W1' });
  const [drill, expand] = [() => 'drill', () => 'expand'];
  VWEH.registerHandler('W1', 'drilldown', drill);
  VWEH.registerHandler('W1', 'rowclick', () => 'not an event of charts');
  VWEH.registerHandler('W2', 'widgetexpand', () => 'of another widget');
  expect(registry.getEventHandlerMap()).toEqual({ drilldown: drill });
  VWEH.registerHandler('W1', 'widgetexpand', expand);
  expect(registry.eventHandlerMap).toEqual({ drilldown: drill, widgetexpand: expand });
});
