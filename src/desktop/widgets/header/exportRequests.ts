import type { RequestParams } from '#core/server/requestConfig';
import { chartExportFields, productFields } from '#kit/export/exportFields';
import { gridExportFields } from '#kit/export/gridExportFields';
import type { ColumnState } from '#workspace/contract/listView';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { StoreWithRequests } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import type { FilterableGrid } from './filterableGrid';
import type { MultiViewHeader } from './headerTypes';

/** Returns the store with the view's own requests. A chart has one like a grid. */
function storeOf(header: MultiViewHeader): StoreWithRequests | undefined {
  const view = QMM.isChartView(header.vmd) ? header.getPanelCmp() : header.getGridCmp();
  return (view as FilterableGrid | undefined)?.getStore?.();
}

export const columnsOf = (header: MultiViewHeader): ColumnState[] | undefined =>
  (header.getGridState() as { _colProperties?: ColumnState[] } | undefined)?._colProperties;

export function sortFields(header: MultiViewHeader): RequestParams {
  const { sortInfo } = storeOf(header) ?? {};
  return sortInfo ? { sort: sortInfo.field, dir: sortInfo.direction } : {};
}

/** Returns the currency in which the user reads the view. */
export function currencyOf(header: MultiViewHeader): string | undefined {
  return header.ccyViewMap[`${header.removeIdSuffix()}_${header.getSelectedViewId()}`];
}

/** Returns the element in which an organisation chart stands. */
export function drawingOf(header: MultiViewHeader): Element | undefined {
  const view = header.getPanelCmp();
  const id = view?.getChartcmpId?.();
  if (!view?.element || !id) return undefined;
  if (view.element.id === id) return view.element;
  return view.element.querySelector(`#${CSS.escape(id)}`) ?? undefined;
}

/** Asks for a document with the records of the view, as the user has filtered and arranged them. */
function recordFields(header: MultiViewHeader, format: string): RequestParams {
  const { vmd = {}, bundle } = header;
  const { baseParams } = storeOf(header) ?? {};
  const { sort, dir, ...fields } = gridExportFields(format, {
    widgetId: header.removeIdSuffix(),
    md: new WidgetMetadata(vmd),
    standing: header.alterReqParams({ ...baseParams }),
    columns: columnsOf(header),
  });
  return {
    ...fields,
    ...productFields(vmd.VIEW_MD, baseParams),
    ...sortFields(header),
    CURRENCY_CD: currencyOf(header),
    WID_BUNDLE_KEY: bundle,
    VIEW_DISPLAY_NM: header.getViewTitle(),
  };
}

/** Asks for a document that shows the drawing of the view. */
function drawingFields(header: MultiViewHeader, format: string, content: string): RequestParams {
  const { vmd, bundle } = header;
  const fields = chartExportFields(format, {
    widgetId: header.removeIdSuffix(),
    metadata: vmd?.VIEW_MD,
    standing: storeOf(header)?.baseParams,
    content,
  });
  return {
    ...fields,
    ...(QMM.isOrgView(vmd) && {
      PAGE_CODE_TYPE: 'CHART_EXPORT',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      // The server has no other documents of this kind.
      EXPORT_FORMAT: format === 'HTML' ? 'CHARTHTML' : 'CHARTPDF',
    }),
    WID_BUNDLE_KEY: bundle,
  };
}

/** Asks for the view as a document. A chart whose records show as a table counts as a list. */
export function exportFields(header: MultiViewHeader, format: string): RequestParams {
  const { vmd } = header;
  if (format !== 'CSV' && QMM.isOrgView(vmd)) {
    return drawingFields(header, format, drawingOf(header)?.innerHTML ?? '');
  }
  if (format !== 'CSV' && QMM.isChartView(vmd)) {
    const content = header.getPanelCmp()?.getExportContent?.() ?? '';
    if (content !== 'gridview') return drawingFields(header, format, content);
  }
  return recordFields(header, format);
}

/** Asks for the view as a part of the document of a form. */
export function embeddedFields(header: MultiViewHeader): RequestParams {
  const { VIEW_DISPLAY_NM, ...fields } = exportFields(header, 'HTML');
  const columns = columnsOf(header);
  return {
    ...fields,
    ...productFields(header.vmd?.VIEW_MD),
    INPUT_FUNCTION_CODE: 'VSBLTY',
    IS_STREAM_ENABLED: 'N',
    ONLY_CONTENT: 'Y',
    ...(columns && { _colProperties: columns }),
  };
}

/** Asks for a page that shows the view as it is printed. */
export function printFields(header: MultiViewHeader): RequestParams {
  const { PRODUCT_NAME, INPUT_SUB_PRODUCT } = productFields(header.vmd?.VIEW_MD);
  return {
    PAGE_CODE_TYPE: 'GRAPHICAL_VIEW',
    PRODUCT_NAME,
    INPUT_SUB_PRODUCT,
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_ACTION: 'EXPORT_ACTION',
    ISEXPORT_ONLY: 'true',
    EXPORT_FORMAT: 'IMAGE',
    WIDGET_ID: header.removeIdSuffix(),
    VIEW_ID: header.getSelectedViewId(),
    CURRENCY_CD: currencyOf(header),
    TYPE: 'PRINT',
  };
}
