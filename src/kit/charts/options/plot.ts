import type { PlotData } from '../chartRenderer';
import type { ChartKind, SeriesType } from '../chartTypes';
import type { DataPoint, DataSource, Series } from '../dataSource';
import { readNumber } from '../readNumber';
import { readColour, spread } from './colours';
import type { NumberTexts } from './numberTexts';
import { seriesTypeOf } from './seriesType';
import { type ChartSettings, chartSettings } from './settings';
import type { Surface } from './surface';

export interface PlotSeries {
  name: string;
  type: SeriesType;
  colour: string;
  isOnSecondAxis: boolean;
  numbers: NumberTexts;
  points: DataPoint[];
}

export interface Reference {
  value: number;
  colour: string;
  label: string;
  tip: string;
}

/** What one type of chart draws of a data source. */
export interface Plot {
  kind: ChartKind;
  settings: ChartSettings;
  surface: Surface;
  /** Holds the chart's own colours, else the app's. */
  palette: string[];
  labels: string[];
  series: [PlotSeries, ...PlotSeries[]];
  references: Reference[];
  /** Names the axis of the categories. */
  categoryName: string;
  /** The upper end of each colour of a gauge's scale. */
  ranges: { to: number; colour: string }[];
  /** The end of the scale, for a gauge that has no ranges. It is 0 if the data specify none. */
  scaleEnd: number;
}

/** Each data item of the options has this key, so that a tap or a tip finds its point. */
export interface PointKey {
  seriesIndex: number;
  pointIndex: number;
}

function seriesOf({ data = [], dataset }: DataSource, kind: ChartKind): Series[] {
  const all = dataset ?? [{ seriesname: '', data }];
  if (kind.category === 'MULTI_SERIES') return all;
  const points = kind.category === 'GAUGES' ? 1 : undefined;
  return all.slice(0, 1).map((one) => ({ ...one, data: one.data.slice(0, points) }));
}

/** Returns the name and the type of a series, as the attributes of its group specify them. */
function lookOf(
  one: Series,
  second: Series[],
  all: Series[],
  plot: Pick<Plot, 'kind' | 'settings'>,
) {
  const { kind, settings } = plot;
  const index = second.indexOf(one);
  const type = seriesTypeOf(kind, settings, index);
  if (index >= 0) return { name: settings.secondary[index]?.name || one.seriesname, type };
  const isFirst = one === all.find((other) => !second.includes(other));
  return { name: (kind.isCombination && isFirst && settings.primary.name) || one.seriesname, type };
}

function referencesOf(source: DataSource, settings: ChartSettings, ink: string): Reference[] {
  const lines = source.trendlines?.flatMap(({ line = [], point = [] }) => [...line, ...point]);
  return (lines ?? []).flatMap(({ startvalue, color, displayvalue, tooltext }) => {
    const value = readNumber(startvalue);
    if (value === null) return [];
    const label = String(displayvalue || settings.numbers.mark(value));
    const colour = readColour(color) ?? settings.referenceColour ?? ink;
    return { value, colour, label, tip: tooltext || label };
  });
}

/** Returns nothing when there is no number to draw. */
export function plotOf(source: DataSource, kind: ChartKind, surface: Surface): Plot | undefined {
  const settings = chartSettings(source.chart);
  const palette = settings.palette.length > 0 ? settings.palette : surface.theme.palette;
  const given = seriesOf(source, kind);
  const colours = spread(palette, given.length);
  const second = given.filter((one) => kind.hasSecondAxis && one.parentYAxis === 'S');
  const series = given.map((one, index) => ({
    ...lookOf(one, second, given, { kind, settings }),
    colour: readColour(one.color) ?? (colours[index] as string),
    isOnSecondAxis: second.includes(one),
    numbers: second.includes(one) ? settings.secondNumbers : settings.numbers,
    points: one.data.map((point) => ({ ...point, color: readColour(point.color) })),
  }));
  const [first, ...others] = series;
  if (!first || valuesOf(series).length === 0) return undefined;
  const labels = (source.categories?.[0].category ?? source.data ?? []).map(({ label }) => label);
  const references = referencesOf(source, settings, surface.theme.ink);
  const ranges = (source.ranges ?? []).map(({ to, color }) => ({
    to,
    colour: readColour(color) ?? surface.theme.line,
  }));
  return {
    kind,
    settings,
    surface,
    palette,
    labels,
    series: [first, ...others],
    references,
    categoryName: source.categoryName ?? '',
    ranges,
    scaleEnd: source.scaleEnd ?? 0,
  };
}

export const valuesOf = (series: PlotSeries[]): number[] =>
  series.flatMap(({ points }) => points.flatMap(({ value }) => value ?? []));

/** Returns the key of a data item, if the item stands for a point. */
export const pointKeyOf = (item: unknown): PointKey | undefined =>
  (item as { pointKey?: PointKey } | undefined)?.pointKey;

/** Returns nothing for a gap. */
export function describePoint(plot: Plot, pointKey: PointKey): PlotData | undefined {
  const series = plot.series[pointKey.seriesIndex];
  const value = series?.points[pointKey.pointIndex]?.value ?? null;
  if (!series || value === null) return undefined;
  return {
    dataIndex: pointKey.pointIndex,
    categoryLabel: plot.labels[pointKey.pointIndex] ?? '',
    datasetIndex: pointKey.seriesIndex,
    datasetName: series.name,
    value,
    displayValue: series.numbers.value(value),
  };
}
