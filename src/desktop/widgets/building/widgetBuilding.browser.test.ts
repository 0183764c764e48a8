/*
 * Checks how widgets are built from a screen's own builder in `vq.view.appRegisterMap`, from the
 * factory when that gives nothing, and on behalf of a form. The tests go through `vq.jsutil`,
 * which the import for effect fills, and through the shared `widgetFactory`. Both outlive a single
 * test, so the hooks put the registered class, the builders and the factory's lists back. Without
 * that, one test would see the widgets of another.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { CommManager } from '#core/bus/commManager';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { Panel } from '../../toolkit/panel/panel';
import { WidgetManager } from '../multiView/widgetManager';
import type { WidgetSettings } from '../widget';
import type { FormWidget, FormWidgetPanel } from './formWidget';
import { registerWidgetClass, widgetFactory } from './widgetFactory';
import './widgetBuilding';

class PlainWidget {
  mv;
  constructor({ WIDGET_ID }: WidgetEntry) {
    this.mv = new Panel({ itemId: WIDGET_ID, html: 'From the server' });
  }
}

beforeAll(() => {
  registerWidgetClass('single', PlainWidget);
  // Vitest runs a function returned from `beforeAll` after the last test, so the factory makes
  // real widgets again.
  return () => registerWidgetClass('single', WidgetManager);
});

beforeEach(() => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  VRB.addBundle('orders', { LBL_ORDERS: 'Orders' });
});

afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
  delete vq.view;
  // Empties the lists of rendered and loaded widgets, which the factory would otherwise carry into
  // the next test.
  CommManager.raiseEvent('onWorkspaceSwitch');
});

const settings = (more?: Partial<WidgetSettings>): WidgetSettings => ({
  WIDGET_ID: 'ORDERS',
  WIDGET_BUNDLE_KEY: 'orders',
  WGT_TITLE: 'LBL_ORDERS',
  ...more,
});

/** Registers the builder of a screen for its widget. */
function register(make: (given: object) => unknown): void {
  vq.view = { appRegisterMap: { ORDERS: make } };
}

test.each<[string, (given: object) => unknown, string]>([
  ['settings', () => ({ mv: { html: 'Three orders' } }), 'Three orders'],
  ['a panel', () => ({ mv: new Panel({ html: 'Three orders' }) }), 'Three orders'],
  ['nothing', () => undefined, 'From the server'],
])('a screen may give %s for its widget', (_, make, text) => {
  register(make);
  const given = settings({ height: 120 });
  const widget = vq.jsutil.initiateWidget(given);
  widget?.mv.render(document.body);
  expect(widget?.mv.element.textContent).toBe(text);
  expect([widget?.mv.itemId, widget?.mv.getHeight()]).toEqual(['ORDERS', 120]);
  // The label is written into the settings that were passed in: key `LBL_ORDERS`, looked up in
  // bundle `orders`, gives "Orders".
  expect(given.LABEL).toBe('Orders');
});

// The header is the one item added to the widget, so the item counts are 1 without `isContainer`
// and 0 with it. The height reaches `setParentHeight` in both cases.
test('a single widget gets its height and its header, and one that holds others only the height', () => {
  const build = (isContainer: boolean) => {
    const mv = Object.assign(new Panel(), { mvh: new Panel({ title: 'All orders' }) });
    const setParentHeight = vi.fn();
    register(() => ({ mv, setParentHeight, isContainer }));
    vq.jsutil.initiateWidget(settings({ height: 120 }));
    expect(setParentHeight.mock.calls).toEqual([[120]]);
    return mv.items.length;
  };
  expect([build(false), build(true)]).toEqual([1, 0]);
});

test('a closed widget and one that fails give nothing', () => {
  const make = vi.fn(() => {
    throw new Error('no orders');
  });
  register(make);
  const closed = settings({ isClosed: true });
  expect(vq.jsutil.initiateWidget(closed)).toBeNull();
  // The label is set even for a closed widget, although its builder never runs.
  expect(closed.LABEL).toBe('Orders');
  expect(make).not.toHaveBeenCalled();
  expect(vq.jsutil.initiateWidget(settings())).toBeNull();
  expect(LOGGER.error).toHaveBeenCalledOnce();
});

test('a workspace is ready once, when all its widgets have loaded', () => {
  const isReady = vi.fn();
  widgetFactory.on('workspaceready', isReady);
  const load = (...ids: string[]) => {
    for (const id of ids) widgetFactory.setLoadedWidget(id);
    return isReady.mock.calls.length;
  };
  // No widget has been announced yet, so `ORDERS` is ignored. An empty id is ignored in any case.
  expect(load('ORDERS', '')).toBe(0);
  widgetFactory.renderedWidgets.push('ORDERS', 'BIDS', 'ORDERS');
  // `ORDERS` stands twice in the list, but the factory checks by id, so one load covers both.
  // `BIDS` is still open, and `OLD` was never listed.
  expect(load('ORDERS', 'ORDERS', 'OLD')).toBe(0);
  // The first `BIDS` completes the list and raises the event. That also empties the list, so the
  // second one finds nothing to count and the total stays 1.
  expect(load('BIDS', 'BIDS')).toBe(1);

  // A widget that never loaded must not count in the next workspace.
  widgetFactory.renderedWidgets.push('NEVER_LOADED');
  CommManager.raiseEvent('onWorkspaceSwitch');
  widgetFactory.renderedWidgets.push('ORDERS', 'BIDS');
  const build = () => ({ mv: {} });
  vq.view = { appRegisterMap: { ORDERS: build, BIDS: build } };
  for (const WIDGET_ID of ['ORDERS', 'BIDS']) {
    const widget = vq.jsutil.initiateWidget({ WIDGET_ID });
    // Building alone doesn't count as loading: after both builds the total is still the 1 from
    // above, and the last render makes it 2.
    expect(isReady).toHaveBeenCalledTimes(1);
    widget?.mv.render(document.body);
  }
  expect(isReady).toHaveBeenCalledTimes(2);
  widgetFactory.purgeListeners('workspaceready');
});

test('scripts may build the widget of an id by themselves', () => {
  const own = { mv: new Panel() };
  Object.assign(widgetFactory, { OWN: () => own });
  expect(widgetFactory.getInstance('OWN')).toBe(own);
  // `getWidget` is a method the factory inherits, not a property of its own, so the id isn't taken
  // for a builder and an ordinary widget is made.
  expect(widgetFactory.getInstance('getWidget')?.mv.itemId).toBe('getWidget');
  expect(widgetFactory.getInstance('')).toBeUndefined();
});

// The server's flags and strings are converted: "300" becomes the number 300, a missing height
// `null`, an empty container flag "N", and missing texts empty strings.
test.each([
  [
    {
      WIDGET_HEADER_IND: 'Y',
      WGT_HT_IN_PIXELS: '300',
      CONTAINER_FLAG: 'Y',
      WGT_DISPLAY_NM: 'Orders',
      BUNDLE_KEY: 'orders',
    },
    {
      isLoadingToolsInside: true,
      height: 300,
      isContainer: 'Y',
      label: 'Orders',
      bundleKey: 'orders',
    },
  ],
  [
    { WIDGET_HEADER_IND: 'N', CONTAINER_FLAG: '' },
    { isLoadingToolsInside: false, height: null, isContainer: 'N', label: '', bundleKey: '' },
  ],
])('a form learns from %j how to show a widget', async (answer, expected) => {
  workspaceMetadata.setControllerUrl('/controller');
  await commands.answerRequests('/controller', { body: JSON.stringify(answer) });
  const containerPanel = {};
  const [described, scope] = await new Promise<[FormWidget, unknown]>((resolve) =>
    vq.jsutil.getMDForFormWidget(
      { WIDGET_ID: 'ORDERS', containerPanel, extraParams: 'all' },
      (...given) => resolve(given),
      'scope',
    ),
  );
  expect(scope).toBe('scope');
  expect(described).toEqual({
    WIDGET_ID: 'ORDERS',
    containerPanel,
    containerId: null,
    extraParamsHandler: null,
    extraParams: 'all',
    scope: null,
    ...expected,
  });
});

test('a form hears what happens in its widget, and adds to the requests of that', () => {
  const appMVRegistry = new AppMVRegistry();
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ appMVRegistry }) });
  const view = new Panel();
  const mvh = Object.assign(new Panel({ items: view }), {
    mvConf: {},
    getSelectedPanel: () => undefined,
    getSystemViewTitle: () => 'All orders',
  });
  const ownExtra = vi.fn();
  const mv = Object.assign(new Panel(), {
    mvh,
    extraParamsHandler: ownExtra,
    loadHandler: vi.fn(() => 'loaded'),
  });
  // Kept before the build, which puts another function in `mv.loadHandler`. That one calls this
  // first, then the form's, and returns the result of this one.
  const ownLoad = mv.loadHandler;
  register(() => ({ mv }));
  const containerPanel = {
    addHandler: vi.fn(),
    extraParamsHandler: vi.fn(() => 'with those of the form'),
    loadHandler: vi.fn(),
    rowclick: vi.fn(),
    cellDataChangeHandler: vi.fn(),
  } satisfies FormWidgetPanel;
  const description = { WIDGET_ID: 'ORDERS', containerPanel, isParentPortlet: true, height: null };
  expect(vq.jsutil.initiateWidgetForForm({ ...description, isClosed: true })).toBeNull();
  expect(vq.jsutil.initiateWidgetForForm(description)?.mv).toBe(mv);

  expect(appMVRegistry.getWidget('ORDERS')).toBe(mv);
  // The widget's own handler is passed to the form, whose handler then takes its place on the
  // widget. A closed widget is wired to nothing, hence a single call.
  expect(containerPanel.addHandler.mock.calls).toEqual([[ownExtra]]);
  expect(mv.extraParamsHandler()).toBe('with those of the form');
  expect(mv.loadHandler()).toBe('loaded');
  expect(ownLoad).toHaveBeenCalledBefore(containerPanel.loadHandler);
  mv.fireEvent('rowclick', 2, ['record'], 'event');
  mv.fireEvent('cellDataChangeHandler', 'QTY', 5, 'record', ['record']);
  // The form has no method for this event.
  mv.fireEvent('cellclick', 'QTY', 5, 'record');
  // The form gets the widget's id as the last argument. For a row click, it takes the place of the
  // event.
  expect(containerPanel.rowclick.mock.calls).toEqual([[2, ['record'], 'ORDERS']]);
  expect(containerPanel.cellDataChangeHandler.mock.calls).toEqual([
    ['QTY', 5, 'record', ['record'], 'ORDERS'],
  ]);
  expect([mvh.owner, mvh.mvConf, view.title]).toEqual([
    mv,
    { isParentPortlet: true },
    'All orders',
  ]);
  expect(LOGGER.error).not.toHaveBeenCalled();
});
