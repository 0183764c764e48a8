/*
 * Checks how the events of an embedded widget reach the form, for both tables of routes. Each case
 * builds a bare host, lets it take the widget's events and raises one. It then compares what the
 * widget's own handler and the form received, and what went back to the widget.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Observable } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { carouselRoutes, operationsOf, panelRoutes, takeEvents } from './passedEvents';

const routes = { panel: panelRoutes, carousel: carouselRoutes };

/** Raises an event of the widget W, whose own handler and form both answer with a field. */
function raise(kind: keyof typeof routes, event: string, ...given: unknown[]) {
  const app = new Observable() as WidgetApp;
  app.setEnableEvents = () => {};
  app.attachHandlerFor = (name, scope, _key, handler) => handler && app.on(name, handler, scope);
  const raiseFormEvent = vi.fn(() => ({ BUYER: '7' }));
  const ownHandler = vi.fn(() => ({ UNUSED: 'Y' }));
  VWEH.registerHandler('W', event, ownHandler);
  // The registry outlives a test, so a handler left for W would also run in later cases.
  onTestFinished(() => void VWEH.registerHandler('W', event, null));
  // The operations must be on the host before takeEvents, which looks them up there by name.
  const host = { widgetId: 'W', app, raiseFormEvent, ...operationsOf(routes[kind]) };
  takeEvents(host, app, routes[kind]);
  return { app, raiseFormEvent, ownHandler, results: app.raiseEvent(event, ...given) };
}

test.each([
  ['panel', 'cellclick', 'wuxwidgetcellclick', 'abc'],
  ['panel', 'celldblclick', 'wuxwidgetcellDblclick', 'abc'],
  ['carousel', 'rowdblclick', 'wuxwidgetrowDblclick', 'abc'],
  ['panel', 'cellDataChangeHandler', 'wuxwidgetcelldatachange', 'abcd'],
  ['carousel', 'cellDataChangeHandler', 'wuxwidgetcelldatachange', 'c'],
] as const)('a %s passes %s on as %s with the arguments %s', (kind, event, formEvent, taken) => {
  // The string spreads into five arguments, 'a' to 'e'. A route that takes [0, 1, 2] passes on
  // 'a', 'b' and 'c', and one that takes [2] only 'c'.
  const { app, raiseFormEvent, ownHandler } = raise(kind, event, ...'abcde');
  expect(raiseFormEvent.mock.calls).toEqual([[formEvent, ...taken]]);
  expect(ownHandler.mock.calls).toEqual([[...'abcde']]);
  expect(ownHandler.mock.contexts[0]).toBe(app);
  expect(ownHandler).toHaveBeenCalledBefore(raiseFormEvent);
});

// The last column counts the calls of the widget's own handler. It is 0 where the route is for the
// form only.
test.each([
  ['panel', 'extraParamsHandler', 'wuxextraparamshdlr', 1],
  ['panel', 'beforeload', 'beforetemplateload', 1],
  ['carousel', 'extraParamsHandler', 'wuxbeforeload', 1],
  ['carousel', 'beforeDataLoad', 'wuxbeforeload', 0],
] as const)('a %s lets the form add to the parameters of %s', (kind, event, formEvent, calls) => {
  const params = { start: 0 };
  const { raiseFormEvent, ownHandler, results } = raise(kind, event, params);
  expect(raiseFormEvent.mock.calls).toEqual([[formEvent, params]]);
  // Only the form's answer is merged, so UNUSED from the widget's own handler must not appear.
  expect(params).toEqual({ start: 0, BUYER: '7' });
  // The widget gets back the same object, changed in place, not a copy.
  expect(results[0]).toBe(params);
  expect(ownHandler).toHaveBeenCalledTimes(calls);
});
