/*
 * Registers renderers under an id and drives them through the managers that `widgets` returns.
 * Each renderer is put into a `Wrapper`, the class registered before each test, and a manager
 * forwards its calls to the wrapper that is current at that moment. The registry is shared, so it
 * is emptied before each test, and the ids can be used again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { eventManagerRegistry } from './eventManagerRegistry';
import { type RendererObject, widgets } from './widgets';

/**
 * The tests tell by `rows` which renderer has answered.
 */
type Renderer = RendererObject & { rows?: string[] };

class BasicWrapper {
  constructor(readonly widgetObject: Renderer) {}

  getSelectedRows() {
    return this.widgetObject.rows;
  }
}

/** This binding's wrapper has one more operation than the basic one. */
class Wrapper extends BasicWrapper {
  /**
   * Fields are set after the base constructor has run, so `widgetObject` is available here. The
   * tests' renderers have no id of their own: "W1 DESC" below shows that registration supplies it
   * first.
   */
  readonly widgetId = this.widgetObject.widgetId;

  sort(order: string) {
    return `${this.widgetId} ${order}`;
  }

  /**
   * Returns its arguments so that a test can see what reached the wrapper.
   */
  updateStoreData(...given: unknown[]) {
    return given;
  }
}

const info = vi.spyOn(LOGGER, 'info').mockReturnValue();

beforeEach(() => {
  info.mockClear();
  widgets.resetWidgetObject();
  VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, Wrapper);
});

const register = (id: string, renderer: Renderer) => widgets.setWidgetObject(id, renderer);

test('a manager offers what the wrapper does, and what every manager has', () => {
  register('W1', { rows: ['a'] });
  const manager = widgets.getWidget('W1');
  // This method is inherited from the basic class, so it is found only by walking up the
  // prototypes.
  expect(manager?.getSelectedRows()).toEqual(['a']);
  expect((manager as unknown as Wrapper).sort('DESC')).toBe('W1 DESC');
  // The wrapper has no `refresh`. The manager offers it all the same, and the call does nothing
  // instead of throwing.
  expect(manager?.refresh()).toBeUndefined();
  expect(manager).toMatchObject({ widgetId: 'W1', initialized: true, errorMessage: '' });
});

test('a kept manager follows its widget and ends with it', () => {
  register('W1', { rows: ['a'] });
  const kept = widgets.getWidget('W1');
  // The id gets a new wrapper, and the manager obtained earlier must use it.
  register('W1', { rows: ['b'] });
  expect(kept?.getSelectedRows()).toEqual(['b']);
  widgets.extendWidgetObject('W1', { rows: ['c'] });
  expect(kept?.getSelectedRows()).toEqual(['c']);
  widgets.resetWidgetObject();
  expect(kept?.getSelectedRows()).toBeUndefined();
  // Even the flag creates no manager for an id that is no longer registered.
  expect([widgets.hasWidgetObject('W1'), widgets.getWidget('W1', true)]).toEqual([
    false,
    undefined,
  ]);
});

test('a mistake in what a script passes is logged, and the script goes on', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValueOnce();
  const refused = new TypeError('Not a list');
  const refuse = () => {
    throw refused;
  };
  // The getter throws only when `rows` is read, so the error arises inside the forwarded call and
  // not during registration.
  register('W1', Object.defineProperty({}, 'rows', { get: refuse }));
  expect(widgets.getWidget('W1')?.getSelectedRows()).toBeUndefined();
  expect(error.mock.calls).toEqual([[refused]]);
});

test('only the flag itself forces a manager of the own', () => {
  register('W1', {});
  const stored = widgets.getWidget('W1');
  // The text "true" is truthy but is not the flag, so the stored manager is returned.
  expect(widgets.getWidget('W1', 'true' as never)).toBe(stored);
  expect(widgets.getWidget('W1', true)).not.toBe(stored);
  // A forced manager does not replace the stored one.
  expect(widgets.getWidget('W1')).toBe(stored);
});

test('callbacks of a store change reach the wrapper in capitals', () => {
  register('W1', {});
  const [success, failure] = [() => {}, () => {}];
  const manager = widgets.getWidget('W1');
  const options = { operation: 'ADD', callbackObject: { success, Failure: failure } };
  // Names in any case become capitals, so "Failure" arrives as "FAILURE", while the functions
  // themselves stay the same.
  expect(manager?.updateStoreData([{ id: 1 }], options)).toEqual([
    [{ id: 1 }],
    { operation: 'ADD', callbackObject: { SUCCESS: success, FAILURE: failure } },
  ]);
  expect(manager?.updateStoreData([], { operation: 'ADD' })).toEqual([[], { operation: 'ADD' }]);
});

test('without a wrapper class the widget is known, but cannot be driven', () => {
  const warn = vi.spyOn(LOGGER, 'warn').mockReturnValue();
  // Only the next lookup finds no class, so this must come before the registration.
  vi.spyOn(VLCR, 'getCmp').mockReturnValueOnce(undefined);
  register('W1', { rows: ['a'] });
  const manager = widgets.getWidget('W1');
  expect(warn.mock.calls).toEqual([['API Not Available For: "W1"']]);
  expect([widgets.hasWidgetObject('W1'), manager?.getSelectedRows()]).toEqual([true, undefined]);
  expect(manager).toMatchObject({
    initialized: false,
    errorMessage: 'Widget ID not present in the registry',
  });
});

test('only a registered widget can be extended, and with something', () => {
  register('W1', { rows: ['a'] });
  widgets.extendWidgetObject('W1', {});
  // Plain objects inherit a member of this name, so a lookup that included inherited members would
  // take it for a registered widget.
  widgets.extendWidgetObject('constructor', { rows: ['b'] });
  const message = 'Unable To Extend  The Widget. Widget ID Not Registered Yet';
  expect(info.mock.calls).toEqual([[message], [message]]);
  expect(widgets.hasWidgetObject('constructor')).toBe(false);
});

test('all widgets are listed by title, else by id', () => {
  // The result is a list with a single object, even when there are no widgets.
  expect(widgets.listWidgets()).toEqual([{}]);
  register('W1', { WGT_TITLE: 'Orders' });
  register('W2', {});
  expect(widgets.listWidgets()).toEqual([{ W1: 'Orders', W2: 'W2' }]);
});

test('a widget without id and element is refused', () => {
  const log = vi.spyOn(LOGGER, 'log').mockReturnValue();
  eventManagerRegistry.initialize({ widgetId: '', widgetDOM: undefined as never });
  // Both problems are reported in one call, so the first does not hide the second.
  expect(log.mock.calls).toEqual([
    ['The Following Error Occured', ['Error Wiget id Null', 'Error Wiget DOM Object']],
  ]);
});
