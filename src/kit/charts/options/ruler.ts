/*
 * Lays out a horizontal gauge in pixels and turns it into options for the chart library. The bar
 * is a stacked series in a grid, while the pointer, gaps, reference marks and texts are graphics
 * placed over it. Both rest on the same `left`, `top`, `width` and `height`, so a change to one of
 * these must reach the grid and the graphics alike.
 */
import type { EChartsOption } from 'echarts';
import {
  bandSeries,
  filledTo,
  gapsBetween,
  gaugeOf,
  referenceMark,
  textsBelow,
} from './gaugeParts';
import type { Plot } from './plot';
import { lineHeight, withinMargins } from './surface';
import { tipsOf } from './tips';

/** Draws a horizontal gauge: a ruler with a pointer, or a row of lamps. */
export function rulerOptions(plot: Plot): EChartsOption {
  const { kind, surface, references, ranges } = plot;
  const hasLamps = kind.shape === 'lamps';
  const room = withinMargins(surface);
  const gauge = gaugeOf(plot, room.width < 480 ? 4 : 10);
  const { value, scale, shareOf, markWidth, fill, lampColour, pointerColour, textsHeight } = gauge;
  const [height, pointerSize, marksHeight] = [44, 14, lineHeight + 20];
  // Half of `markWidth` stays free at either end, because the texts of the first and last marks
  // are centred on the ends of the scale.
  const left = room.x + markWidth / 2;
  const width = room.width - markWidth;
  // Centres the pointer, bar, marks and texts as one block. With a surface 300 high, marks of 36
  // and texts of 40, `top` is (300 + 14 - 44 - 36 - 40) / 2 = 97, which leaves 83 above the
  // pointer and 83 below the texts.
  const top = (surface.height + pointerSize - height - marksHeight - textsHeight) / 2;
  const xOf = (given: number) => left + width * shareOf(given);
  const { line } = surface.theme;
  // Lamps show the value by their own colour, so the ranges are not drawn as bands behind them.
  const hasRanges = ranges.length > 0 && !hasLamps;
  const bands = filledTo(value, scale, [hasLamps ? lampColour : fill, line]);
  const tip = xOf(value);
  // A triangle that stands on its tip, at the upper edge of the bar.
  const pointer = [
    [tip, top],
    [tip - pointerSize / 2, top - pointerSize],
    [tip + pointerSize / 2, top - pointerSize],
  ];

  const pointerMark = {
    type: 'polygon',
    silent: true,
    shape: { points: pointer },
    style: { fill: pointerColour },
  };
  const gaps = gapsBetween(surface, width, (distance) => [
    [left + distance, top],
    [left + distance, top + height],
  ]);

  // `outerBoundsMode` keeps the library from shrinking the grid to fit the axis labels, which
  // would shift the bar away from the graphics.
  return {
    tooltip: tipsOf(plot, 'item'),
    grid: { left, top, width, height, outerBoundsMode: 'none' },
    xAxis: gauge.scaleAxis,
    yAxis: { type: 'category', show: false, data: [''] },
    series: bandSeries(hasRanges ? gauge.bands : bands, height),
    graphic: [
      ...(hasLamps ? gaps : [pointerMark]),
      ...references.map((one) =>
        referenceMark(one, [xOf(one.value), top - 4], [xOf(one.value), top + height + 4]),
      ),
      ...textsBelow(plot, value, top + height + marksHeight),
    ],
  };
}
