/*
 * Lays out a vertical gauge in pixels and turns it into options for the chart library. A narrow
 * grid holds the bar, and the gaps or pole, reference marks and texts are graphics over it.
 * Everything is placed from `left`, `top` and `height`, which the grid must share with the
 * graphics.
 */
import type { EChartsOption } from 'echarts';
import {
  bandSeries,
  filledTo,
  gapsBetween,
  gaugeOf,
  type Position,
  referenceMark,
  textsBelow,
} from './gaugeParts';
import type { Plot } from './plot';
import { lineHeight, withinMargins } from './surface';
import { tipsOf } from './tips';

const barWidth = 56;

/** Draws a vertical gauge: a column of lamps, or a pole in front of the ranges of its scale. */
export function standingGaugeOptions(plot: Plot): EChartsOption {
  const { kind, surface, references, ranges } = plot;
  const hasLamps = kind.shape === 'lamps';
  const room = withinMargins(surface);
  const gauge = gaugeOf(plot, 5);
  const { value, scale, shareOf, fill, lampColour, textsHeight } = gauge;
  // Half a line stays free above the bar, and another below it, for the texts of the end marks,
  // which are centred on the ends of the scale.
  const [left, top] = [(surface.width - barWidth) / 2, room.y + lineHeight / 2];
  const height = room.height - lineHeight - textsHeight;
  const bottom = top + height;
  // Pixels count downwards, so a higher value needs a smaller y. With `bottom` at 220 and a height
  // of 200, a share of 0.25 lies at 170.
  const yOf = (given: number) => bottom - height * shareOf(given);
  // The ends of a horizontal line over the bar. Reference marks reach 4 pixels beyond it at both
  // sides, gaps between lamps do not.
  const across = (y: number, reach = 0): [Position, Position] => [
    [left - reach, y],
    [left + barWidth + reach, y],
  ];

  const track = hasLamps
    ? filledTo(value, scale, [lampColour, surface.theme.line])
    : gauge.bands.filter(({ length }) => length > 0);
  const poleHeight = height * shareOf(value);
  // A rectangle starts at its upper edge, so the pole begins at the value and ends at `bottom`. It
  // fills the middle third of the bar, which leaves the ranges visible at both sides.
  const pole = {
    type: 'rect',
    silent: true,
    z: 3,
    shape: {
      x: left + barWidth / 3,
      y: bottom - poleHeight,
      width: barWidth / 3,
      height: poleHeight,
    },
    // The colours of the ranges are behind the pole.
    style: { fill: ranges.length > 0 ? surface.theme.ink : fill },
  };
  return {
    tooltip: tipsOf(plot, 'item'),
    grid: { left, top, width: barWidth, height, outerBoundsMode: 'none' },
    xAxis: { type: 'category', show: false, data: [''] },
    yAxis: gauge.scaleAxis,
    series: bandSeries(track, barWidth),
    graphic: [
      ...(hasLamps ? gapsBetween(surface, height, (at) => across(top + at)) : [pole]),
      ...references.map((one) => referenceMark(one, ...across(yOf(one.value), 4))),
      ...textsBelow(plot, value, bottom + lineHeight),
    ],
  };
}
