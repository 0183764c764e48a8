/*
 * Launches apps, widgets and workspaces in a real tab layout and checks where each launch leads
 * and when it ends. A launch opens a workspace and layout, waits for the list there, looks for the
 * wanted record and runs a service on it beside the list. The tests steer this through shared
 * state: the wanted record number, the handler registries and the market, which can hold answers
 * back. Setup builds the stage anew for each test, and many checks also make sure that no mask or
 * running launch is left behind.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_APP';
import '#modules/MV_ext_CLASSIC_GRID';
import '#modules/MV_ext_EMPTY';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VGH } from '#core/registries/globalHandlers';
import { ACHR } from '#core/registries/handlerRegistries';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { vq } from '#core/root';
import { isLaunching } from '#desktop/launching/currentLaunch';
import { Container } from '#desktop/toolkit/base/container';
import { Panel } from '#desktop/toolkit/panel/panel';
import type { Tabs } from '#desktop/toolkit/tabs/tabs';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import type { SimpleLiveGrid } from '#desktop/views/list/classic/simpleLiveGrid';
import type { MultiView } from '#desktop/widgets/multiView/multiViewTypes';
import type { LayoutPanel } from '#desktop/workspaces/layouts';
import { fillForm } from '#forms/submission/standingFixture';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { loadPlacing } from '#kit/responsive/placing';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { column, recordApps, widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { WSManager } from '#workspace/managers/workspaceManager';
import { type Market, openMarket } from '../market/market';

const records = ['N-1', 'N-2', 'N-3'].map((NO) => ({ id: NO, NO }));
/**
 * The three records fit on one page, but the initial count is 2, so N-3 is the one that lies
 * beyond the first batch. The menu offers PAY, the service that the launches run.
 */
const list = widget('W', 'CLASSIC_GRID', {
  view: {
    FLD_SELECTION_TYPE: 'ROW_SINGLE',
    FLD_RECORDS_PER_PAGE: '10',
    INITIAL_RECORDS_COUNT: '2',
    FLD_COLUMN_LIST: [column('NO')],
  },
  menu: recordApps('C', ['PAY']),
  records,
});
const contextApp = widget('C', 'EMPTY');
const other = widget('X', 'EMPTY');
const apps = widget('APPS', 'APP');

const columns = { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '70,30' };
const beside = { BLOCK_POSITION: 'RIGHT' };
/**
 * HOME comes first and is the tab that is active at the start. In WS1 the layouts are tabs, and
 * tests activate them by position: 0 is L0, 1 is L1.
 */
const WORKSPACES = [
  workspace('HOME', [layout('H1', [other])]),
  workspace(
    'WS1',
    [
      layout('L0', [other]),
      layout('L1', [list, slot(contextApp, beside)], { ...columns, CONTEXT_APP_WIDGET: 'C' }),
      layout('L2', [apps, contextApp], { CONTEXT_APP_WIDGET: 'C' }),
    ],
    { WORKSPACE_LAYOUT: 'TAB' },
  ),
  // Its layouts stand below one another.
  workspace('WS2', [
    layout('S1', [other]),
    layout('S2', [list, slot(contextApp, beside)], { ...columns, CONTEXT_APP_WIDGET: 'C' }),
  ]),
];

/**
 * The launch that most tests start from. Others spread it and override fields, setting SERVICE_ID
 * to undefined where PAY must not come along.
 */
const app = {
  APP_ID: 'A1',
  APP_TYPE: 'FORM',
  RENDERER_TYPE: 'INLINE',
  WORKSPACE_ID: 'WS1',
  LAYOUT_ID: 'L1',
  WIDGET_ID: 'W',
  SERVICE_ID: 'PAY',
} satisfies AppRecord;

/**
 * Matches the request for the records of the list. Holding it stops a launch halfway.
 */
const loading = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'W' };

let market: Market;
let stage: Container;
let tabs: Tabs;
/**
 * Read when the predicate runs, not when it is registered, so a test can change it between
 * launches.
 */
let wanted: string;
const pay = vi.fn();
/**
 * The handler of A1 returns this predicate, and a launch tries it on the rows to find its record.
 */
const isWanted = vi.fn((row: { data: { NO: string } }) => row.data.NO === wanted);

/**
 * The handler gets the record twice, as md on its this value and as its argument.
 */
const launch = (md: AppRecord = app) => vq.AppContainerUtil?.appClickHandler?.call({ md }, md);
const find = (itemId: string) => tabs.find('itemId', itemId)[0];
/**
 * The tab panel that holds the layouts of WS1. It is undefined until the container of L1 exists,
 * which is why tests poll for it.
 */
const layouts = () => find('L1_LAYOUT_CONTAINER')?.owner as unknown as Tabs;
const grid = () => tabs.find('xtype', 'simplelivegrid')[0] as SimpleLiveGrid | undefined;
const modeOf = (panel?: object) => (panel as LayoutPanel | undefined)?.loadingMode;
const selected = () => grid()?.getSelectedData();
/**
 * The record numbers on which PAY ran, in order, so repeated or missing runs show up as well.
 */
const paid = () => pay.mock.calls.map(([{ record }]) => record.data.NO);
const masks = () => document.querySelectorAll('.vq-mask').length;

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({ widgets: [list, contextApp, other, apps] }, 'desk1');
  await Promise.all([loadCleaner(), loadPlacing()]);
  // The workspaces have to be in place before the manager is built, since its tabs come from them.
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES } as never);
  stage = new Container({ layout: 'fit', height: 700, renderTo: document.body });
  const manager = new WSManager({ elem: stage, config: applicationLayout });
  tabs = manager.getContainer()?.getItem?.(0) as unknown as Tabs;
  stage.add(tabs);
  stage.doLayout();
  pay.mockClear();
  VMHR.registerHandler('PAY', pay);
  wanted = 'N-2';
  isWanted.mockClear();
  // Registered again before each test, because some tests put null or a handler of their own in
  // its place.
  ACHR.registerHandler('A1', () => isWanted);
});

afterEach(async () => {
  // Answers still under way must arrive while the stage exists, not in the next test.
  await market.untilAnswered();
  // Walks a copy, as a destroyed window leaves the list.
  for (const open of [...pageWindows.windows]) open.destroy();
  stage.destroy();
});

test('an app acts on the record that it is for, wherever the list has it', async () => {
  expect(tabs.getActiveTab()?.itemId).toBe('HOME');
  launch();
  await expect.poll(paid).toEqual(['N-2']);
  expect([tabs.getActiveTab()?.itemId, masks()]).toEqual(['WS1', 0]);
  // The service alone is not enough: the row of the record has to be selected as well.
  expect(selected()).toEqual([expect.objectContaining({ NO: 'N-2' })]);
  expect(find('L1_LAYOUT_CONTAINER')).toMatchObject({ loadingMode: 'A' });

  // The list is already open with N-2 selected, so this launch has to move the selection.
  wanted = 'N-1';
  launch();
  await expect.poll(paid).toEqual(['N-2', 'N-1']);
  // The list delays the end of its page.
  wanted = 'N-3';
  launch();
  await expect.poll(paid).toEqual(['N-2', 'N-1', 'N-3']);
  expect([selected(), masks()]).toEqual([[expect.objectContaining({ NO: 'N-3' })], 0]);
});

test('an app serves a record again, and does nothing to it when its own is not there', async () => {
  const services: unknown[] = [];
  // Notes the content panel that stands at the moment PAY runs. Two different panels after two
  // launches show that the second did not reuse the first.
  pay.mockImplementation(() => services.push(tabs.find('name', 'content-panel')[0]));
  // The mockClear in the setup forgets calls but keeps an implementation, so this one needs a full
  // reset.
  onTestFinished(() => void pay.mockReset());
  for (const times of [1, 2]) {
    launch();
    await expect.poll(() => pay.mock.calls.length).toBe(times);
  }
  // The services of the first launch would soon be replaced, together with what they have opened.
  expect(new Set(services).size).toBe(2);

  wanted = 'N-9';
  isWanted.mockClear();
  launch();
  // No row is N-9, so the predicate runs once for each of the three records. After that the launch
  // must end by itself, with PAY still at its two earlier runs.
  await expect.poll(() => isWanted.mock.calls.length).toBe(records.length);
  expect([paid(), masks(), isLaunching()]).toEqual([['N-2', 'N-2'], 0, false]);
});

const rowAt = (index: number) => grid()?.getView().getRow(index) as HTMLElement;
/**
 * One entry for each content panel, true if it is shown. An empty list means that the services are
 * gone, not merely hidden.
 */
const services = () => tabs.find('name', 'content-panel').map(({ hidden }) => !hidden);

test.each([
  ['the user selects another one', () => userEvent.click(rowAt(0))],
  ['its list goes', () => find('W')?.destroy()],
])('the apps of a record end when %s', async (_, leaveRecord) => {
  launch();
  await expect.poll(paid).toEqual(['N-2']);
  expect(services()).toEqual([true]);
  // Loading the list again is not leaving the record, so its services have to survive this.
  grid()?.reloadData();
  await market.untilAnswered();
  expect(services()).toEqual([true]);
  await leaveRecord();
  await expect.poll(services).toEqual([]);
  const { items } = (find('C') as MultiView).getCurrentViewObj() ?? {};
  // With the services gone, the context app shows its own single item again.
  expect(items?.map(({ hidden }) => hidden)).toEqual([false]);
});

const question = page.getByRole('dialog', { name: 'Confirmation' });

test.each([
  ['the service of another record', () => launch()],
  ['the menu of another record', () => userEvent.click(rowAt(0), { button: 'right' })],
  ['another widget', () => launch({ ...app, APP_TYPE: 'WIDGET', WIDGET_ID: 'X' })],
])('%s takes the place of a filled form only if the user agrees', async (_, open) => {
  wanted = 'N-1';
  launch();
  await expect.poll(paid).toEqual(['N-1']);
  const contextApp = find('C') as MultiView;
  const form = new Panel({ html: 'Amount' });
  const place = { isWUXContainer: true, type: 'W' } as const;
  // Puts the form where a service would open one, so that whatever replaces the content of the
  // context app has to deal with it.
  contextApp.getCurrentViewObj()?.activateContainer(form, contextApp, place);
  fillForm(form);
  // What follows is the user's own step.
  await userEvent.click(rowAt(1));
  wanted = 'N-2';
  await open();
  await expect.element(question).toHaveTextContent('What you entered will be lost.');
  // While the question is open the form still stands, and the launch neither counts as running nor
  // masks the page.
  expect([form.isDestroyed, isLaunching(), masks()]).toEqual([false, false, 0]);
  await userEvent.click(question.getByRole('button', { name: 'OK' }));
  await expect.poll(() => form.isDestroyed).toBe(true);
});

test('an app in a window leads away from a filled form only if the user agrees', async () => {
  // Makes the app a child of the APPS widget, which then shows an icon for it.
  appContainers.setAppContainerMetadta({ APPS: { CHILD_APPS: [app] } });
  await expect.poll(() => find('X')).toBeDefined();
  fillForm(find('X'));
  await userEvent.click(find('X')?.element as HTMLElement);
  vq.launch?.({ widgetId: 'APPS' });
  const icon = await vi.waitUntil(() => document.querySelector('.vq-app-icon button'));
  await userEvent.click(icon);
  await expect.element(question).toHaveTextContent('What you entered will be lost.');
  // The app belongs to WS1, but until the user agrees the filled form on HOME stays in front.
  expect(tabs.getActiveTab()?.itemId).toBe('HOME');
  await userEvent.click(question.getByRole('button', { name: 'OK' }));
  await expect.poll(paid).toEqual(['N-2']);
});

// Each case has a way to leave and a way back. Leaving the layout stays within WS1, so there is
// nothing to come back to.
test.each([
  ['workspace', () => tabs.activate('HOME'), () => tabs.activate('WS1')],
  ['layout', () => layouts().activate(0), () => {}],
])('a launch ends when the user goes to another %s', async (_, leave, comeBack) => {
  // With the records held, the launch is sure to be still running when the user leaves.
  const release = await market.hold(loading);
  launch();
  await market.untilRequested(loading);
  expect(isLaunching()).toBe(true);
  leave();
  await expect.poll(isLaunching).toBe(false);
  expect(masks()).toBe(0);
  // The records arrive after the launch has ended, and must not revive it.
  await release();
  comeBack();
  await expect.poll(layouts).toBeDefined();
  layouts().activate(1);
  await expect.poll(() => grid()?.getStore().getCount()).toBeGreaterThan(0);
  // The list now has its rows, yet PAY has not run: the user opened the layout, not the launch.
  expect([isLaunching(), paid()]).toEqual([false, []]);
});

test('an app works in each of the layouts that stand below one another', async () => {
  const below = { ...app, WORKSPACE_ID: 'WS2', LAYOUT_ID: 'S2' };
  // Too low for both layouts of WS2, so the list starts out of sight. The row must end up within
  // the stage.
  stage.setHeight(150);
  launch(below);
  await expect.poll(paid).toEqual(['N-2']);
  expect(masks()).toBe(0);
  const row = grid()?.getView().getRow(1)?.getBoundingClientRect();
  expect(row?.bottom).toBeLessThanOrEqual(stage.element.getBoundingClientRect().bottom);
  // A widget that is launched here has to open inside the context app of the same layout.
  launch({ ...below, APP_TYPE: 'WIDGET', WIDGET_ID: 'APPS', SERVICE_ID: undefined });
  const inPlace = () => (find('C') as Container | undefined)?.find('itemId', 'APPS')[0];
  await expect.poll(inPlace).toBeDefined();
});

test('a row that other code has registered counts once, and the first one from then on', async () => {
  // Takes the predicate away, so that the row registered for the widget decides.
  ACHR.registerHandler('A1', null);
  VGH.registerHandler('W', { COLUMN_ID: 'NO', COLUMN_VALUE: 'N-2' });
  const clicked = vi.fn();
  VWEH.registerHandler('W', 'cellclick', clicked);
  onTestFinished(() => VWEH.unregisterHandler('W', 'cellclick'));
  launch();
  await expect.poll(paid).toEqual(['N-2']);
  launch();
  // The registered row was used up by the first launch. The second finds none and takes the first
  // record, N-1.
  await expect.poll(paid).toEqual(['N-2', 'N-1']);
  // The second argument of the handler is the value of the cell. The launches raise the same event
  // as a click of the user would.
  expect(clicked.mock.calls.map(([, value]) => value)).toEqual(['N-2', 'N-1']);
});

test('a widget opens in place of the context app, or in a window that Escape closes', async () => {
  const shown = { ...app, APP_TYPE: 'WIDGET', WIDGET_ID: 'X', SERVICE_ID: undefined } as const;
  launch(shown);
  const inPlace = () => (find('C') as Container | undefined)?.find('itemId', 'X').length;
  await expect.poll(inPlace).toBe(1);

  // A window also replaces a launch that is still running.
  launch();
  // Checked without waiting: a launch counts as running as soon as it is called, and the window
  // ends it just as directly.
  expect(isLaunching()).toBe(true);
  launch({ ...shown, RENDERER_TYPE: 'WINDOW' });
  expect([isLaunching(), masks()]).toEqual([false, 0]);
  await expect.element(page.getByRole('dialog')).toBeVisible();
  expect(pageWindows.windows.map((window) => window.getWidth())).toEqual([500]);
  await userEvent.keyboard('{Escape}');
  launch({ ...shown, RENDERER_TYPE: 'WINDOW', WIDGET_ID: undefined });
  // Shows two things at once: Escape closed the first window, and a launch without a widget id
  // opens none.
  expect(pageWindows.windows).toEqual([]);
});

test("a form app's handler takes over in the layout of the app", async () => {
  // Counts the L1 layouts at the time of the call. A result of 1 proves that the layout was there
  // before the handler ran.
  const open = vi.fn(() => tabs.find('itemId', 'L1').length);
  ACHR.registerHandler('A1', open);
  launch({ ...app, RENDERER_TYPE: 'WINDOW' });
  await expect.poll(() => open.mock.calls).toEqual([[{}]]);
  expect(open).toHaveReturnedWith(1);
});

test('an app leads on to one that another widget offers', async () => {
  // This app is offered by APPS in layout L2. The launch below names it as its service, so
  // finishing the one has to start the other.
  const next = { ...app, APP_ID: 'A2', RENDERER_TYPE: 'WINDOW', LAYOUT_ID: 'L2' } as const;
  appContainers.setAppContainerMetadta({ APPS: { CHILD_APPS: [next] } });
  const open = vi.fn();
  ACHR.registerHandler('A2', open);
  launch({ ...app, LAYOUT_ID: 'L2', WIDGET_ID: 'APPS', SERVICE_ID: 'A2' });
  await expect.poll(() => open.mock.calls).toEqual([[{}]]);
});

test('code for all bindings opens a workspace as the user does', async () => {
  vq.launch?.({ workspaceId: 'UNKNOWN' });
  // An unknown workspace is ignored, and the active tab stays.
  expect(tabs.getActiveTab()?.itemId).toBe('HOME');
  // A plain string is accepted as the workspace id too. The declared type does not allow it, hence
  // the cast.
  vq.launch?.('WS1' as never);
  expect(tabs.getActiveTab()?.itemId).toBe('WS1');
  const modes = () => ['L0', 'L1'].map((id) => find(`${id}_LAYOUT_CONTAINER`)).map(modeOf);
  await expect.poll(modes).toEqual(['L', undefined]);
  // The part after the ampersand does not keep the workspace from being found.
  vq.launch?.({ workspaceId: 'WS1&TAB=2', layoutId: 'L1' });
  await expect.poll(modes).toEqual(['L', 'A']);
  layouts().activate(0);
  layouts().activate(1);
  // The mode tells how a layout was last opened: A by a launch, L as a tab. L1 therefore changes
  // from A to L once the user returns to it.
  expect(modes()).toEqual(['L', 'L']);
});

test('a launch brings its widget into sight', async () => {
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView');
  vq.launch?.({ workspaceId: 'WS2', layoutId: 'S2', widgetId: 'C' });
  // The contexts are the elements on which the method was called, so exactly one was scrolled to.
  await expect.poll(() => scroll.mock.contexts).toHaveLength(1);
});
