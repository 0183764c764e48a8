/*
 * Turns a chart's configuration and data into a drawn chart, and shares the functions for this as
 * a global. A builder notes the data on the configuration, has a definition made from both and
 * passes it to `generateChart`, which replaces the chart of the same id. `getViewData` feeds a
 * builder from the records that the configuration holds itself.
 */
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { htmlDecode } from '#core/values/texts';
import { generateAnnotation } from '../annotations/generateAnnotation';
import { generateTrendLine, getValueSpecificProperties } from '../builders/additionalProperties';
import { getBaseData } from '../builders/baseData';
import { convertDateToPreferredFrmt } from '../builders/dateLabels';
import { optimizeChart } from '../builders/optimizeChart';
import type { ChartConfig, ChartData } from '../chartConfig';
import { chartDefaults } from '../chartDefaults';
import { findChart } from '../chartRenderer';
import { kindOf } from '../chartTypes';
import { createChart } from '../drawing/createChart';
import {
  type ChartViewDefinition,
  gaugeDefinition,
  multiSeriesDefinition,
  standardDefinition,
} from './definitions';

type Builder = (config: ChartConfig, data: ChartData) => void;

const builder =
  (define: (config: ChartConfig, data: ChartData) => ChartViewDefinition): Builder =>
  (config, data) => {
    // Set before the hook runs, so that `beforeDrawing` can already read the data about to be
    // drawn.
    config.drawnData = data;
    config.beforeDrawing?.();
    generateChart(define(config, data), config.id);
  };

function getViewData(config: ChartConfig, build: Builder): void {
  const { records, additionalData } = config.chartData ?? {};
  // An empty list still counts as records and is drawn; only missing records are logged.
  if (records) build(config, { ALL_RECORDS: records, ADDITIONAL_DATA: additionalData });
  else LOGGER.error('Error retrieving View data');
}

function generateChart(definition: ChartViewDefinition, chartId: string): void {
  const { config } = definition;
  findChart(chartId)?.dispose();
  // Attached before `render`, so the first drawing is reported too. The handler is looked up at
  // each event.
  definition.events.renderComplete = () =>
    VWEH.getHandler(config.viewConf.widgetID, 'chartRendered')?.(definition);
  const storedType = localStorage.getItem('selectedChartIcon');
  // A stored type wins over the configured one only if it is known: 'PIE2D' turns an MSLINE chart
  // into a pie, 'icon-7' changes nothing.
  if (storedType && kindOf(storedType)) definition.type = storedType;
  const chart = createChart(definition);
  chart.render();
  const isGauge = config.chartCategory?.CHART_CAT === 'GAUGES';
  if (!isGauge && chartDefaults.enableOptimization(definition.type) === 'Y') optimizeChart(chart);
}

/** Holds one builder for each category of charts, and the functions that they share. */
export const categoriesList = {
  STANDARD: builder(standardDefinition),
  MULTI_SERIES: builder(multiSeriesDefinition),
  GAUGES: builder(gaugeDefinition),
  getBaseData,
  getViewData,
  generateChart,
  optimizeChart,
  generateTrendLine,
  generateAnnotation,
  getValueSpecificProperties,
  convertDateToPreferredFrmt,
  decodeString: htmlDecode,
};

Object.assign(globalThis, { categoriesList });
