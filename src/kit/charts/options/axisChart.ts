/*
 * Builds the chart library's options for charts with a category axis and one or more value axes.
 * The legend is placed first, and the room it leaves goes to the value axes and then to a layout
 * for standing or lying marks. That layout settles the bounds, the slot of one category and the
 * length of the value axis in pixels. The series and reference lines need these sizes to decide
 * which labels fit, so they come last.
 */
import type { DataZoomComponentOption, EChartsOption } from 'echarts';
import { readableSlot } from '../chartTypes';
import { axisSeries, boldness, showsSums } from './axisSeries';
import { categoryAxis, labelsBelow, labelsBeside } from './categoryAxis';
import { legendOf } from './legend';
import { type Plot, valuesOf } from './plot';
import { referenceLines, referenceMargin } from './referenceLines';
import { type Box, largest, lineHeight, sum } from './surface';
import { tipsOf } from './tips';
import { axisDepth, stackAt, type ValueAxis, valueAxesOf, valueAxis } from './valueAxes';
import { valueSize, valueWidth } from './valueLabels';

const scrollBarHeight = 8;
const zoomHandle = 24;
/**
 * One row of marks below horizontal bars; the name of the value axis takes a second row of this
 * height.
 */
const marksHeight = lineHeight + 8;

/**
 * Scrolls sideways with a finger or the mouse, and leaves other swipes and the wheel to the page.
 */
function scrolling({ surface }: Plot, room: Box, visible: number): DataZoomComponentOption[] {
  // Both ends of the window are inclusive, so 8 visible categories are 0 to 7. The lock keeps that
  // number fixed while the window moves.
  const range = { startValue: 0, endValue: visible - 1, zoomLock: true };
  const { line, faint } = surface.theme;
  return [
    { type: 'inside', ...range, preventDefaultMouseMove: false },
    {
      type: 'slider',
      ...range,
      left: room.x,
      top: room.y + room.height - scrollBarHeight,
      width: room.width,
      height: scrollBarHeight,
      showDetail: false,
      showDataShadow: false,
      brushSelect: false,
      handleSize: 0,
      borderColor: 'transparent',
      backgroundColor: line,
      fillerColor: faint,
    },
  ];
}

/** Lets the user zoom in on some of the categories, with two fingers or the ends of the bar. */
function zooming({ surface }: Plot, room: Box): DataZoomComponentOption[] {
  const { line, faint } = surface.theme;
  // The wheel zooms only with Ctrl held down. The bar below is inset by half a handle at each end,
  // because the handles are centred on its ends and would otherwise stick out of the room.
  return [
    { type: 'inside', zoomOnMouseWheel: 'ctrl', preventDefaultMouseMove: false },
    {
      type: 'slider',
      left: room.x + zoomHandle / 2,
      top: room.y + room.height - zoomHandle,
      width: room.width - zoomHandle,
      height: zoomHandle,
      showDetail: false,
      showDataShadow: false,
      brushSelect: false,
      handleSize: zoomHandle,
      borderColor: line,
      fillerColor: 'transparent',
      handleStyle: { color: surface.theme.ground, borderColor: faint },
    },
  ];
}

function standingLayout(plot: Plot, room: Box, axes: [ValueAxis, ...ValueAxis[]]) {
  const { kind, labels, settings } = plot;
  const width = room.width - referenceMargin(plot);
  // At least 1 pixel remains, so that the divisions below never work with a zero or negative
  // width.
  const plotWidth = Math.max(width - sum(axes.map(axisDepth)), 1);
  // A setting of 0 counts as unset; then as many readable slots as fit are shown, but no fewer
  // than 2.
  const fitting = settings.axes.visiblePoints || Math.max(Math.floor(plotWidth / readableSlot), 2);
  const visible = kind.scrolls ? Math.min(fitting, labels.length) : labels.length;
  const scrolls = visible < labels.length;
  // The label of the highest value is above the plot.
  const top = valueSize(plot);
  // Each bar gets 6 pixels of distance from the labels above it.
  const barHeight = (scrolls ? scrollBarHeight + 6 : 0) + (kind.zooms ? zoomHandle + 6 : 0);
  const height = room.height - top - barHeight;
  const labelLayout = labelsBelow(plot, room, plotWidth / visible);
  // A first label that reaches beyond the value axis moves the plot to the right.
  const push = Math.max((labelLayout.reach ?? 0) - plotWidth / visible / 2 - axisDepth(axes[0]), 0);
  // With a reach of 70, a slot of 40 and an axis depth of 30, the push is 70 - 20 - 30 = 20. All
  // visible slots share the loss.
  const slot = (plotWidth - push) / visible;
  // The inset stays 0 without a push. Otherwise it includes the depth of the first axis, as it is
  // measured from the outer bounds: a push of 20 and a depth of 30 give 50.
  return {
    bounds: { left: room.x, top: room.y + top, width, height },
    inset: push && push + axisDepth(axes[0]),
    dataZoom:
      (kind.zooms && zooming(plot, room)) || (scrolls ? scrolling(plot, room, visible) : undefined),
    length: height - labelLayout.depth,
    slot,
    labelLayout,
  };
}

/** Returns the room that the labels at the ends of horizontal bars need beyond the value axis. */
function overhangOf(plot: Plot, { scale }: ValueAxis, length: number): number {
  const { kind, settings, labels, series } = plot;
  // Stacks have labels at their ends only when sums are shown, and other bars only when values
  // are.
  if (kind.isStacked ? !showsSums(plot) : !settings.values.areShown) return 0;
  // Negative parts extend the other way, so a stack's end is the sum of its positive parts.
  const ends = kind.isStacked
    ? labels.map((_, index) => sum(stackAt(plot, index).filter((value) => value > 0)))
    : valuesOf(series);
  const overhangs = ends.map((end) => {
    // Sums are written in bold, so the plain width is enlarged for every label.
    const needed = valueWidth(plot, settings.numbers.value(end)) * boldness + 8;
    const share = (end - scale.min) / (scale.max - scale.min);
    // The axis must shrink until the bar's end plus its label fits into the length. With a length
    // of 400 and 60 needed, a bar at full scale asks for 60, one at a share of 0.9 for about 22,
    // and one at half for a negative number, as it has room enough. A share of 0 is excluded
    // because it would divide by zero.
    return end < 0 || share === 0 ? 0 : length - (length - needed) / share;
  });
  return largest(overhangs);
}

function lyingLayout(plot: Plot, room: Box, axis: ValueAxis) {
  const top = referenceMargin(plot);
  const height = room.height - top;
  const slot = (height - marksHeight * (axis.name ? 2 : 1)) / plot.labels.length;
  const labelLayout = labelsBeside(plot, room, slot);
  const length = room.width - labelLayout.depth;
  // In slots this low the labels are hidden anyway, so no room is kept for them. At a text height
  // of 12 and a slot of 9, a single series has at most 9 * 1.3 - 4 = 7.7.
  const overhang = slot < valueSize(plot) * 0.8 ? 0 : overhangOf(plot, axis, length);
  const width = room.width - overhang;
  // The last mark is centred on the end of the axis, so half its width is kept free even where no
  // label reaches over.
  return {
    bounds: { left: room.x, top: room.y + top, width, height },
    inset: 0,
    dataZoom: undefined,
    length: length - Math.max(overhang, axis.markWidth / 2),
    slot,
    labelLayout,
  };
}

/** Draws columns, bars, lines and areas. */
export function axisChartOptions(plot: Plot): EChartsOption {
  const { kind, series } = plot;
  const names = kind.category === 'MULTI_SERIES' ? series.map(({ name }) => name) : [];
  const { legend, room } = legendOf(plot, names);
  const axes = valueAxesOf(plot, room);
  const { bounds, inset, dataZoom, length, slot, labelLayout } = kind.isLying
    ? lyingLayout(plot, room, axes[0])
    : standingLayout(plot, room, axes);
  const categories = categoryAxis(plot, labelLayout);
  // Only the first axis that is shown gets true as the last argument, even if several are shown.
  const values = axes.map((axis) =>
    valueAxis(plot, axis, axis === axes.find((one) => one.isShown)),
  );
  const sizes = { slot, length, scale: axes[0].scale };
  // Is 0 when there is a single value axis.
  const secondDepth = sum(axes.slice(1).map(axisDepth));
  return {
    legend,
    dataZoom,
    tooltip: tipsOf(plot, 'axis'),
    // The library shrinks the plot until the texts of the axes fit into the outer bounds.
    grid: {
      ...bounds,
      left: bounds.left + inset,
      width: bounds.width - inset,
      outerBounds: bounds,
    },
    xAxis: kind.isLying ? values : categories,
    yAxis: kind.isLying ? categories : values,
    series: [...axisSeries(plot, sizes), ...referenceLines(plot, sizes, secondDepth)],
  };
}
