/*
 * Describes the form with which a seller invoices a billing cycle of a service. The outer form
 * holds the invoice's own details and embeds the amounts as a sub-form, and both use two columns.
 */
import { buttonRow, form, item, mandatory, rows } from '../../builders/forms';
import { amount, freight, result, sum, wide } from '../orderScreens/amountItems';

/** The sub-form with a single row, which has the amounts of the chosen billing cycle. */
const amounts = form(
  'SERVICE_INVOICE_ITEMS_FORM',
  [
    sum('SUB_TOTAL', wide),
    amount('CGST'),
    amount('SGST_UTGST_IGST'),
    sum('TAXES_OTHERS'),
    amount('CESS'),
    amount('OTHER_CHARGES'),
    sum('SLA_PENALTIES'),
    item('OTHER_CHARGES_REMARKS', 'TEXT', { maxLength: '200', ...wide }),
    sum('TOTAL_AMOUNT', wide),
    ...freight,
  ],
  { totalColumns: '2' },
);

/**
 * Number, date and billing address have to be filled in, while the service code is optional. The
 * sub-form appears as exactly one row, because an invoice covers one cycle.
 */
export const invoiceForm = form(
  'SERVICE_INVOICE_CREATION_FORM',
  [
    result('ORDER_NO'),
    result('BILLING_CYCLE_NAME'),
    mandatory('Invoice_NO', 'TEXT', { maxLength: '30' }),
    mandatory('INVOICE_DATE', 'DATE'),
    mandatory('BILLING_ADDRESS', 'COMBO', { includeSelectInd: 'Y' }),
    item('SERVICE_CODE', 'TEXT', { maxLength: '30' }),
    rows(amounts, 1, { ...wide, itemCls: 'vq-form__keeps-columns' }),
    sum('SERVICE_TOTAL_AMOUNT_DUE', wide),
    buttonRow(
      'SERVICE_INVOICE_BUTTONS',
      ['SERVICE_INVOICE_CANCEL_BTN', 'SERVICE_INVOICE_PREVIEW_BTN'],
      'SERVICE_INVOICE_PREVIEW_BTN',
    ),
  ],
  { totalColumns: '2' },
);

/**
 * The embedded form is a form with an id of its own, so it is listed beside the one that contains
 * it.
 */
export const invoiceForms = [invoiceForm, amounts];
