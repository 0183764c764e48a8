/*
 * Drives the customizer panel of a chart by touch and checks both the filters that reach the
 * server and the cities that the chart then shows. Each test begins with start, which opens an app
 * with a chart in one workspace and nothing in the other, and leaves the panel open. The helpers
 * look up their elements on every call, because app and page are replaced for each test and the
 * panel comes and goes within one.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { layout, workspace } from '#server/builders/workspaces';
import { type App, openApp } from './app';
import { chartOn, cityChart } from './chartStage';
import { doubleTap } from './stage';

let app: App;
let page: Page;
afterEach(() => app.close());

const customizing = { CHART_ACTION_CODE: 'CUSTOMIZE' };
/**
 * Gives the parsed filters of the customize requests so far, in order of arrival. An empty array
 * therefore shows that nothing was sent, and a single entry that nothing was sent twice.
 */
const sent = () =>
  app.server.requests
    .filter(({ fields }) => fields.CHART_ACTION_CODE === 'CUSTOMIZE')
    .map(({ fields }) => JSON.parse(fields.ADDL_FILTERS ?? ''));

const panel = () => page.locator('#VC1_C1_customizationBasePanel');
const inPanel = (selector: string) => panel().locator(selector);
const ofColumn = (ending: string) => inPanel(`#VC1_C1-${ending}`);
const apply = () => inPanel('[data-item-id="customizer-apply"]').tap();

const citiesShown = async () =>
  (await chartOn(page, 'C1').texts()).filter((text) => /Pune|Agra|Goa/.test(text));

async function openPanel(): Promise<void> {
  await chartOn(page, 'C1').use('customizeTool');
  await panel().waitFor();
}

async function start(): Promise<void> {
  const chart = cityChart('C1');
  app = await openApp(
    {
      widgets: [chart],
      workspaces: [workspace('WS1', [layout('L1', [chart])]), workspace('WS2', [layout('L2', [])])],
      modules: { WSPACE_WS1: '', WSPACE_WS2: '' },
    },
    { hasTouch: true, isMobile: true },
  );
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
  await chartOn(page, 'C1').drawing.waitFor();
  await openPanel();
}

/**
 * An element that isn't visible has no box. The defaults then give the point 0, 0, so a gesture
 * lands in the corner of the page instead of failing here. A box at x 10 with a width of 40 gives
 * x 30.
 */
async function middleOf(element: Locator) {
  const { x = 0, y = 0, width = 0, height = 0 } = (await element.boundingBox()) ?? {};
  return { x: x + width / 2, y: y + height / 2 };
}

async function doubleTapColumn(columnId: string): Promise<void> {
  const { x, y } = await middleOf(inPanel(`#${columnId}`));
  await doubleTap(page, x, y);
}

async function dragByFinger(columnId: string, target: string): Promise<void> {
  const [from, to] = [await middleOf(inPanel(`#${columnId}`)), await middleOf(inPanel(target))];
  // Playwright's touchscreen can only tap, so a drag needs raw touch events through a DevTools
  // session, which Chromium alone offers.
  const phone = await app.context.newCDPSession(page);
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  // The finger moves in five steps, as a single jump may not count as a drag. From x 100 to x 200
  // it passes 120, 140, 160 and 180, and the last part puts it exactly on the target.
  for (const part of [0.2, 0.4, 0.6, 0.8, 1]) {
    const point = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
    await phone.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
  }
  // The finger stays down until the page shows a drop area; lifted sooner, it could end the
  // gesture without a drop.
  await inPanel('.dragdrop-area').waitFor();
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

it('a filter holds until a refresh, and its row until the user leaves', async () => {
  await start();
  expect(await inPanel('.chartCustomizeTool-columnList').allTextContents()).toEqual([
    'AMT',
    'CITY',
  ]);
  await doubleTapColumn('AMT');
  // A second double tap on the same column must not add another row, which the count of 1 below
  // checks.
  await doubleTapColumn('AMT');
  await ofColumn('AMT-filterOperation').selectOption('BTW');
  expect(await ofColumn('AMT-filterRowCont').count()).toBe(1);
  await panel().getByPlaceholder('From').fill('4');
  await panel().getByPlaceholder('To').fill('6');
  await apply();
  await panel().waitFor({ state: 'hidden' });
  // The range goes out as two constraints, above 4 and below 6, and Pune is the one city that
  // meets both.
  expect(sent()[0]._colFilters).toEqual([
    { _constraint: '>', _field: 'AMT', _value_txt: '4' },
    { _constraint: '<', _field: 'AMT', _value_txt: '6' },
  ]);
  await expect.poll(citiesShown).toEqual(['Pune']);
  await chartOn(page, 'C1').use('refreshTool');
  // The tags belong to the expected text: the name is drawn as it stands and not read as markup.
  await expect.poll(citiesShown).toEqual(['Pune', 'Agra', '<b>Goa</b>']);
  expect(app.errors).toEqual([]);

  await openPanel();
  // Nothing is entered in this round. The 6 that is found afterwards comes from the first one, so
  // it has outlived the apply, the refresh and this failed request.
  app.server.answer(customizing, { status: 500 });
  await apply();
  await page.getByRole('button', { name: 'OK' }).tap();
  await app.atRest();
  expect(await panel().getByPlaceholder('To').inputValue()).toBe('6');
  expect(await ofColumn('AMT-filterRowCont').isVisible()).toBe(true);

  // A new hash doesn't reload the document, so the filter row has to be dropped by the app itself.
  // The wait for the mask to go makes sure that the first workspace is gone before the user
  // returns.
  await page.evaluate(() => location.assign('#WORKSPACE_ID=WS2'));
  await page.locator('#VC1_C1_mask').waitFor({ state: 'detached' });
  await page.goBack();
  await chartOn(page, 'C1').drawing.waitFor();
  await openPanel();
  expect(await inPanel('#tab1MsgBox').isVisible()).toBe(true);
  expect(await inPanel('[data-id]').count()).toBe(0);
});

it('a chart without an X axis is refused, and a finger lays out a pivot', async () => {
  await start();
  await inPanel('#Tab-2').tap();
  for (const id of ['CITY', 'AMT']) {
    await doubleTapColumn(id);
    await ofColumn(`${id}-axisOptions`).selectOption('Y');
  }
  await apply();
  const dialog = page.getByRole('dialog').filter({ hasText: 'Check your configuration' });
  expect(await dialog.innerText()).toContain(
    'Atleast one of the columns must be mapped as X axis.',
  );
  await dialog.getByRole('button', { name: 'OK' }).tap();
  await ofColumn('CITY-axisOptions').selectOption('X');
  // The refusal happens in the browser: no request has left, although Apply was pressed.
  expect(sent()).toEqual([]);

  await inPanel('#Tab-3').tap();
  await dragByFinger('CITY', '.tab3-xRowCont');
  await inPanel('.tab3-xRowCont > #VC1_C1-CITY-X-RowCont').waitFor();
  await dragByFinger('AMT', '.tab3-dataColumnCont');
  // The row's id has an X in it here too, so it is the parent in the selector that proves where
  // the column was dropped.
  const chosen = inPanel('.tab3-dataColumnCont > #VC1_C1-AMT-X-RowCont option:checked');
  expect(await chosen.textContent()).toBe('Sum');
  await apply();
  await panel().waitFor({ state: 'hidden' });
  // One request is expected in all. CITY was dropped on the rows and also gives the label, and AMT
  // is summed without the user choosing so.
  expect(sent().map(({ _pivot }) => _pivot)).toEqual([
    { rows: ['CITY'], columns: [], data: [{ field: 'AMT', aggr: 'sum' }], label: 'CITY' },
  ]);
  expect(app.errors).toEqual([]);
});

it('a maximised chart is customized from a panel above its window', async () => {
  await start();
  // The panel that start left open is closed first, so that it is opened anew above the maximised
  // window.
  await inPanel('[data-item-id="customizer-close"]').tap();
  await chartOn(page, 'C1').use('maximizeTool');
  await page.locator('.flaticon-modal-close').waitFor();
  await openPanel();
  await doubleTapColumn('AMT');
  await ofColumn('AMT-filterOperation').selectOption('>');
  await panel().getByPlaceholder('Value').fill('6');
  await apply();
  await expect.poll(citiesShown).toEqual(['Agra']);
  await page.locator('.flaticon-modal-close').tap();
  // The value was entered while the chart was maximised, and must be there when the panel opens
  // from its usual place.
  await openPanel();
  expect(await panel().getByPlaceholder('Value').inputValue()).toBe('6');
  expect(app.errors).toEqual([]);
});
