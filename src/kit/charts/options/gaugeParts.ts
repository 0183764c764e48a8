import type { GraphicComponentOption } from 'echarts';
import { shorten } from './fitText';
import { type Plot, type Reference, valuesOf } from './plot';
import { marksOf, roundScale, type Scale } from './scale';
import { clamp, fontSize, largest, lineHeight, type Surface, withinMargins } from './surface';
import { tipOf } from './tips';
import { valueStyle } from './valueLabels';

export const pointKey = { seriesIndex: 0, pointIndex: 0 };
const readingSize = 22;
const mostCaptions = 4;

/** A part of a gauge's scale, in one colour. */
interface Band {
  length: number;
  colour: string;
}

/**
 * Returns what all gauges need. Their scale ends where the data specify, or else at a round number
 * above all the values on show.
 */
export function gaugeOf(plot: Plot, mostSteps: number) {
  const { settings, surface, references, series, palette, ranges } = plot;
  const [value = 0] = valuesOf(series);
  const end = largest(ranges.map(({ to }) => to)) || plot.scaleEnd;
  const highest = largest([value, ...references.map((one) => one.value)]);
  const scale = roundScale([highest < end ? end : highest * 1.001], mostSteps);
  const fill = series[0].points[0]?.color ?? settings.gauge.fill ?? (palette[0] as string);
  const captions = Math.min(references.length, mostCaptions);
  return {
    value,
    scale,
    /** Shows the marks of the scale beside a ruler or a column. */
    scaleAxis: {
      ...scale,
      splitLine: { show: false },
      axisTick: { show: true, lineStyle: { color: surface.theme.faint } },
      axisLabel: {
        color: surface.theme.faint,
        lineHeight,
        formatter: settings.numbers.mark,
        hideOverlap: true,
      },
    },
    shareOf: (given: number) => clamp(given / scale.max, 0, 1),
    markWidth: largest(marksOf(scale).map((mark) => surface.measure(settings.numbers.mark(mark)))),
    fill,
    /** Lamps have the colour of the range that holds the value. */
    lampColour: ranges.find(({ to }) => value <= to)?.colour ?? fill,
    /** Holds the colours of the ranges, up to the end of the scale. */
    bands: [...ranges, { to: scale.max, colour: surface.theme.line }].map(
      ({ to, colour }, index): Band => ({ length: to - (ranges[index - 1]?.to ?? 0), colour }),
    ),
    pointerColour: settings.gauge.pointerColour ?? surface.theme.ink,
    textsHeight: readingSize + 6 + captions * lineHeight,
  };
}

/** Returns the parts of a scale that is filled up to the value. */
export const filledTo = (value: number, { max }: Scale, colours: [string, string]): Band[] => {
  const length = clamp(value, 0, max);
  return [
    { length, colour: colours[0] },
    { length: max - length, colour: colours[1] },
  ];
};

/** Draws the bands of a scale end to end. */
export const bandSeries = (bands: Band[], barWidth: number) =>
  bands.map(
    ({ length, colour: color }) =>
      ({
        type: 'bar',
        stack: 'scale',
        barWidth,
        itemStyle: { color },
        emphasis: { disabled: true },
        data: [length].map((part) => ({ value: part, pointKey })),
      }) as const,
  );

/**
 * Writes the value, and below it the reference points, whose labels would cover the marks of the
 * scale.
 */
export function textsBelow(plot: Plot, value: number, top: number): GraphicComponentOption[] {
  const { settings, surface, references } = plot;
  const centred = (text: string, y: number, size: number, fill: string) => ({
    type: 'text',
    x: surface.width / 2,
    y,
    silent: true,
    style: {
      text,
      fill,
      fontSize: size,
      lineHeight: size,
      fontFamily: surface.theme.fontFamily,
      align: 'center',
    },
  });
  const captions = references.slice(0, mostCaptions).map(({ label, value: at, colour }, index) => {
    const mark = settings.numbers.mark(at);
    const text = label === mark ? mark : `${label}: ${mark}`;
    const fitting = shorten(text, withinMargins(surface).width, surface.measure);
    return centred(fitting, top + readingSize + 6 + index * lineHeight, fontSize, colour);
  });
  if (!settings.values.areShown) return captions;
  const size = Math.min(settings.values.size ?? readingSize, readingSize);
  return [centred(settings.numbers.value(value), top, size, valueStyle(plot).color), ...captions];
}

export type Position = [x: number, y: number];

export const referenceMark = (
  { colour, tip }: Reference,
  [x1, y1]: Position,
  [x2, y2]: Position,
) => ({
  type: 'line',
  z: 3,
  shape: { x1, y1, x2, y2 },
  style: { stroke: colour, lineWidth: 3 },
  tooltip: { formatter: () => tipOf(tip) },
});

const lampLength = 14;

/** Divides the bar of a gauge into lamps. */
export function gapsBetween(
  { theme }: Surface,
  length: number,
  lineAt: (distance: number) => [Position, Position],
): GraphicComponentOption[] {
  const lamps = Math.max(Math.floor(length / lampLength), 1);
  return Array.from({ length: lamps - 1 }, (_, index) => {
    const [[x1, y1], [x2, y2]] = lineAt(((index + 1) * length) / lamps);
    const style = { stroke: theme.ground, lineWidth: 3 };
    return { type: 'line', silent: true, z: 3, shape: { x1, y1, x2, y2 }, style };
  });
}
