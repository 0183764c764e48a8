import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import type { FormManager } from '#forms/manager/formManager';
import { showError } from '../../common/screens/dialogBox';
import { orderDetails } from '../record/orderDetails';
import type { OrderResult } from '../requests/answers';
import { askAction } from '../requests/requests';
import { billingAddresses } from './billingAddresses';
import { invoiceDetails } from './rules/invoiceDetails';

export type InvoiceAction = 'GENRATE_INVOICE_PREVIEW' | 'CREATE_INVOICE' | 'REGENRATE_INVOICE';

/** Is true for an invoice that takes the place of an earlier one. */
export const replacesInvoice = (form?: FormManager): boolean =>
  form?.extraParams?.editInvoice === 'Y';

/** Adds to the form's data what the server reads beside it. */
export function prepareInvoice({ model }: Pick<FormManager, 'model'>): void {
  const details = invoiceDetails(model.getModelData(), billingAddresses());
  for (const [key, value] of Object.entries(details)) model.updateField(key, value);
}

/**
 * Sends what the form holds, for a preview or to be booked. Resolves without a result when nothing
 * came of it, which the user has then been told.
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
  return askAction(action, {
    INVOICE_DETAILS: JSON.stringify(form.getModelData()),
    orderNo,
    receivedDate: formatDate(new Date(), requestFormat),
    shippmentDetail: JSON.stringify(orderDetails.getSelectedShippment()),
  });
}
