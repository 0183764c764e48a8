import { VLCR } from '#core/registries/componentRegistry';
import { listPaths, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import type { ChartAdditionalData, ChartData } from '#kit/charts/chartConfig';
import { ChartEngine } from '#kit/charts/engine/chartEngine';
import type { FormattedData } from '#kit/charts/formatted/definition';
import { element } from '#kit/document/element';
import { drawChanges } from '#kit/lists/shownChanges';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { clearContent } from '../../widgets/clearContent';
import { widgetOwner } from '../../widgets/multiView/widgetOwner';
import { TouchView } from '../touchView';
import { DefinedChart } from './definedChart';
import './chartView.css';

/** The server may send a chart that is ready to be drawn. */
type AdditionalData = ChartAdditionalData & { CHART_FORMATTED_DATA?: FormattedData };

/** Shows a widget's records as a chart. Either the server or the metadata defines the chart. */
export class ChartView extends TouchView {
  store?: Store;
  private drawing?: { destroy(): void };

  protected override start(): void {
    this.own(() => this.store?.destroy());
    this.own(() => this.drawing?.destroy());
    this.refresh();
  }

  refresh(): void {
    const { md: viewMd, widgetId, multiView, scope, extraParamsHandler, extraParams } = this;
    const handlers = { multiView, scope, extraParamsHandler, extraParams };
    this.store?.destroy();
    // The store sets itself as `store` of its scope. A chart shows all records, so it has no page size.
    new Store({
      params: viewRequest(touchRequests.records, { widgetId, viewMd, ...handlers }),
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      scope: this,
      listeners: {
        load: this.show,
        loadfailed: () => this.failedLoad.tell(),
        postupdate: drawChanges(() => {
          if (this.store) this.show(this.store.consolidatedRecords, this.store.additionalData);
        }),
      },
      containerId: widgetId,
      dataController: true,
      id: `store-${widgetId}`,
      accumulate: false,
      autoLoad: true,
    });
  }

  private show(records: StoreRecord[], additionalData?: AdditionalData): void {
    const { appendTO, md } = this;
    this.failedLoad.end();
    this.drawing?.destroy();
    clearContent(appendTO);
    const host = element('div');
    appendTO.append(host);
    if (additionalData?.CHART_FORMATTED_DATA) {
      const listMD = { additionalData, enrichedViewMD: { md } };
      const chart = new DefinedChart({ listMD, parent: host, utilityScope: { listViewMD: md } });
      this.drawing = chart.getChartComponent();
    } else {
      const data = { ALL_RECORDS: records, ADDITIONAL_DATA: additionalData };
      this.drawing = this.startEngine(host, data);
    }
  }

  /** In a frame with a fixed height, the chart fills the height below the title. */
  private roomIn(host: HTMLElement): HTMLElement | undefined {
    if (!this.appendTO.parentElement?.style.height.endsWith('px')) return undefined;
    host.classList.add('chart-room');
    return host;
  }

  /** The engine draws the answer that has arrived, and sends no request itself. */
  private startEngine(elem: HTMLElement, viewData: ChartData): ChartEngine {
    const { md: VIEW_MD, widgetId, multiView } = this;
    const room = this.roomIn(elem);
    elem.id = `${widgetId}_${VIEW_MD.VIEW_ID}_CHART_CONTAINER`;
    const owner = { VIEW_MD, WIDGET_ID: widgetId, widgetID: widgetId };
    return new ChartEngine({
      viewConf: { ...owner, ...widgetOwner(multiView) },
      graphViewId: widgetId,
      mvConf: { el: elem, id: elem.id },
      elem,
      widgetInitialized: true,
      portlet: { maximizedIn: room },
      viewData,
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'CHART' }, ChartView);
