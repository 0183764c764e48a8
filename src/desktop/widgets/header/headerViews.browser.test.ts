/*
 * Opens a widget's header on a test stage and checks which view is drawn, which id is stored and
 * which events reach the widget. Requests for metadata are caught before each test and answered by
 * hand, so a test decides the order in which choices, answers and modules arrive. Stored state,
 * metadata and entitlement have to be in place before the stage opens, because opening already
 * chooses the first view. The session storage and the view models outlive a stage, so they are
 * cleaned after each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { Component } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { stateStore } from '../../toolkit/state/stateStore';
import { registerView } from '../../views/registerView';
import type { ViewSettings } from '../../views/view';
import { drawFrame } from '../frame/frameFixture';
import type { ViewsRequest } from '../multiView/loadViews';
import { QMM } from '../multiView/multiViewModel';
import { openHeader, type Stage, shownViews, showPlainViews, viewMd } from './headerFixture';

let stage: Stage;

showPlainViews();
/**
 * Requests pile up here unanswered until a test calls one of their handlers.
 */
let requests: ViewsRequest[];

/**
 * Remembers the stage, so that its frame is destroyed after the test. A second call in one test
 * would leave the first frame standing.
 */
const open = (given?: Parameters<typeof openHeader>[0]) => {
  stage = openHeader(given);
  return stage;
};

/**
 * Returns the whole stored option object, not the bare id. It is undefined once the header has
 * removed the id from its state.
 */
const savedViewId = () => stateStore.get<{ _mvhOpt?: object }>('W1_MVH')?._mvhOpt;

/** Answers a request with a view of the user. */
function answer(request = requests.at(-1)): void {
  // The metadata must be there before the handler runs. The handler looks the view up by its id,
  // and would otherwise return to the view before.
  QMM.addViewMeta('MINE', { VIEW_MD: viewMd('MINE') });
  request?.successhandler?.(true, {}, {});
}

beforeEach(() => {
  requests = [];
  vi.spyOn(QMM, 'initAjaxReq').mockImplementation((request) => {
    requests.push(request);
  });
  // The entity and the tags are deliberate: the title must come out as "All & more", with neither
  // of them left.
  VRB.addBundle('texts', { LBL_ALL: 'All &amp; <i>more</i>', NO: 'No' });
  VRB.addBundle(VRB.getFWBundleKey(), { NOT_ENTITLED_WIDGET: 'Not for <b>you</b>' });
});

afterEach(() => {
  stage.frame.destroy();
  sessionStorage.clear();
  // If this stayed, the next test would find the metadata and draw the view at once, without the
  // request that it waits for.
  QMM.deleteViewMeta('MINE');
  vi.restoreAllMocks();
});

// The stored id wins over the launch view, and that over the default. "REMOVED" is not among the
// widget's views, so the stored id is dropped and "MINE" from the owner opens.
test.each([
  ['its default view', undefined, undefined, 'SYSTEM'],
  ['the view that its owner wants', undefined, 'MINE', 'MINE'],
  ['the view of the last visit', 'SYSTEM', 'MINE', 'SYSTEM'],
  ['another one when that is gone', 'REMOVED', 'MINE', 'MINE'],
])('a widget opens on %s', (_, sel_vw, launchView, expected) => {
  if (sel_vw) stateStore.set('W1_MVH', { _mvhOpt: { sel_vw } });
  QMM.addViewMeta('MINE', { VIEW_MD: viewMd('MINE') });
  const { header } = open({ launchView });
  expect(shownViews()).toEqual([expected]);
  // The launch view counts for one opening, so the header forgets it as soon as it has read it.
  expect(header.defaultLaunchViewId).toBeUndefined();
  expect(savedViewId()).toEqual({ sel_vw: expected });
});

// A stored id is used only while the header is stateful. Here it would name an existing view, yet
// it must be neither opened nor overwritten.
test('a lookup opens on the default view, and leaves the widget the one that the user has chosen', () => {
  stateStore.set('W1_MVH', { _mvhOpt: { sel_vw: 'MINE' } });
  QMM.addViewMeta('MINE', { VIEW_MD: viewMd('MINE') });
  open({ widget: { isLookup: true } });
  expect([shownViews(), savedViewId()]).toEqual([['SYSTEM'], { sel_vw: 'MINE' }]);
});

test('names of views are read as text, and reach the frame', () => {
  const { header, frame, events } = open();
  expect(frame.title).toBe('All & more');
  // The order matters: the highlight event is fired before the change of view, and both carry the
  // id of the system view.
  expect(events.map(([name, systemViewId]) => [name, systemViewId])).toEqual([
    ['highlight', 'SYSTEM'],
    ['viewchange', 'SYSTEM'],
  ]);
  header.setViewToViewSelector('MINE');
  answer();
  expect([frame.title, header.getViewTitle()]).toEqual(['My <b>own</b>', 'My <b>own</b>']);
  // The system view keeps its name while a view of the user is on show.
  expect(header.getSystemViewTitle()).toBe('All & more');
  // The name comes from this action alone. The metadata on the next line spares the request, so
  // the view is shown at once.
  QMM.handleCreateViewAction({ WIDGET_ID: 'W1', VIEW_ID: 'NEW', VIEW_DISPLAY_NM: 'Saved now' });
  QMM.addViewMeta('NEW', { VIEW_MD: viewMd('NEW') });
  header.setViewToViewSelector('NEW');
  expect(header.getViewTitle()).toBe('Saved now');
});

test('only the newest choice is drawn', () => {
  const { header } = open();
  header.setViewToViewSelector('MINE');
  expect(requests[0]?.params).toEqual({
    WIDGET_ID: 'W1',
    VIEW_ID: 'MINE',
    INPUT_ACTION: 'INIT_VIEW',
  });
  // This view is already on show, so nothing is drawn, but the choice is still counted. The answer
  // for "MINE" then carries a count that is one too low and is ignored.
  header.setViewToViewSelector('SYSTEM');
  answer();
  expect(shownViews()).toEqual(['SYSTEM']);
  // The metadata has come with the late answer, so this time both views are drawn without a
  // request.
  header.setViewToViewSelector('MINE');
  header.setViewToViewSelector('SYSTEM');
  expect([shownViews(), savedViewId()]).toEqual([['SYSTEM'], { sel_vw: 'SYSTEM' }]);
});

test('of two choices whose modules come late, the newest is drawn', () => {
  const waiting: (() => void)[] = [];
  const { header } = open();
  QMM.addViewMeta('MINE', { VIEW_MD: viewMd('MINE') });
  vi.spyOn(WUXDOWNLOADMGR, 'requestScripts').mockImplementation((_, next) => {
    if (next) waiting.push(next);
  });
  header.setViewToViewSelector('MINE');
  header.setViewToViewSelector('SYSTEM');
  // This repeats the view that is already due, so it starts no further drawing. That is why two
  // callbacks wait and not three.
  header.setViewToViewSelector('SYSTEM');
  // In reverse order the newest modules come first. The callback for "MINE" runs last, finds a
  // higher count of drawings and must not replace "SYSTEM".
  for (const next of waiting.reverse()) next();
  expect([waiting.length, shownViews()]).toEqual([2, ['SYSTEM']]);
});

test('a view that cannot be had leaves all as it is, and can be chosen again', () => {
  const { header } = open();
  // The second round shows that a failure leaves no trace: the view on show was not changed, so
  // the same choice sends a new request.
  for (const count of [1, 2]) {
    header.setViewToViewSelector('MINE');
    expect(requests).toHaveLength(count);
    requests.at(-1)?.failurehandler?.(true, {}, {});
    expect([shownViews(), header.getSelectedViewId()]).toEqual([['SYSTEM'], 'SYSTEM']);
    expect([header.selectedView, savedViewId()]).toEqual(['SYSTEM', { sel_vw: 'SYSTEM' }]);
  }
  header.setViewToViewSelector('MINE');
  answer();
  expect(shownViews()).toEqual(['MINE']);
});

test('a widget whose first view cannot be had shows its default view, and tries again next time', () => {
  stateStore.set('W1_MVH', { _mvhOpt: { sel_vw: 'MINE' } });
  open();
  requests[0]?.failurehandler?.(true, {}, {});
  // No view was on show before, so the default one is drawn as a fallback. It is not stored, which
  // keeps "MINE" for the next start.
  expect([shownViews(), savedViewId()]).toEqual([['SYSTEM'], { sel_vw: 'MINE' }]);
});

test('a late answer finds no widget', () => {
  const { header, frame } = open();
  const error = vi.spyOn(LOGGER, 'error');
  header.setViewToViewSelector('MINE');
  frame.destroy();
  answer();
  // The callback checks whether the header is destroyed before it touches the slot, so nothing is
  // drawn and nothing logged.
  expect([shownViews(), error.mock.calls]).toEqual([[], []]);
});

test('the right to the view of the system counts, before anything is built', () => {
  const load = vi.spyOn(WUXDOWNLOADMGR, 'requestScripts');
  const { header, frame } = open({ system: { IS_ENTITLED: 'N' } });
  expect(frame.element.textContent).toContain('Not for you');
  header.setViewToViewSelector('MINE');
  answer();
  // The refusal comes before the modules are requested, and it also holds for a view of the user
  // below the same system view.
  expect([shownViews(), load.mock.calls]).toEqual([[], []]);
});

test('the view on show is drawn anew only on demand', () => {
  const { header } = open();
  const first = header.getPanelCmp();
  header.setViewToViewSelector('SYSTEM');
  header.setViewToViewSelector(header.getSelectViewId());
  // The id for "select" is noted as the selected one, but leaves the drawn view and the count of
  // choices alone.
  expect([header.getPanelCmp(), header.selectedView]).toEqual([first, header.getSelectViewId()]);
  // The mark forces one new drawing. Showing the view clears it, so the choice after that keeps
  // the second component.
  Object.assign(header.getSelectedPanel() ?? {}, { changeView: true });
  header.setViewToViewSelector('SYSTEM');
  const second = header.getPanelCmp();
  header.setViewToViewSelector('SYSTEM');
  expect([first?.isDestroyed, header.getPanelCmp() === second, shownViews()]).toEqual([
    true,
    true,
    ['SYSTEM'],
  ]);
});

/**
 * Fails while it is being built, to show that the error ends in a text in the frame and not in the
 * caller.
 */
class BrokenView extends Component {
  constructor(_settings: ViewSettings) {
    super();
    throw new Error('The view has no columns');
  }
}

beforeAll(() => registerView('TREE', BrokenView));

test.each([
  ['that only other bindings have', 'TILE'],
  ['that cannot be built', 'TREE'],
] as const)('a kind of view %s says so, and is logged once', (_, FLD_VIEW_TYPE) => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const { frame } = open({ md: { FLD_VIEW_TYPE } });
  expect(frame.element.textContent).toContain('The system could not answer.');
  expect(error).toHaveBeenCalledOnce();
});

// With "Y" for the view on show the widget is rendered again and its stored id removed. Otherwise
// the change gets a VIEW_RENDER: "N" after "Y", and "Y" after "N". Only the last row marks the
// slot, since its view is on show.
test.each([
  ['the one on show', 'SYSTEM', 'Y', undefined, 1],
  ['another one', 'MINE', 'Y', 'N', 0],
  ['the one on show, at the next choice', 'SYSTEM', 'N', 'Y', 0],
] as const)('a changed view is drawn anew: %s', (_, VIEW_ID, RENDER_FLG, VIEW_RENDER, times) => {
  const reRenderWidget = vi.fn();
  const { header, events } = open({ widget: { reRenderWidget } });
  const change = { VIEW_ID, RENDER_FLG, WIDGET_ID: 'W1' };
  header.doAfterPrefChange(change);
  expect(reRenderWidget.mock.calls).toEqual(times ? [['W1']] : []);
  expect(savedViewId()).toEqual(times ? undefined : { sel_vw: 'SYSTEM' });
  // The header writes VIEW_RENDER into the change object itself. In the first row it stays
  // undefined, which toEqual treats like a missing field.
  expect(events.at(-1)).toEqual(['preferencechange', { ...change, VIEW_RENDER }]);
  expect(header.getSelectedPanel()?.changeView ?? false).toBe(VIEW_RENDER === 'Y');
});

const buttons = {
  POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'SEND', FLD_BTN_DISPLAY_NM: 'Send', FLD_CHANNEL_ID: 'A' }],
  NEGATIVE_BUTTONS: [
    {
      FLD_BBAR_BTN_ID: 'DROP',
      FLD_BTN_DISPLAY_NM: 'NO',
      FLD_IS_SYS_BUTTON: 'Y',
      FLD_CHANNEL_ID: 'A',
    },
  ],
} as const;

test('the buttons below a view tell the widget, and those of the system run their class', () => {
  const made = vi.fn();
  VWSBHF.registerHandler(
    'DROP',
    class {
      constructor(...given: unknown[]) {
        made(...given);
      }
    },
  );
  const { header, events } = open({ md: { FLD_BBAR_BUTTONS: buttons as never } });
  const [send, drop] = [...(header.bottomBar?.element.querySelectorAll('button') ?? [])];
  // A detail of 2 is the second click of a double click. Four clicks in all must lead to one event
  // and one handler.
  for (const detail of [1, 2]) {
    for (const button of [drop, send]) button?.dispatchEvent(new MouseEvent('click', { detail }));
  }
  expect([send?.textContent, drop?.textContent]).toEqual(['Send', 'No']);
  expect(events.filter(([name]) => name === 'bbuttonclick')).toEqual([
    ['bbuttonclick', 'SEND', undefined],
  ]);
  // The system button creates its registered class with the header, and fires no event to the
  // widget.
  expect(made.mock.calls).toEqual([[header, undefined]]);
});

test('an owner can show the buttons as its own', () => {
  const widget = { ownerAcceptBBar: true };
  const { header } = open({ widget, md: { FLD_BBAR_BUTTONS: buttons as never } });
  // The bar here is hidden, but the buttons are still made, the positive ones first, for the owner
  // to show.
  expect(header.bottomBar?.isVisible()).toBe(false);
  expect(header.createBBarButtons().map(({ buttonId, cls }) => [buttonId, cls])).toEqual([
    ['SEND', 'portal_pos_btn'],
    ['DROP', 'portal_neg_btn'],
  ]);
});

test('what replaces a view waits for it, and hides it', () => {
  const waiting: (() => void)[] = [];
  const load = vi.spyOn(WUXDOWNLOADMGR, 'requestScripts');
  // Holding back the modules keeps the view from being drawn, so both replacements have to wait.
  load.mockImplementation((_, next) => next && waiting.push(next));
  const { header, mvConf } = open();
  const { headerElement } = drawFrame({}, mvConf).frame;
  headerElement?.classList.add('x-hidden');
  const slot = header.getSelectedPanel();
  const told: string[] = [];
  const items = ['first', 'second'].map((itemId) => new Component({ itemId, html: itemId }));
  for (const [index, item] of items.entries()) {
    const isWUXContainer = index === 1;
    slot?.activateContainer(item, 'widget', {
      isWUXContainer,
      callback: (shown) => told.push(shown.itemId ?? ''),
    });
  }
  expect(told).toEqual([]);
  // This draws the view, after which the waiting replacements follow in the order in which they
  // were given.
  waiting[0]?.();
  expect(told).toEqual(['first', 'second']);
  // Only the second was given as a widget, and the slot remembers just such a one.
  expect(slot?.getWrapperContainer()).toBe(items[1]);
  expect([header.getPanelCmp()?.isVisible(), items[1]?.isVisible()]).toEqual([false, true]);
  expect(headerElement?.checkVisibility()).toBe(true);
  // Modules have to load normally again, or the new drawing below would wait for ever.
  load.mockRestore();
  Object.assign(slot ?? {}, { changeView: true });
  header.setViewToViewSelector('SYSTEM');
  expect([items[1]?.isDestroyed, shownViews()]).toEqual([true, ['SYSTEM']]);
});

test('a widget that has replaced a view gives it back when the user closes it', () => {
  const { header } = open();
  const slot = header.getSelectedPanel();
  const [first, second] = ['first', 'second'].map((html) => new Component({ html }));
  for (const item of [first, second]) {
    if (item) slot?.activateContainer(item, 'widget', { isWUXContainer: true });
  }
  expect([first?.isDestroyed, header.getPanelCmp()?.isVisible()]).toEqual([true, false]);
  // Destroying the component stands for the user closing it. The slot must then forget it and show
  // the view again.
  second?.destroy();
  expect([header.getPanelCmp()?.isVisible(), slot?.getWrapperContainer()]).toEqual([
    true,
    undefined,
  ]);
});

test('a view in another widget has its own title bar, with the choice of currency', () => {
  const { header } = open({ widget: { isLoadingToolsInside: true } });
  const slot = header.getSelectedPanel();
  expect(slot?.headerElement?.textContent).toContain('All & more');
  expect(header.topBar).toBe(slot?.topBar);
});

test('a search widget asks first what to show', () => {
  const forms: object[] = [];
  class SearchForm extends Panel {
    constructor(settings: object) {
      super(settings);
      forms.push(settings);
    }
  }
  Object.assign(vq.view ?? {}, { SearchForm });
  const { header } = open({ system: { INQUIRY_SUPPORT_CLASS: 'Orders' } });
  // In search mode the form takes the place of the drawing, and the choice is not stored.
  expect([shownViews(), savedViewId()]).toEqual([[], undefined]);
  expect(forms).toMatchObject([{ name: 'All & more' }]);
  header.drawView();
  expect(shownViews()).toEqual(['SYSTEM']);
  header.setViewToViewSelector('MINE');
  expect(requests[0]?.params).toMatchObject({ PAGE_CODE_TYPE: 'WGT_INQUIRY' });
  answer();
  // Choosing another view empties the slot again and builds a second form.
  expect([shownViews(), forms.length]).toEqual([[], 2]);
});

// From a height of 200, a chart or calendar gets 146, a frame or empty view 173. For "ADS" the
// method must not be called at all.
test.each([
  ['CHART', 200 - 27 - 27],
  ['CALENDAR', 200 - 27 - 27],
  ['IFRAME', 200 - 27],
  ['EMPTY', 200 - 27],
  ['ADS', undefined],
] as const)(
  'a view of the type %s below its own title bar has its height',
  (FLD_VIEW_TYPE, height) => {
    vi.spyOn(LOGGER, 'error').mockReturnValue();
    const { header } = open({ widget: { isLoadingToolsInside: true }, md: { FLD_VIEW_TYPE } });
    const updateHeight = vi.fn();
    Object.assign(header.getPanelCmp() ?? {}, { updateHeight });
    header.updateHeight(200);
    expect(updateHeight.mock.calls).toEqual(height ? [[height]] : []);
  },
);
