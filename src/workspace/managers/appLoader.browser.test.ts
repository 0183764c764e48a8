/*
 * Runs the loader of a single widget against a bare binding, with metadata and scripts answered at
 * once by mocks. A widget is therefore fully loaded when its constructor returns, and each test
 * can look straight at what the container received. Drawing is a separate step, in which a helper
 * puts the frame on the page and starts it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { ViewType } from '../widgets/viewTypes';
import type { WidgetRecord } from '../widgets/widgetRecords';
import '#test/bareBinding/bareBinding';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import '#metadata/viewBase';
import { containerModel } from '../widgets/containerModel';
import { WidgetMetadata } from '../widgets/widgetMetadata';
import { widgetModel } from '../widgets/widgetModel';
import { Apps, type Placement } from './appLoader';

const records: Record<string, WidgetRecord> = {
  ORDERS: { VIEW_MD: { VIEW_ID: 'ORDERS_VIEW', FLD_VIEW_TYPE: 'LIST' } },
  RADAR: { VIEW_MD: { VIEW_ID: 'RADAR_VIEW', FLD_VIEW_TYPE: 'RADAR' as ViewType } },
  CARDS: { MULTI_WIDGET_MD: { VIEW_ID: 'CARDS_VIEW', LAYOUT: 'CARD' }, CHILD_WIDGETS: [] },
};

/**
 * Stands in for both models. A widget without a record gets the handler for missing metadata,
 * called without an argument, which the loader takes as a failure and not as an unknown widget.
 */
const answer = (...given: Parameters<typeof containerModel.getMultiAppMetadata>): void => {
  const [widgetId, , handler, scope, handleMissing] = given;
  const record = records[widgetId];
  if (record) handler.call(scope, new WidgetMetadata(record));
  else handleMissing?.();
};
vi.spyOn(containerModel, 'getMultiAppMetadata').mockImplementation(answer);
// This model takes three flags before the handler for missing metadata, so that handler is
// argument 7 instead of 4.
vi.spyOn(widgetModel, 'getAppMetadata').mockImplementation((...given) =>
  answer(given[0], given[1], given[2], given[3], given[7]),
);

/**
 * Calls back immediately. With a delayed callback, the portlet would still be null when the tests
 * read it.
 */
const requestScripts = vi.fn((_module: string | string[], callback?: (() => void) | null) =>
  callback?.(),
);
globalThis.WUXDOWNLOADMGR = { requestScripts };
const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
const appendChild = vi.fn();

const load = (WIDGET_ID: string, more = {}) =>
  new Apps({
    widgetConfig: { WIDGET_ID, BLOCK_POSITION: 'CENTER', ...more },
    widgetContainer: { appendChild },
  });

beforeEach(() => {
  // Clears the recorded calls but keeps the mocked implementations, which are set just once above.
  vi.clearAllMocks();
  document.body.innerHTML = '';
});

/** Draws the widgets like the binding's widget container. */
function show(): HTMLElement {
  // Works only after a successful load, since an empty placement has no frame to put on the page.
  const [{ PORTLET, scope }] = appendChild.mock.lastCall as [Placement];
  document.body.append(PORTLET.getItem(0) as Element);
  (PORTLET as unknown as { initiateWidget(loader: Apps): void }).initiateWidget(scope);
  return document.body;
}

it('builds the frame of a widget, which then draws the view', () => {
  const multiViews: object[] = [];
  vq.lib.multiView = class {
    viewObj?: object;
    constructor() {
      multiViews.push(this);
    }
    setViewObj(view: object) {
      this.viewObj = view;
    }
  };
  const customView = {};
  vq.view = { appRegisterMap: { ORDERS: () => customView } };
  const app = load('ORDERS', { POSITION: '2' });
  // The key is made from the type of the view, here LIST, and the suffix _VIEW.
  expect(requestScripts.mock.lastCall?.[0]).toBe('LIST_VIEW');
  expect(appendChild).toHaveBeenCalledExactlyOnceWith({
    PORTLET: app.portlet,
    POSITION: '2',
    BLOCK_POSITION: 'CENTER',
    scope: app,
    md: records.ORDERS?.VIEW_MD,
  });
  expect(app.customView).toBe(customView);
  expect(show().querySelector('#ORDERS .widget-content #ORDERS_VIEW')).not.toBeNull();
  // The multi-view is built when the frame starts, not when the widget loads, so this can be
  // checked only after show().
  expect(multiViews).toEqual([app.portlet?.mvConf]);
  expect(multiViews).toEqual([{ viewObj: expect.anything() }]);
});

it.each([
  ['without a position', 'ORDERS', { BLOCK_POSITION: '' }, 0],
  ['with a view that the binding lacks', 'RADAR', {}, 2],
])('tells the container not to wait for a widget %s', (_, widgetId, more, errors) => {
  // The frame exists in both cases, although the container gets an empty record and so does not
  // place it.
  expect(load(widgetId, more).portlet).toBeDefined();
  expect(appendChild).toHaveBeenCalledExactlyOnceWith({});
  expect(error).toHaveBeenCalledTimes(errors);
});

it.each([
  ['RADAR', {}],
  ['CARDS', { CONTAINER_FLAG: 'Y' }],
])('%s can be loaded again if the module of its view has not come', (widgetId, more) => {
  // With this, the key counts as one of the binding's own views, so a class that is not found
  // means that its module has not come. Without it, RADAR would merely be unsupported, as in the
  // test above, and would still get a frame.
  const isKnown = vi.spyOn(vq.downloadProvider, 'isVarnelDefaultConstant').mockReturnValue(true);
  expect(load(widgetId, more)).toMatchObject({ hasFailed: true, portlet: null });
  expect(appendChild).toHaveBeenCalledExactlyOnceWith({});
  // Clearing mocks before each test would not undo this, so it is restored by hand.
  isKnown.mockRestore();
});

it('a widget waits for the business code of its workspace', () => {
  const workspace = { WORKSPACE_ID: 'SHOP', SYSTEM_WORKSPACE_IND: 'Y' } as never;
  // The widgets here are loaded without a workspace id, so the lookup returns this workspace
  // whatever it is asked for.
  const find = vi.spyOn(workspaceMetadata, 'getWorkSpaceById').mockReturnValue(workspace);
  globalThis.WUXDOWNLOADMGR = { requestScripts, awaited: new Set(['WSPACE_SHOP']) };
  expect(load('ORDERS')).toMatchObject({ hasFailed: true, portlet: null });
  // Once nothing is awaited any more, the same widget loads normally.
  globalThis.WUXDOWNLOADMGR = { requestScripts };
  expect(load('ORDERS').hasFailed).toBe(false);
  find.mockRestore();
});

it('goes on when a screen fails to make its own widget', () => {
  const create = vi.fn(() => {
    throw new Error('failed');
  });
  // The error is caught while the custom view is made, before the frame is built, so the placement
  // still has its PORTLET.
  vq.view = { appRegisterMap: { ORDERS: create } };
  load('ORDERS');
  expect(create).toHaveBeenCalledOnce();
  expect(appendChild.mock.lastCall?.[0]).toHaveProperty('PORTLET');
});

it('builds what holds the children of a container widget', () => {
  const built = vi.fn();
  // The registration stays for the tests that follow. The earlier case in which CARDS fails needs
  // this layout to have no class yet, so it has to run before this one.
  VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT: 'CARD' }, built);
  const app = load('CARDS', { CONTAINER_FLAG: 'Y' });
  expect(requestScripts.mock.lastCall?.[0]).toBe('MULTIAPP_CARD_VIEW');
  // Starting the frame is what makes the loader build the container of the children. Loading alone
  // does not.
  show();
  expect(built.mock.lastCall?.[0]).toMatchObject({
    parentPortlet: app.portlet,
    widgetMetadata: records.CARDS?.MULTI_WIDGET_MD,
    viewId: 'CARDS_VIEW',
    widgetId: 'CARDS',
  });
});

// The flag decides which of the two models is asked, and both have to end in one empty call to the
// container.
it.each(['N', 'Y'])('does not keep the container waiting for missing metadata (%s)', (flag) => {
  load('UNKNOWN', { CONTAINER_FLAG: flag });
  expect(appendChild).toHaveBeenCalledExactlyOnceWith({});
});

// The constructor stops before it asks for metadata, so no module is requested either, but the
// container still gets its call.
it('asks for nothing without a widget id', () => {
  load('');
  expect(appendChild).toHaveBeenCalledExactlyOnceWith({});
  expect(error).toHaveBeenCalledExactlyOnceWith(
    'Incorrect metatdata..The Widget Id cannot be null/Empty',
  );
  expect(requestScripts).not.toHaveBeenCalled();
});
