/*
 * Draws a half-circle gauge as a gauge series of the library, with marks, reference lines and
 * texts added as graphic elements. gaugeOf supplies the value, scale and colours, the radius
 * follows from the room that marks and texts leave, and onArc turns values into pixels. Series and
 * graphics must share the same centre and radius, or the marks drift off the arc.
 */
import type { EChartsOption } from 'echarts';
import { inkOn } from './colours';
import { gaugeOf, type Position, pointKey, referenceMark, textsBelow } from './gaugeParts';
import type { Plot } from './plot';
import { marksOf, stepsOf } from './scale';
import { fontSize, lineHeight, withinMargins } from './surface';
import { tipsOf } from './tips';

export function dialOptions(plot: Plot): EChartsOption {
  const { settings, surface, references, ranges } = plot;
  const { theme } = surface;
  const room = withinMargins(surface);
  const { value, scale, shareOf, markWidth, fill, pointerColour, textsHeight } = gaugeOf(plot, 5);
  const [markDistance, pivotRadius] = [8, 8];
  const above = markDistance + lineHeight;
  const below = pivotRadius + 12 + textsHeight;
  // The radius fits both half the width and the height between marks and texts. It does not shrink
  // below 30 for lack of room, though a smaller outerRadius still wins.
  const radius = Math.min(
    settings.gauge.outerRadius,
    Math.max(Math.min(room.width / 2 - markWidth - markDistance, room.height - above - below), 30),
  );
  // The hole takes at most 70 percent of the radius, so with a radius of 100 the ring is at least
  // 30 wide.
  const innerRadius = Math.min(settings.gauge.innerRadius, radius * 0.7);
  const width = radius - innerRadius;
  // Here y is the height of the pivot. The block reaches from y - radius - above to y + below, and
  // this formula puts its middle at half the surface's height.
  const [x, y] = [surface.width / 2, (surface.height + above + radius - below) / 2];
  const onArc = (given: number, distance: number): Position => {
    // Share 0 lies at the left end and 1 at the right. Half way, the angle is a quarter turn and
    // the point stands straight above the pivot, since y grows downwards.
    const angle = Math.PI * shareOf(given);
    return [x - distance * Math.cos(angle), y - distance * Math.sin(angle)];
  };
  // The library aligns its own marks for the inner side of the arc.
  const marks = marksOf(scale).map((mark) => {
    const [markX, markY] = onArc(mark, radius + markDistance);
    // Marks on the left end at their point and marks on the right begin there, so neither runs
    // into the arc. A share of 0.25 gives -1 and aligns right, 0.5 gives 0 and is centred.
    const side = Math.round((shareOf(mark) - 0.5) * 5);
    const style = {
      text: settings.numbers.mark(mark),
      fill: theme.faint,
      fontSize,
      lineHeight: fontSize,
      fontFamily: theme.fontFamily,
      align: ['right', 'center', 'left'][Math.sign(side) + 1],
      verticalAlign: 'bottom',
    };
    return { type: 'text', x: markX, y: markY + (side ? 4 : 0), silent: true, style };
  });

  // With ranges, the arc itself carries their colours as stops between 0 and 1, and the progress
  // bar is hidden because it would cover them.
  return {
    tooltip: tipsOf(plot, 'item'),
    graphic: [
      ...marks,
      ...references.map((one) =>
        referenceMark(one, onArc(one.value, innerRadius), onArc(one.value, radius + 3)),
      ),
      ...textsBelow(plot, value, y + pivotRadius + 12),
    ],
    series: {
      type: 'gauge',
      center: [x, y],
      radius,
      startAngle: 180,
      endAngle: 0,
      max: scale.max,
      splitNumber: stepsOf(scale),
      axisLine: {
        lineStyle: {
          width,
          color: [...ranges.map(({ to, colour }) => [shareOf(to), colour]), [1, theme.line]] as [
            number,
            string,
          ][],
        },
      },
      progress: { show: ranges.length === 0, width, itemStyle: { color: fill } },
      splitLine: { distance: -width, length: 8, lineStyle: { color: inkOn(fill), width: 1 } },
      axisTick: { show: false },
      axisLabel: { show: false },
      title: { show: false },
      detail: { show: false },
      pointer: {
        length: Math.min(settings.gauge.pointerLength, radius * 0.92),
        width: 5,
        itemStyle: { color: pointerColour },
      },
      anchor: {
        show: true,
        showAbove: true,
        size: 2 * pivotRadius,
        itemStyle: { color: settings.gauge.pivotColour ?? fill },
      },
      emphasis: { disabled: !settings.hasHoverEffect },
      data: [value].map((reading) => ({ value: reading, pointKey })),
    },
  };
}
