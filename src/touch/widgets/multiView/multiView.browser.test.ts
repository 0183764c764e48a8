/*
 * Checks the MultiView of a widget in a browser: how it finds and runs event handlers, which
 * fields go with its requests, and how another widget takes its place. `start` opens a layout with
 * W1 and returns the MultiView that the widget's frame holds. Handlers registered before `start`
 * are there when the object is constructed; later ones are looked up when the event is raised.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import type { Portlet } from '../portlet/portlet';
import {
  answer,
  emptyWidget,
  entry,
  find,
  layout,
  leave,
  open,
  prepare,
  textsOf,
} from '../widgetFixture';
import type { MultiView } from './multiView';

beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  prepare();
  for (const id of ['W1', 'W2']) {
    emptyWidget(id);
    // Overwrites handlers that an earlier test may have left. raiseEvent skips null, as it isn't a
    // function.
    VWEH.registerHandler(id, VWEC.EXTRA_PARAMS_HDLR, null);
    VWEH.registerHandler(id, VWEC.VQAPPBEFOREINITIALIZE, null);
  }
});

function start(): MultiView {
  open(layout('L1', 'STACK', [entry('W1')]));
  answer();
  return (find('#W1').parentCt as Portlet).mvConf as MultiView;
}

/**
 * Reads viewObj anew on each call, since a refresh may have put another view in its place.
 */
const fieldsSent = (multiView: MultiView) =>
  (multiView.viewObj as { extraParams?: object }).extraParams;

it('only the first handler of an event hears it, and its answer counts', () => {
  VWEH.registerHandler('W1', VWEC.EXTRA_PARAMS_HDLR, () => ({ STATE: 'open' }));
  // Needs a `this` of its own, which the constructor of MultiView sets to the new object; an arrow
  // function would ignore that.
  VWEH.registerHandler('W1', VWEC.VQAPPBEFOREINITIALIZE, function (this: MultiView) {
    this.paginationType = 'byNumber';
  });
  const multiView = start();
  const second = vi.fn();
  // Joins the list behind the handler registered at construction, and raiseEvent takes only the
  // first record.
  multiView.on(VWEC.EXTRA_PARAMS_HDLR, second);
  expect(multiView.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, [{}])).toEqual({ STATE: 'open' });
  expect(second).not.toHaveBeenCalled();
  expect(multiView.paginationType).toBe('byNumber');
  expect(multiView.raiseEvent(VWEC.EXPAND)).toBeUndefined();
});

it.each([
  [VWEC.CTAPPBEFOREINITIALIZE, VWEC.CTAPPONDESTROY],
  [VWEC.VQAPPBEFOREINITIALIZE, VWEC.VQAPPONDESTROY],
])('business code hears of the start as %s, and of the end as %s', (start, end) => {
  const heard: string[] = [];
  for (const event of [start, end]) VWEH.registerHandler('W1', event, () => heard.push(event));
  open(layout('L1', 'STACK', [entry('W1')]));
  answer();
  leave();
  // beforeEach resets just one of these four events, so the test takes its own handlers away.
  for (const event of [start, end]) VWEH.unregisterHandler('W1', event);
  expect(heard).toEqual([start, end]);
});

it('business code may register after the widget has started, and may fail', () => {
  const multiView = start();
  // Was not there at construction, so raiseEvent gets it from mvEvents, which asks the registry
  // again. The error is logged and the caller gets undefined.
  VWEH.registerHandler('W1', VWEC.EXTRA_PARAMS_HDLR, () => {
    throw new Error('failed');
  });
  expect(multiView.raiseEvent(VWEC.EXTRA_PARAMS_HDLR)).toBeUndefined();
  expect(LOGGER.error).toHaveBeenCalledWith(new Error('failed'));
});

// The first row takes both dates from FILTER_COMBO, split at the bar. In the second FILTER_RADIO2
// is set too, so the separate date fields count, and the empty end date is sent as an empty
// string.
it.each([
  [{ FILTER_RADIO1: 'Y', FILTER_COMBO: '01/02/2026|28/02/2026' }, '01/02/2026', '28/02/2026'],
  [
    { FILTER_RADIO1: 'Y', FILTER_RADIO2: 'Y', FILTER_FROMDATE: '03/02/2026', FILTER_TODATE: '' },
    '03/02/2026',
    '',
  ],
])('the date filter %j goes with the requests until it is cleared', (chosen, from, to) => {
  const multiView = start();
  const refresh = vi.spyOn(multiView, 'refreshWidgetData');
  // No range is set yet, so clearDateFilter returns before it gets to the refresh, despite the
  // true.
  multiView.clearDateFilter(true);
  expect(refresh).not.toHaveBeenCalled();
  multiView.applyDateFilter({ ...chosen, COLUMN_ID: 'DUE' }, true);
  expect(multiView.getDefaultDateParams()).toMatchObject({
    FILTER_DATE_FIELD: 'DUE',
    FILTER_DATE_VALUE_DATE: from,
    FILTER_DATE_VALUE_DATE2: to,
  });
  // BRANCH plays the part of a field added by business code. Clearing deletes only the names that
  // chosenRangeFields yields, so it stays.
  multiView.applyDefaultDateParams({ ...multiView.getDefaultDateParams(), BRANCH: 'PUNE' });
  multiView.clearDateFilter(true);
  expect(multiView.getDefaultDateParams()).toEqual({ BRANCH: 'PUNE' });
  // One refresh is from applyDateFilter and one from the second clearDateFilter;
  // applyDefaultDateParams sets fields without a refresh.
  expect(refresh).toHaveBeenCalledTimes(2);
});

it('a form around the widget adds to the request of a refresh', () => {
  const multiView = start();
  const handlerEvent = vi.fn((): object | undefined => ({ ORDER: '7' }));
  // fieldsOfForm asks the form only if the view's scope has both an itemId and an `fm`.
  const scope = { wpConfig: { itemId: 'LIST' }, fm: { handlerEvent } };
  Object.assign(multiView.viewObj ?? {}, { scope });
  multiView.refreshWidgetData();
  expect(fieldsSent(multiView)).toEqual({ ORDER: '7', REFRESH_DATA: 'Y' });
  // Fields from the caller replace those of the form, which isn't asked at all, so handlerEvent
  // still counts one call.
  multiView.refreshWidgetData({ ORDER: '8' });
  expect(fieldsSent(multiView)).toEqual({ ORDER: '8', REFRESH_DATA: 'Y' });
  expect(handlerEvent).toHaveBeenCalledOnce();
  // A handler that has failed returns nothing.
  handlerEvent.mockReturnValue(undefined);
  Object.assign(multiView.viewObj ?? {}, { scope });
  multiView.refreshWidgetData();
  // refreshWidget puts an empty object in place of undefined, so REFRESH_DATA goes out alone.
  expect(fieldsSent(multiView)).toEqual({ REFRESH_DATA: 'Y' });
});

it('another widget takes the place of one, or stands in an element or a window', async () => {
  start();
  const widgetMd = { WIDGET_HEADER_IND: 'Y', WGT_DISPLAY_NM: 'Second' } as const;
  // widgetIdSwitchFrom names the widget to replace, so W2 ends up inside layout L1. The next call
  // names an element in containerPanel instead, and the last opens a window.
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId: 'W2', widgetIdSwitchFrom: 'W1', widgetMd });
  answer('W2');
  expect(textsOf('#L1_LAYOUT_CONTAINER p')).toEqual(['W2']);
  const host = document.createElement('div');
  find('#app').append(host);
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId: 'W1', containerPanel: host, widgetMd });
  answer('W1');
  expect(host.textContent).toContain('W1');
  showDynamicWidget({ renderTo: 'WINDOW', widgetId: 'W1', widgetMd });
  answer('W1');
  expect(textsOf('#widget_container_panel p')).toEqual(['W1']);
  find('#widget_container_panel > button').click();
  expect(find('#widget_container_panel')).toBeNull();
  // The hash may change only some time after the click, so it is polled.
  await expect.poll(() => location.hash).toBe('');
});
