import type { RequestParams } from '#core/server/requestConfig';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

export interface ExportedView {
  widgetId: string;
  metadata?: ViewMetadata;
  /** The view sends these fields with each of its own requests. */
  standing?: RequestParams;
  /** Holds the drawing itself. */
  content: string;
}

/**
 * Returns the fields that name the product of a view. The fields of its own requests take
 * precedence.
 */
export function productFields(metadata?: ViewMetadata, standing?: RequestParams): RequestParams {
  const {
    PRODUCT_CODE = 'VARNEL',
    SUB_PRODUCT_CODE = 'VARNEL',
    FUNCTION_CODE = 'VSBLTY',
    FLD_GROUP_HEADER_REQD = 'N',
  } = metadata ?? {};
  return {
    PRODUCT_NAME: standing?.PRODUCT_NAME ?? PRODUCT_CODE,
    INPUT_SUB_PRODUCT: standing?.INPUT_SUB_PRODUCT ?? SUB_PRODUCT_CODE,
    INPUT_FUNCTION_CODE: standing?.INPUT_FUNCTION_CODE ?? FUNCTION_CODE,
    GROUP_HEADER_REQD: standing ? 'N' : FLD_GROUP_HEADER_REQD,
  };
}

/** Returns the request for a document that shows a chart as it is on the screen. */
export function chartExportFields(
  format: string,
  { widgetId, metadata, standing, content }: ExportedView,
): RequestParams {
  return {
    PAGE_CODE_TYPE: 'VECTOR_EXPORT',
    ...productFields(metadata, standing),
    INPUT_ACTION: 'EXPORT_ACTION',
    EXPORT_FORMAT: `VECTOR${format}`,
    WIDGET_ID: widgetId,
    VIEW_ID: metadata?.VIEW_ID,
    HTMLDATA: content,
    WID_BUNDLE_KEY: metadata?.FLD_BUNDLE_KEY,
  };
}
