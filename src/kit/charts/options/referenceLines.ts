import type { LineSeriesOption } from 'echarts';
import { fitText } from './fitText';
import type { Plot } from './plot';
import { fontSize, largest } from './surface';
import { tipOf } from './tips';
import { literal } from './valueLabels';

const distance = 4;

/** Beside a standing plot the labels have a margin of their own, unless the second axis is there. */
const hasMargin = ({ kind }: Plot) => !kind.isLying && !kind.hasSecondAxis;

function labelsOf(plot: Plot): string[] {
  const { width, measure } = plot.surface;
  const [room, lines] = hasMargin(plot) ? [width * 0.18, 3] : [width * 0.4, 1];
  return plot.references.map(({ label }) => fitText(label, room, lines, measure));
}

/** Returns the width that the labels need at the right of the plot. */
export function referenceMargin(plot: Plot): number {
  if (!hasMargin(plot) || plot.references.length === 0) return 0;
  const lines = labelsOf(plot).flatMap((label) => label.split('\n'));
  return distance + largest(lines.map((line) => plot.surface.measure(line)));
}

/** Returns a series without points that carries the reference lines. */
export function referenceLines(plot: Plot): LineSeriesOption[] {
  const { kind, references, surface } = plot;
  if (references.length === 0) return [];
  const labels = labelsOf(plot);
  const standing = hasMargin(plot) ? 'end' : 'insideEndTop';
  const data = references.map(({ value, colour, tip }, index) => ({
    [kind.isLying ? 'xAxis' : 'yAxis']: value,
    lineStyle: { color: colour },
    label: { color: colour, formatter: literal(labels[index] ?? '') },
    tooltip: { formatter: () => tipOf(tip) },
  }));
  const markLine: LineSeriesOption['markLine'] = {
    symbol: 'none',
    // The library would round the value to two decimals.
    precision: -1,
    lineStyle: { type: 'dashed', width: 1.5 },
    label: {
      position: kind.isLying ? 'start' : standing,
      distance,
      fontSize,
      backgroundColor: surface.theme.ground,
    },
    emphasis: { disabled: true },
    data,
  };
  return [{ type: 'line', data: [], markLine }];
}
