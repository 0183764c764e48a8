/*
 * Opens multi-widgets in a frame on a real page and checks what the user, the frame and business
 * code get from them. Most tests hand a record straight to the widget through `open`, while two
 * let it load one through an answered controller. Requests for the views of children don't go out:
 * they collect in `requests`, and a test calls `answer` when the views should arrive. The frame,
 * the registry and the list of requests are made anew before each test, but the view and state
 * stores outlive a test and are cleared by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ChildWidget, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { widgets } from '#workspace/widgets/widgets';
import { Panel } from '../toolkit/panel/panel';
import { stateStore } from '../toolkit/state/stateStore';
import { widgetFactory } from '../widgets/building/widgetFactory';
import { shownViews, showPlainViews, viewMd } from '../widgets/header/headerFixture';
import { headerIdOf } from '../widgets/header/headerId';
import type { ViewsRequest } from '../widgets/multiView/loadViews';
import { QMM } from '../widgets/multiView/multiViewModel';
import '../widgets/multiView/widgetManager';
import '../wrapper/widgetWrapper';
import './indexed/indexedWidget';
import { MultiWidget } from './multiWidget';
import type { MultiWidgetSwitch } from './switching/multiWidgetSwitch';
import './switching/multiWidgetSwitch';
import './tabs/multiWidgetCard';
import './tabs/multiWidgetTab';
import type { MultiWidgetTab } from './tabs/multiWidgetTab';

/**
 * One mock serves the whole file as the tool receiver of each new frame, so `beforeEach` has to
 * clear its calls. Tests that read `mock.calls[0]` depend on that.
 */
const showToolIcon = vi.fn();
let frame: Panel;
let appMVRegistry: AppMVRegistry;
let requests: ViewsRequest[];

showPlainViews();

/** Returns a child with a view of the system, named after the widget, and one that the user has saved. */
const child = (WIDGET_ID: string, more?: Partial<ChildWidget>): ChildWidget => ({
  WIDGET_ID,
  WIDGET_BUNDLE_KEY: 'texts',
  WIDGET_DISPLAY_NM: `LBL_${WIDGET_ID}`,
  IS_ENTITLED: 'Y',
  VIEWS_LIST: [
    { VIEW_ID: WIDGET_ID, VIEW_DISPLAY_NM: `LBL_${WIDGET_ID}`, DEFAULT_VIEW_IND: 'Y' },
    {
      VIEW_ID: `${WIDGET_ID}_MINE`,
      VIEW_DISPLAY_NM: 'My &lt;b&gt;own&lt;/b&gt;',
      DEFAULT_VIEW_IND: 'N',
    },
  ],
  ...more,
});

/**
 * The second child is not entitled, so layouts built from this list show just SALES and BIDS.
 */
const children = [child('SALES'), child('AUDIT', { IS_ENTITLED: 'N' }), child('BIDS')];

/**
 * The default name is a key in the bundle `texts`, so the title becomes "All & more". A name that
 * isn't a key there is used as the title itself.
 */
const record = (
  LAYOUT: string,
  CHILD_WIDGETS: WidgetRecord['CHILD_WIDGETS'] = children,
  WGT_DISPLAY_NM = 'BOX',
) => ({
  MULTI_WIDGET_MD: { WIDGET_ID: 'BOX', LAYOUT, WIDGET_BUNDLE_KEY: 'texts', WGT_DISPLAY_NM },
  CHILD_WIDGETS,
});

/** Adds a multi-widget to a frame, as a workspace does. */
function openWidget(): MultiWidget {
  // The flag makes the factory build the class registered as `container`. The check below narrows
  // the type and fails early if another class comes back.
  const widget = widgetFactory.getWidget({ WIDGET_ID: 'BOX', CONTAINER_FLAG: 'Y' });
  if (!(widget instanceof MultiWidget)) throw new Error('There is no such widget.');
  // The height is given before the record arrives, because the layout takes it over when it is
  // built. The heights in the tests start from this 400.
  widget.setParentHeight(400);
  frame.add(widget.mv);
  frame.doLayout();
  return widget;
}

/**
 * `Layout` is just a cast and nothing checks it, so a caller must name the class that belongs to
 * the layout in the record.
 */
function open<Layout extends Panel>(...given: Parameters<typeof record>) {
  // The record comes from the test, not from the device or the server.
  vi.spyOn(metadataCache, 'getMetaData').mockReturnValue();
  // The mocked cache never calls back, so the widget stays without a record until the next line
  // hands it one.
  const widget = openWidget();
  widget.setMetadata(record(...given));
  return { widget, layout: widget.mv.mwc as unknown as Layout };
}

/** Answers a request for the views of a child, as the server or the cache would. */
function answer(request = requests.at(-1)): void {
  // The views are built again from the id alone. Changes that a test made to its own child are
  // therefore not in the answer, which lets a test give a record that knows less than the server.
  const id = String(request?.params.WIDGET_ID);
  const VIEWS_LIST = (child(id).VIEWS_LIST || []).map((view) => ({
    ...view,
    IS_ENTITLED: 'Y' as const,
    OD_USER_NO: view.DEFAULT_VIEW_IND === 'Y' ? '-1' : '7',
  }));
  const own = { SYSTEM_VIEW_ID: id, VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: 'refresh' };
  // The metadata of the saved view is stored too, so that a test can change to it without a second
  // answer.
  QMM.addViewMeta(`${id}_MINE`, { VIEW_MD: viewMd(`${id}_MINE`, { SYSTEM_VIEW_ID: id }) });
  QMM.setViews(id, { VIEW_MD: viewMd(id, own), VIEWS_LIST });
  // The handler runs last, since the views must already be in the model when the widget looks for
  // them.
  request?.successhandler?.(true, {}, {});
}

/**
 * Waits until exactly these views are on the page, in this order. One view too many fails as well
 * as a missing one.
 */
const shows = (...views: string[]) => vi.waitFor(() => expect(shownViews()).toEqual(views));

beforeEach(() => {
  requests = [];
  // The callback reads the variable at each call, so requests land in the array that was made for
  // the current test.
  vi.spyOn(QMM, 'initAjaxReq').mockImplementation((request) => void requests.push(request));
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  VRB.addBundle('texts', {
    BOX: 'All &amp; more',
    EMPTY: '',
    LBL_SALES: 'Sales',
    LBL_BIDS: 'Bids',
  });
  VRB.addBundle(VRB.getFWBundleKey(), {
    NO_CHILD_WIDGETS: 'Nothing here',
    NOT_ENTITLED_WIDGETS: 'Not yours',
  });
  workspaceMetadata.setControllerUrl('/controller');
  appMVRegistry = new AppMVRegistry();
  // The widget finds the registry through the current workspace, so this has to be the same object
  // that the tests look into.
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ appMVRegistry }) });
  // A plain panel has no `showToolIcon` of its own here. The widget calls it on its owner, and the
  // mock records what the frame would be told.
  frame = Object.assign(new Panel({ title: 'Loading..', renderTo: document.body }), {
    showToolIcon,
  });
  showToolIcon.mockClear();
});

afterEach(() => {
  frame.destroy();
  // These stores are no mocks, so restoring the mocks leaves them as they are. A saved view left
  // behind would change which view the next test opens.
  for (const id of ['SALES', 'BIDS']) {
    QMM.setDefaultView(id, '');
    stateStore.clear(headerIdOf(id));
  }
  vi.restoreAllMocks();
});

// The first two cases end in a note with its reason. No layout is registered as THREE-COL, so that
// widget stays empty, yet the frame still gets the title because that is set before the layout is
// looked up.
test.each<[string, WidgetRecord['CHILD_WIDGETS'], string]>([
  ['TAB', '', 'Nothing here'],
  ['STACK', [child('AUDIT', { IS_ENTITLED: 'N' })], 'Not yours'],
  ['THREE-COL', children, ''],
])('a %s widget without a child to show says why', (layout, given, text) => {
  const { widget } = open(layout, given);
  expect([widget.mv.element.textContent, frame.title]).toEqual([text, 'All & more']);
});

// The first name is found in the bundle, and the second isn't, so it is decoded and used itself.
// The third has an empty text there, which counts as found: the title is empty and doesn't fall
// back to "EMPTY".
test.each([
  ['BOX', 'All & more'],
  ['Sales &amp; bids', 'Sales & bids'],
  ['EMPTY', ''],
])('the title %j of a widget reads %j', (name, title) => {
  expect(open('TAB', [], name).widget.titleText).toBe(title);
  expect(frame.title).toBe(title);
});

test('the server is asked once, then for the children that are not on show, and later the device answers', async () => {
  const clock = { HEADER_VALUE: { TXN_PROCESS_DATE_TIME: '1' } };
  const body = JSON.stringify({ ...clock, response: { value: record('TAB') } });
  await commands.answerRequests('/controller', { body });
  const store = vi.spyOn(metadataCache, 'storeMetaData').mockReturnValue();
  const ready = vi.spyOn(widgetFactory, 'setLoadedWidget');
  openWidget();
  await vi.waitFor(() => expect(store).toHaveBeenCalledOnce());
  expect(store.mock.lastCall?.[0]).toBe('MULTI_WIDGET');
  expect(ready).toHaveBeenCalledWith('BOX');
  // The first child loads by itself.
  const asked = () => requests.map(({ params }) => params.WIDGET_ID);
  // SALES is asked for once, as the loader skips a child that has begun to load. AUDIT is in the
  // list because the loader asks for children regardless of entitlement.
  await vi.waitFor(() => expect(asked()).toEqual(['SALES', 'AUDIT', 'BIDS']));
  frame.removeAll();

  // From here the cache answers with the record as a JSON string. The count of `store` must stay
  // at one, which shows that a record from the device isn't stored again.
  vi.spyOn(metadataCache, 'getMetaData').mockImplementation((_type, _id, callback) =>
    callback(JSON.stringify(record('TAB'))),
  );
  const { mv } = openWidget();
  await vi.waitFor(() => expect(mv.mwc).toBeDefined());
  expect(store).toHaveBeenCalledOnce();
});

test('a widget whose record can not be had says so, and the workspace does not wait for it', async () => {
  // The answer is valid JSON but holds no record, so the widget takes the path for a missing one.
  await commands.answerRequests('/controller', { body: '{}' });
  const ready = vi.spyOn(widgetFactory, 'setLoadedWidget');
  const { mv } = openWidget();
  await vi.waitFor(() => expect(ready).toHaveBeenCalledWith('BOX'));
  await expect.poll(() => mv.element.textContent).toContain('This could not be loaded.');
});

test('business code reaches a widget that holds others, and learns which', () => {
  open('TAB');
  expect(widgets.getWidget('BOX')?.getChildWidgetIds()).toMatchObject([
    { WIDGET_ID: 'SALES', VIEW_ID: 'SALES' },
    { WIDGET_ID: 'BIDS', VIEW_ID: 'BIDS' },
  ]);
});

test('only the first child decides whether the frame is closed at the start', () => {
  const closed = { INIT_COLLAPSED: 'Y' } as const;
  open('TAB', [child('SALES'), child('BIDS', closed)]);
  // The first call comes from the widget itself, before the layout exists. That BIDS asks to be
  // closed has no effect, since it is second.
  expect(showToolIcon.mock.calls[0]).toEqual([{ INIT_COLLAPSED: false, COLLAPSE_IND: false }]);
  frame.removeAll();
  showToolIcon.mockClear();
  const { widget } = open('TAB', [child('SALES', closed)]);
  expect(showToolIcon.mock.calls[0]).toEqual([{ INIT_COLLAPSED: true, COLLAPSE_IND: true }]);
  // Tools reported later can't close the frame: the panel passes the flag on as false and leaves
  // the others alone.
  widget.mv.showToolIcon({ INIT_COLLAPSED: true, HELP_IND: true });
  expect(showToolIcon).toHaveBeenLastCalledWith({ INIT_COLLAPSED: false, HELP_IND: true });
});

test.each<[string, Partial<ChildWidget>, string | undefined, string, string]>([
  ['saved view', {}, 'SALES_MINE', 'My <b>own</b>', 'Sales'],
  ['default view, since the saved one has gone', {}, 'GONE', 'Sales', 'Sales'],
  ['own name, since it has no views', { VIEWS_LIST: '' }, undefined, 'Sales', 'Sales'],
])('a tab is named after the %s of its child', (_, more, saved, tab, card) => {
  // The state has to be stored before a widget opens, because the name of the tab is read while
  // the layout is built.
  if (saved) stateStore.set(headerIdOf('SALES'), { _mvhOpt: { sel_vw: saved } });
  const nameIn = (layout: string) => {
    const { layout: tabs } = open<MultiWidgetTab>(layout, [child('SALES', more)]);
    const [{ title } = {}] = tabs.items as Panel[];
    frame.removeAll();
    return title;
  };
  // A tab takes the name of the saved view if the child still has that view, but a card shows the
  // name of the child: "My <b>own</b>" against "Sales" in the first case.
  expect([nameIn('TAB'), nameIn('CARD')]).toEqual([tab, card]);
});

test('an index names a child after its saved view, also if the record of the widget lacks that', async () => {
  stateStore.set(headerIdOf('BIDS'), { _mvhOpt: { sel_vw: 'BIDS_MINE' } });
  const [system] = child('BIDS').VIEWS_LIST || [];
  // The record lists just the system view of BIDS. The name of the saved one becomes known with
  // the answer, so the index must be updated then.
  open('INDEXED', [child('BIDS', { VIEWS_LIST: system && [system] }), child('SALES')]);
  answer();
  await shows('BIDS_MINE');
  await expect.element(page.getByRole('button', { name: 'My <b>own</b>' })).toBeInTheDocument();
});

test('a tab has its child only while it is open, and the frame has the tools of that', async () => {
  const { widget, layout } = open<MultiWidgetTab>('TAB');
  expect(layout.items.map(({ itemId }) => itemId)).toEqual(['SALES', 'BIDS']);
  answer();
  await shows('SALES');
  await vi.waitFor(() => expect(showToolIcon.mock.lastCall?.[0].REFRESH_IND).toBe(true));
  const first = layout.getActiveChild();
  expect(appMVRegistry.getWidget('SALES')).toBe(first);
  // The child is 29 lower than its tab: 400 leaves 371, and after the update 500 leaves 471. The
  // tab of BIDS gets the new height too, although it isn't open.
  expect([first?.height, layout.items[0]?.height]).toEqual([371, 400]);
  layout.updateHeight(500);
  expect([first?.height, layout.items[1]?.height]).toEqual([471, 500]);

  layout.setActiveTab('BIDS');
  expect(showToolIcon.mock.lastCall?.[0]).toMatchObject({ REFRESH_IND: false, TOOLS_IND: false });
  const calls = showToolIcon.mock.calls.length;
  // A child that is no longer on show reports its tools. The frame must ignore that, or it would
  // offer tools for a hidden child.
  first?.updateOwner?.();
  expect(showToolIcon).toHaveBeenCalledTimes(calls);
  expect(layout.getActiveChild()?.height).toBe(471);

  // After a quick return there must be one child, not two.
  layout.setActiveTab('SALES');
  expect(first?.isDestroyed).toBe(true);
  await shows('SALES');
  const grown = vi.fn();
  widget.mv.on('resizeafterdatacall', grown);
  layout.getActiveChild()?.fireEvent('resizeafterdatacall', 7);
  expect(grown).toHaveBeenCalledWith(7);
  layout.setActiveTab('BIDS');
  // The closed tab is emptied a little later, not at once, hence the wait.
  await vi.waitFor(() => expect(layout.items[0]).toMatchObject({ items: [] }));
  expect(LOGGER.error).not.toHaveBeenCalled();
});

test('a child that can not be built leaves the others working', () => {
  vq.view = {
    appRegisterMap: {
      // Business code registers builders by widget id. This one throws while the first tab opens,
      // so the error must be logged and not escape from `open`.
      SALES() {
        throw new Error('no sales');
      },
      BIDS: () => ({ mv: new Panel({ html: 'Two bids' }) }),
    },
  };
  const { layout } = open<MultiWidgetTab>('TAB');
  expect(LOGGER.error).toHaveBeenCalledWith('issue in initiating apps', expect.any(Error));
  layout.setActiveTab('BIDS');
  expect(layout.getActiveChild()?.element.textContent).toBe('Two bids');
  delete vq.view;
});

test('on a card the child has its title and its tools, and the frame only its own and the currency', async () => {
  const showCurrencyInd = vi.fn();
  Object.assign(frame, { showCurrencyInd });
  const { layout } = open<MultiWidgetTab>('CARD', [child('SALES')]);
  answer();
  await shows('SALES');
  // The first call holds just the flags for collapsing, so `REFRESH_IND` would be missing from it
  // in any case. The check below means something once a later call has come.
  await vi.waitFor(() => expect(showToolIcon.mock.calls.length).toBeGreaterThan(1));
  expect(showToolIcon.mock.lastCall?.[0].REFRESH_IND).toBeUndefined();
  expect(layout.element.querySelector('.vq-view-place [data-tool=pin]')).not.toBeNull();
  expect(showCurrencyInd).toHaveBeenCalledWith(false);
  expect(frame.title).toBe('All & more');
});

test('the user switches between children, and between the views of the one on show', async () => {
  const { widget, layout } = open<MultiWidgetSwitch>('SWITCH');
  answer();
  await shows('SALES');
  expect(frame.title).toBe('Sales');
  const menu = () => layout.getSwitchMenu(widget.mv.mwc?.getActiveChild?.()?.mvh as never);
  const separator = { xtype: 'separator' };
  // Arrays must match in length, so this also says that BIDS, which hasn't been opened yet, offers
  // a single view.
  const bids = { text: 'Bids', menu: [{ text: 'Bids', selviewid: 'BIDS' }] };
  expect(menu()).toMatchObject([
    {
      text: 'Sales',
      iconCls: 'default-preference',
      menu: [
        { text: 'Sales' },
        separator,
        { text: 'My <b>own</b>', iconCls: 'user-defined-preference' },
      ],
    },
    separator,
    bids,
    separator,
  ]);
  // The entries are the saved views: the first belongs to SALES and the second to BIDS.
  const { VIEW_MENU } = layout.getMenuOptions(layout.getActiveChild()?.mvh as never);
  VIEW_MENU[0]?.handler();
  await shows('SALES_MINE');

  // The other child opens with the view that was chosen for it.
  VIEW_MENU[1]?.handler();
  answer();
  await shows('BIDS_MINE');
  expect(layout.getActiveChild()?.itemId).toBe('BIDS');
  expect(widget.mv.getSwitchMenu()?.items).toHaveLength(3);
});

test('the view of the system keeps its name in the menu while a saved one is the default', () => {
  const VIEWS_LIST: ChildWidget['VIEWS_LIST'] = [
    { VIEW_ID: 'DEALS', VIEW_DISPLAY_NM: 'LBL_SALES', DEFAULT_VIEW_IND: 'N' },
    { VIEW_ID: 'DEALS_MINE', VIEW_DISPLAY_NM: 'Mine', DEFAULT_VIEW_IND: 'Y' },
  ];
  // Nothing is answered here, so both names have to come from the record alone.
  const { layout } = open<MultiWidgetSwitch>('SWITCH', [child('DEALS', { VIEWS_LIST })]);
  expect(layout.getMenuOptions()).toMatchObject({
    WIDGET_MENU: [{ text: 'Mine' }],
    VIEW_MENU: [{ text: 'Sales' }],
  });
});
