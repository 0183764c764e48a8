import type { LineSeriesOption } from 'echarts';
import type { Sizes } from './axisSeries';
import { fitText } from './fitText';
import type { Plot } from './plot';
import { fontSize, largest, lineHeight } from './surface';
import { tipOf } from './tips';
import { referencesOn } from './valueAxes';
import { literal } from './valueLabels';

const distance = 4;

/** The labels are above the lines of horizontal bars, and to the right of every other plot. */
function labelled(plot: Plot) {
  const { width, measure } = plot.surface;
  const [room, mostLines] = plot.kind.isLying ? [width * 0.4, 1] : [width * 0.18, 3];
  return referencesOn(plot).map((reference) => {
    const text = fitText(reference.label, room, mostLines, measure);
    const lines = text.split('\n');
    const textWidth = largest(lines.map((line) => measure(line)));
    const extent = plot.kind.isLying ? textWidth + distance : lines.length * lineHeight;
    return { ...reference, text, textWidth, extent };
  });
}

/** Returns the room that the labels need outside the plot. */
export function referenceMargin(plot: Plot): number {
  const widths = labelled(plot).map(({ textWidth }) => textWidth + distance);
  return plot.kind.isLying && widths.length > 0 ? lineHeight : largest(widths);
}

/**
 * Returns an additional series without points that has the reference lines. The offset moves their
 * labels beyond the second axis. A label that would cover an earlier one is left out, and only the
 * tip of its line shows it.
 */
export function referenceLines(plot: Plot, sizes: Sizes, offset: number): LineSeriesOption[] {
  const references = labelled(plot);
  if (references.length === 0) return [];
  const { isLying } = plot.kind;
  const pixels = sizes.length / (sizes.scale.max - sizes.scale.min);
  const data = references.map(({ value, colour, tip, text, extent }, index) => {
    const show = references
      .slice(0, index)
      .every((other) => Math.abs(other.value - value) * pixels >= (other.extent + extent) / 2);
    return {
      [isLying ? 'xAxis' : 'yAxis']: value,
      lineStyle: { color: colour },
      label: { show, color: colour, formatter: literal(text) },
      tooltip: { trigger: 'item', formatter: () => tipOf(tip) },
    };
  });
  const markLine: LineSeriesOption['markLine'] = {
    // The lines are above the columns and below their labels.
    z: 2,
    symbol: 'none',
    // The library would round the value to two decimals.
    precision: -1,
    lineStyle: { type: 'dashed', width: 1.5 },
    label: {
      position: isLying ? 'start' : 'end',
      distance: distance + offset,
      fontSize,
      lineHeight: fontSize + 1,
    },
    emphasis: { disabled: true },
    data,
  };
  return [{ type: 'line', data: [], markLine }];
}
