import { publish } from '#core/registries/publish';
import { isObject } from '#core/values/kinds';
import { type ChartOptions, ChartWidget } from './chartWidget';

/** Draws a chart from an answer that has already arrived. */
export class DefinedChart {
  private readonly chart?: ChartWidget;

  constructor(options?: Partial<ChartOptions>) {
    if (isObject(options)) this.chart = new ChartWidget(options);
  }

  getChartComponent(): ChartWidget | undefined {
    return this.chart;
  }
}

publish('vq.lib.view.Chart', DefinedChart);
