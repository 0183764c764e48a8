/*
 * Lets a seller invoice a month of a service in three steps: fetch the amount, preview the invoice
 * and book it. All three go through openMonth, so the month is checked again at each step. Preview
 * and booking also share the checks of the invoice itself, and differ only in the step they run at
 * the end. The code relies on `refuse` ending the operation, as nothing returns after it.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { rupees } from '../../orders/records/money';
import { serviceInvoicePage } from '../invoices/preview';
import { addsUp, readServiceInvoice, type ServiceInvoice } from '../invoices/serviceInvoice';
import { billingState } from '../records/cycles';
import type { FoundMonth } from '../records/diaries';
import { diariesOf } from '../state';
import { openFor, operation, refuse } from './operation';

/** Finds a month with an approved log and without an invoice. */
function openMonth(id: string, context: Context): FoundMonth {
  // Finding the month and checking that the user acts as its seller come first, as the later
  // checks read the month.
  const found = openFor(context, diariesOf(context).findMonth(id), 'seller');
  if (found.month.invoice) refuse('This cycle has an invoice already.');
  // 'Current' stands for a cycle whose weeks are not all approved yet.
  if (billingState(found.month).status === 'Current') {
    refuse('The consignee has not approved all weeks of this cycle yet.');
  }
  return found;
}

/** Makes an operation on an invoice, which is checked first. */
const withInvoice = (
  step: (found: FoundMonth, invoice: ServiceInvoice, context: Context) => object | undefined,
) =>
  operation((fields, context) => {
    // The month is named by the invoice, so the fields have to be read before the month can be
    // looked up.
    const invoice = readServiceInvoice(fields);
    const found = openMonth(invoice.monthId, context);
    if (!invoice.number || !invoice.day) refuse('Please fill all the required fields.');
    // The amount is taken from the diary, not from the request, so the totals are checked against
    // what was logged.
    const amount = found.diary.amountOf(found.month).value;
    if (!addsUp(invoice, amount)) refuse('The totals of this invoice do not add up.');
    return step(found, invoice, context);
  });

/** The operations with which the seller invoices a month. */
export const invoicing: Record<string, Action> = {
  'GET_SERVICE_INVOICE_DATA / VDF_CODE': operation(({ billing_cycle_id = '' }, context) => {
    // A missing id becomes an empty text and goes through the same lookup as other ids.
    const { diary, month } = openMonth(billing_cycle_id, context);
    return { pro_rata_amount: diary.amountOf(month).value };
  }),
  'GENERATE_SERVICE_INVOICE_PREVIEW / VDF_CODE': withInvoice((found, invoice, { settings }) => ({
    invoice_html: Buffer.from(serviceInvoicePage(found, invoice, settings)).toString('base64'),
  })),
  'GENERATE_SERVICE_INVOICE / VDF_CODE': withInvoice(({ month }, { number, total }, context) => {
    // This is the only step here that changes state. Once the month has an invoice, openMonth
    // refuses it for all three operations.
    diariesOf(context).bookInvoice(month, { number, total: rupees(total).value });
  }),
};
