import { beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { moduleList } from '#metadata/holders/moduleList';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { standIn } from '#test/standIn';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgetModel } from '#workspace/widgets/widgetModel';
import { widgets } from '#workspace/widgets/widgets';
import type { ShowNotice } from './failedLoad';
import { WidgetController } from './widgetController';
import '#metadata/moduleLoading/downloadProvider';

let steps: string[];
/** Each of these lets one request for modules end. */
let arrivals: (() => void)[];

class Frame extends Component {
  override initialize() {
    steps.push('frame');
  }
  /**
   * openView calls both methods once the view is in place, and would throw on a frame without
   * them.
   */
  updatePortletHeaderTitle() {}
  updatePortletHeaderFooter() {}
}

class TreeView extends Component {
  override initialize() {
    steps.push('view');
  }
}

beforeAll(() => {
  VLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, standIn(Frame));
  // TREE gets a view here and MAP does not, so a test that starts a MAP takes the branch for
  // modules that have not brought their view.
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TREE' }, standIn(TreeView));
  VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, class {});
  for (const event of [VWEC.VQAPPBEFOREINITIALIZE, VWEC.INIT_APP]) {
    VWEH.registerHandler('W1', event, () => steps.push(event));
  }
});

beforeEach(() => {
  steps = [];
  arrivals = [];
  widgets.resetWidgetObject();
  globalThis.WUXDOWNLOADMGR = {
    // Keeping the callback instead of calling it lets a test act between the request for modules
    // and their arrival.
    requestScripts: (_, callback) => void arrivals.push(() => callback?.()),
  };
});

/**
 * The entry becomes the app's initialConfig, which contentConfig spreads last into the
 * configuration of the frame. Without showNotice, the controller has no FailedLoad.
 */
function start(FLD_VIEW_TYPE: ViewType, entry: object = {}, showNotice?: ShowNotice) {
  const VIEW_MD = { FLD_VIEW_TYPE, VIEW_DISPLAY_NM: 'Stock' };
  const md = Object.assign(new WidgetMetadata({ VIEW_MD }), { WIDGET_ID: 'W1' });
  // The metadata is handed over within the call, so requestMetadata has normally asked for modules
  // before this function returns.
  vi.spyOn(widgetModel, 'getAppMetadata').mockImplementation((_id, _version, use) => use(md));
  const app = standIn<WidgetApp>(
    new Component({ WIDGET_ID: 'W1', enableEvents: true, initialConfig: entry }),
  );
  // Its notice would load again with that of a later test.
  onTestFinished(() => app.destroy());
  const controller = new WidgetController(app, { showNotice });
  controller.requestMetadata();
  // The frame is read when the view is opened, since it does not exist before the modules arrive.
  const openView = () => controller.openView(standIn({ md, viewConf: app, portlet: app.portlet }));
  // Lets the oldest waiting request end, and does nothing when none waits.
  return { app, openView, arrive: () => arrivals.shift()?.() };
}

it('builds the frame after the modules, and registers the view before business code runs', () => {
  const { app, openView, arrive } = start('TREE');
  expect(steps).toEqual([]);
  arrive();
  openView();
  // The first event is raised before openFrame, so business code can act before there is a frame.
  // INIT_APP comes at the end of openView, when the app and the frames already hold the view.
  expect(steps).toEqual([VWEC.VQAPPBEFOREINITIALIZE, 'frame', 'view', VWEC.INIT_APP]);
  expect(widgets.hasWidgetObject('W1')).toBe(true);
  expect(app.portlet?.renderer).toBe(app.renderer);
});

it('hands the frame the manager that the app has by then', () => {
  const { app, arrive } = start('TREE');
  // Set after the start but before the modules arrive: openFrame has to read the manager at that
  // moment, not earlier.
  app.wdManager = { id: 'manager' };
  arrive();
  expect(app.portlet).toHaveProperty('wdManager', app.wdManager);
});

it('lets a view go alone, and a frame take the widget with it', () => {
  const { app, openView, arrive } = start('TREE');
  arrive();
  openView();
  app.renderer?.destroy();
  // forget clears the view from the app and its frame but ends the app only for its own frame, so
  // a second view can follow.
  expect([app.hasEnded, app.portlet?.renderer]).toEqual([false, undefined]);
  openView();
  // Kept here because the app drops its reference when the view ends.
  const view = app.renderer;
  app.portlet?.destroy();
  expect([app.hasEnded, view?.hasEnded]).toEqual([true, true]);
});

it('a widget in a tab has its view in its own frame and in that of the container', () => {
  const { app, openView, arrive } = start('TREE');
  const container = standIn<WidgetFrame>(new Frame());
  // openView fills in parentPortlet only where none is set, so the container has to be there
  // first.
  app.parentPortlet = container;
  arrive();
  openView();
  expect([app.portlet?.renderer, container.renderer]).toEqual([app.renderer, app.renderer]);
  app.renderer?.destroy();
  expect([app.portlet?.renderer, container.renderer]).toEqual([undefined, undefined]);
});

it('a form hears of its start, also where somebody else takes the events of the widget', () => {
  const { app, arrive } = start('FORM');
  // With events off, routeEvents still passes on the two events of a form's start. It runs before
  // the search for a view component, so this test needs no form.
  app.enableEvents = false;
  const [fill, tap] = [vi.fn(), vi.fn()];
  VWEH.registerHandler('W1', VWEC.FORM_INITIALIZE, fill);
  VWEH.registerHandler('W1', VWEC.CELL_CLICK, tap);
  arrive();
  app.raiseEvent(VWEC.FORM_INITIALIZE, 'form');
  app.raiseEvent(VWEC.CELL_CLICK);
  expect([fill.mock.calls, tap.mock.calls]).toEqual([[['form']], []]);
});

it('builds nothing for a widget that has ended before its modules come', () => {
  const { app, arrive } = start('TREE');
  // The callback for the modules is bound to the life of the app, so a late arrival has no effect.
  app.destroy();
  arrive();
  expect(steps).toEqual([]);
});

it('builds no frame for a view that the binding lacks, and ends a widget that waits in the dock', () => {
  start('MAP').arrive();
  expect(steps).not.toContain('frame');
  // The entry reaches the frame as CLOSED_IND, and openFrame ends the app right after it has built
  // such a frame.
  const closed = start('TREE', { CLOSED_IND: 'Y' });
  closed.arrive();
  expect(closed.app.hasEnded).toBe(true);
});

it('tells the title of a widget whose view has not come, since there is no frame with it', () => {
  // The notice is given only when every module of the view is known, so each lookup has to find
  // something.
  vi.spyOn(moduleList, 'getJsMetaData').mockReturnValue(standIn({}));
  const showNotice = vi.fn<ShowNotice>();
  start('MAP', {}, showNotice).arrive();
  // The title is the last argument of the notice, and comes from VIEW_DISPLAY_NM.
  expect(showNotice.mock.lastCall?.at(-1)).toBe('Stock');
});

it('waits for the business code of its workspace, which has a say in how it starts', () => {
  const workspace = { WORKSPACE_ID: 'SHOP', SYSTEM_WORKSPACE_IND: 'Y' } as never;
  const find = vi.spyOn(workspaceMetadata, 'getWorkSpaceById').mockReturnValue(workspace);
  const awaited = new Set(['WSPACE_SHOP']);
  // beforeEach puts a new manager in place, so the set does not outlast this test.
  Object.assign(WUXDOWNLOADMGR, { awaited });
  const showNotice = vi.fn<ShowNotice>();
  const { arrive } = start('TREE', {}, showNotice);
  const [notice, tryAgain, title] = showNotice.mock.lastCall ?? [];
  // The empty queue shows that the start stopped at the notice, before it asked for the modules of
  // the view.
  expect([title, arrivals, notice?.hasEnded]).toEqual(['Stock', [], false]);
  tryAgain?.();
  awaited.clear();
  arrive();
  arrive();
  // startSingle ends the notice just before it opens the frame, once the view's component is
  // found.
  expect([steps.includes('frame'), notice?.hasEnded]).toEqual([true, true]);
  find.mockRestore();
});

it('asks again for metadata that has not come', () => {
  const md = Object.assign(new WidgetMetadata({}), { WIDGET_ID: 'W1' });
  const request = vi.spyOn(widgetModel, 'getAppMetadata');
  // The eighth argument is the controller's callback for failure. Called without a value, it does
  // not count as an unknown widget, so the notice is shown.
  request.mockImplementationOnce((...[, , , , , , , handleMissing]) => handleMissing?.());
  request.mockImplementationOnce((_id, _version, use) => use(md));
  WUXDOWNLOADMGR.requestScripts = (_, callback) => callback?.();
  const startSingle = vi.fn();
  const notices: boolean[] = [];
  const app = standIn<WidgetApp>(new Component({ WIDGET_ID: 'W1' }));
  const showNotice: ShowNotice = (notice, tryAgain) => {
    // Trying again inside the notice runs the second answer at once. The binding starts the view
    // itself, so requestMetadata has ended the notice by the next line.
    tryAgain();
    notices.push(notice.hasEnded);
  };
  new WidgetController(app, { startSingle, showNotice }).requestMetadata();
  expect([startSingle.mock.calls, notices]).toEqual([[[md]], [true]]);
});
