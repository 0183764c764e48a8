/*
 * Turns the parts of a plot into a funnel series whose bands are stacked by hand. The labels are
 * measured first to split the width between drawing and texts, then each part gets a height and a
 * value for its wider edge. At least one part and a sum above zero are needed, as both are
 * divisors.
 */
import type { EChartsOption } from 'echarts';
import { fitText } from './fitText';
import { partsOf } from './parts';
import type { Plot } from './plot';
import { largest, lineHeight, sum, withinMargins } from './surface';
import { tipsOf } from './tips';
import { literal, valueStyle } from './valueLabels';

const leaderLength = 10;
/**
 * Space kept free between the drawing and its labels: the leader line and 6 pixels more.
 */
const labelDistance = leaderLength + 6;

/**
 * Draws a funnel or a pyramid. The outline is fixed, and the height of a record's band shows its
 * share. The library's own series would sort the records, or draw a jagged outline.
 */
export function funnelOptions(plot: Plot): EChartsOption {
  const { settings, surface, kind } = plot;
  const isPyramid = kind.shape === 'pyramid';
  const room = withinMargins(surface);
  const parts = partsOf(plot);
  const style = valueStyle(plot);
  const font = { size: style.fontSize, isBold: settings.labels.areBold };
  const measure = (text: string) => surface.measure(text, font);

  // Empty pieces are dropped before joining, so a hidden name leaves the value without a stray
  // colon.
  const textOf = (name: string, valueText: string) =>
    [settings.labels.areShown ? name : '', valueText].filter(Boolean).join(': ');
  const widest = largest(parts.map(({ name, valueText }) => measure(textOf(name, valueText))));
  // Long labels get at most 55 percent of the room and are fitted into it by labelOf.
  const labelWidth = Math.min(widest, room.width * 0.55);
  const width = Math.min(room.width - labelWidth - labelDistance, room.height * 1.3);

  // Even a small share is as high as its label, as long as half of the room is left.
  const leastHeight = Math.min(lineHeight, room.height / 2 / parts.length);
  // What is left after each part has its least height is shared out by value, so the bands add up
  // to the room's height. In a room of 200, four parts reserve at most 25 each, and at least 100
  // remains to share.
  const sharedHeight = room.height - leastHeight * parts.length;
  const total = sum(parts.map(({ value }) => value));

  function labelOf(name: string, valueText: string, height: number): string {
    const whole = textOf(name, valueText);
    // This can be 0 for a low band; fitText still returns one line then.
    const lines = Math.floor(height / lineHeight);
    if (measure(whole) <= labelWidth || !settings.labels.areShown) return whole;
    if (!valueText) return fitText(name, labelWidth, lines, measure);
    // The value takes the last line whole, and the name is fitted into those above it.
    if (lines > 1) return `${fitText(name, labelWidth, lines - 1, measure)}\n${valueText}`;
    // With a single line, the name is cut by the width of the value, which stays readable.
    return textOf(fitText(name, labelWidth - measure(`: ${valueText}`), 1, measure), valueText);
  }

  let above = 0;
  const data = parts.map(({ name, value, valueText, colour, pointKey }) => {
    const height = leastHeight + (sharedHeight * value) / total;
    // The sides are straight, so a width can be given as a height. Two equal parts in a room of
    // 200 get 100 and 200 in a pyramid, 200 and 100 in a funnel. The edge must be worked out
    // before the running height moves on.
    const widerEdge = isPyramid ? above + height : room.height - above;
    above += height;
    const label = { formatter: literal(labelOf(name, valueText, height)) };
    return { value: widerEdge, pointKey, label, itemStyle: { color: colour, height } };
  });

  // The sort order agrees with the order the values already have, so the records keep their
  // places.
  return {
    tooltip: tipsOf(plot, 'item'),
    series: {
      type: 'funnel',
      left: room.x + (room.width - width - labelDistance - labelWidth) / 2,
      top: room.y,
      width,
      height: room.height,
      sort: isPyramid ? 'ascending' : 'descending',
      min: 0,
      max: room.height,
      minSize: isPyramid ? 0 : '20%',
      itemStyle: { borderColor: surface.theme.ground, borderWidth: 1 },
      emphasis: { disabled: !settings.hasHoverEffect },
      label: {
        ...style,
        show: widest > 0,
        position: 'right',
        lineHeight,
        fontWeight: font.isBold ? 'bold' : 'normal',
      },
      labelLine: { show: widest > 0, length: leaderLength },
      labelLayout: { hideOverlap: true },
      data,
    },
  };
}
