/*
 * Gathers the request fields that tell the server what a view shows: filters, order, columns and
 * currency. export_grid builds the whole set, while the append methods add one part each, either
 * to an object, which they change and return, or to the query of an address. Both kinds draw on
 * the same private getters, which read the store and the grid anew on each call, so the fields
 * match the view at that moment.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { encode, urlEncode } from '#core/values/encoding';
import { productFields } from '#kit/export/exportFields';
import { filterFieldsIn, gridExportFields } from '#kit/export/gridExportFields';
import type { ColumnState } from '#workspace/contract/listView';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { StoreWithRequests } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import type { FilterableGrid } from './filterableGrid';
import type { HeaderExportFields, MultiViewHeader } from './headerTypes';

/** An address with fields already has a query, which then goes on with "&". */
function withFields(address: string, fields: RequestParams): string {
  const query = urlEncode(fields);
  return query ? `${address}&${query}` : address;
}

/** Describes the records, order and columns of a view for requests of documents. */
export class ExportFieldsPart implements HeaderExportFields {
  constructor(private readonly header: MultiViewHeader) {}

  export_grid(format: string, bundleKey = this.header.bundle): RequestParams {
    const { header } = this;
    const { vmd = {} } = header;
    const widgetId = header.removeIdSuffix();
    // The general sort and dir are left out, because the order comes from the store's sortInfo
    // further down.
    const { sort, dir, ...request } = gridExportFields(format, {
      widgetId,
      md: new WidgetMetadata(vmd),
    });
    // Later entries win, so the product fields replace those of the request. The currency is
    // undefined until one is noted for this view.
    const fields = {
      ...request,
      ...productFields(vmd.VIEW_MD, this.store?.baseParams),
      CURRENCY_CD: header.ccyViewMap[`${widgetId}_${header.getSelectedViewId()}`],
    };
    this.appendFiltersParamsIfAny(fields);
    this.appendSortByParamsIfAny(fields);
    this.appendColumnPropertiesParamsIfAny(fields);
    const VIEW_DISPLAY_NM = header.getViewTitle();
    return Object.assign(fields, { WID_BUNDLE_KEY: bundleKey, VIEW_DISPLAY_NM });
  }

  getGridState(): object | undefined {
    return this.grid?.getState();
  }

  getAppliedFilters(): RequestParams | undefined {
    return this.grid?.getStore?.().baseParams;
  }

  appendFiltersParamsIfAny(fields: RequestParams): RequestParams {
    // Fields that are already there win: with { A: 1 } given and { A: 2, B: 3 } found as filters,
    // the result is { A: 1, B: 3 }.
    return Object.assign(fields, { ...filterFieldsIn(this.standing), ...fields });
  }

  appendSortByParamsIfAny(fields: RequestParams): RequestParams {
    return Object.assign(fields, this.order);
  }

  appendColumnPropertiesParamsIfAny(fields: RequestParams): RequestParams {
    const { columns } = this;
    // Object.assign skips undefined, so a view without columns leaves the fields unchanged.
    return Object.assign(fields, columns && { _colProperties: encode(columns) });
  }

  appendFiltersParamsIfAnyForFormExport(fields: RequestParams): RequestParams {
    return this.appendFiltersParamsIfAny(fields);
  }

  appendSortByParamsIfAnyForFormExport(fields: RequestParams): RequestParams {
    return this.appendSortByParamsIfAny(fields);
  }

  /** A form sends the columns as a list. */
  appendColumnPropertiesParamsIfAnyForFormExport(fields: RequestParams): RequestParams {
    const { columns } = this;
    return Object.assign(fields, columns && { _colProperties: columns });
  }

  appendFiltersIfAny(address: string): string {
    // The fields of a chart's requests are in the address.
    return withFields(address, this.grid ? this.standing : this.header.alterReqParams({}));
  }

  appendSortByIfAny(address: string): string {
    return withFields(address, this.order);
  }

  appendColumnPropertiesIfAny(address: string): string {
    return withFields(address, this.appendColumnPropertiesParamsIfAny({}));
  }

  /**
   * Undefined for a chart, which therefore has no grid state and no columns to send.
   */
  private get grid(): FilterableGrid | undefined {
    const { header } = this;
    if (QMM.isChartView(header.vmd)) return undefined;
    return header.getGridCmp() as FilterableGrid | undefined;
  }

  /** The store of a list or of a chart. */
  private get store(): StoreWithRequests | undefined {
    const { header } = this;
    // A chart keeps its store on the panel itself, so the store is found even where grid is
    // undefined.
    const view = QMM.isChartView(header.vmd) ? header.getPanelCmp() : this.grid;
    return (view as FilterableGrid | undefined)?.getStore?.();
  }

  /** The fields of the view's own requests. A list adds the filters of business code. */
  private get standing(): RequestParams {
    // The copy keeps what is added for this request out of the store's own parameters, which later
    // loads use again.
    const fields = { ...this.store?.baseParams };
    if (!this.grid?.completeRequest) return this.header.alterReqParams(fields);
    this.grid.completeRequest(fields);
    return fields;
  }

  private get order(): RequestParams {
    const { sortInfo } = this.store ?? {};
    // The empty object makes withFields return an address unchanged.
    return sortInfo ? { sort: sortInfo.field, dir: sortInfo.direction } : {};
  }

  private get columns(): ColumnState[] | undefined {
    return (this.getGridState() as { _colProperties?: ColumnState[] } | undefined)?._colProperties;
  }
}
