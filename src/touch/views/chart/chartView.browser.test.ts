import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWEC } from '#core/registries/widgetEvents';
import { readListAnswer } from '#core/store/listAnswer';
import '#kit/charts/adapter/chartComponent';
import { liveCharts } from '#kit/charts/chartRenderer';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates } from '../../templateFixture';
import { answerData, handle, requestsSent, showView } from '../viewFixture';
import { ChartView } from './chartView';

const point = (label: string, value: number, link?: string) => ({ label, value, link });
const points = [
  point('April', 40, "javascript:onClickChartData('W1,April,4,Due,40')"),
  point('May', 60, 'javascript:alert(1)'),
];
const chart = { caption: 'Due <b>soon</b>', xAxisName: 'Month', pyAxisName: 'Rupees' };
const formatted = (more: object = {}) => ({
  CHART_FORMATTED_DATA: {
    CHART_JSON: JSON.stringify({ chart, dataset: [{ seriesname: 'Due', data: points }] }),
    PIE_JSON: JSON.stringify({ chart, data: points }),
    ...more,
  },
});

const columns: ViewMetadata = {
  FLD_CHART_TYPE: 'COLUMN2D',
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'CITY', FLD_X_SERIES_IND: 'Y' },
    { FLD_COLUMN_ID: 'AMT', FLD_Y_SERIES_IND: 'Y' },
  ],
};

const texts = () => Array.from(document.querySelectorAll('text'), ({ textContent }) => textContent);
const shownType = () => [...liveCharts.values()].map((one) => one.getType()).join();
const strip = () => Array.from(document.querySelectorAll('.icon-chart'), ({ id }) => id);

async function show(view: ViewMetadata, additionalData: object, records: object[] = []) {
  await answerData({ records, additionalData });
  const shown = showView(ChartView, { FLD_VIEW_TYPE: 'CHART', ...view });
  await expect.poll(texts).not.toEqual([]);
  return shown;
}

beforeEach(usePrecompiledTemplates);

it('shows what the server has defined, also as another type, with a single request', async () => {
  const { host } = await show({ FLD_CHART_TYPE: 'BAR' }, formatted());
  expect(shownType()).toBe('MSCOLUMN3D');
  expect(texts()).toEqual(expect.arrayContaining(['April', 'May', 'Month', 'Rupees']));
  expect(host.querySelector('.chart-caption')?.textContent).toBe('Due <b>soon</b>');
  expect(strip().join()).toBe('LINE,ZOOMLINE,BAR,HBAR,PIE,DONUT,PYRAMID,FUNNEL');
  await userEvent.click(document.querySelector('#HBAR > button') as Element);
  expect(shownType()).toBe('MSBAR3D');
  const pressed = document.querySelector('#HBAR > button');
  expect([pressed?.ariaPressed, document.activeElement]).toEqual(['true', pressed]);
  await userEvent.click(document.querySelector('#PIE') as Element);
  expect(shownType()).toBe('PIE3D');
  expect(await requestsSent()).toHaveLength(1);
  $(host).remove();
  expect(liveCharts.size).toBe(0);
});

it('a tap on a point tells of it, and no link is run as script', async () => {
  const alert = vi.spyOn(globalThis, 'alert').mockReturnValue();
  onTestFinished(() => alert.mockRestore());
  const drillDown = handle(VWEC.DRILL_DOWN);
  const { multiView, host } = await show({ FLD_CHART_TYPE: 'BAR' }, formatted());
  Object.assign(host, { id: 'W1', parentCt: { mvConf: multiView } });
  const bars = () => [...host.querySelectorAll<SVGPathElement>('path[fill="#14508c"]')];
  await userEvent.click(bars()[0] as Element);
  await userEvent.click(bars()[1] as Element);
  const details = { VIEW_ID: 'W1', X_LABEL: 'April', X_VALUE: '4', Y_LABEL: 'Due', Y_VALUE: '40' };
  expect(drillDown.mock.calls).toEqual([[multiView, details]]);
  expect(alert).not.toHaveBeenCalled();
});

it.each(['PIE', 'BAR'])(
  'the parts of a pie are not pale in a view that starts as %s',
  async (type) => {
    const PIE_JSON = JSON.stringify({ chart, data: [{ ...point('April', 40), alpha: '30' }] });
    const { host } = await show({ FLD_CHART_TYPE: type }, formatted({ PIE_JSON }));
    if (type !== 'PIE') await userEvent.click(document.querySelector('#PIE') as Element);
    expect(shownType()).toBe('PIE3D');
    expect(host.querySelector('[fill-opacity="0.3"]')).toBeNull();
  },
);

it.each([
  ['BAR, LINE', ['BAR', ' LINE']],
  ['BAR', []],
])('the view offers "%s"', async (FLD_SWITCHING_CHARTS, expected) => {
  await show({ FLD_CHART_TYPE: 'BAR', FLD_SWITCHING_CHARTS }, formatted());
  expect(strip()).toEqual(expected);
  (document.querySelector('[id=" LINE"]') as HTMLElement | null)?.click();
  expect(shownType()).toBe('MSCOLUMN3D');
});

it('draws without a definition that cannot be read', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  onTestFinished(() => error.mockRestore());
  await answerData({ records: [], additionalData: formatted({ CHART_JSON: '{' }) });
  const { host } = showView(ChartView, { FLD_VIEW_TYPE: 'CHART', FLD_CHART_TYPE: 'BAR' });
  await expect.poll(() => host.querySelector('.vq-chart-empty')).not.toBeNull();
  expect(error).toHaveBeenCalledWith(expect.stringContaining('no JSON'), '{');
});

it('draws plain records by the metadata, without a request of its own', async () => {
  const records = [{ CITY: 'Pune', AMT: 5 }];
  await show(columns, {}, records);
  expect(texts()).toContain('Pune');
  expect(strip()).toEqual([]);
  expect(await requestsSent()).toHaveLength(1);
});

it('draws what business code makes of the records', async () => {
  handle(VWEC.BEFORE_DATA_LOAD, (...given) => {
    const answer = {
      response: { value: { ALL_RECORDS: [{ CITY: 'Agra', AMT: 3 }] }, dataMerge: true },
    };
    (given.at(-1) as (answer: object) => void)(answer);
  });
  handle(VWEC.AFTER_DATA_LOAD, (...given) => {
    const { records } = readListAnswer(given.at(-1));
    Object.assign(records[0] ?? {}, { CITY: 'Goa' });
  });
  const { view: chart } = await show(columns, { UNIQUE_COLUMN: 'CITY' }, [
    { CITY: 'Pune', AMT: 5 },
  ]);
  await expect.poll(texts).toEqual(expect.arrayContaining(['Agra', 'Goa']));
  expect(texts()).not.toContain('Pune');
  chart.store?.addData([{ CITY: 'Delhi', AMT: 4 }]);
  await expect.poll(texts).toContain('Delhi');
});
