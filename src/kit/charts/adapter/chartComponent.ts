import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { announceFirstDrawing, announceToLaunch } from '../../views/viewAnnouncements';
import { chartCache } from '../chartCache';
import type { CategoryRecord, ChartComponent, ChartConfig } from '../chartConfig';
import { type Chart, findChart } from '../chartRenderer';
import { categoryOf, chartTypes } from '../chartTypes';
import { categoriesList } from './categoriesList';

/** Draws a chart view for the library code "FUSION". Its whole state is in the configuration. */
export class FusionChartComponent extends Component implements ChartComponent {
  declare config: ChartConfig;

  /** The owner is the engine, or the component that drew the chart before. */
  constructor({ config }: Pick<ChartComponent, 'config'>, category?: CategoryRecord) {
    super({ config });
    if (category) config.chartCategory = category;
  }

  // A launch that waits for the widget reads these members.

  get widgetId(): string {
    return this.config.graphViewId;
  }

  get elem(): HTMLElement {
    return this.config.elem;
  }

  renderChart(): void {
    const { config } = this;
    const { viewData, chartCategory } = config;
    const build = categoriesList[chartCategory?.CHART_CAT ?? 'STANDARD'];
    // If it stayed, every later refresh would show these figures.
    config.viewData = undefined;
    if (isEmpty(viewData)) categoriesList.getViewData(config, build);
    else build(config, viewData);
    chartCache.storeChartViewData(config.id, this);
    announceFirstDrawing(config, config);
    announceToLaunch(config.graphViewId, this);
  }

  getChartRef(): Chart | undefined {
    return findChart(this.config.id);
  }

  disposeChart(): void {
    this.getChartRef()?.dispose();
  }
}

publish('fusion.chart.component', FusionChartComponent);
for (const CHART_TYPE of chartTypes) {
  VLCR.registerCmp({ VIEW_TYPE: 'CHART', CHART_TYPE, CHART_LIB: 'FUSION' }, FusionChartComponent, {
    CHART_CAT: categoryOf(CHART_TYPE),
  });
}
