import type { BarSeriesOption, LineSeriesOption } from 'echarts';
import { inkOn } from './colours';
import type { Plot, PlotSeries } from './plot';
import type { Scale } from './scale';
import { sum } from './surface';
import { drawsShares, lengthOf, stackAt } from './valueAxes';
import { literal, valueSize, valueStyle, valueWidth } from './valueLabels';

/** The sizes of the plot in pixels, as far as they are known before it is drawn. */
export interface Sizes {
  /** The length of the axis that one category takes. */
  slot: number;
  /** The length of the value axis. */
  length: number;
  scale: Scale;
}

const widestColumn = 64;
/** The width of a bold text, relative to a plain one. */
export const boldness = 1.12;

/** Returns the room from the column before a category to the one after it. */
const roomBetween = ({ settings }: Plot, slot: number) =>
  slot * (1 + Math.min(settings.axes.gapShare, 0.3)) - 4;

/** The label of a column that is higher than both of its neighbours may reach over them. */
const isPeak = ({ points }: PlotSeries, index: number, value: number) =>
  value > 0 &&
  [points[index - 1], points[index + 1]].every((next) => next && (next.value ?? 0) <= value);

function endOf({ kind }: Plot, value: number) {
  if (kind.isLying) return value < 0 ? 'left' : 'right';
  return value < 0 ? 'bottom' : 'top';
}

/** Returns the room that a text takes along the category axis, and along the value axis. */
function extentOf(plot: Plot, text: string): [across: number, along: number] {
  const [width, height] = [valueWidth(plot, text), valueSize(plot)];
  return plot.kind.isLying ? [height, width] : [width, height];
}

/** A label beyond the end of a mark is left out where it would cover the next column. */
function labelAtEnd(plot: Plot, value: number, text: string, room: number) {
  const [across] = extentOf(plot, text);
  return { show: across <= room, position: endOf(plot, value), formatter: literal(text) } as const;
}

function labelOf(plot: Plot, series: PlotSeries, sizes: Sizes, index: number, colour: string) {
  const value = series.points[index]?.value ?? null;
  if (value === null || !plot.settings.values.areShown) return { show: false };
  const { slot, length, scale } = sizes;
  const text = series.numbers.value(value);
  const filled = slot * (1 - plot.settings.axes.gapShare);
  if (series.type !== 'column') return labelAtEnd(plot, value, text, slot * 1.2);
  if (!plot.kind.isStacked) {
    const columns = plot.series.filter(({ type }) => type === 'column').length;
    const room = Math.min(filled / columns, widestColumn * 1.2) + 2;
    if (columns > 1) return labelAtEnd(plot, value, text, room);
    const isFree = !plot.kind.isLying && isPeak(series, index, value);
    return labelAtEnd(plot, value, text, isFree ? slot * 2 : roomBetween(plot, slot));
  }
  const [across, along] = extentOf(plot, text);
  const part = (Math.abs(lengthOf(plot, value, index)) * length) / (scale.max - scale.min);
  return {
    show: across + 2 <= Math.min(filled, widestColumn) && along + 4 <= part,
    position: 'inside',
    color: plot.settings.values.colour ?? inkOn(plot.settings.values.ground ?? colour),
    backgroundColor: plot.settings.values.ground ?? colour,
    formatter: literal(text),
  } as const;
}

function colourAt({ kind, settings }: Plot, series: PlotSeries, index: number): string {
  const own = series.points[index]?.color;
  // The columns of a single series take the chart's own colours in turn.
  const takesTurns = kind.category === 'STANDARD' && series.type === 'column';
  const inTurn = takesTurns ? settings.palette[index % settings.palette.length] : undefined;
  return own ?? inTurn ?? series.colour;
}

function drawSeries(plot: Plot, series: PlotSeries, seriesIndex: number, sizes: Sizes) {
  const { kind, settings } = plot;
  const common = {
    name: series.name,
    color: series.colour,
    stack: kind.isStacked ? 'stack' : undefined,
    yAxisIndex: series.isOnSecondAxis ? 1 : 0,
    emphasis: { disabled: !settings.hasHoverEffect },
    label: valueStyle(plot),
    labelLayout: { hideOverlap: true },
    data: series.points.map(({ value }, pointIndex) => {
      const color = colourAt(plot, series, pointIndex);
      return {
        value: value === null ? '-' : lengthOf(plot, value, pointIndex),
        pointKey: { seriesIndex, pointIndex },
        itemStyle: { color },
        label: labelOf(plot, series, sizes, pointIndex, color),
      };
    }),
  };
  if (series.type === 'column') {
    return {
      ...common,
      type: 'bar',
      barMaxWidth: widestColumn,
      barGap: '8%',
      barCategoryGap: `${settings.axes.gapShare * 100}%`,
    } satisfies BarSeriesOption;
  }
  return {
    ...common,
    type: 'line',
    symbol: 'circle',
    symbolSize: sizes.slot < 12 ? 3 : 8,
    showAllSymbol: true,
    smooth: kind.isSmooth,
    // A curve never leaves the range of its points.
    smoothMonotone: 'x',
    connectNulls: settings.joinsGaps,
    areaStyle: series.type === 'area' ? { opacity: 0.3 } : undefined,
  } satisfies LineSeriesOption;
}

export const showsSums = (plot: Plot): boolean =>
  Boolean(plot.kind.isStacked && plot.settings.stacks.showSums && !drawsShares(plot));

/**
 * The sums are the labels of an additional series, whose marks have no length and lie at the end of
 * each stack.
 */
function drawSums(plot: Plot, { slot }: Sizes): BarSeriesOption {
  return {
    type: 'bar',
    stack: 'stack',
    stackStrategy: 'positive',
    silent: true,
    label: { ...valueStyle(plot), fontWeight: 'bold' },
    labelLayout: { hideOverlap: true },
    data: plot.labels.map((_, index) => {
      const stack = stackAt(plot, index);
      const text = plot.settings.numbers.value(sum(stack));
      return {
        value: stack.length > 0 ? 0 : '-',
        label: labelAtEnd(plot, 0, text, roomBetween(plot, slot) / boldness),
      };
    }),
  };
}

export function axisSeries(plot: Plot, sizes: Sizes): (BarSeriesOption | LineSeriesOption)[] {
  const series = plot.series.map((one, index) => drawSeries(plot, one, index, sizes));
  return showsSums(plot) ? [...series, drawSums(plot, sizes)] : series;
}
