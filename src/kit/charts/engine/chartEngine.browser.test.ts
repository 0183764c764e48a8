/*
 * Drives `ChartEngine` in a real page against a market that answers its data requests. Before each
 * test a new market is opened, and it answers with three cities unless the test replaces that
 * answer. `start` builds an engine whose first build runs in a microtask, so answers and handlers
 * have to be in place before the test next waits. Loading and drawing take time, so the tests poll
 * the drawn text before they act again.
 */
import 'templates:jqtbs_UITEMPLATES';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { type Market, openMarket } from '#test/market/market';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import '../../templateHelpers/helpers';
import { containerOfWidth, textsIn } from '../adapter/fixtures';
import { chartCache } from '../chartCache';
import type { ChartConfig } from '../chartConfig';
import { chartDefaults } from '../chartDefaults';
import { findChart } from '../chartRenderer';
import type { ChartAttributes } from '../dataSource';
import { cities, xColumn, yColumn } from '../fixtures';
import { ChartEngine } from './chartEngine';

/**
 * Matches the first load, a refresh and the request of `updateChartData` alike, so counts of it
 * include all three.
 */
const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION' };
const holding = (records: object[]) => ({
  json: { response: { value: { ALL_RECORDS: records } } },
});
/**
 * None of the default cities is called Kochi, so its text proves that a later answer has been
 * drawn.
 */
const oneCity = (CITY: string) => holding([{ CITY, AMT: 1 }]);

let market: Market;
beforeEach(async () => {
  market = await openMarket();
  await market.answer(dataRequest, holding(cities));
});

/**
 * The chart's id is made from the view and the widget: two calls with the same `widgetId` share
 * the id VC1_C1_CHART, while C1 and C2 share only the view VC1.
 */
function start(widgetId = 'C1', view: ViewMetadata = {}, more: Partial<ChartConfig> = {}) {
  const el = containerOfWidth(328);
  const FLD_COLUMN_LIST = [xColumn('CITY'), yColumn('AMT')];
  const VIEW_MD = { VIEW_ID: 'VC1', FLD_CHART_TYPE: 'BAR', FLD_COLUMN_LIST, ...view };
  // The handler is looked up when the event is raised, so one registered after `start` is found
  // too. Without a handler the result is an array that holds undefined.
  const raiseEvent = (event: string, ...given: unknown[]) => [
    VWEH.getHandler(widgetId, event)?.(...given),
  ];
  const engine = new ChartEngine({
    viewConf: { VIEW_MD, WIDGET_ID: widgetId, widgetID: widgetId, raiseEvent },
    graphViewId: widgetId,
    mvConf: { el, id: 'CONTAINER' },
    elem: el,
    ...more,
  });
  onTestFinished(() => engine.destroy());
  const shows = (text: string) => expect.poll(() => textsIn(el)).toContain(text);
  return { el, engine, config: engine.config, shows };
}

function handle(event: string, handler: Parameters<typeof VWEH.registerHandler>[2]): void {
  VWEH.registerHandler('C1', event, handler);
  onTestFinished(() => VWEH.unregisterHandler('C1', event));
}

/**
 * The engine takes its target from the configuration, not from an argument, so the type must be
 * set there first.
 */
function switchTo(engine: ChartEngine, type: string): void {
  engine.config.switchChartTo = type;
  engine.switchChart(engine.config);
}

const drawnType = () => findChart('VC1_C1_CHART')?.getType();

it('asks with the date filter and the fields of business code, but acts without the latter', async () => {
  handle('extraParamsHandler', (request) => {
    request.changed = 'Y';
    return { returned: 'Y' };
  });
  const portlet = { dateFilters: { FILTER_DATE_FIELD: 'DAY' } };
  const { engine, shows } = start('C1', { PRODUCT_CODE: 'SHOP', FUNCTION_CODE: '' }, { portlet });
  await shows('Pune');
  // This answer fits only requests with the action code TOP, so a plain load still gets the three
  // cities.
  await market.answer({ CHART_ACTION_CODE: 'TOP' }, oneCity('Kochi'));
  engine.updateChartData('TOP', { count: 1 });
  await shows('Kochi');

  const common = {
    INPUT_PRODUCT_CODE: 'SHOP',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    FILTER_DATE_FIELD: 'DAY',
  };
  const sent = (await market.requests(dataRequest)).map(({ fields }) => fields);
  // The handler's change to the request and the object it returns both end up in the first
  // request.
  expect(sent).toMatchObject([
    { ...common, changed: 'Y', returned: 'Y' },
    { ...common, ADDL_FILTERS: '{"count":1}' },
  ]);
  // `toMatchObject` ignores surplus fields, so the absence of this one needs its own check.
  expect(sent[1]).not.toHaveProperty('changed');
  // The answer to the action was drawn as view data. A refresh drops that and asks the server,
  // which brings Pune back.
  engine.refresh();
  await shows('Pune');
});

it('keeps its type, also for the next refresh, when it refuses a switch', async () => {
  const { el, engine, shows } = start();
  await shows('Pune');
  // A gauge is refused without a message, the multi-series type with one. Both times the engine
  // resets `switchChartTo` to COLUMN2D; otherwise the refresh below would draw the refused type.
  switchTo(engine, 'ANGULARGAUGE');
  switchTo(engine, 'MSLINE');
  expect(el.textContent).toContain('Cannot switch a single series chart to multi series chart');
  await market.answer(dataRequest, oneCity('Kochi'));
  engine.refresh();
  await shows('Kochi');
  expect(drawnType()).toBe('COLUMN2D');
});

it('lets business code change the target of a switch, which then outlasts a refresh', async () => {
  // The event is raised before the engine reads the target, so LINE replaces the PIE2D that was
  // asked for.
  handle('switchchartchange', (config) => Object.assign(config, { switchChartTo: 'LINE' }));
  const { engine, shows } = start();
  await shows('Pune');
  switchTo(engine, 'PIE2D');
  await market.answer(dataRequest, oneCity('Kochi'));
  engine.refresh();
  await shows('Kochi');
  expect(drawnType()).toBe('LINE');
});

// The first road stays among multi-series types, the second passes through a single series, and
// the third has a loaded series type that must come back instead of none.
it.each([
  { road: ['MSLINE'], loaded: {} },
  { road: ['PIE2D', 'MSLINE'], loaded: {} },
  { road: ['MSLINE'], loaded: { primaryChartType: 'area' } },
])('takes back a customized series type on the way $road', async ({ road, loaded }) => {
  const dataWith = (chartProperties: ChartAttributes) => ({
    ALL_RECORDS: cities,
    ADDITIONAL_DATA: { chartProperties },
  });
  await market.answer(dataRequest, { json: { response: { value: dataWith(loaded) } } });
  const { engine, shows } = start('C1', { FLD_CHART_TYPE: 'MSCOLUMN2D' });
  const seriesType = () => findChart('VC1_C1_CHART')?.getData().chart.primaryChartType;
  await shows('Pune');
  // This replaces only the drawn data. The loaded data keeps its own series type, which the engine
  // compares and restores on a switch.
  engine.showData(dataWith({ primaryChartType: 'column' }));
  await expect.poll(seriesType).toBe('column');
  for (const type of road) {
    switchTo(engine, type);
    // The next switch starts from the category of the drawn chart, so each type has to be drawn
    // before the loop goes on.
    await expect.poll(drawnType).toBe(type);
  }
  expect(seriesType()).toBe(loaded.primaryChartType ?? '');
  // The switches draw from data that the engine already holds, so the first load stays the only
  // request.
  expect(await market.requests(dataRequest)).toHaveLength(1);
});

it('keeps its listeners when it is built again, and draws nothing after its end', async () => {
  const { el, engine, config, shows } = start();
  const onDestroy = vi.fn();
  engine.on('destroy', onDestroy);
  await shows('Pune');
  // Holding the answer back lets the engine end while its second request is still under way.
  const letThrough = await market.hold(dataRequest);
  engine.construct(config);
  await market.untilRequested(dataRequest, 2);
  engine.destroy();
  await letThrough();
  await market.untilAnswered();
  // The listener was added before `construct` ran again, so this call shows that the rebuild kept
  // it.
  expect(onDestroy).toHaveBeenCalledOnce();
  expect(el.children).toHaveLength(0);
  expect(chartCache.getChartViewDataOf('VC1')).toBeUndefined();
});

it('two widgets with one view keep their own figures', async () => {
  const first = start();
  await first.shows('Pune');
  await market.answer({ WIDGET_ID: 'C2' }, oneCity('Kochi'));
  await start('C2').shows('Kochi');
  // The cache, keyed by view, now holds the figures of C2. The table must read the first engine's
  // own drawn data.
  first.engine.loadGrid();
  await expect.poll(() => first.el.querySelector('td')?.textContent).toBe('Pune');
  expect(first.engine.getExportContent()).toBe('gridview');
  first.engine.destroy();
  // An engine removes the cached view data only if it is the object that it stored itself, so the
  // entry of C2 survives.
  expect(chartCache.getChartViewDataOf('VC1')).toMatchObject({ ALL_RECORDS: [{ CITY: 'Kochi' }] });
});

it('gets its chart back when the same widget in a window closes', async () => {
  const onPage = start();
  await onPage.shows('Pune');
  // The server would now answer Kochi, so Pune at the end can only come from the data that the
  // page's engine has kept.
  await market.answer(dataRequest, oneCity('Kochi'));
  const inWindow = start();
  await inWindow.shows('Kochi');
  inWindow.engine.destroy();
  await onPage.shows('Pune');
});

it('draws one copy of a chart that is marked as maximised, without a request', async () => {
  const original = start();
  await original.shows('Pune');
  original.engine.getState({ isMaximized: true });
  const copy = start();
  // The build has not begun yet, as it waits for a microtask, so the copy still reads this height.
  copy.el.style.height = '500px';
  await copy.shows('Pune');
  expect(copy.el.querySelector('svg')?.clientHeight).toBe(500);
  expect(await market.requests(dataRequest)).toHaveLength(1);
  copy.engine.destroy();
  expect(copy.el.children).toHaveLength(0);
  expect(textsIn(original.el)).toContain('Pune');
  // The mark was used up by the copy, so this refresh loads again instead of copying.
  original.engine.refresh();
  await market.untilRequested(dataRequest, 2);
});

it('loads a library that business code has named, under its user module', async () => {
  const renderChart = vi.fn();
  class OwnComponent {
    renderChart = renderChart;
  }
  const criteria = { VIEW_TYPE: 'CHART', CHART_TYPE: 'RADAR', CHART_LIB: 'OWN' } as const;
  VLCR.registerCmp(criteria, OwnComponent as never);
  chartDefaults.setDefaults({ defaultChartLib: 'OWN' }, 'RADAR');
  // The spy still calls the real function, which must run the callback that draws.
  const requestScripts = vi.spyOn(WUXDOWNLOADMGR, 'requestScripts');
  start('C1', { FLD_CHART_TYPE: 'RADAR' });
  await expect.poll(() => renderChart).toHaveBeenCalledOnce();
  // OWN_CHART_LIB is no constant of the framework, so the engine asks for it with the prefix
  // USER_.
  expect(requestScripts.mock.lastCall?.[0]).toBe('USER_OWN_CHART_LIB');
});
