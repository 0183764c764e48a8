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

/** Events that the widget's manager doesn't pass on to business code, so the chart does. */
const ownEvents: string[] = [VWEC.SWITCH_CHART_CHANGE, VWEC.WIDGET_RENDERED];

/** Returns the function by which a chart raises events on its widget, and gets fields for its requests. */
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
  /** Loads and draws the chart. Created at the first drawing. */
  engine?: ChartEngine;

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

  /** Shows the chart without a new request, which would undo the user's changes in the customizer. */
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

  /** With true, the next chart of this widget opens as a copy of this one, until a call with false. */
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

  /** Does nothing, since the styles fit the chart into its widget. */
  updateHeight(_height: number): void {
    this.engine?.maximizeOpen();
  }
}

registerType('chart-panel', ChartPanel);
registerView('CHART', ChartPanel);
