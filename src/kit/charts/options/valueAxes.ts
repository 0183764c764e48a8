import { shorten } from './fitText';
import { type Plot, type PlotSeries, type Reference, valuesOf } from './plot';
import { marksOf, roundScale, type Scale, stepsOf, withSteps } from './scale';
import { type Box, fontSize, largest, lineHeight, sum } from './surface';

export interface ValueAxis {
  scale: Scale;
  name: string;
  isShown: boolean;
  mark(value: number): string;
  /** The width of the widest mark, in pixels. */
  markWidth: number;
}

/** Returns the values of all series in one category. */
export const stackAt = ({ series }: Plot, index: number): number[] =>
  series.flatMap(({ points }) => points[index]?.value ?? []);

export const drawsShares = ({ kind, settings }: Plot): boolean =>
  Boolean(kind.isStacked && settings.stacks.areShares);

/** An axis of percentages cannot show a line at an amount. */
export const referencesOn = (plot: Plot): Reference[] =>
  plot.references.filter(({ value }) => !drawsShares(plot) || Math.abs(value) <= 100);

/**
 * Returns the length at which a value is drawn: the value itself, or its percentage of the stack.
 */
export function lengthOf(plot: Plot, value: number, index: number): number {
  if (!drawsShares(plot) || value === 0) return value;
  return (100 * value) / sum(stackAt(plot, index).map(Math.abs));
}

/** Returns how far the series extend on both sides of 0. */
function reachOf(plot: Plot, series: PlotSeries[]): number[] {
  if (!plot.kind.isStacked) return valuesOf(series);
  return plot.labels.flatMap((_, index) => {
    const lengths = stackAt(plot, index).map((value) => lengthOf(plot, value, index));
    return [sum(lengths.filter((one) => one > 0)), sum(lengths.filter((one) => one < 0))];
  });
}

/** Returns the first value axis, and the second one in the types that have it. */
export function valueAxesOf(plot: Plot, room: Box): [ValueAxis, ...ValueAxis[]] {
  const { settings, surface, kind } = plot;
  const axis = (isSecond: boolean, mostSteps: number, align = (scale: Scale) => scale) => {
    const series = plot.series.filter(({ isOnSecondAxis }) => isOnSecondAxis === isSecond);
    const reach = reachOf(plot, series);
    const lines = isSecond ? [] : referencesOn(plot).map(({ value }) => value);
    // The label of a value below 0 must not cover the labels of the categories.
    const spare = drawsShares(plot)
      ? 0
      : (kind.isLying ? 0.4 : 0.15) * largest(reach.map(Math.abs));
    const padded = reach.map((value) => (value < 0 ? value - spare : value));
    const scale = align(
      roundScale([...padded, ...lines], mostSteps, reach.every(Number.isInteger)),
    );
    const numbers = isSecond ? settings.secondNumbers : settings.numbers;
    const mark = drawsShares(plot) ? (value: number) => `${value}%` : numbers.mark;
    const name = isSecond ? settings.axes.secondName : settings.axes.firstName;
    return {
      scale,
      name: shorten(name, (kind.isLying ? room.width : room.height) * 0.6, surface.measure),
      isShown: series.length + lines.length > 0,
      mark,
      markWidth: largest(marksOf(scale).map((value) => surface.measure(mark(value)))),
    };
  };

  const usual = axis(false, 5);
  // Marks side by side need more room than marks above each other.
  const fitting = Math.floor((room.width * 0.45) / (usual.markWidth + 8));
  const first = kind.isLying && fitting < 5 ? axis(false, fitting) : usual;
  if (!kind.hasSecondAxis) return [first];
  if (!first.isShown) return [first, axis(true, 5)];
  const steps = stepsOf(first.scale);
  return [first, axis(true, steps, (scale) => withSteps(scale, steps))];
}

/** Returns the width that a vertical axis takes beside the plot. */
export const axisDepth = ({ isShown, markWidth, name }: ValueAxis): number =>
  isShown ? markWidth + 8 + (name ? lineHeight + 8 : 0) : 0;

export function valueAxis({ settings, surface, kind }: Plot, axis: ValueAxis, hasGrid: boolean) {
  const { faint, line } = surface.theme;
  const { gridOpacity, isGridDashed, showsLine } = settings.axes;
  return {
    type: 'value',
    ...axis.scale,
    show: axis.isShown,
    name: axis.name,
    nameLocation: 'middle',
    nameGap: (kind.isLying ? lineHeight : axis.markWidth) + 14,
    nameTextStyle: { color: faint, fontSize, lineHeight: fontSize },
    axisLine: { show: showsLine, lineStyle: { color: line } },
    axisTick: { show: false },
    axisLabel: {
      color: faint,
      fontSize,
      lineHeight: fontSize,
      formatter: axis.mark,
      hideOverlap: true,
    },
    splitLine: {
      show: hasGrid && gridOpacity > 0,
      lineStyle: { color: line, opacity: gridOpacity, type: isGridDashed ? 'dashed' : 'solid' },
    },
  } as const;
}
