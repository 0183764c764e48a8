/*
 * Keeps the last thing stored under each key until it is removed by that key. Data and components
 * share one map, so a view and a chart need different ids, while marks have a map of their own.
 */
import { publish } from '#core/registries/publish';
import type { ChartComponent, ChartData } from './chartConfig';

interface ChartMarks {
  isMaximized?: boolean;
}

const entries = new Map<string, ChartData | ChartComponent>();
const marks = new Map<string, ChartMarks>();

/** Holds a view's last data under the view's id, and the component that drew a chart under its id. */
export const chartCache = {
  storeChartViewData(key: string, value: ChartData | ChartComponent): void {
    entries.set(key, value);
  },
  getChartViewDataOf: (key: string) => entries.get(key),
  removeChartViewData(key: string): void {
    entries.delete(key);
  },

  // Replaces the whole record, so marks set earlier are not merged in.
  setChartAttr(chartId: string, attributes: ChartMarks): void {
    marks.set(chartId, attributes);
  },
  getChartAttr: (chartId: string) => marks.get(chartId),
  removeChartAttr(chartId: string): void {
    marks.delete(chartId);
  },
};

export function cachedComponent(chartId: string): ChartComponent | undefined {
  const entry = entries.get(chartId);
  // `in` also searches the prototype chain, so a `renderChart` that is a class method counts. An
  // id that holds data gives undefined.
  return entry && 'renderChart' in entry ? entry : undefined;
}

publish('vq.env.chart.data', chartCache);
