import type { RequestParams } from '#core/server/requestConfig';
import { dataAction } from '#kit/widgets/widgetRequest';
import type { ViewSettings } from '../view';

type Source = Pick<
  ViewSettings,
  'widgetId' | 'viewConf' | 'mvConf' | 'mvh' | 'productCode' | 'subProductCode' | 'functionCode'
>;

/** Returns what a view without a grid sends for its records: its own fields, and those that the widget adds now. */
export function dataFields(view: Source): RequestParams {
  const { widgetId, viewConf, mvConf, mvh } = view;
  const { productCode = 'VARNEL', subProductCode = 'VARNEL', functionCode = 'VSBLTY' } = view;
  const fields: RequestParams = {
    ...dataAction({
      PRODUCT_CODE: productCode,
      SUB_PRODUCT_CODE: subProductCode,
      FUNCTION_CODE: functionCode,
    }),
    WIDGET_ID: widgetId,
    // A view that the user has saved has the records of the one it was made from.
    VIEW_ID: viewConf.VIEW_MD?.SYSTEM_VIEW_ID,
    forceCallbacks: true,
  };
  return mvh.alterReqParams({ ...(mvConf.extraParamsHandler?.(fields) ?? fields) });
}
