/*
 * Drives widgets from outside, through vq.launch and vq.widgets, and checks windows, launches,
 * hidden columns and saved views. Each test starts in WS2 with the grid W4 drawn and the app at
 * rest, while W1 belongs to WS1 and is reached by a launch. A short script served as a module
 * draws the grid, so its two columns, AMT and AMT_CCY, are what the tests on columns and saving
 * work with.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { button, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { type App, openApp } from './app';

/**
 * Three texts equal their own keys, so a dialog can be recognised by its key. In the first, {0}
 * takes the name the user typed: 'Main' gives 'Main is in use'.
 */
const texts = {
  framework: {
    ERR_VIEW_NM_NT_UNIQUE: '{0} is in use',
    LBL_ERROR: 'LBL_ERROR',
    SYSERROR: 'SYSERROR',
    PREFERENCE_SAVE_SUCCESS: 'PREFERENCE_SAVE_SUCCESS',
  },
};

const view = (VIEW_ID: string, VIEW_DISPLAY_NM: string) => ({
  VIEW_ID,
  VIEW_DISPLAY_NM,
  FLD_TOOLS_LIST: 'REFRESH,gear,collapse,maximize',
  PRODUCT_CODE: 'P',
  SUB_PRODUCT_CODE: 'S',
  FUNCTION_CODE: 'F',
});

const plainButton = (id: string) => button(id, { FLD_BTN_DISPLAY_NM: id });
const FLD_BBAR_BUTTONS = {
  POSITIVE_BUTTONS: [plainButton('OK')],
  NEGATIVE_BUTTONS: [plainButton('NO')],
};

const notes = widget('W1', 'EMPTY', {
  view: { ...view('V1', 'View 1'), FLD_BBAR_BUTTONS },
  views: [],
});
const grid = widget('W4', 'CLASSIC_GRID', { view: view('V4', 'Main') });

const workspaces = [
  workspace('WS1', [layout('L1', [notes], { LAYOUT_LAYOUT: 'TWO-COLUMN' })]),
  workspace('WS2', [layout('L2', [grid], { LAYOUT_LAYOUT: 'TWO-COLUMN' })]),
];

/** This small list has the members that the rest of the app reads from the app's own lists. */
const list = `{
  const columns = ['AMT', 'AMT_CCY'];
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CLASSIC_GRID' }, class extends vq.core.Component {
    initialize() {
      const { elem } = this;
      this.on('destroy', () => elem.replaceChildren());
      const cells = (cell) => '<tr data-item-id="gridColumnHeader">' + columns.map(cell).join('') + '</tr>';
      elem.innerHTML = '<table>' +
        cells((id, place) => '<th data-thindex="' + place + '" data-column-linked="' + id + '">' + id + '</th>') +
        cells((id) => '<td data-item-data="' + id + '|0">' + id + ' 7</td>').replace('gridColumnHeader', 'row') +
        '</table>';
    }
    getCurrentPage() { return 1; }
    getRecords() { return []; }
    getListState() {
      const headerArrayContent = columns.map((id) => ({ _id: id, _dataindex: id, _hidden: 'N', _position: 9 }));
      return { sortInfo: {}, saveAsColFilters: [], headerArrayContent };
    }
  });
}`;

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp(
    {
      widgets: [notes, grid],
      workspaces,
      texts,
      modules: { MV_JQTBS_CLASSIC_LIST: list },
    },
    { viewport: { width: 1200, height: 800 }, screen: { width: 1200, height: 800 } },
  );
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=WS2');
  // hasList is declared further down as a const, which works because the hook runs only after the
  // whole module has been evaluated.
  await hasList();
  await app.atRest();
});
afterEach(() => app.close());

const part = (widgetId: string, itemId: string) =>
  page.locator(`[data-widgetid="${widgetId}"] [data-item-id="${itemId}"]`);
const hasList = () => part('W4', 'portlet-main-content').locator('td').first().waitFor();
/**
 * The object is copied into the page, so it may hold plain data but no functions.
 */
const launch = (what: object) => page.evaluate((given) => vq.launch?.(given), what);

it('business code opens a widget in a window', async () => {
  await launch({ widgetId: 'W1', modalId: 'M1', width: '90%' });
  const shown = page.locator('[data-modal-id="M1"]');
  await shown.getByText('View 1').waitFor();
  // A precision of -2 allows a difference below 50, so with 0.9 * 1136 = 1022.4 a width from about
  // 973 to 1072 passes.
  expect((await shown.locator('.modal-dialog').boundingBox())?.width).toBeCloseTo(0.9 * 1136, -2);
});

it('a widget in a window leaves the same one on the page to business code again', async () => {
  await launch({ widgetId: 'W4', modalId: 'M4' });
  await page.locator('[data-modal-id="M4"] td').first().waitFor();
  await page.locator('[data-modal-id="M4"] [data-dismiss]').click();
  // The window and the page both held W4. With the window gone, getWidget has to give the one on
  // the page, where hiding AMT leaves a single visible cell.
  await page.evaluate(() => vq.widgets.getWidget('W4')?.hide('COLUMN-ID', 'AMT'));
  expect(await page.locator('td:visible').allTextContents()).toEqual(['AMT_CCY 7']);
});

it('a launch goes to the widget in its workspace and presses its buttons once', async () => {
  // The array is put on the page's global object so that later calls can read it. The handler
  // pushes to this same array, so it must not be replaced by a new one.
  await page.evaluate(() => {
    const pressed: string[] = [];
    Object.assign(globalThis, { pressed });
    VWEH.registerHandler('W1', 'bbuttonclick', (id: string) => pressed.push(id));
  });
  const serviceData = { eventType: 'bbuttonclick' };
  const target = { workspaceId: 'WS1', layoutId: 'L1', widgetId: 'W1' };
  await launch({ ...target, launchType: 'SERVICE', serviceData });
  // W1 has one positive button, OK, and one negative, NO, and the launch presses them in that
  // order.
  await expect.poll(() => page.evaluate('pressed')).toEqual(['OK', 'NO']);
  // The workspace is on the screen already.
  await launch({ ...target, launchType: 'SERVICE', serviceData });
  await expect.poll(() => page.evaluate('pressed')).toEqual(['OK', 'NO', 'OK', 'NO']);
  // A closed widget opens for the launch, from here and from elsewhere.
  for (const presses of [3, 4]) {
    await part('W1', 'portlet_closeTool').click();
    // The third launch finds W1 closed in the workspace on screen; the fourth has to change the
    // workspace as well.
    if (presses === 4) await launch({ workspaceId: 'WS2' });
    await app.atRest();
    await launch({ ...target, launchType: 'SERVICE', serviceData });
    // Each launch adds two presses, so the total is 6 after the third and 8 after the fourth.
    await expect.poll(() => page.evaluate('pressed.length')).toBe(2 * presses);
  }
  await launch({ workspaceId: 'WS2&tabId=2' });
  // The hash parameter given along with the workspace id has to arrive unescaped. The pattern is
  // open at its end, so more parameters may follow.
  await expect.poll(() => new URL(page.url()).hash).toMatch(/^#WORKSPACE_ID=WS2&tabId=2/);
});

it('hides one column, and never the last one', async () => {
  // The operation doubles as the name of the method to call, and 'as const' keeps the pair a tuple
  // so that the name stays typed as 'show' or 'hide'.
  const toggle = (operation: 'show' | 'hide', columnId: string) =>
    page.evaluate(([name, id]) => vq.widgets.getWidget('W4')?.[name]('COLUMN-ID', id), [
      operation,
      columnId,
    ] as const);
  const shown = () => page.locator('td:visible').allTextContents();
  await toggle('hide', 'AMT');
  expect(await shown()).toEqual(['AMT_CCY 7']);
  // AMT is hidden already, so AMT_CCY is the last column and this call must change nothing.
  await toggle('hide', 'AMT_CCY');
  expect(await shown()).toEqual(['AMT_CCY 7']);
  await toggle('show', 'AMT');
  expect(await shown()).toEqual(['AMT 7', 'AMT_CCY 7']);
});

it('saves the arrangement of a list under a name of its own', async () => {
  const saveAs = async (name: string) => {
    await part('W4', 'portlet_saveAsTool').click();
    await page.locator('[data-input-id="saveas"]').fill(name);
    await page.locator('[data-button-id="saveas"]').click();
  };
  const closeDialog = async (text: string) => {
    await page.locator('.vq-dialog-window').getByText(text).waitFor();
    await page.locator('[data-item-id="dialogBtnOk"]').click();
  };
  // The empty default lets requests without an action pass through the filter, which then drops
  // them. The order of sending is kept.
  const requests = () =>
    app.server.requests
      .map(({ fields }) => fields)
      .filter(({ INPUT_ACTION = '' }) => /^PREF_|^INIT_VIEW/.test(INPUT_ACTION));
  const names = () => part('W4', 'portlet_switchTool').locator('+ ul li').allTextContents();

  await saveAs('Main');
  await closeDialog('Main is in use');
  // The grid's own view is called Main, so the name is refused before a request goes out. The two
  // requests read further down therefore belong to the second attempt.
  expect(requests()).toEqual([]);

  const saved = { success: true, VIEW_ID: 'V9', WIDGET_ID: 'W4', SYSTEM_VIEW_ID: 'V4' };
  const reply = (INPUT_ACTION: string, json: object) =>
    app.server.answer({ INPUT_ACTION }, { json });
  const VIEW_MD = { ...grid.metadata.VIEW_MD, VIEW_ID: 'V9', VIEW_DISPLAY_NM: 'Mine' };
  // Both answers have to be ready before the save, because the app follows it with a request for
  // the new view, using the id V9 from the first answer.
  reply('PREF_SAVE_ACTION', saved);
  reply('INIT_VIEW', { response: { value: { VIEW_MD } } });
  await saveAs('Mine');
  await closeDialog('PREFERENCE_SAVE_SUCCESS');
  await expect.poll(names).toEqual(['Main', 'Mine']);
  const [save, load] = requests();
  expect(save).toMatchObject({
    INPUT_ACTION: 'PREF_SAVE_ACTION',
    PAGE_CODE_TYPE: 'WIDGET_PREFERENCE',
    PRODUCT_NAME: 'P',
    WIDGET_ID: 'W4',
    SYSTEM_VIEW_ID: 'V4',
    VIEW_DISPLAY_NM: 'Mine',
  });
  // A new view has no id of its own yet; it gets V9 from the server, and the load then asks for
  // it.
  expect(save).not.toHaveProperty('VIEW_ID');
  // The list reports position 9 for both columns, so 0 and 1 can only come from their order at the
  // time of saving. A missing body becomes an empty string, on which JSON.parse throws.
  expect(JSON.parse(save?.JSON_DATA ?? '')._colProperties).toMatchObject([
    { _id: 'AMT', _position: 0 },
    { _id: 'AMT_CCY', _position: 1 },
  ]);
  expect(load).toMatchObject({
    INPUT_ACTION: 'INIT_VIEW',
    PAGE_CODE_TYPE: 'VDF_CODE',
    VIEW_ID: 'V9',
    WIDGET_ID: 'W4',
    __LISTVIEW_REQUEST: 'Y',
    __PIGGYBACKREQUEST: 'Y',
    INPUT_LANGUAGE_ID: 'en_US',
  });

  // An answer without a success flag leaves open whether the view was saved. The dialog has to say
  // so, and the menu keeps its two names.
  reply('PREF_SAVE_ACTION', {});
  await app.atRest();
  await hasList();
  await saveAs('Third');
  await closeDialog('this may have gone through');
  expect(await names()).toEqual(['Main', 'Mine']);
});
