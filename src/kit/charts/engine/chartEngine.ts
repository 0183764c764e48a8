import { Component } from '#core/components/component';
import { Lifetime } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, listValueIn, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isEmpty } from '#core/values/kinds';
import type { View } from '#workspace/contract/view';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { endWith } from '../../document/elements/endWith';
import { noticeIn } from '../../document/notices/noticeIn';
import type { ChartState } from '../../views/savedViews/viewState';
import { FailedLoad } from '../../widgets/failedLoad';
import { cachedComponent, chartCache } from '../chartCache';
import { columnsOf } from '../chartColumns';
import type { ChartAdditionalData, ChartComponent, ChartConfig, ChartData } from '../chartConfig';
import { chartDefaults } from '../chartDefaults';
import { type Chart, findChart } from '../chartRenderer';
import { actionRequest, chartRequest } from '../chartRequest';
import { chartState } from '../chartState';
import { type ChartCategory, categoryOf } from '../chartTypes';
import { type CustomizableChart, offerToCustomizer } from '../chartViews';
import { configuredType, switchList, translateType, translateTypes } from '../typeNames';
import { componentFor, drawWithLibrary } from './chartLibrary';
import { ChartSize } from './chartSize';
import { showDataTable } from './dataTable';
import { SeriesStrip } from './seriesStrip';
import './chartEngine.css';

const liveEngines = new Set<ChartEngine>();

/** The view of a chart widget. It loads the data, and has a component of the library draw it. */
export class ChartEngine extends Component implements View, CustomizableChart {
  declare config: ChartConfig;
  declare md: WidgetMetadata;
  declare elem: HTMLElement;
  declare widgetId: string;
  declare viewConf: ChartConfig['viewConf'];
  store?: Store;
  containerDiv?: HTMLElement;

  /** Ends when the next build begins, so that late answers to this one are dropped. */
  private build?: Lifetime;
  /** Lasts as long as the table shows. */
  private table?: Lifetime;
  declare private strip: SeriesStrip;
  declare private failedLoad: FailedLoad;
  declare private size: ChartSize;
  /** An engine in a maximised window may show a copy of another engine's chart. */
  private clone?: Chart;
  /**
   * The data that the engine has put into the cache. Another widget with the same view may replace
   * it there.
   */
  private cached?: ChartData;

  /** Rebuilds a live engine, which keeps its listeners and its configuration. */
  override construct(config: ChartConfig): void {
    if (this.config) this.rebuild();
    else if (!this.hasEnded) super.construct(config);
  }

  override initialize(config: ChartConfig): void {
    const { VIEW_ID, FLD_BUNDLE_KEY } = config.viewConf.VIEW_MD;
    const baseId = `${VIEW_ID}_${config.graphViewId}`;
    this.config = Object.assign(config, {
      baseId,
      id: `${baseId}_CHART`,
      framework: needs.systemPreferences.getFramework(),
      bundleKey: FLD_BUNDLE_KEY,
      isGridView: false,
      beforeDrawing: this.whileAlive(() => this.makeRoom()),
    });
    this.widgetId = config.graphViewId;
    this.strip = new SeriesStrip(this, config, (event) => this.handleSeriesSwitch(event));
    this.size = new ChartSize(this, config, () => this.chart);
    endWith(this, config.mvConf.el);
    this.failedLoad = new FailedLoad(
      this,
      noticeIn(() => config.mvConf.el),
      () => this.reloadData(),
    );
    liveEngines.add(this);
    offerToCustomizer(this);
    this.own(() => this.close());
    // Business code looks for the widget while it loads, and it is registered only after this.
    const start = this.beginBuild().whileAlive(() => this.rebuild());
    queueMicrotask(start);
  }

  /** The frame and the wrapper read the chart's records, element and frame here. */
  get renderer() {
    return this.config && { ...this.config, records: this.config.chartData?.records ?? [] };
  }

  /** A widget in a window and the same one on the page share the chart's id, but not the chart. */
  private get chart(): Chart | undefined {
    const isOurs = cachedComponent(this.config.id)?.config === this.config;
    return this.clone ?? (isOurs ? findChart(this.config.id) : undefined);
  }

  private beginBuild(): Lifetime {
    this.build?.end();
    this.build = new Lifetime();
    return this.build;
  }

  private rebuild(): void {
    this.beginBuild();
    Object.assign(this.config, { sortInfo: {}, colProperties: {}, colFilters: {} });
    if (this.checkForExtras()) return;
    if (isEmpty(this.config.viewData)) this.createStore();
    else this.downloadChartLib();
  }

  /** Builds again and draws this data. Without any, the build asks the server. */
  showData(data?: ChartData): void {
    this.config.viewData = data;
    this.rebuild();
  }

  private redraw(): void {
    this.showData(this.config.drawnData);
  }

  reloadData(): void {
    this.showData();
  }

  refresh(): void {
    this.reloadData();
  }

  /** Draws a copy of a chart that is marked as maximised, and returns whether it has done so. */
  checkForExtras(): boolean {
    const { config } = this;
    const { id, mvConf } = config;
    if (!chartCache.getChartAttr(id)?.isMaximized) return false;
    chartCache.removeChartAttr(id);
    const original = findChart(id);
    if (!original) return false;
    const chartType = original.getType().toUpperCase();
    const height = mvConf.el.clientHeight || this.size.usualHeight;
    const clone = original.clone({ renderAt: mvConf.el, height });
    config.drawnData = cachedComponent(id)?.config.drawnData;
    this.disposeAvailable();
    this.setType(chartType);
    this.size.usualHeight = height;
    this.clone = clone;
    clone.render();
    return true;
  }

  createStore(): void {
    const { graphViewId } = this.config;
    const build = this.beginBuild();
    const params = this.generateParams();
    if (build.hasEnded) return;
    this.store?.destroy();
    // The store sets itself as `store` of its scope.
    new Store({
      id: `store-${graphViewId}`,
      params,
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      scope: this,
      listeners: {
        load: build.whileAlive(this.postLoad.bind(this)),
        loadfailed: build.whileAlive(() => this.failedLoad.tell()),
      },
      containerId: graphViewId,
      dataController: true,
      accumulate: false,
      autoLoad: true,
    });
  }

  generateParams(): RequestParams {
    return chartRequest(this.config);
  }

  postLoad(records: Fields[], additionalData?: ChartAdditionalData): void {
    this.failedLoad.end();
    this.config.chartData = { records, additionalData };
    this.cached = { ALL_RECORDS: records, ADDITIONAL_DATA: additionalData };
    chartCache.storeChartViewData(this.viewId, this.cached);
    this.downloadChartLib();
  }

  downloadChartLib(): void {
    const { config } = this;
    const view = config.viewConf.VIEW_MD;
    const is2d = view.FLD_CHART_TYPE?.includes('2D') ? '1' : '0';
    Object.assign(config, { viewType: view.FLD_VIEW_TYPE, is2d });
    this.setType((config.isChartTypeBeingChanged && config.switchChartTo) || configuredType(view));
    drawWithLibrary(this.build ?? this, this, () => this.noteDrawnType());
  }

  /** Has the server act on the chart's data, and draws its answer. */
  updateChartData(actionCode: string, filters: unknown): void {
    ajax({
      params: actionRequest(this.config, actionCode, filters),
      mustHave: 'response',
      success: this.beginBuild().whileAlive((answer: unknown) =>
        this.showData(listValueIn(answer) as ChartData),
      ),
      failure: () => LOGGER.debug('Error occurred while updating chart viewData'),
    });
  }

  /** Runs just before each drawing, so that the table stays until there is something to draw. */
  private makeRoom(): void {
    this.disposeAvailable();
    this.table?.end();
    if (this.config.seriesSwitch) this.strip.show();
    this.size.measure();
  }

  getChartObj(): ChartComponent | undefined {
    return componentFor(this);
  }

  disposeAvailable(): void {
    this.chart?.dispose();
    this.clone = undefined;
  }

  loadGrid(): void {
    this.disposeAvailable();
    this.table?.end();
    this.table = new Lifetime();
    this.containerDiv = this.config.mvConf.el;
    showDataTable(this.table, this.config);
  }

  getChartTypes(): string[] {
    return switchList(this.config.viewConf.VIEW_MD);
  }

  translateChartType(given: string | string[]): string | string[] {
    return isArray(given) ? translateTypes(given) : translateType(given);
  }

  getChartClassfication(type: string): ChartCategory | undefined {
    return categoryOf(type);
  }

  /** Switches to the type that `switchChartTo` of the configuration names. */
  switchChart(config = this.config): void {
    const { chart } = this;
    if (chart) config.viewConf.raiseEvent(VWEC.SWITCH_CHART_CHANGE, config, chart);
    if (this.hasEnded) return;
    const target = config.switchChartTo ?? '';
    config.isChartTypeBeingChanged = true;
    // Every later build draws this type, so a refused one must be reset.
    if (!chart || !this.switchTo(target, chart)) config.switchChartTo = config.chartType;
  }

  /** Returns false when the data does not suit the type. */
  private switchTo(type: string, chart: Chart): boolean {
    const [from, to] = [categoryOf(chart.getType()), categoryOf(type)];
    if (from === to && this.dropSeriesType()) this.redraw();
    else if (from === to) {
      this.setType(type);
      chart.setType(type);
    } else if (from === 'MULTI_SERIES' && to === 'STANDARD') {
      this.createOptions();
      this.strip.entries.first().trigger('click');
    } else if (from !== 'STANDARD' || to !== 'MULTI_SERIES') return false;
    else if (categoryOf(configuredType(this.config.viewConf.VIEW_MD)) === 'MULTI_SERIES') {
      this.restoreDefaults();
      this.dropSeriesType();
      this.redraw();
    } else {
      const message = 'Cannot switch a single series chart to multi series chart';
      chart.showMessage(frameworkText('ERR_CHART_SERIES', message), true, true);
      return false;
    }
    return true;
  }

  /**
   * Removes the series type that the customizer has set, since it would hide a switch from columns
   * to lines. Returns whether there was one.
   */
  private dropSeriesType(): boolean {
    const { drawnData, chartData } = this.config;
    const drawn = drawnData?.ADDITIONAL_DATA?.chartProperties;
    const loaded = chartData?.additionalData?.chartProperties?.primaryChartType;
    if (!drawn || drawn.primaryChartType === loaded) return false;
    if (loaded === undefined) delete drawn.primaryChartType;
    else drawn.primaryChartType = loaded;
    return true;
  }

  private setType(chartType: string): void {
    const chartLib = chartDefaults.getChartLibFor(chartType);
    Object.assign(this.config, { chartType, chartLib, currentChartType: chartType.toUpperCase() });
  }

  /** The component may have drawn another type, such as one that scrolls. */
  private noteDrawnType(): void {
    const { chart, config } = this;
    if (chart) config.currentChartType = chart.getType().toUpperCase();
  }

  createOptions(): void {
    this.strip.show();
  }

  handleSeriesSwitch({ currentTarget }: Pick<JQuery.TriggeredEvent, 'currentTarget'>): void {
    const { config } = this;
    config.seriesSwitch = { ...config.seriesSwitch, seriesToBeRendered: currentTarget.id };
    this.strip.mark(currentTarget.id);
    this.redraw();
  }

  removeActiveMark(): void {
    this.strip.mark();
  }

  /** Removes the series choice, so that the next drawing shows all series. */
  restoreDefaults(): void {
    this.disposeAvailable();
    this.strip.remove();
    Object.assign(this.config, { seriesSwitch: undefined, newContainer: undefined });
  }

  getState({ isMaximized = false } = {}): ChartState {
    const { config } = this;
    if (isMaximized) chartCache.setChartAttr(config.id, { isMaximized });
    return chartState(config.baseId ?? '', columnsOf(config));
  }

  getExportContent(): string {
    return this.config.isGridView ? 'gridview' : (this.chart?.getSvg() ?? '');
  }

  maximizeOpen(): void {
    this.size.fit();
  }

  refreshViewAfterModalClose(): void {
    this.size.fit();
  }

  private get viewId(): string {
    return this.viewConf.VIEW_MD.VIEW_ID ?? '';
  }

  private close(): void {
    const { config, viewId } = this;
    this.build?.end();
    this.table?.end();
    this.store?.destroy();
    this.disposeAvailable();
    liveEngines.delete(this);
    if (chartCache.getChartViewDataOf(viewId) === this.cached) {
      chartCache.removeChartViewData(viewId);
    }
    if (cachedComponent(config.id)?.config !== config) return;
    chartCache.removeChartViewData(config.id);
    chartCache.removeChartAttr(config.id);
    // This chart has replaced that of the same widget on the page, so the page's chart is drawn
    // again now.
    const covered = [...liveEngines].findLast((one) => one.config.id === config.id);
    if (covered?.config.drawnData && !covered.config.isGridView) covered.redraw();
  }
}

publish('vq.chart.engine', ChartEngine);
