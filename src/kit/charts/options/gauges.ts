/*
 * Builds the options for two gauges, a half-circle dial and a flat ruler, each showing one value
 * on a scale. Both begin with gaugeOf, which settles the scale, the colours and the space for
 * texts, and then work out their geometry in pixels. The library draws the scale's body as a
 * series, while reference lines and texts are laid over it as graphics. The two layers fit because
 * they use the same numbers, so a change of layout has to reach both.
 */
import type { EChartsOption, GraphicComponentOption } from 'echarts';
import { inkOn } from './colours';
import { shorten } from './fitText';
import { type Plot, type Reference, valuesOf } from './plot';
import { marksOf, roundScale, stepsOf } from './scale';
import { clamp, fontSize, largest, lineHeight, withinMargins } from './surface';
import { tipOf, tipsOf } from './tips';
import { valueStyle } from './valueLabels';

/**
 * Goes along with the data items and names the first point of the first series, the one a gauge
 * shows.
 */
const place = { seriesIndex: 0, pointIndex: 0 };
const readingSize = 22;
/**
 * Counts both in the height that gaugeOf reserves and in the captions that textsBelow writes. A
 * fifth reference keeps its line on the scale but gets no caption.
 */
const mostCaptions = 4;

/** Returns what both gauges need. Their scale ends at a round number above all that they show. */
function gaugeOf(plot: Plot, mostSteps: number) {
  const { settings, surface, references, series, palette } = plot;
  // Without a reading the gauge shows 0.
  const [value = 0] = valuesOf(series);
  // The references count as well, so that none of them lies beyond the end of the scale.
  const highest = largest([value, ...references.map((one) => one.value)]);
  // The extra thousandth moves a value off a round number: 100 becomes 100.1, so the rounded end
  // lies above it and the pointer does not rest on the stop.
  const scale = roundScale([highest * 1.001], mostSteps);
  const captions = Math.min(references.length, mostCaptions);
  return {
    value,
    scale,
    // On a scale that ends at 200, a value of 50 gives 0.25, and a negative value is held at 0.
    shareOf: (given: number) => clamp(given / scale.max, 0, 1),
    markWidth: largest(marksOf(scale).map((mark) => surface.measure(settings.numbers.mark(mark)))),
    fill: series[0].points[0]?.color ?? settings.gauge.fill ?? (palette[0] as string),
    pointerColour: settings.gauge.pointerColour ?? surface.theme.ink,
    textsHeight: readingSize + 6 + captions * lineHeight,
  };
}

/** Writes the value, and below it the reference points, whose labels would lie on the scale's marks. */
function textsBelow(plot: Plot, value: number, top: number): GraphicComponentOption[] {
  const { settings, surface, references } = plot;
  // These texts are silent, so they take no mouse events from the chart.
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
    // A label that equals the formatted number is written once, as 18 and not as 18: 18.
    const text = label === mark ? mark : `${label}: ${mark}`;
    const fitting = shorten(text, withinMargins(surface).width, surface.measure);
    // The first caption starts 28 pixels below the top, at the same place whether or not the
    // reading is written, in line with textsHeight.
    return centred(fitting, top + readingSize + 6 + index * lineHeight, fontSize, colour);
  });
  // Switching the values off hides the reading but not the captions.
  if (!settings.values.areShown) return captions;
  // A size from the settings can make the reading smaller but not larger, since the captions are
  // placed for a height of 22.
  const size = Math.min(settings.values.size ?? readingSize, readingSize);
  return [centred(settings.numbers.value(value), top, size, valueStyle(plot).color), ...captions];
}

type Position = [x: number, y: number];

/**
 * Lies above the series and, unlike the texts, reacts to the mouse; its tip is built when the
 * tooltip asks for it.
 */
const referenceMark = ({ colour, tip }: Reference, [x1, y1]: Position, [x2, y2]: Position) => ({
  type: 'line',
  z: 3,
  shape: { x1, y1, x2, y2 },
  style: { stroke: colour, lineWidth: 3 },
  tooltip: { formatter: () => tipOf(tip) },
});

export function dialOptions(plot: Plot): EChartsOption {
  const { settings, surface, references } = plot;
  const { theme } = surface;
  const room = withinMargins(surface);
  const { value, scale, shareOf, markWidth, fill, pointerColour, textsHeight } = gaugeOf(plot, 5);
  const [markDistance, pivotRadius] = [8, 8];
  // Room for one line of marks outside the arc.
  const above = markDistance + lineHeight;
  // Room for the lower half of the pivot, a gap of 12 and the texts; the texts start at the same
  // offset below the pivot.
  const below = pivotRadius + 12 + textsHeight;
  // A cramped drawing still gets a radius of 30 unless the settings ask for less, even if the
  // texts then have too little room.
  const radius = Math.min(
    settings.gauge.outerRadius,
    Math.max(Math.min(room.width / 2 - markWidth - markDistance, room.height - above - below), 30),
  );
  const innerRadius = Math.min(settings.gauge.innerRadius, radius * 0.7);
  const width = radius - innerRadius;
  // Centres the whole block of marks, arc and texts, not the arc alone, so y moves down when the
  // texts need less space.
  const [x, y] = [surface.width / 2, (surface.height + above + radius - below) / 2];
  const onArc = (given: number, distance: number): Position => {
    const angle = Math.PI * shareOf(given);
    // Both terms are subtracted: the scale starts on the left, and smaller y values are higher on
    // the screen.
    return [x - distance * Math.cos(angle), y - distance * Math.sin(angle)];
  };
  // The library aligns its own marks for the inner side of the arc.
  const marks = marksOf(scale).map((mark) => {
    const [markX, markY] = onArc(mark, radius + markDistance);
    // Shares close to the middle round to 0 and are centred above their point, while 0.75 gives 1
    // and starts there.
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
    // Marks beside the middle sit 4 pixels lower, nearer to the arc.
    return { type: 'text', x: markX, y: markY + (side ? 4 : 0), silent: true, style };
  });

  // The arc is one neutral colour up to share 1, and the progress bar paints the value over it.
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
      axisLine: { lineStyle: { width, color: [[1, theme.line]] } },
      progress: { show: true, width, itemStyle: { color: fill } },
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
      data: [value].map((reading) => ({ value: reading, place })),
    },
  };
}

export function rulerOptions(plot: Plot): EChartsOption {
  const { settings, surface, references } = plot;
  const room = withinMargins(surface);
  // A narrow drawing is limited to 4 steps instead of 10, so that the marks have room beside each
  // other.
  const gauge = gaugeOf(plot, room.width < 480 ? 4 : 10);
  const { value, scale, shareOf, markWidth, fill, pointerColour, textsHeight } = gauge;
  const [height, pointerSize, marksHeight] = [44, 14, lineHeight + 20];
  // A mark is centred under its value, so half of it sticks out at either end. If the widest mark
  // takes 40 pixels, the bar starts 20 further in and is 40 shorter.
  const left = room.x + markWidth / 2;
  const width = room.width - markWidth;
  // The upper edge of the bar. The sum centres everything from the pointer's base above it to the
  // texts below the marks.
  const top = (surface.height + pointerSize - height - marksHeight - textsHeight) / 2;
  // Must agree with the grid given to the library, which spreads the same scale from left over the
  // same width.
  const xOf = (given: number) => left + width * shareOf(given);
  // Holding the value within the scale keeps both bars from getting a negative length. On a scale
  // to 80, a value of 62 gives 62 and 18.
  const filled = clamp(value, 0, scale.max);
  const bar = (length: number, color: string) =>
    ({
      type: 'bar',
      stack: 'ruler',
      barWidth: height,
      itemStyle: { color },
      emphasis: { disabled: true },
      data: [length].map((part) => ({ value: part, place })),
    }) as const;
  const tip = xOf(value);
  // A triangle that stands on its tip, touching the bar's upper edge at the value.
  const pointer = [
    [tip, top],
    [tip - pointerSize / 2, top - pointerSize],
    [tip + pointerSize / 2, top - pointerSize],
  ];

  // Without outerBoundsMode none, the library could shrink the grid to make room for labels, and
  // the bars would no longer meet the pointer and the reference lines, which are placed in pixels.
  return {
    tooltip: tipsOf(plot, 'item'),
    grid: { left, top, width, height, outerBoundsMode: 'none' },
    xAxis: {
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
    yAxis: { type: 'category', show: false, data: [''] },
    series: [bar(filled, fill), bar(scale.max - filled, surface.theme.line)],
    graphic: [
      { type: 'polygon', silent: true, shape: { points: pointer }, style: { fill: pointerColour } },
      ...references.map((one) =>
        referenceMark(one, [xOf(one.value), top - 4], [xOf(one.value), top + height + 4]),
      ),
      ...textsBelow(plot, value, top + height + marksHeight),
    ],
  };
}
