import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { listAnswer } from '#server/core/transport/envelopes';
import { type App, openApp } from './app';
import { chartOn, cities, cityChart } from './chartStage';

/** The workspace runs this business code. */
const handlers = `
  globalThis.heard = { chartRendered: [], widgetrendered: [], drilldown: [] };
  VWEH.registerHandler('C1', 'chartRendered', ({ id, type }) => { heard.chartRendered.push({ id, type }); });
  VWEH.registerHandler('C1', 'widgetrendered', () => { heard.widgetrendered.push('C1'); });
  VWEH.registerHandler('C1', 'drilldown', (...given) => { heard.drilldown.push(given); });
`;

const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'C1' };

let app: App;
let page: Page;

async function open(widgets: Widget[] = [cityChart('C1')]) {
  const workspaces = [
    workspace('WS1', [layout('L1', widgets)]),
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

const heard = (event: string) => page.evaluate(`heard.${event}`);
const dataRequests = () =>
  app.server.requests.filter(({ fields }) => fields.INPUT_ACTION === 'INIT_DATA_ACTION');
const answerWith = (records: object[], additionalData?: object) => ({
  json: listAnswer(records, records.length, additionalData),
  times: 1,
});
const refresh = () => page.evaluate(() => vq.widgets.getWidget('C1')?.refresh());

it('a chart is drawn, tapped, switched to a pie and read as a table', async () => {
  const chart = await open();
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
  expect(await chart.texts()).toContain('<b>Goa</b>');
  expect(await heard('chartRendered')).toEqual([{ id: 'VC1_C1_CHART', type: 'COLUMN2D' }]);

  await chart.marks.nth(1).tap();
  await expect.poll(() => heard('drilldown')).toMatchObject([['AMT', 7, cities[1]]]);
  await chart.marks.nth(2).tap();
  await expect.poll(() => page.locator('.vq-chart-tip').textContent()).toContain('<b>Goa</b>');
  expect(await heard('drilldown')).toHaveLength(2);

  const switches = ['portlet_SWITCH_TO_GRID', 'portlet_SWITCH_TO_CHART'];
  expect(await chart.offers()).toEqual([...switches, 'portlet_BAR2D', 'portlet_PIE2D']);
  await chart.use('chartTool', 'PIE2D');
  const colours = async () =>
    new Set(await chart.marks.evaluateAll((all) => all.map((one) => one.getAttribute('fill'))));
  await expect.poll(async () => (await colours()).size).toBe(3);
  expect(await chart.offers()).toEqual([...switches, 'portlet_BAR2D', 'portlet_COLUMN2D']);

  await chart.use('chartTool', 'SWITCH_TO_GRID');
  await expect.poll(() => chart.frame.locator('th').allTextContents()).toEqual(['CITY', 'AMT']);
  expect(await chart.frame.locator('td:first-child').allTextContents()).toEqual(
    cities.map(({ CITY }) => CITY),
  );
  expect(await chart.drawing.count()).toBe(0);
  expect(await chart.offers()).toEqual(switches);
  await chart.use('chartTool', 'SWITCH_TO_CHART');
  await expect.poll(async () => (await colours()).size).toBe(3);
  expect(await chart.frame.locator('table').count()).toBe(0);

  await app.atRest();
  expect(dataRequests()).toHaveLength(1);
  expect(await heard('widgetrendered')).toEqual(['C1']);
  expect(app.errors).toEqual([]);
});

it('a chart shows its newest answer, outlives a bad one, and leaves nothing behind', async () => {
  const chart = await open();
  const letThrough = app.server.hold(dataRequest, { times: 1 });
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

  const JSON_DATA = { CONFIG_TYPE: 'ANNOTATION', JSON_STRING: '[{' };
  app.server.answer(dataRequest, answerWith(cities, { JSON_DATA }));
  await refresh();
  await expect.poll(chart.texts).toContain('Agra');
  expect(app.errors).toEqual([expect.stringContaining('no JSON')]);

  app.server.answer(dataRequest, { status: 500, times: 1 });
  await refresh();
  await page.locator('.vq-dialog-window--error').getByRole('button', { name: /ok/i }).tap();
  await chart.marks.first().tap();
  await expect.poll(() => heard('drilldown')).toMatchObject([['AMT', 5, cities[0]]]);

  const cached = `['VC1_C1_CHART', 'VC1'].filter(vq.env.chart.data.getChartViewDataOf)`;
  expect(await page.evaluate(cached)).toHaveLength(2);
  await page.evaluate(`location.hash = '#WORKSPACE_ID=WS2'`);
  await expect.poll(() => page.evaluate(cached)).toEqual([]);
});
