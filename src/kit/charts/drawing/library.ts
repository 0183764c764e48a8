/*
 * Keeps ECharts behind a few functions that open an SVG canvas, draw options on it and measure
 * text. Drawn options and measured texts both pass through `inertTexts`, so that a width matches
 * the text as drawn.
 */
import { BarChart, FunnelChart, GaugeChart, LineChart, PieChart } from 'echarts/charts';
import {
  DataZoomComponent,
  GraphicComponent,
  GridComponent,
  LegendComponent,
  MarkLineComponent,
  TooltipComponent,
} from 'echarts/components';
import { type EChartsCoreOption, type EChartsType, format, init, use } from 'echarts/core';
import { LabelLayout } from 'echarts/features';
import { SVGRenderer } from 'echarts/renderers';
import { inertTexts } from '../options/inertTexts';
import type { Box } from '../options/surface';

// The core build knows only what is registered here, so a new series type or component must join
// this list before a canvas can draw it.
use([
  BarChart,
  FunnelChart,
  GaugeChart,
  LineChart,
  PieChart,
  DataZoomComponent,
  GraphicComponent,
  GridComponent,
  LegendComponent,
  MarkLineComponent,
  TooltipComponent,
  LabelLayout,
  SVGRenderer,
]);

export type Canvas = EChartsType;

/**
 * The size is passed in, because a hidden element would measure 0.
 */
export const openCanvas = (element: HTMLElement, width: number, height: number): Canvas =>
  init(element, undefined, { renderer: 'svg', width, height });

/** Draws these options, over what the canvas shows already. */
export const drawOptions = (canvas: Canvas, options: EChartsCoreOption): void =>
  canvas.setOption(inertTexts(options));

export const textWidth = (text: string, font: string): number =>
  format.getTextRect(inertTexts(text), font).width;

/**
 * Describes library internals by hand, so the compiler does not notice when they change.
 */
interface WithModel {
  getModel(): { getComponent(name: 'grid'): { coordinateSystem: { getRect(): Box } } | undefined };
}

/** Returns the area between the axes, if there are any. The library has no public way to it. */
export const gridArea = (canvas: Canvas): Box | undefined =>
  (canvas as unknown as WithModel).getModel().getComponent('grid')?.coordinateSystem.getRect();
