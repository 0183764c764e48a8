/*
 * Feeds data sources for many chart types to pictureOf and checks the plain options or message
 * that come back, without rendering anything. sourceOf builds the input, optionsOf and seriesOf
 * unwrap the result, and the fixed surface makes pixel sizes and line breaks predictable. The last
 * two tests call the annotation functions directly with a plot area of their own.
 */
import { expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { defaultsFor } from '../chartDefaults';
import type { AnnotationItem, ChartAttributes, DataSource } from '../dataSource';
import { annotationShapes, coordinate } from './annotationShapes';
import { pictureOf } from './chartOptions';
import type { Surface } from './surface';

/**
 * Size, palette and text measure are inputs to the expected numbers and colours below, so a change
 * here can shift results in several tests.
 */
const surface: Surface = {
  width: 360,
  height: 300,
  theme: {
    ink: '#111111',
    faint: '#555555',
    line: '#cccccc',
    ground: '#ffffff',
    palette: ['#0000aa', '#00aa00', '#aa0000'],
    fontFamily: 'sans-serif',
  },
  // Six pixels a letter, whatever the font, so a text of ten letters measures 60.
  measure: (text) => text.length * 6,
};

/**
 * A null becomes a point whose value is null, which stands for a gap.
 */
type Values = (number | null)[];

/**
 * Makes one dataset of each array. The labels L0, L1 and so on are counted from the first series
 * alone, and every series after the first asks for axis S. The given attributes are spread last,
 * so they win over the defaults.
 */
const sourceOf = (chart: ChartAttributes, ...series: Values[]): DataSource => ({
  chart: { ...defaultsFor(''), ...chart },
  categories: [{ category: (series[0] ?? []).map((_, index) => ({ label: `L${index}` })) }],
  dataset: series.map((values, index) => ({
    seriesname: `S${index}`,
    parentYAxis: index > 0 ? 'S' : 'P',
    data: values.map((value) => ({ value })),
  })),
});

// The tests read options of every kind of series.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Loose = any;

/**
 * Throws the message when no chart is drawn, so a failing test shows that text instead of a
 * missing property.
 */
function optionsOf(type: string, source: DataSource): Loose {
  const picture = pictureOf(type, source, surface);
  if ('message' in picture) throw new Error(picture.message);
  return picture.options;
}

/**
 * A drawer may return one series or an array of them, and flat() makes an array of both.
 */
const seriesOf = (type: string, source: DataSource): Loose[] =>
  [optionsOf(type, source).series].flat();

// Expected series are written as kind@axis index. MSCOLUMN2D follows primaryChartType as the
// combinations do, an unknown name such as cone leaves the type's own shape, and LINE ignores the
// attribute and draws one series of the three. MSCOMBI2D keeps everything on axis 0 although the
// source asks for S.
it.each([
  ['MSCOMBIDY2D', {}, 'bar@0 line@1 line@1'],
  [
    'MSCOMBIDY2D',
    { primaryChartType: 'area', secondary1ChartType: 'COLUMN' },
    'area@0 bar@1 bar@1',
  ],
  ['scrollcombidy2d', { secondary2ChartType: 'area' }, 'bar@0 line@1 area@1'],
  ['MSCOMBI2D', { secondary1ChartType: 'line' }, 'bar@0 bar@0 bar@0'],
  ['MSCOLUMN2D', { primaryChartType: 'line' }, 'line@0 line@0 line@0'],
  ['MSAREA', { primaryChartType: 'cone' }, 'area@0 area@0 area@0'],
  ['LINE', { primaryChartType: 'column' }, 'line@0'],
])('draws the series of %s with %o as %s', (type, attributes, expected) => {
  // The library has no area type: an area is a line series with an areaStyle, so that is looked at
  // before the type.
  const drawn = seriesOf(type, sourceOf(attributes, [1], [2], [3])).map(
    (one) => `${one.areaStyle ? 'area' : one.type}@${one.yAxisIndex}`,
  );
  expect(drawn.join(' ')).toBe(expected);
});

// The second series has no name attribute here and keeps S1, while MSLINE ignores both attributes.
it('renames the series of combination charts only', () => {
  const source = sourceOf(
    { primarySeriesName: 'Value', secondary2SeriesName: 'Count' },
    [1],
    [2],
    [3],
  );
  expect(optionsOf('MSCOMBIDY2D', source).legend.data).toEqual(['Value', 'S1', 'Count']);
  expect(optionsOf('MSLINE', source).legend.data).toEqual(['S0', 'S1', 'S2']);
});

// Without a palette of its own, a column chart uses the first colour for all points, while a pie
// takes one after the other. In the third row the text that is no colour is dropped, so the third
// point starts again at the first of two colours. One black for three slices is lightened by 0,
// 0.85/3 and 1.7/3, which gives the channels 0, 72 and 145, or 00, 48 and 91 in hex.
it.each([
  ['COLUMN2D', '', ['#0000aa', '#0000aa', '#0000aa']],
  ['COLUMN2D', '04246d', ['#04246d', '#04246d', '#04246d']],
  ['COLUMN2D', '#f00, 00FF00,"><', ['#ff0000', '#00FF00', '#ff0000']],
  ['PIE2D', '', ['#0000aa', '#00aa00', '#aa0000']],
  ['PIE2D', '000000', ['#000000', '#484848', '#919191']],
  ['FUNNEL', '000000', ['#000000', '#484848', '#919191']],
])('colours the points of %s from the palette %o', (type, paletteColors, expected) => {
  const [{ data }] = seriesOf(type, sourceOf({ paletteColors }, [1, 2, 3]));
  expect(data.map((item: Loose) => item.itemStyle.color)).toEqual(expected);
});

// A null turns into '-', which the library leaves blank, while 0 stays a value. The line at 18
// lifts the end of the axis to 20 although the data reach just 1. Its colour '#' is no colour, so
// targetColor steps in, and '{b}' has to come out as written instead of being filled in as a
// template.
it('leaves a gap for what is no number, and takes a reference line into the scale', () => {
  const line = [{ startvalue: '18', color: '#', valueOnRight: '1', displayvalue: '{b}' }];
  const source = { ...sourceOf({ targetColor: '00f' }, [1, null, 0]), trendlines: [{ line }] };
  const { series, yAxis } = optionsOf('LINE', source);
  expect(series[0].data.map((item: Loose) => item.value)).toEqual([1, '-', 0]);
  expect(yAxis[0].max).toBe(20);
  // The reference line belongs to a second series, behind the one that holds the data.
  const [mark] = series[1].markLine.data;
  expect([mark.yAxis, mark.lineStyle.color, mark.label.formatter()]).toEqual([
    18,
    '#0000ff',
    '{b}',
  ]);
});

it('curves pass over a gap when asked to, and a faded slice shows through', () => {
  const [curve] = seriesOf('MSSPLINE', sourceOf({ connectNullData: 1 }, [1, null, 3]));
  expect(curve).toMatchObject({ type: 'line', smooth: true, connectNulls: true });
  // The alpha of 30 out of 100 becomes an opacity of 0.3, and a record without one is opaque.
  const data = [
    { label: 'A', value: 1, alpha: 30 },
    { label: 'B', value: 2 },
  ];
  const [pie] = seriesOf('PIE3D', { chart: {}, data });
  expect(pie.data.map((item: Loose) => item.itemStyle.opacity)).toEqual([0.3, 1]);
});

it('cuts only the long name beside a pie, and names all its slices', () => {
  const names = ['Cement', 'Sri Lakshmi Building Materials and Sons', 'Steel'];
  const data = names.map((label) => ({ label, value: 1 }));
  const textsAt = (width: number): string[] => {
    const picture: Loose = pictureOf(
      'PIE3D',
      { chart: { showlabels: 1, showvalues: 0 }, data },
      { ...surface, width },
    );
    const [pie] = [picture.options.series].flat();
    return pie.data.map((item: Loose) => item.label.formatter());
  };
  // At 358 the long name is broken after its first word and cut in the second line, while its
  // short neighbours stay whole. At 900 nothing is cut, and at 240 the names give way to the pie.
  expect(textsAt(358)).toEqual(['Cement', 'Sri\nLakshmi…', 'Steel']);
  expect(textsAt(900)).toEqual(names);
  expect(textsAt(240)).toEqual(['', '', '']);
});

it('writes the sums of stacks, or draws their shares', () => {
  // The sums sit in a third series after the two of data. A null adds nothing, so the second sum
  // is 2.
  const sums = seriesOf('STACKEDBAR2D', sourceOf({}, [1, 2], [3, null]))[2].data;
  expect(sums.map((item: Loose) => item.label.formatter())).toEqual(['4.00', '2.00']);
  // In the first stack 1 and 3 of 4 make 25 and 75 percent, and in the second 2 of 2 makes 100.
  const shares = seriesOf('STACKEDBAR2D', sourceOf({ stack100Percent: 1 }, [1, 2], [3, 0]));
  expect(shares.map(({ data }) => data.map((item: Loose) => item.value))).toEqual([
    [25, 100],
    [75, 0],
  ]);
});

// Each row holds the value, an optional reference and the expected end. A value of 100 is raised
// to 100.1 before rounding, so its scale goes on to 125, and a reference of 180 stretches the
// scale for 62 to 200. The 9999 is a second point, which a gauge must not read.
it.each([
  [62, undefined, 80],
  [100, undefined, 125],
  [62, 180, 200],
  [0, undefined, 1],
])('ends a gauge of %d with the reference %s at %d', (value, startvalue, max) => {
  const point = startvalue ? [{ startvalue, color: '#f00', valueOnRight: '1' }] : [];
  const source = { ...sourceOf({}, [value, 9999]), trendlines: [{ point }] };
  expect(seriesOf('ANGULARGAUGE', source)[0].max).toBe(max);
});

// With no ranges given, scaleEnd sets the end to 100, so a value of 60 fills 60 and leaves 40 in
// another colour.
it.each(['HLED', 'VLED', 'HLINEARGAUGE'])('a %s whose data only name its end is filled', (type) => {
  const source = { chart: {}, data: [{ label: '', value: 60 }], scaleEnd: 100 };
  const [filled, rest] = seriesOf(type, source);
  expect([filled, rest].map(({ data }) => data[0].value)).toEqual([60, 40]);
  expect(filled.itemStyle.color).not.toBe(rest.itemStyle.color);
});

it('takes sizes in pixels as upper limits', () => {
  // The library takes a radius as a number or as a pair of inner and outer, and the last entry is
  // the outer one in both cases.
  const radius = (type: string, chart: ChartAttributes) =>
    [seriesOf(type, sourceOf(chart, [1]))[0].radius].flat().at(-1);
  expect(radius('PIE2D', {})).toBe(80);
  // Half the height of 300 is 150, so a wish for 900 has to be held back.
  expect(radius('PIE2D', { pieRadius: 900 })).toBeLessThan(150);
  expect(radius('ANGULARGAUGE', { gaugeOuterRadius: 60 })).toBe(60);
  expect(radius('ANGULARGAUGE', {})).toBeLessThan(180);
});

// The slant of 45 degrees needs both rotate and slantLabels; with auto, labels that fit stay
// level.
it.each([
  [{}, 0],
  [{ labelDisplay: 'auto', slantLabels: 1 }, 0],
  [{ labelDisplay: 'rotate', slantLabels: 1 }, 45],
  [{ rotatelabels: '1' }, 90],
])('turns short labels with %o by %d degrees', (attributes, angle) => {
  expect(optionsOf('LINE', sourceOf(attributes, [1, 2])).xAxis.axisLabel.rotate).toBe(angle);
});

it('scrolls only when the points do not fit', () => {
  const zoomOf = (count: number, chart = {}) =>
    optionsOf('SCROLLLINE2D', sourceOf(chart, Array(count).fill(1))).dataZoom?.[0].endValue;
  // Five points fit and need no zoom. endValue is an index counted from 0 and included, so twelve
  // visible points end at 11.
  expect([zoomOf(5), zoomOf(30), zoomOf(30, { numVisiblePlot: 12 })]).toEqual([undefined, 4, 11]);
});

// A message in the attributes wins over the general one. A pie cannot show zero or negative
// values, a gauge is empty when its first value is null whatever follows, and RADAR is refused by
// its type although it has data.
it.each([
  ['LINE', { dataEmptyMessage: 'No Orders' }, [], 'No Orders'],
  ['MSLINE', {}, [null, null], 'No records found'],
  ['PIE2D', {}, [0, -1], 'No records found'],
  ['ANGULARGAUGE', {}, [null, 5], 'No records found'],
  ['RADAR', { typeNotSupportedMessage: 'Not here' }, [1], 'Not here'],
])('shows a message for %s with %o and the values %o', (type, attributes, values, message) => {
  // The expected fallback comes from this bundle, so it has to be added before pictureOf looks for
  // a text.
  VRB.addBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'No records found' });
  expect(pictureOf(type, sourceOf(attributes, values), surface)).toEqual({ message });
});

/**
 * The plot ends at x 340 and y 260, so '$chartEndX-85' is 255 and '$chartEndY-30' is 230.
 */
const area = { x: 40, y: 20, width: 300, height: 240 };

it('works coordinates out against the plot', () => {
  const given = ['$chartStartX+90', '$chartEndX-85', '$chartEndY-30', '630', 'alert(1)'];
  expect(given.map((one) => coordinate(one, area))).toEqual([130, 255, 230, 630, undefined]);
});

// The start is x 340 and y 260 - 270 = -10, above the drawing. The line's y is raised to 8 and its
// far end drawn in from 640 to 352, 8 pixels inside the width of 360.
it('keeps annotations inside the drawing', () => {
  const common = { wrapWidth: '350', x: '$chartStartX+300', y: '$chartEndY-270' };
  const items: AnnotationItem[] = [
    { ...common, type: 'text', text: 'Ten signs.' },
    { ...common, type: 'Line', tox: '640', toy: '200', alpha: '60' },
  ];
  const groups = [{ showBelow: '0', id: 'all', items }];
  const block = { width: '200', height: '100', autoScale: '1', groups };
  expect(annotationShapes(block, area, surface)).toMatchObject([
    { type: 'text', x: 340 - 33, y: 20 + 10.5 },
    { type: 'line', shape: { x1: 340, y1: 8, x2: 352, y2: 200 }, style: { opacity: 0.6 } },
  ]);
});
