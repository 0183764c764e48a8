/*
 * Runs the chart widget in a browser against a test server whose answers a test can hold or
 * replace. Most tests go through open, which shows the given widgets in WS1 and hands back the
 * helpers for chart C1. They then tap tools and compare the drawing with the server's log of
 * requests and the page's record of events. The variables app and page are shared, so each test
 * sets them before it uses the other helpers. A held or replaced answer must be in place before
 * the refresh that is to meet it.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { container, type Widget, widget, xColumn, yColumn } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { listAnswer } from '#server/core/transport/envelopes';
import { type App, openApp } from './app';
import { chartOn, cities, cityChart } from './chartStage';

/** The workspace's business code. */
const handlers = `
  globalThis.heard = { chartRendered: [], widgetrendered: [], drilldown: [] };
  VWEH.registerHandler('C1', 'chartRendered', ({ id, type }) => { heard.chartRendered.push({ id, type }); });
  VWEH.registerHandler('C1', 'widgetrendered', () => { heard.widgetrendered.push('C1'); });
  VWEH.registerHandler('C1', 'drilldown', (...given) => { heard.drilldown.push(given); });
`;

/**
 * Serves both as the fields expected of C1's data request and as the pattern by which the server
 * picks requests to hold or answer. A test for another chart overrides WIDGET_ID.
 */
const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'C1' };

let app: App;
let page: Page;

/**
 * Puts the shown widgets into the layout of WS1. Children are only made known to the server,
 * because their container places them. The shown widgets must include a chart C1, or the wait for
 * its drawing never ends well. WS2 is empty and gives tests a place to go when they leave the
 * charts.
 */
async function open(shown: Widget[] = [cityChart('C1')], children: Widget[] = []) {
  const widgets = [...shown, ...children];
  const workspaces = [
    workspace('WS1', [layout('L1', shown)]),
    workspace('WS2', [layout('L2', [])]),
  ];
  const modules = { WSPACE_WS1: handlers, WSPACE_WS2: '' };
  app = await openApp({ widgets, workspaces, modules }, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
  const chart = chartOn(page, 'C1');
  await chart.drawing.waitFor();
  return chart;
}
afterEach(() => app.close());

/**
 * Returns the whole history of an event since the page loaded. Nothing empties it, so expected
 * lists and lengths include earlier taps.
 */
const heard = (event: string) => page.evaluate(`heard.${event}`);
/**
 * Covers the requests of all widgets, not just C1, so a length of 1 also shows that switching a
 * chart asked for nothing new.
 */
const dataRequests = () =>
  app.server.requests.filter(({ fields }) => fields.INPUT_ACTION === 'INIT_DATA_ACTION');
const answerWith = (records: object[], additionalData?: object) => ({
  json: listAnswer(records, records.length, additionalData),
  times: 1,
});
/**
 * Refreshes without the tool menu, so it also works while the chart is collapsed.
 */
const refresh = () => page.evaluate(() => vq.widgets.getWidget('C1')?.refresh());

it('a launch scrolls to a chart', async () => {
  await open(['C1', 'C2', 'C3'].map((id) => cityChart(id)));
  const launch = (target: object) => page.evaluate((given) => vq.launch?.(given), target);
  await launch({ workspaceId: 'WS2' });
  // Without this wait, the wait for C3 below could find the drawing from the first visit.
  await chartOn(page, 'C1').frame.waitFor({ state: 'detached' });
  // The charts above it are drawn last, and push it down.
  const release = ['C1', 'C2'].map((WIDGET_ID) => app.server.hold({ ...dataRequest, WIDGET_ID }));
  await launch({ workspaceId: 'WS1', layoutId: 'L1', widgetId: 'C3' });
  await chartOn(page, 'C3').drawing.waitFor();
  for (const letThrough of release) letThrough();
  await chartOn(page, 'C2').drawing.waitFor();
  // Two drawings of 300 pixels each stand above C3, so without a scroll its top would lie beyond
  // 600.
  const top = () => chartOn(page, 'C3').frame.evaluate((one) => one.getBoundingClientRect().top);
  await expect.poll(top).toBeLessThan(400);
});

it('a chart is drawn, tapped, switched to a pie and read as a table', async () => {
  const chart = await open();
  // The match also fixes the number of requests at one. The view of cityChart has its product and
  // function codes undefined, so the codes expected here are not taken from it.
  expect(dataRequests().map(({ fields }) => fields)).toMatchObject([
    {
      ...dataRequest,
      PAGE_CODE_TYPE: 'VDF_CODE',
      PRODUCT_NAME: 'VARNEL',
      INPUT_PRODUCT_CODE: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      VIEW_ID: 'VC1',
      forceCallbacks: 'true',
    },
  ]);
  // The tags must appear as text. Had the label been read as markup, only Goa would be left.
  expect(await chart.texts()).toContain('<b>Goa</b>');
  // The id joins the view, the widget and the kind of widget. The view's type BAR is reported as
  // COLUMN2D.
  expect(await heard('chartRendered')).toEqual([{ id: 'VC1_C1_CHART', type: 'COLUMN2D' }]);

  await chart.tapColumn('Agra');
  await expect.poll(() => heard('drilldown')).toMatchObject([['AMT', 7, cities[1]]]);
  await chart.tapColumn('<b>Goa</b>');
  await expect.poll(() => page.locator('.vq-chart-tip').textContent()).toContain('<b>Goa</b>');
  // The tap on Agra is still in the history, so the second tap makes two.
  await expect.poll(() => heard('drilldown')).toHaveLength(2);

  // The menu leaves out the type that is showing: columns offer BAR2D and PIE2D, and the pie
  // offers BAR2D and COLUMN2D. While the table shows, only these two switches remain.
  const switches = ['portlet_SWITCH_TO_GRID', 'portlet_SWITCH_TO_CHART'];
  expect(await chart.offers()).toEqual([...switches, 'portlet_BAR2D', 'portlet_PIE2D']);
  await chart.use('chartTool', 'PIE2D');
  // Counts different fills, so a pie whose three cities each have their own colour gives 3. The
  // same count later shows that the way back from the table leads to the pie, not to columns.
  const colours = async () =>
    new Set(await chart.marks.evaluateAll((all) => all.map((one) => one.getAttribute('fill'))));
  await expect.poll(async () => (await colours()).size).toBe(3);
  // The menu is refilled just after it has opened.
  await expect.poll(chart.offers).toEqual([...switches, 'portlet_BAR2D', 'portlet_COLUMN2D']);

  await chart.use('chartTool', 'SWITCH_TO_GRID');
  await expect.poll(() => chart.frame.locator('th').allTextContents()).toEqual(['CITY', 'AMT']);
  expect(await chart.frame.locator('td:first-child').allTextContents()).toEqual(
    cities.map(({ CITY }) => CITY),
  );
  expect(await chart.drawing.count()).toBe(0);
  await expect.poll(chart.offers).toEqual(switches);
  await chart.use('chartTool', 'SWITCH_TO_CHART');
  await expect.poll(async () => (await colours()).size).toBe(3);
  expect(await chart.frame.locator('table').count()).toBe(0);

  // A late request would be missed if the count were taken before the page is at rest.
  await app.atRest();
  expect(dataRequests()).toHaveLength(1);
  expect(await heard('widgetrendered')).toEqual(['C1']);
  expect(app.errors).toEqual([]);
});

it('a chart shows its newest answer, outlives a bad one, and leaves nothing behind', async () => {
  const chart = await open();
  // Only the first refresh is held. The second one passes it and brings 50, and then the older
  // answer with Pune at 5 is let through. It must not replace the newer drawing.
  const letThrough = app.server.hold(dataRequest, { times: 1 });
  // The wait for the request starts before the taps, so that a quick request is not missed.
  await Promise.all([app.server.next(dataRequest), chart.use('refreshTool')]);
  app.server.answer(dataRequest, answerWith([{ CITY: 'Pune', AMT: 50 }]));
  await refresh();
  await expect.poll(chart.texts).toContain('50.00');
  letThrough();
  await app.atRest();
  expect(await chart.texts()).toContain('50.00');

  const chartProperties = { dataEmptyMessage: 'No Orders Fulfilled' };
  app.server.answer(dataRequest, answerWith([], { chartProperties }));
  await refresh();
  await chart.drawing.getByText('No Orders Fulfilled').waitFor();

  // The string is cut off and cannot be parsed. The chart must still draw its records, with
  // exactly one error reported.
  const JSON_DATA = { CONFIG_TYPE: 'ANNOTATION', JSON_STRING: '[{' };
  app.server.answer(dataRequest, answerWith(cities, { JSON_DATA }));
  await refresh();
  await expect.poll(chart.texts).toContain('Agra');
  expect(app.errors).toEqual([expect.stringContaining('no JSON')]);

  // After a failed request the previous drawing stays in use: once the error window is closed, a
  // tap on its first column still reports Pune with 5.
  app.server.answer(dataRequest, { status: 500, times: 1 });
  await refresh();
  await page.locator('.vq-dialog-window--error').getByRole('button', { name: /ok/i }).tap();
  await chart.marks.first().tap();
  await expect.poll(() => heard('drilldown')).toMatchObject([['AMT', 5, cities[0]]]);

  // Chart data is kept under the id of the chart and under that of the view. Both entries must be
  // there while the chart shows, and gone once the user has left the workspace.
  const cached = `['VC1_C1_CHART', 'VC1'].filter(vq.env.chart.data.getChartViewDataOf)`;
  expect(await page.evaluate(cached)).toHaveLength(2);
  await page.evaluate(`location.hash = '#WORKSPACE_ID=WS2'`);
  await expect.poll(() => page.evaluate(cached)).toEqual([]);
});

it('a multi-series chart shows one series at a time as a pie, and all of them again', async () => {
  const view = {
    FLD_CHART_TYPE: 'MSCOLUMN2D',
    FLD_COLUMN_LIST: [xColumn('CITY'), yColumn('A'), yColumn('B'), yColumn('C', '<i>C</i>')],
  };
  const chart = await open([
    cityChart('C1', { view, records: [{ CITY: 'Pune', A: 1, B: 2, C: 3 }] }),
  ]);
  const entries = chart.frame.locator('#VC1_C1_CHART-optionsContainer .seriesOptions');
  // Joins the name of the selected series with the amounts in the drawing. A pie of C gives its
  // name and 3.00, while columns have no selected series and give amounts alone.
  const shown = async () => [
    ...(await entries.and(page.locator('.optionSelected')).allTextContents()),
    ...(await chart.texts()).flatMap((text) => text.match(/\d\.00/) ?? []),
  ];
  await chart.use('chartTool', 'PIE2D');
  await expect.poll(shown).toEqual(['<i>C</i>', '3.00']);
  // The series are listed in reverse order of the columns, so the last entry is A.
  expect(await entries.allTextContents()).toEqual(['<i>C</i>', 'B', 'A']);
  await entries.last().tap();
  await expect.poll(shown).toEqual(['A', '1.00']);

  await chart.use('chartTool', 'SWITCH_TO_GRID');
  await chart.frame.locator('table').waitFor();
  expect(await entries.count()).toBe(0);
  expect(dataRequests()).toHaveLength(1);
  // The refresh starts from the table and must end in the pie of A, now with 4, so the chosen
  // series outlives both the table and the new data.
  app.server.answer(dataRequest, answerWith([{ CITY: 'Pune', A: 4, B: 5, C: 6 }]));
  await chart.use('refreshTool');
  await expect.poll(shown).toEqual(['A', '4.00']);

  await chart.use('chartTool', 'MSCOLUMN2D');
  await expect.poll(shown).toEqual(['4.00', '5.00', '6.00']);
  expect(await entries.count()).toBe(0);
  expect(dataRequests()).toHaveLength(2);
});

it('a chart fits its element after a collapse, a turn of the phone and in a window', async () => {
  const chart = await open([cityChart('C1', { view: { FLD_TOOLS_LIST: 'collapse,maximize' } })]);
  const size = () =>
    chart.drawing.evaluate((element) => {
      // Before an svg exists the width is undefined, so isAsWide is false and the poll goes on.
      const { width, height } = element.querySelector('svg')?.getBoundingClientRect() ?? {};
      return { isAsWide: width === element.clientWidth, height };
    });
  // The turn and the refresh both happen while the chart is collapsed. Only after the second tap
  // can the drawing prove that it fits the new width.
  await chart.use('collapseTool');
  await page.setViewportSize({ width: 600, height: 500 });
  await refresh();
  await app.atRest();
  await chart.use('collapseTool');
  await expect.poll(size).toEqual({ isAsWide: true, height: 300 });

  await chart.use('maximizeTool');
  // Measures the height that the window leaves unused. A difference of up to one pixel counts as
  // none, and a frame that is too tall gives a negative number, which fails as well.
  const spare = () =>
    chart.frame.evaluate((frame: HTMLElement) => {
      const unused = (frame.parentElement?.clientHeight ?? 0) - frame.offsetHeight;
      return Math.abs(unused) > 1 ? unused : 0;
    });
  await expect.poll(spare).toBe(0);
  await page.setViewportSize({ width: 600, height: 420 });
  await expect.poll(spare).toBe(0);
  await page.setViewportSize({ width: 360, height: 780 });
  await expect.poll(spare).toBe(0);
  expect((await size()).height).toBeGreaterThan(650);
  await page.locator('.flaticon-modal-close').tap();
  await expect.poll(size).toEqual({ isAsWide: true, height: 300 });
  expect(app.errors).toEqual([]);
});

it('a saved view of a chart keeps its filter and order, and can be updated', async () => {
  const chart = await open();
  // Keeps texts with a small letter, which drops amounts such as 5.00.
  const shownCities = async () => (await chart.texts()).filter((text) => /[a-z]/.test(text));
  // Sets the customizer's state directly in the page. The closing undefined keeps evaluate from
  // returning the whole environment.
  const customize = (viewId: string, AMT: object) =>
    page.evaluate((state) => Object.assign(vq.env, { customizer: { state } }) && undefined, {
      [`${viewId}_C1_customizer`]: { isStateSaved: true, AMT: { ID: 'AMT', ...AMT } },
    });
  const confirm = () =>
    page.locator('.vq-dialog-window').getByRole('button', { name: /ok/i }).tap();
  // Of the amounts 5, 7 and 3, those above 4 remain, largest first: Agra, then Pune.
  await customize('VC1', { SO: 'DESC', FO: '>', FV: '4' });
  await chart.use('saveAsTool');
  await page.locator('[data-input-id="saveas"]').fill('Large');
  await page.keyboard.press('Enter');
  await confirm();
  await expect.poll(shownCities).toEqual(['Agra', 'Pune']);
  expect(await page.evaluate(`vq.env.chart.data.getChartViewDataOf('VC1')`)).toBeUndefined();

  const update = async () => {
    await chart.use('updateTool');
    await chart.frame.getByRole('button', { name: 'Large' }).tap();
    await confirm();
  };
  // This update follows no new customizing, and must leave the saved filter and order as they
  // were.
  await update();
  await app.atRest();
  await refresh();
  await app.atRest();
  expect(await shownCities()).toEqual(['Agra', 'Pune']);

  // The saved view has an id of its own, which the test reads from the newest request. Amounts
  // below 6 in rising order are 3 and 5, so Goa comes before Pune.
  await customize(dataRequests().at(-1)?.fields.VIEW_ID ?? '', { SO: 'ASC', FO: '<', FV: '6' });
  await update();
  await expect.poll(shownCities).toEqual(['<b>Goa</b>', 'Pune']);
  await chart.use('revertTool');
  await expect.poll(shownCities).toEqual(['Pune', 'Agra', '<b>Goa</b>']);

  // The reload discards the state set in the page, so the filter and order must now come from the
  // saved view.
  await page.reload();
  await chart.drawing.waitFor();
  await app.atRest();
  await chart.use('switchTool');
  await chart.frame.getByRole('button', { name: 'Large' }).tap();
  await expect.poll(shownCities).toEqual(['<b>Goa</b>', 'Pune']);
});

it('a chart in a tab has the ids of the child, and the tool to customize it while it shows', async () => {
  const children = [cityChart('C2'), widget('NOTHING', 'EMPTY')];
  // C1 is here because open waits for its drawing. The children are given twice, to the container
  // and to the server.
  await open([cityChart('C1'), container('TABS', 'TAB', children)], children);
  await page.locator('[data-widgetid="TABS"] #VC2_C2_CHART svg').waitFor();
  expect(dataRequests().map(({ fields }) => fields.WIDGET_ID)).toContain('C2');

  const tabs = page.locator('[data-widgetid="TABS"]');
  const tool = tabs.locator('[data-item-id="portlet_customizeTool"]');
  await tool.tap();
  await page.locator('#VC2_C2_mask [data-item-id="customizer-apply"]').tap();
  await page.locator('#VC2_C2_mask').waitFor({ state: 'hidden' });
  expect(dataRequests().at(-1)?.fields).toMatchObject({
    WIDGET_ID: 'C2',
    CHART_ACTION_CODE: 'CUSTOMIZE',
  });
  // The last tab holds an EMPTY widget, so the container must take the chart's tool away.
  await tabs.getByRole('tab').last().tap();
  await tool.waitFor({ state: 'detached' });
});

it('the sample draws its six charts, and exports one', async () => {
  app = await openApp({}, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=REPORTS_WS');
  // Listens before the export is tapped, so the request cannot slip by.
  const sent = app.server.next({ PAGE_CODE_TYPE: 'VECTOR_EXPORT' });
  await page.locator('.vq-chart').getByText('Target').waitFor();
  await chartOn(page, 'SALES_BY_CITY_APP').use('pdfTool');
  expect((await sent).fields.HTMLDATA).toMatch(/^<svg.*Nagpur/s);
  await page.getByText('The export Sales by city was sent by e-mail.').waitFor();
  await page.getByRole('button', { name: /ok/i }).tap();

  const texts = {
    SALES: ['Nagpur', 'Accepted'],
    SALES_BY_MONTH: ['Services', 'The last month is still open'],
    PAYMENTS: ['Goal: 90%', '1001'],
  };
  for (const [layoutId, expected] of Object.entries(texts)) {
    await page.evaluate(`location.hash = '#WORKSPACE_ID=REPORTS_WS&LAYOUT_ID=${layoutId}'`);
    for (const text of expected) await page.locator('.vq-chart').getByText(text).waitFor();
  }
  expect(app.errors).toEqual([]);
});
