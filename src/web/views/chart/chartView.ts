/*
 * Turns the records of a widget into one chart and picks columns, a pie or curves by the type in
 * the metadata. RecordPages fetches the records and calls loadData, which derives series and
 * labels from the columns and passes them to one of three load methods. Business code may call
 * those methods directly, too. All of them end in the same ChartDrawing, so a new chart replaces
 * the one before, whoever asked for it.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { trendLinesOf } from '#kit/charts/builders/additionalProperties';
import type { ChartAdditionalData } from '#kit/charts/chartConfig';
import { defaultChartHeight } from '#kit/charts/chartRenderer';
import type { ChartAttributes, TrendLine } from '#kit/charts/dataSource';
import { dataSourceOf } from '#kit/charts/formatted/dataSourceOf';
import type { DefinedPoint, DefinedSeries } from '#kit/charts/formatted/definition';
import { readAttributes } from '#kit/charts/options/attributes';
import { type ColumnSeries, columnSeries } from '#kit/charts/series/columnSeries';
import {
  chartLooks,
  type Highlights,
  shapeOf,
  slicesOf,
  type Unit,
} from '#kit/charts/series/seriesCharts';
import { type SeriesData, seriesData } from '#kit/charts/series/seriesData';
import { shownDay, shownValue, shownValues } from '#kit/charts/series/shownValue';
import { element } from '#kit/document/element';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { convertStringToDateObject } from '#workspace/utilities/dates';
import type { DataType } from '#workspace/widgets/viewRecords';
import { RecordPages } from '../shared/recordPages';
import { noDataMessage, viewHeading } from '../shared/viewParts';
import { WebView } from '../shared/webView';
import { type ChartBox, ChartDrawing } from './chartDrawing';

/** Shows a widget's records as columns, as a pie or as curves. */
export class ChartView extends WebView {
  /** The element with the curves. The other charts stand below it. */
  declare chartElem: HTMLElement;
  declare private drawing: ChartDrawing;
  declare private records: RecordPages;
  /** The server gives the charts of all bindings their units and decimals in this object. */
  private properties?: ChartAttributes;

  override initialize(): void {
    const { WIDGET_ID } = this;
    this.chartElem = element('div');
    const root = element(
      'span',
      { class: `web-view wux-app ${WIDGET_ID}`, ITEM_ID: `WGT_${WIDGET_ID}` },
      ...viewHeading(this, { byHeader: true, outsideContainers: true }),
      this.chartElem,
    );
    this.mount(root);
    // Ties the clearing of the chart to the end of this view, so no chart outlives it.
    this.drawing = new ChartDrawing(this);
    this.records = new RecordPages(this, {
      request: viewRequest(webRequests.address, this.requestSource),
      show: (records, additionalData) => this.loadData(records, additionalData),
    });
  }

  reloadData(): void {
    this.records.reload();
  }

  loadData(records: StoreRecord[], additionalData?: Fields | null): void {
    // Comes before the check for records, so that an empty answer also takes the old chart away.
    // Columns and pies stand outside chartElem, and emptying that element alone would leave them.
    this.drawing.clear();
    this.chartElem.replaceChildren();
    if (records.length === 0) {
      this.chartElem.append(noDataMessage(this));
      return;
    }
    const { FLD_CHART_TYPE, VIEW_ID } = this.md.getViewMD() ?? {};
    const { chartProperties, CHART_ADDITIONAL_PROPERTIES } = (additionalData ??
      {}) as ChartAdditionalData;
    // Kept for the load methods, which mix them into every chart, also when business code calls
    // them later. An empty answer has returned before this line and leaves the earlier ones in
    // place.
    this.properties = chartProperties;
    // With a NUMBERPREFIX of ₹ this gives a UNIT_SYMBOL of ₹. The attribute is found although its
    // name is written in capitals there.
    const unit = { UNIT_SYMBOL: readAttributes(chartProperties ?? {}).text('numberPrefix') };
    const columns = this.getXYSeries();
    const data = this.getXYData(columns);
    // These seven values are the first seven parameters of all three load methods, so their order
    // is bound to those signatures. What differs by chart is added after them.
    const common = [
      columns.X_COLUMN_LABEL[0] ?? '',
      // All series share the labels of the first one.
      (data.xLabels[0] ?? []).map((label) => ({ label: String(label ?? '') })),
      columns.Y_COLUMN.map((_, index) => ({
        seriesname: String(data.yLabels[index]),
        data: data.yData[index]?.map((value) => ({ value })),
      })),
      trendLinesOf(CHART_ADDITIONAL_PROPERTIES ?? [], VIEW_ID),
      '100%',
      defaultChartHeight,
      '',
    ] as const;
    // One y column gives the axis its label as a title. With two, such as Amount and Due, neither
    // would fit both, so the title stays empty.
    const [yTitle, ...otherYs] = columns.Y_COLUMN_LABEL;
    // Functions, so that only the chart that is looked up gets drawn. Calling all three would have
    // each replace the one before.
    const draw = {
      columns: () => this.loadBarGraphChart(...common, unit),
      pie: () => this.loadPieGraphChart(...common, data, undefined, unit),
      spline: () => this.loadLineGraphChart(...common, unit, otherYs.length > 0 ? '' : yTitle),
    };
    draw[shapeOf(FLD_CHART_TYPE)]();
    // Not reached for an empty answer, which has returned above.
    this.records.askForRest();
  }

  getXYSeries(): ColumnSeries {
    const { FLD_COLUMN_LIST, FLD_BUNDLE_KEY = '' } = this.md.getViewMD() ?? {};
    return columnSeries(FLD_COLUMN_LIST || [], VRB.getBundle(FLD_BUNDLE_KEY));
  }

  getXYData(columns: ColumnSeries): SeriesData {
    // Takes what the store holds at this moment. The records given to loadData only decide between
    // a chart and the message.
    return seriesData(columns, this.records.store.records);
  }

  formatValueByType(value: unknown, type?: DataType): unknown {
    return shownValue(value, type);
  }

  formatValuesByType(values: unknown, type?: DataType): unknown {
    return shownValues(values, type);
  }

  convertStringToDateObject(value: unknown): unknown {
    // The bare name is the imported function and not this method, so the call doesn't go round in
    // circles.
    return convertStringToDateObject(value);
  }

  convertDateValueToUserPreferedFmt(value: unknown): unknown {
    return shownDay(value);
  }

  loadBarGraphChart(
    xTitle: string,
    categories: DefinedPoint[],
    datasets: DefinedSeries[],
    trendLines: TrendLine[],
    width: ChartBox['width'],
    height: number,
    _title?: string,
    unit?: Unit,
  ): void {
    const chart = chartLooks.columns(xTitle, unit);
    const box = { parent: this.elem, width, height };
    // The type is fixed here, so a flat column chart in the metadata is drawn in 3D as well.
    this.drawSeries('MSCOLUMN3D', chart, categories, datasets, trendLines, box);
  }

  /**
   * The unused parameters keep the places that they have in the other two methods, which lets
   * loadData pass the same first seven to each. The slices come from data alone.
   */
  loadPieGraphChart(
    _xTitle: string,
    _categories: DefinedPoint[],
    _datasets: DefinedSeries[],
    _trendLines: TrendLine[],
    width: ChartBox['width'],
    height: number,
    _title: string,
    data: SeriesData,
    highlights?: Highlights,
    unit?: Unit,
  ): void {
    // The look comes second, so it wins where the server's properties set the same attribute.
    const chart = { ...this.properties, ...chartLooks.pie(unit) };
    const source = dataSourceOf({ chart, data: slicesOf(data, highlights) }, 'PIE3D');
    this.drawing.draw('PIE3D', source, { parent: this.elem, width, height });
  }

  /**
   * The unit is accepted for the sake of the shared order but has no effect on curves. The title
   * of the y axis comes after it, as the ninth argument.
   */
  loadLineGraphChart(
    xTitle: string,
    categories: DefinedPoint[],
    datasets: DefinedSeries[],
    trendLines: TrendLine[],
    width: ChartBox['width'],
    height: number,
    _title?: string,
    _unit?: Unit,
    yTitle = '',
  ): void {
    const chart = chartLooks.spline(xTitle, yTitle);
    const box = { parent: this.chartElem, width, height };
    this.drawSeries('MSSPLINE', chart, categories, datasets, trendLines, box);
  }

  private drawSeries(
    type: string,
    look: ChartAttributes,
    category: DefinedPoint[],
    dataset: DefinedSeries[],
    line: TrendLine[],
    box: ChartBox,
  ): void {
    const chart = { ...this.properties, ...look };
    // All series share one list of categories, so the first value of each series belongs to the
    // first label, and so on.
    const source = dataSourceOf({ chart, categories: [{ category }], dataset }, type);
    // The trend lines join after the source has been formatted, so they reach the drawing as they
    // were given.
    this.drawing.draw(type, { ...source, trendlines: [{ line }] }, box);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CHART' }, ChartView);
publish('vq.lib.view.ChartView', ChartView);
