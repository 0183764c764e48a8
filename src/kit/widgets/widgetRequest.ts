import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { apply } from '#core/values/copy';
import { isEmpty, isObject } from '#core/values/kinds';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

interface RequestSource {
  widgetId: string;
  viewMd?: ViewMetadata;
  viewConf: WidgetOwner;
  /** This kind of view sends these beside the fields of all. */
  fields?: RequestParams;
  /** Bindings whose widgets follow the URL hash give its pairs. */
  addressPairs?: object;
}

/** Asks for the records of a view, in the product that the view belongs to. */
export const dataAction = ({
  PRODUCT_CODE,
  SUB_PRODUCT_CODE,
  FUNCTION_CODE,
}: ViewMetadata = {}): RequestParams => ({
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  PRODUCT_NAME: PRODUCT_CODE,
  INPUT_PRODUCT: PRODUCT_CODE,
  INPUT_SUB_PRODUCT: SUB_PRODUCT_CODE,
  INPUT_FUNCTION_CODE: FUNCTION_CODE,
});

/**
 * Returns what a view sends to get its records. Anybody can write a link, so the address never decides on the
 * action; the widget's own business code may.
 */
export function widgetRequest(source: RequestSource): RequestParams {
  const { widgetId, viewMd, viewConf, fields, addressPairs } = source;
  const request = {
    __LISTVIEW_REQUEST: 'Y',
    WIDGET_ID: widgetId,
    VIEW_ID: viewMd?.SYSTEM_VIEW_ID,
    ...fields,
    ...addressPairs,
    ...dataAction(viewMd),
  };
  const answers = viewConf.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, request);
  const changes = answers.find((answer) => !isEmpty(answer));
  return isObject(changes) ? apply(request, changes) : request;
}
