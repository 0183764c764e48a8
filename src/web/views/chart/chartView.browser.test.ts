/*
 * Draws charts from real answers in a browser and checks them through the register of live charts
 * as well as the drawn page. The cases cover the type that is chosen, how texts become numbers,
 * replacing and removing a chart, and charts that business code draws itself. All of them share
 * the same two columns and three records.
 */
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/charts/adapter/chartComponent';
import { liveCharts } from '#kit/charts/chartRenderer';
import { readAttributes } from '#kit/charts/options/attributes';
import { $ } from '#kit/document/jquery';
import '#metadata/viewBase';
import type { Column } from '#workspace/widgets/viewRecords';
import { answerData, handle, requestsSent, showView } from '../shared/viewFixture';
import type { ChartView } from './chartView';
import './chartView';

const columns: Column[] = [
  { FLD_COLUMN_ID: 'CITY', FLD_COLUMN_DISPLAY_NAME_KEY: 'City', FLD_X_SERIES_IND: 'Y' },
  { FLD_COLUMN_ID: 'AMT', FLD_COLUMN_DISPLAY_NAME_KEY: 'Amount', FLD_Y_SERIES_IND: 'Y' },
];
/**
 * The amounts become 5, 1234 and null: the comma is dropped, and a text with a unit is no number
 * and leaves its point empty.
 */
const records = [
  { CITY: '<i>Pune</i>', AMT: '5' },
  { CITY: 'Agra &amp; Taj', AMT: '1,234' },
  { CITY: 'Kochi', AMT: '12 kg' },
];

const texts = () => Array.from(document.querySelectorAll('text'), ({ textContent }) => textContent);
const drawnCharts = () => [...liveCharts.values()];
/**
 * Columns and curves keep their values in the first dataset, while a pie has them directly in
 * data.
 */
const valuesDrawn = () => {
  const { data, dataset } = drawnCharts()[0]?.getData() ?? {};
  return (dataset?.[0]?.data ?? data)?.map(({ value }) => value);
};

const show = (FLD_CHART_TYPE: string, settings = {}) =>
  showView(
    { FLD_VIEW_TYPE: 'CHART', FLD_CHART_TYPE, FLD_COLUMN_LIST: columns },
    { WGT_TITLE: 'Sales', WGT_HEADER_IND: 'Y', ...settings },
  );

// Each pair holds the type in the metadata and the type that is drawn for it. A flat pie, for
// instance, becomes PIE3D.
it.each([
  ['MSCOLUMN2D', 'MSCOLUMN3D'],
  ['PIE2D', 'PIE3D'],
  ['LINE', 'MSSPLINE'],
])('shows the records of a %s below the title, as wide as the widget', async (given, type) => {
  const additionalData = { chartProperties: { NUMBERPREFIX: '₹' } };
  await answerData({ records, additionalData });
  const { host } = show(given);
  // Markup in a record shows as plain text in the drawing.
  await expect.poll(texts).toContain('<i>Pune</i>');
  expect(drawnCharts().map((chart) => chart.getType())).toEqual([type]);
  expect(valuesDrawn()).toEqual([5, 1234, null]);
  const attributes = readAttributes(drawnCharts()[0]?.getData().chart ?? {});
  expect(attributes.text('numberPrefix')).toBe('₹');
  const chart = host.querySelector('.vq-chart') as HTMLElement;
  // The width follows the host, and 300 is the default height.
  expect([chart.offsetWidth, chart.offsetHeight]).toEqual([host.clientWidth, 300]);
  const heading = host.querySelector('h1') as HTMLElement;
  expect(heading.textContent).toBe('Sales');
  expect(heading.getBoundingClientRect().bottom).toBeLessThanOrEqual(
    chart.getBoundingClientRect().top,
  );
  // Taking the widget's root away must also end its chart, or the register would go on holding it.
  $(host.querySelector('[item_id="WGT_W1"]') as Element).remove();
  expect(drawnCharts()).toEqual([]);
  expect(host.childElementCount).toBe(0);
});

it('a reload replaces the chart, and without records says so', async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'No records' });
  // One answer for the first load and one for each of the two reloads. The second lacks the first
  // record, which is how the new values can be told from the old.
  await answerData({ records }, { records: records.slice(1) }, { records: [] });
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ town: 'Agra' }));
  const { host, view } = show('COLUMN2D', { uData: { town: 'Pune' } });
  await expect.poll(valuesDrawn).toEqual([5, 1234, null]);
  const [{ id } = {}] = drawnCharts();
  const chart = view as unknown as ChartView;
  chart.reloadData();
  await expect.poll(valuesDrawn).toEqual([1234, null]);
  // Each drawing puts a random number into its id, so another id proves that the chart was made
  // anew and not just given other values.
  expect(drawnCharts()[0]?.id).not.toBe(id);
  chart.reloadData();
  await expect.poll(() => host.textContent).toContain('No records');
  expect(drawnCharts()).toEqual([]);
  // Every reload starts at 0 again, and the town from uData wins over the handler's each time.
  expect(await requestsSent()).toEqual(
    Array(3).fill(expect.objectContaining({ town: 'Pune', start: '0', limit: '45' })),
  );
});

it('business code draws charts of its own, whose tips name the points', async () => {
  // An answer may have null here, and the chart is still drawn.
  await answerData({ records, additionalData: null });
  const { host, view } = show('COLUMN2D');
  // The widget's own chart must stand first, or it could come later and replace the one drawn
  // below.
  await expect.poll(texts).toContain('Agra & Taj');
  const chart = view as unknown as ChartView;
  const months = ['April', 'May'].map((label) => ({ label }));
  const due = { seriesname: 'Due', data: [{ value: '40' }, { value: 60 }] };
  const line = { startvalue: 50, color: '#f00', valueOnRight: '1', displayvalue: 'Goal' };
  // The empty text and the undefined hold the places of a title and a unit that curves don't use,
  // so that 'Rupees' arrives as the title of the y axis.
  chart.loadLineGraphChart('Month', months, [due], [line], 400, 250, '', undefined, 'Rupees');
  expect(texts()).toEqual(expect.arrayContaining(['Month', 'Rupees', 'May', 'Goal']));
  const drawing = host.querySelector('.vq-chart') as HTMLElement;
  expect([drawing.offsetWidth, drawing.offsetHeight]).toEqual([400, 250]);
  // At 150 of 400 pixels the pointer is nearer to April than to May. The tip then has the label
  // April and the value 40 with two decimals, and textContent joins them without a space.
  await userEvent.hover(drawing, { position: { x: 150, y: 100 } });
  await expect.poll(() => host.querySelector('.vq-chart-tip')?.textContent).toBe('April40.00');
});
