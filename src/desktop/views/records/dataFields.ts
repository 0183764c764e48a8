import type { RequestParams } from '#core/server/requestConfig';
import { dataAction } from '#kit/widgets/widgetRequest';
import type { ViewSettings } from '../view';

type Widget = Pick<ViewSettings, 'mvConf' | 'mvh'>;
type Source = Widget &
  Pick<ViewSettings, 'widgetId' | 'viewConf' | 'productCode' | 'subProductCode' | 'functionCode'>;

/** Adds the fields that the widget sends with each request at the moment, such as the user's filters. */
export const withWidgetFields = ({ mvConf, mvh }: Widget, fields: RequestParams): RequestParams =>
  mvh.alterReqParams({ ...(mvConf.extraParamsHandler?.(fields) ?? fields) });

/**
 * Returns the fields with which a view without a grid requests its records: its own, and those that the widget adds
 * at the moment.
 */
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
    // A saved view has the records of the view from which it was made.
    VIEW_ID: viewConf.VIEW_MD?.SYSTEM_VIEW_ID,
    forceCallbacks: true,
  });
}
