/*
 * Drives a widget's panel in a real browser page, from the request for its metadata to its end on
 * the page. The mock of `QMM.initAjaxReq` collects requests in `requests`, and a test decides when
 * and how each one ends, mostly through `answer()`. The header is built with a delay after that,
 * so tests wait with `shown()` or poll before they look at the page. The hooks give each test a
 * new frame and take the views out of the model again, because a widget known there would ask for
 * nothing.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWSH } from '#core/registries/widgetServices';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import { fillRecordApps } from '../../menus/records/fillRecordApps';
import { byId } from '../../toolkit/base/componentTable';
import { Panel } from '../../toolkit/panel/panel';
import '../building/widgetBuilding';
import { widgetFactory } from '../building/widgetFactory';
import '../containers/portalSizing';
import { shownViews, showPlainViews, systemView, viewMd } from '../header/headerFixture';
import { headerIdOf } from '../header/headerId';
import { MultiViewHeader } from '../header/multiViewHeader';
import type { ViewsRequest } from './loadViews';
import { QMM } from './multiViewModel';
import { WidgetManager } from './widgetManager';

let frame: Panel;
let requests: ViewsRequest[];
const ready = vi.fn();

showPlainViews();

// Vitest runs the function returned here after the last test, which takes the listener off the
// shared factory again. The mock also serves as the scope, so both calls name the same pair.
beforeAll(() => {
  widgetFactory.on('workspaceready', ready, ready);
  return () => widgetFactory.purgeListeners('workspaceready', ready);
});

/** Answers a request for the metadata of a widget, as the server or the cache would. */
function answer(md: Partial<ViewMetadata> = {}, request = requests.at(-1)): void {
  // The default is the newest request at the time of the call. With two widgets open, a test
  // either answers right after each opening or passes the request itself.
  const widgetId = String(request?.params.WIDGET_ID);
  // The model has to be filled before the handler runs: the panel reads its view and the list of
  // views from `QMM` and ignores what the handler is given.
  QMM.setViews(widgetId, { VIEW_MD: viewMd('SYSTEM', md), VIEWS_LIST: [systemView] });
  request?.successhandler?.(true, {}, {});
}

/**
 * The panel sends its request while it is being constructed, so `requests` already has the new
 * entry when this returns, unless the model knows the widget.
 */
function openWidget(WIDGET_ID = 'SALES'): WidgetManager {
  const widget = widgetFactory.getWidget({ WIDGET_ID });
  if (!(widget instanceof WidgetManager)) throw new Error('There is no such widget.');
  widget.setParentHeight(300);
  frame.add(widget.mv);
  frame.doLayout();
  return widget;
}

/**
 * Building goes through the script loader and a timer, so a view is never there directly after
 * `answer()`.
 */
const shown = (count = 1) => vi.waitFor(() => expect(shownViews()).toHaveLength(count));

/** Opens a widget with a view, and returns its panel. */
async function show(md?: Partial<ViewMetadata>) {
  const { mv } = openWidget();
  answer(md);
  await shown();
  return mv;
}

beforeEach(() => {
  requests = [];
  ready.mockClear();
  // Nothing is sent and no handler runs by itself, so a widget stays in its loading state until
  // the test ends the request.
  vi.spyOn(QMM, 'initAjaxReq').mockImplementation((request) => {
    requests.push(request);
  });
  VRB.addBundle('texts', { LBL_ALL: 'All sales' });
  VRB.addBundle(VRB.getFWBundleKey(), { NOT_ENTITLED_WIDGET: 'Not yours' });
  workspaceMetadata.setControllerUrl('/controller');
  frame = new Panel({ title: 'Loading..', renderTo: document.body });
});

afterEach(() => {
  frame.destroy();
  widgetFactory.forgetWidgets();
  // The model outlives a test. Pointing both ids at a view that is then deleted leaves them
  // without a definition, so `init()` asks again in the next test.
  for (const id of ['SALES', 'BIDS']) QMM.setViews(id, { VIEW_MD: viewMd('GONE') });
  QMM.deleteViewMeta('GONE');
  vi.restoreAllMocks();
});

test('a widget asks for its metadata once, and shows its view in a frame that knows its tools', async () => {
  widgetFactory.renderedWidgets.push('SALES');
  const showToolIcon = vi.fn();
  Object.assign(frame, { showToolIcon });
  // Records which views are on the page at the moment of the event, which a check after the test's
  // waiting could no longer tell.
  const opening = vi.fn(() => shownViews());
  VWEH.registerHandler('SALES', 'ctappbeforeinitialize', opening);
  const { mv } = openWidget();
  expect(requests.map(({ params }) => params)).toEqual([{ WIDGET_ID: 'SALES' }]);
  answer();
  // `updateOwner()` calls this after the header has been added, so the view and the title can be
  // checked without further waiting.
  await vi.waitFor(() => expect(showToolIcon).toHaveBeenCalledOnce());
  expect([shownViews(), frame.title]).toEqual([['SYSTEM'], 'All sales']);
  expect(opening.mock.results[0]?.value).toEqual([]);
  expect(ready).toHaveBeenCalledOnce();
  expect(mv.getCurrentViewObj()?.itemId).toBe('SYSTEM');

  // The model still has the metadata, so the second panel starts from there after its delay of 100
  // ms and the count of requests stays at 1.
  mv.destroy();
  openWidget();
  await shown();
  expect(requests).toHaveLength(1);
  VWEH.unregisterHandler('SALES', 'ctappbeforeinitialize');
});

test.each([
  [
    'that fails',
    () => requests[0]?.failurehandler?.(true, {}, {}),
    'This could not be loaded.Try again',
  ],
  [
    'to which the user has no right',
    () => {
      // `answer()` would list the view as it stands in the fixture, so this case fills the model
      // by hand. The load itself succeeds here, and the text comes in place of the view.
      const VIEWS_LIST = [{ ...systemView, IS_ENTITLED: 'N' as const }];
      QMM.setViews('SALES', { VIEW_MD: viewMd('SYSTEM'), VIEWS_LIST });
      requests[0]?.successhandler?.(true, {}, {});
    },
    'Not yours',
  ],
])('a widget %s says so, and the workspace does not wait for it', async (_, end, text) => {
  // The factory has to count the widget as one to wait for. Both endings must then report it as
  // loaded, or `workspaceready` would not come.
  widgetFactory.renderedWidgets.push('SALES');
  const { mv } = openWidget();
  end();
  await vi.waitFor(() => expect(ready).toHaveBeenCalledOnce());
  await expect.poll(() => mv.element.textContent).toBe(text);
});

test('nothing is built in a widget that has gone', async () => {
  const { mv } = openWidget();
  const other = openWidget('BIDS').mv;
  const error = vi.spyOn(LOGGER, 'error');
  // The two widgets go at different moments: BIDS has its answer but not yet its view, while SALES
  // gets its answer after its end. Both the handlers and the delayed steps have to notice that.
  answer({}, requests[1]);
  mv.destroy();
  other.destroy();
  answer({}, requests[0]);
  // Longer than the start delay of 100 ms, so that a step left over from either panel would have
  // run by now and shown up as a view or a logged error.
  await new Promise((resolve) => setTimeout(resolve, 150));
  expect([mv.mvh, shownViews(), error.mock.calls]).toEqual([undefined, [], []]);
  expect(byId(headerIdOf('BIDS'))).toBeUndefined();
});

test('business code hears of a widget, also after it was drawn anew', async () => {
  const click = vi.fn(() => false);
  const end = vi.fn();
  VWEH.registerHandler('SALES', 'cellclick', click);
  VWEH.registerHandler('SALES', 'ctappondestroy', end);
  VWEH.registerHandler('SALES', 'extraParamsHandler', (fields) => ({ ...fields, more: 1 }));
  VWSH.registerHandler('SALES', 'sort', {});
  const mv = await show();
  expect(mv.extraParamsHandler?.({ page: 1 })).toEqual({ page: 1, more: 1 });
  expect(mv.getServices()).toEqual(['sort']);
  mv.reRenderWidget('SALES');
  // The old header goes at once, before the new answer, so the widget is empty in between.
  expect([shownViews(), requests.length]).toEqual([[], 2]);
  answer();
  // A second answer to the same request must replace the header of the first one, not add another,
  // so `shown()` still expects one view.
  answer();
  await shown();
  expect(mv.fireEvent('cellclick', 'NO', 'N-1')).toBe(false);
  expect(click).toHaveBeenCalledWith('NO', 'N-1');
  // `onRemove()` raises the event too when a header is taken out for a redraw. Calls up to here
  // are dropped, so that the end of the widget counts as exactly one.
  end.mockClear();
  mv.destroy();
  expect(end.mock.calls).toEqual([[]]);
  for (const name of ['cellclick', 'ctappondestroy', 'extraParamsHandler']) {
    VWEH.unregisterHandler('SALES', name);
  }
});

test('the menu of a record opens without business code, but not that of a group', () => {
  const getContextMenu = vi.fn();
  vi.stubGlobal('WUXCONTEXTMENU', { getContextMenu });
  const { mv } = openWidget();
  const [record, node, event] = [{ id: 'N-1' }, { parentNode: {} }, new MouseEvent('contextmenu')];
  mv.fireEvent('contextclick', 'NO', 'N-1', record, event);
  mv.fireEvent('contextclick', 'CITY', 'Pune', record, event, true);
  mv.fireEvent('nodecontextclick', 'N-1', node, true, event);
  mv.fireEvent('nodecontextclick', 'root', {}, true, event);
  // An org chart passes its nodes as plain data.
  mv.fireEvent('nodecontextclick', { NAME: 'North' });
  // Two of the five events open a menu. The group, the node without a parent and the plain data of
  // the chart don't.
  const opened = [
    [mv, record, event],
    [mv, node, event],
  ];
  expect(getContextMenu.mock.calls).toEqual(opened);
  // Registered after the widget was opened, and still enough to keep the general menu away, so the
  // list of calls stays as it was.
  VWEH.registerHandler('SALES', 'contextclick', () => {});
  mv.fireEvent('contextclick', 'NO', 'N-1', record, event);
  VWEH.unregisterHandler('SALES', 'contextclick');
  expect(getContextMenu.mock.calls).toEqual(opened);
  // `restoreAllMocks()` doesn't undo stubbed globals.
  vi.unstubAllGlobals();
});

test.each([
  ['INSTANCE', 1],
  ['GLOBAL', 0],
])('the server hears of the end of a widget whose data it keeps for %s', async (scope, count) => {
  const clear = vi.spyOn(vq.jsutil, 'executeClearEhCacheHandler').mockReturnValue();
  const data = { FLD_IS_DATA_CACHED: 'Y', FLD_DATA_CACHE_SCOPE: scope, PRODUCT_CODE: 'P' } as const;
  // The view must be on show before the end, since `onRemove()` takes the cache settings from the
  // view that the header has selected.
  const mv = await show(data);
  mv.destroy();
  expect(clear).toHaveBeenCalledTimes(count);
  if (count) {
    expect(clear.mock.calls[0]?.[0]).toMatchObject({
      INPUT_ACTION: 'CLEAR_EHCACHE_DATA_ACTION',
      PRODUCT_NAME: 'P',
      WIDGET_ID: 'SALES',
      VIEW_ID: 'SYSTEM',
    });
  }
});

test('while a widget stands twice, the newer panel answers for it, and then the older one again', () => {
  const register = vi.spyOn(widgets, 'setWidgetObject');
  const first = openWidget().mv;
  const second = openWidget().mv;
  const third = openWidget().mv;
  // The middle panel goes first, so the end of the third must lead back to the first and not to
  // one that is gone.
  second.destroy();
  expect(register.mock.lastCall?.[1]).toBe(third);
  third.destroy();
  expect(register.mock.lastCall?.[1]).toBe(first);
});

// Five rows are the least that is counted, so 0, blank and 5 give the same 142. Twelve rows add 7
// × 21 = 147, which makes 289, and the currency in the title adds 26 − 15 = 11, which makes 300.
// The context column changes nothing.
test.each<[object, number | string | undefined, number]>([
  [{ FLD_EQCCY_EXIST_IND: 'Y' }, 12, 300],
  [{ FLD_EQCCY_EXIST_IND: 'N' }, 12, 289],
  [{}, 5, 142],
  [{}, 0, 142],
  [{}, '', 142],
  [{ FLD_GROUP_HEADER_REQD: 'Y' }, undefined, 164],
  [{ FLD_GLOBAL_DATE_FILTER_IND: 'Y', FLD_DETAIL_MSG_IND: 'Y' }, 5, 197],
  [{ FLD_CONTEXT_COLUMN: 'Y' }, 5, 142],
])('a widget with %o and %s rows needs %i pixels', async (md, rows, height) => {
  const mv = await show(md);
  expect(mv.computeHeight(rows)).toBe(height);
});

test('the height for some rows includes the form above the list', async () => {
  const mv = await show({});
  const owner = { topBar: { getHeight: () => 80 } };
  vi.spyOn(mv.mvh as MultiViewHeader, 'getGridCmp').mockReturnValue({ owner } as never);
  // The 142 pixels for five rows, and 80 for the bar of the panel around the list.
  expect(mv.computeHeight(5)).toBe(222);
});

test('the default range of a date filter counts before the view asks for its data', async () => {
  const steps: unknown[] = [];
  // Spied on the prototype, because the header is created and asked within the build, before a
  // test could reach the instance.
  vi.spyOn(MultiViewHeader.prototype, 'applyDateFilter').mockImplementation((...given) => {
    steps.push([...given, shownViews()]);
  });
  const all = { FROM_DATE: '-1', TO_DATE: '-1', COLUMN_ID: 'DUE' };
  const february = { FROM_DATE: '01/02/2026', TO_DATE: '28/02/2026', COLUMN_ID: 'DUE' };
  for (const range of [all, february]) {
    // Without this the second pass would find the view in the model and start without a request to
    // answer.
    QMM.deleteViewMeta('SYSTEM');
    const mv = await show({
      FLD_GLOBAL_DATE_FILTER_IND: 'Y',
      FLD_POSSIBLE_DATE_FILTERS: [{ ...range, IS_DEFAULT_FILTER: 'Y' }],
    });
    mv.destroy();
  }
  const FILTER_COMBO = '01/02/2026|28/02/2026|0';
  // The range for all days starts with -1 and is not applied, so one step remains. Its empty list
  // shows that the filter was set before the view was added.
  expect(steps).toEqual([[{ FILTER_RADIO1: 'Y', FILTER_COMBO, COLUMN_ID: 'DUE' }, false, []]]);
});

test('a widget has room for a note below its view for as long as that has messages', async () => {
  const mv = await show({ FLD_DETAIL_MSG_IND: 'Y' });
  const area = mv.getCurrentViewObj()?.element.getBoundingClientRect();
  const note = mv.snt?.element.getBoundingClientRect();
  const end = mv.element.getBoundingClientRect().bottom;
  // The note fills the 25 pixels between the lower edge of the view and that of the widget,
  // without a gap or an overlap.
  expect([note?.top, note?.height, note?.bottom]).toEqual([area?.bottom, 25, end]);
  mv.reRenderWidget();
  answer();
  await shown();
  expect([mv.snt, mv.mvh?.items.length]).toEqual([undefined, 1]);
});

test('the apps of a record replace the view in another widget, whatever that shows', async () => {
  const source = openWidget('BIDS').mv;
  answer();
  await shown();
  const appWidget = openWidget().mv;
  answer();
  await shown(2);
  const appMVRegistry = new AppMVRegistry();
  appMVRegistry.registerWidget('SALES', appWidget as object);
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue({
    getWidgetContainer: () => ({ appMVRegistry }),
    find: () => [frame],
  } as never);
  const getContextAsAppItems = vi.fn(() => [new Panel({ html: 'Pay', hidden: true })]);
  vi.stubGlobal('WUXCONTEXTMENU', { getContextAsAppItems });
  const record = { data: { NO: 'N-1' } };
  appWidget.mask('Loading');
  // The second pass finds the apps of the first in place and has to replace them, so one content
  // panel is expected below, not two.
  for (const count of [1, 2]) {
    fillRecordApps(source, record, 'SALES');
    await vi.waitFor(() => expect(getContextAsAppItems).toHaveBeenCalledTimes(count));
  }
  const panels = appWidget.find('name', 'content-panel');
  expect(panels).toHaveLength(1);
  expect(panels[0]).toMatchObject({ itemId: 'SYSTEM_content-panel', record, gridId: source });
  expect(panels[0]?.element.checkVisibility()).toBe(true);
  expect(appWidget.element.querySelector('.shown-view')?.checkVisibility()).toBe(false);
  expect(appWidget.isMasked()).toBe(false);

  // A transaction hides the apps, and the next record replaces both.
  const form = new Panel({ html: 'Amount' });
  const view = appWidget.getCurrentViewObj();
  // Forms show again what they have hidden.
  form.on('destroy', () => view?.items.at(-1)?.show());
  view?.activateContainer(form, appWidget, { isWUXContainer: true, type: 'W' });
  // Hidden but not destroyed: the apps stay behind the form until the next record comes.
  expect([panels[0]?.isDestroyed, panels[0]?.isVisible()]).toEqual([false, false]);
  fillRecordApps(source, record, 'SALES');
  await vi.waitFor(() => expect(form.isDestroyed).toBe(true));
  // Two items are left, and the first stays hidden although the form shows an item again when it
  // is destroyed.
  expect(view?.items.map((item) => item.isVisible())).toEqual([false, true]);
  vi.unstubAllGlobals();
});
