import type { RequestParams } from '#core/server/requestConfig';
import type { Operation } from '#kit/widgets/requests/operationFields';
import { actionEnvelope, productFields } from '../../common/requests/envelope';

/** The widget for each view. Requests for a list's operations name both. */
const widgetOf = {
  ORDERS_VIEW2: 'ORDERS_APP',
  SERVICES_VIEW: 'SERVICES_APP',
  ORDER_SUM_FULL_VIEW: 'ORDER_SUM_FULL_APP',
  ZAV_SERVICE_INVOICE_DETAILS_VIEW: 'ZAV_SERVICE_INVOICE_DETAILS_APP',
  SERVICE_INVOICE_FORM_VIEW: 'SERVICE_INVOICE_FORM_APP',
};

export type OrderView = keyof typeof widgetOf;

const usualMode = { LOGINMODE: 'USER' };

const invoiceMode = { INPUT_PRODUCT: 'VUSER', __LISTVIEW_REQUEST: 'Y', forceCallbacks: 'true' };

const modeOf: Partial<Record<OrderView, RequestParams>> = {
  ORDER_SUM_FULL_VIEW: { WORKSPACE_ID: '', forceCallbacks: 'true' },
  ZAV_SERVICE_INVOICE_DETAILS_VIEW: invoiceMode,
  SERVICE_INVOICE_FORM_VIEW: invoiceMode,
};

/** Returns the fields of a request. Without an operation, it asks for the records of the view. */
export const orderViewRequest = (
  view: OrderView,
  operation: Operation,
  fields: RequestParams,
): RequestParams => ({
  ...productFields,
  INPUT_ACTION: 'INIT_DATA_ACTION',
  PAGE_CODE_TYPE: 'VDF_CODE',
  VIEW_ID: view,
  WIDGET_ID: widgetOf[view],
  ...(modeOf[view] ?? usualMode),
  ...operation,
  ...fields,
});

export const actionRequest = (action: string, fields: RequestParams): RequestParams =>
  actionEnvelope(action, action === 'DOWNLOAD_INVOICE' ? action : 'ZAV_FULFILMENT', fields);
