import { VLCR } from '#core/registries/componentRegistry';
import { type ListValue, readListValue } from '#core/store/listAnswer';
import type { ChartData } from '#kit/charts/chartConfig';
import { ChartEngine } from '#kit/charts/engine/chartEngine';
import type { FormattedData } from '#kit/charts/formatted/definition';
import { element } from '#kit/document/element';
import { ViewLoads } from '#kit/views/viewLoads';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { clearContent } from '../../widgets/clearContent';
import { widgetOwner } from '../../widgets/multiView/widgetOwner';
import { TouchView } from '../touchView';
import { DefinedChart } from './definedChart';
import './chartView.css';

/** Shows a widget's records as a chart. Either the server or the metadata defines the chart. */
export class ChartView extends TouchView {
  declare private loads: ViewLoads;
  private drawing?: { destroy(): void };

  protected override start(): void {
    this.loads = new ViewLoads(this, this.failedLoad, 'Chart');
    this.own(() => this.drawing?.destroy());
    this.refresh();
  }

  refresh(): void {
    const { md: viewMd, widgetId, multiView, scope, extraParamsHandler, extraParams } = this;
    const handlers = { multiView, scope, extraParamsHandler, extraParams };
    const params = viewRequest(touchRequests.records, { widgetId, viewMd, ...handlers });
    this.loads.load(params, (value) => this.show(value));
  }

  private show(value: ListValue): void {
    const { appendTO, md } = this;
    const { additionalData } = readListValue(value);
    this.drawing?.destroy();
    clearContent(appendTO);
    const host = element('div');
    appendTO.append(host);
    if (additionalData.CHART_FORMATTED_DATA) {
      const formatted = additionalData as { CHART_FORMATTED_DATA: FormattedData };
      const listMD = { additionalData: formatted, enrichedViewMD: { md } };
      const chart = new DefinedChart({ listMD, parent: host, utilityScope: { listViewMD: md } });
      this.drawing = chart.getChartComponent();
    } else this.drawing = this.startEngine(host, value as ChartData);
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
      // Without data the engine would request it.
      viewData: { ALL_RECORDS: [], ...viewData },
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'CHART' }, ChartView);
