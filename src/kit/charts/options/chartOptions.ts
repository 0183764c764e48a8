/*
 * Picks the drawer for a type of chart and falls back to a message when there is nothing to draw.
 * pictureOf finds the kind, builds a plot from the source and passes it to the drawer listed for
 * the plot's shape. When one of these steps yields undefined, the chart settings or the
 * framework's texts supply the message.
 */
import type { EChartsOption } from 'echarts';
import { frameworkText } from '#core/texts/frameworkText';
import { type ChartKind, kindOf } from '../chartTypes';
import type { DataSource } from '../dataSource';
import { axisChartOptions } from './axisChart';
import { dialOptions } from './dial';
import { funnelOptions } from './funnel';
import { partsOf } from './parts';
import { pieOptions } from './pie';
import { type Plot, plotOf } from './plot';
import { rulerOptions } from './ruler';
import { chartSettings } from './settings';
import { standingGaugeOptions } from './standingGauge';
import { fontSize, type Surface } from './surface';

/** A chart shows either a plot or a message. */
export type ChartPicture = { plot: Plot; options: EChartsOption } | { message: string };

/**
 * Undefined means that the plot holds nothing to show, and pictureOf answers it with the empty
 * message.
 */
type Draw = (plot: Plot) => EChartsOption | undefined;

/**
 * Keeps plots without parts away from the drawer; funnelOptions, for one, divides by their number.
 */
const ofParts =
  (draw: Draw): Draw =>
  (plot) =>
    partsOf(plot).length > 0 ? draw(plot) : undefined;

/**
 * The Record type makes the compiler demand a drawer for every shape of ChartKind.
 */
const drawers: Record<ChartKind['shape'], Draw> = {
  column: axisChartOptions,
  line: axisChartOptions,
  area: axisChartOptions,
  pie: ofParts(pieOptions),
  doughnut: ofParts(pieOptions),
  funnel: ofParts(funnelOptions),
  pyramid: ofParts(funnelOptions),
  dial: dialOptions,
  ruler: rulerOptions,
  lamps: (plot) => (plot.kind.isStanding ? standingGaugeOptions : rulerOptions)(plot),
  pole: standingGaugeOptions,
};

/** Turns a data source into the library's options for one type of chart. */
export function pictureOf(type: string, source: DataSource, surface: Surface): ChartPicture {
  const kind = kindOf(type);
  const plot = kind && plotOf(source, kind, surface);
  const options = plot && drawers[plot.kind.shape](plot);
  if (plot && options) {
    const textStyle = { fontFamily: surface.theme.fontFamily, fontSize, lineHeight: fontSize + 1 };
    // The drawer's options are spread last, so a textStyle of their own would replace this one.
    return { plot, options: { textStyle, ...options } };
  }
  const { emptyMessage, unknownTypeMessage } = chartSettings(source.chart);
  // The type is checked first, because without a kind no plot was built and the data were not
  // looked at.
  if (!kind) {
    const text = frameworkText('ERR_CHART_TYPE', 'This type of chart is not supported.');
    return { message: unknownTypeMessage || text };
  }
  return { message: emptyMessage || frameworkText('NO_DATA_MSG') };
}
