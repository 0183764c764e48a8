import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import type { ColumnState } from '#workspace/contract/listView';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export interface ExportedList {
  widgetId: string;
  md: WidgetMetadata;
  /** The fields of the list's last request: filters, sort and the widget's own. */
  standing?: RequestParams;
  columns?: ColumnState[];
}

const isFilterField = (name: string): boolean =>
  /^(FILTER|COLUMN_COUNT$|COLUMN_VALUE$|IS_)/.test(name);

/** Returns those fields of a list's own request that say which records it shows. */
export const filterFieldsIn = (standing: RequestParams): RequestParams =>
  Object.fromEntries(Object.entries(standing).filter(([name]) => isFilterField(name)));

/**
 * Returns the request for a document with the records of a list, as the user has filtered and
 * arranged them.
 */
export function gridExportFields(format: string, list: ExportedList): RequestParams {
  const { widgetId, md, standing = {}, columns } = list;
  const view = md.getViewMD() ?? {};
  return {
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: standing.PRODUCT_NAME ?? view.PRODUCT_CODE,
    INPUT_SUB_PRODUCT: standing.INPUT_SUB_PRODUCT ?? view.SUB_PRODUCT_CODE,
    INPUT_FUNCTION_CODE: standing.INPUT_FUNCTION_CODE ?? view.FUNCTION_CODE,
    INPUT_ACTION: 'EXPORT_ACTION',
    GROUP_HEADER_REQD: 'N',
    EXPORT_FORMAT: format,
    WIDGET_ID: widgetId,
    VIEW_ID: view.VIEW_ID,
    CURRENCY_CD: '',
    ...filterFieldsIn(standing),
    sort: standing.sort,
    dir: standing.dir,
    ...(columns && { _colProperties: encode(columns) }),
    WID_BUNDLE_KEY: view.FLD_BUNDLE_KEY,
    VIEW_DISPLAY_NM: view.VIEW_DISPLAY_NM,
  };
}
