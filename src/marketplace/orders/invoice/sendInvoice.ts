import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { isTracked } from '../../common/orders/isTracked';
import { showError } from '../../common/screens/dialogBox';
import { orderDetails } from '../record/orderDetails';
import type { OrderResult } from '../requests/answers';
import { askAction, changeOrder } from '../requests/requests';
import { billingAddresses } from './billingAddresses';
import { invoiceDetails } from './rules/invoiceDetails';

export type InvoiceAction = 'GENRATE_INVOICE_PREVIEW' | 'CREATE_INVOICE' | 'REGENRATE_INVOICE';

/** Returns true for an invoice that replaces an earlier one. */
export const replacesInvoice = (form?: FormManager): boolean =>
  form?.extraParams?.editInvoice === 'Y';

/** Adds the other fields that the server needs to the form's data. */
export function prepareInvoice({ model }: Pick<FormManager, 'model'>): void {
  const details = invoiceDetails(model.getModelData(), billingAddresses());
  for (const [key, value] of Object.entries(details)) model.updateField(key, value);
}

/** What the seller has entered for another mode of dispatch stays in the hidden fields, but isn't part of the invoice. */
function invoiceIn(form: FormManager): ModelData {
  const data = form.getModelData();
  return isTracked(data.DISPATCH_MODE) ? data : { ...data, tracking_code: '', tracking_url: '' };
}

/**
 * Sends the form's data, for a preview or to book the invoice. Resolves without a result if that has failed, and the
 * user has been told so.
 */
export async function sendInvoice(
  action: InvoiceAction,
  form: FormManager,
): Promise<OrderResult | undefined> {
  const orderNo = orderDetails.getOrderNumber();
  if (!orderNo) {
    showError('Something went wrong.');
    return undefined;
  }
  prepareInvoice(form);
  const send = action === 'GENRATE_INVOICE_PREVIEW' ? askAction : changeOrder;
  return send(action, {
    INVOICE_DETAILS: JSON.stringify(invoiceIn(form)),
    orderNo,
    receivedDate: formatDate(new Date(), requestFormat),
    shippmentDetail: JSON.stringify(orderDetails.getSelectedShippment()),
  });
}
