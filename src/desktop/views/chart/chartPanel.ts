import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { chartCache } from '#kit/charts/chartCache';
import { customizedLists } from '#kit/charts/customizerState';
import { ChartEngine } from '#kit/charts/engine/chartEngine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { Component, registerType } from '../../toolkit/base/component';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { registerView } from '../registerView';
import type { DesktopView, StoreWithRequests, ViewSettings } from '../view';
import './chartPanel.css';

type ChartSwitch = Parameters<NonNullable<DesktopView['switchChart']>>[0];

/** The manager of a widget doesn't connect these with business code, which still waits for them. */
const ownEvents: string[] = [VWEC.SWITCH_CHART_CHANGE, VWEC.WIDGET_RENDERED];

/** Returns how a chart tells its widget of events, and asks it for fields of its requests. */
const raiseOn = (widget: MultiView): Listener =>
  function raiseEvent(event: string, ...given: unknown[]): unknown[] {
    if (event === VWEC.EXTRA_PARAMS_HDLR) {
      return [widget.extraParamsHandler?.(given[0] as RequestParams)];
    }
    const answers = widget.raiseEvent(event, ...given);
    const handler = ownEvents.includes(event) && VWEH.getHandler(widget.itemId, event);
    return handler ? [...answers, handler.apply(widget, given)] : answers;
  };

/** Shows the records of a widget as a chart, which fills the widget. */
export class ChartPanel extends Component implements DesktopView {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: MultiView;
  declare mvh: ViewSettings['mvh'];
  /** Loads and draws the chart. It is there from the first drawing on. */
  declare engine?: ChartEngine;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(_settings: object): object {
    return { cls: 'vq-chart-panel' };
  }

  override afterRender(): void {
    super.afterRender();
    const { element: el, id, widgetId, viewConf, mvConf, mvh } = this;
    const VIEW_MD = viewConf.VIEW_MD as ViewMetadata;
    const engine = new ChartEngine({
      viewConf: {
        VIEW_MD,
        WIDGET_ID: widgetId,
        widgetID: widgetId,
        raiseEvent: raiseOn(mvConf),
      },
      graphViewId: widgetId,
      mvConf: { el, id },
      elem: el,
      widgetInitialized: true,
      portlet: {
        maximizedIn: el,
        get dateFilters() {
          return mvh.alterReqParams({});
        },
      },
    });
    this.engine = engine;
    this.own(() => engine.destroy());
  }

  getChartcmpId(): string {
    return this.id;
  }

  isDataAvailable(): boolean {
    return Boolean(this.engine?.config.drawnData?.ALL_RECORDS?.length);
  }

  isChartAvailable(): boolean {
    return this.isDataAvailable();
  }

  getChartTypes(): string[] {
    return this.engine?.getChartTypes() ?? [];
  }

  getChartType(): string | undefined {
    return this.engine?.config.currentChartType;
  }

  switchChart(change: ChartSwitch): void {
    const { engine } = this;
    if (engine) engine.switchChart(Object.assign(engine.config, change));
  }

  loadGrid(): void {
    this.engine?.loadGrid();
  }

  /** A new request would undo what the user has set in the customizer. */
  loadChart(): void {
    this.engine?.showData(this.engine.config.drawnData);
  }

  isTableShown(): boolean {
    return this.engine?.config.isGridView === true;
  }

  disposeAvailable(): void {
    this.engine?.disposeAvailable();
  }

  reloadData(): void {
    this.engine?.reloadData();
  }

  getExportContent(): string {
    return this.engine?.getExportContent() ?? '';
  }

  /** With true, the next chart of this widget is a copy of this one, until the call with false. */
  override getState(change?: { isMaximized?: boolean }): object | undefined {
    const { engine } = this;
    if (engine && change?.isMaximized === false) chartCache.removeChartAttr(engine.config.id);
    return engine?.getState(change);
  }

  /** Returns the fields of the last request, and how the user has sorted the chart. */
  getStore(): StoreWithRequests {
    const { store, config } = this.engine ?? {};
    const [sortInfo] = customizedLists(config?.baseId ?? '')._sortInfo;
    return { baseParams: store?.params, sortInfo };
  }

  /** The chart is as high as its widget leaves room for. */
  updateHeight(_height: number): void {
    this.engine?.maximizeOpen();
  }
}

registerType('chart-panel', ChartPanel);
registerView('CHART', ChartPanel);
