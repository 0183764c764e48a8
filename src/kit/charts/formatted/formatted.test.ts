/*
 * Checks how server definitions are read, swapped and turned into chart data, and which chart
 * codes and drill-down links are accepted. Most cases are tables whose rows hold the input and the
 * expected result. Definitions pass through `readDefinitions` as JSON text where letter case
 * matters, and are built as objects elsewhere.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { readAttributes } from '../options/attributes';
import { configuredCodes, possibleCodes } from './chartCodes';
import { dataSourceOf } from './dataSourceOf';
import { readDefinitions, withSwappedAxes } from './definition';
import { drillDownText } from './plotLink';

const series = (parentyaxis?: string) => ({
  parentyaxis,
  data: [{ label: 'May', value: '1200' }],
});

// Each row holds the current code, the server's types, the number of series and the codes on
// offer. DUAL offers its own pair although the server names BAR. With an empty or null list, the
// offer for BAR depends on the number of series, and is empty without any.
it.each([
  ['DUAL', ['BAR'], 1, 'PBSL PLSB'],
  ['BAR', ['PIE', 'BAR'], 1, 'PIE BAR'],
  ['HLED', [], 0, 'AGAUGE LGAUGE HLED VLED POLE'],
  ['BAR', [], 1, 'LINE ZOOMLINE BAR HBAR PIE DONUT PYRAMID FUNNEL'],
  ['BAR', null, 3, 'LINE ZOOMLINE BAR HBAR SBAR HSBAR DONUT'],
  ['BAR', [], 0, ''],
])('a %s with the types %o and %d series can become %s', (code, CHART_TYPES, count, expected) => {
  const multiSeries = { dataset: Array.from({ length: count }, () => series()) };
  expect(possibleCodes(code, { CHART_TYPES }, { multiSeries }).join(' ')).toBe(expected);
});

it('the view writes its types as they stand', () => {
  // The blank before LINE is kept, so the text is split at the comma alone.
  expect(configuredCodes({ FLD_SWITCHING_CHARTS: 'BAR, LINE' })).toEqual(['BAR', ' LINE']);
  expect(configuredCodes({ FLD_SWITCHING_CHARTS: '' })).toEqual([]);
});

it('swapped axes exchange names and series, and leave the definition as it came', () => {
  const chart = { PYAxisName: 'Rupees', SYAxisName: 'Orders' };
  const given = { chart, dataset: [series('P'), series('S'), series()] };
  const swapped = withSwappedAxes(given);
  const { text } = readAttributes(swapped.chart ?? {});
  expect([text('pyAxisName'), text('syAxisName')]).toEqual(['Orders', 'Rupees']);
  // A series without an axis counts as one on the first axis, so it moves to "S" just as "P" does.
  expect(swapped.dataset?.map((one) => one.parentyaxis)).toEqual(['S', '', 'S']);
  expect(given.dataset[1]?.parentyaxis).toBe('S');
  expect(given.chart).toBe(chart);
});

it('reads names in any letter case, and goes without a definition that is no JSON', () => {
  // The mock keeps the expected error out of the real log and lets the test count it.
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const CHART_JSON = JSON.stringify({
    chart: { xAxisName: 'Month' },
    dataset: [
      {
        seriesName: 'Due',
        parentYAxis: 'S',
        color: 'f00',
        data: [{ label: 'May', value: '1200' }],
      },
    ],
  });
  const { multiSeries, singleSeries, gauge } = readDefinitions({ CHART_JSON, PIE_JSON: '{data' });
  expect(error).toHaveBeenCalledOnce();
  // A broken text gives an empty definition, while an absent one gives undefined.
  expect([singleSeries, gauge]).toEqual([{}, undefined]);
  expect(dataSourceOf(multiSeries ?? {}, 'MSLINE')).toMatchObject({
    categoryName: 'Month',
    categories: [{ category: [{ label: 'May' }] }],
    dataset: [{ seriesname: 'Due', parentYAxis: 'S', color: 'f00', data: [{ value: 1200 }] }],
  });
});

it.each([
  [{ value: '62' }],
  [{ dials: { dial: [{ value: 62 }] } }],
  [{ pointers: { pointer: [{ value: 62 }] } }],
])('a gauge finds its value in %o', (given) => {
  // The mixed-case names and the descending limits show that names are lowered and ranges sorted
  // on the way.
  const colorRange = {
    color: [
      { maxValue: 100, code: '0a0' },
      { maxValue: 40, code: 'a00' },
    ],
  };
  const { gauge } = readDefinitions({ WIDGET_JSON: JSON.stringify({ ...given, colorRange }) });
  expect(dataSourceOf(gauge ?? {}, 'HLED')).toMatchObject({
    data: [{ value: 62 }],
    ranges: [
      { to: 40, color: 'a00' },
      { to: 100, color: '0a0' },
    ],
  });
});

// The call must fill the whole link: a script before or after it makes the link count for nothing.
it.each([
  ["javascript:onClickChartData('APP,May,1,Due,2')", 'APP,May,1,Due,2'],
  ['j-onClickChartData-APP,May,1,Due,2', 'APP,May,1,Due,2'],
  ['onClickChartData("A")', 'A'],
  ['javascript:alert(1)', undefined],
  ["alert(1);onClickChartData('A')", undefined],
  ["onClickChartData('A');alert(1)", undefined],
])('of the link %s only the text %s counts', (link, text) => {
  expect(drillDownText(link)).toBe(text);
});
