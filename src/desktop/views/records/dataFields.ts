import type { RequestParams } from '#core/server/requestConfig';
import { dataAction } from '#kit/widgets/widgetRequest';
import type { ViewSettings } from '../view';

type Widget = Pick<ViewSettings, 'mvConf' | 'mvh'>;
type Source = Widget &
  Pick<ViewSettings, 'widgetId' | 'viewConf' | 'productCode' | 'subProductCode' | 'functionCode'>;

/** Adds what the widget sends with each request for its records now, such as the filters that the user has set. */
export const withWidgetFields = ({ mvConf, mvh }: Widget, fields: RequestParams): RequestParams =>
  mvh.alterReqParams({ ...(mvConf.extraParamsHandler?.(fields) ?? fields) });

/** Returns what a view without a grid sends for its records: its own fields, and those that the widget adds now. */
export function dataFields(view: Source): RequestParams {
  const { widgetId, viewConf } = view;
  const { productCode = 'VARNEL', subProductCode = 'VARNEL', functionCode = 'VSBLTY' } = view;
  return withWidgetFields(view, {
    ...dataAction({
      PRODUCT_CODE: productCode,
      SUB_PRODUCT_CODE: subProductCode,
      FUNCTION_CODE: functionCode,
    }),
    WIDGET_ID: widgetId,
    // A view that the user has saved has the records of the one it was made from.
    VIEW_ID: viewConf.VIEW_MD?.SYSTEM_VIEW_ID,
    forceCallbacks: true,
  });
}
