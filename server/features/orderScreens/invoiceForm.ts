/*
 * Defines the form of an invoice and the row that it holds for an item of the shipment. Both have
 * two columns, and items marked as wide span them. The amounts built with sum and the texts built
 * with result can't be edited, as the app fills them in.
 */
import {
  buttonRow,
  choice,
  differs,
  equals,
  form,
  type Item,
  item,
  mandatory,
  rows,
  when,
} from '../../builders/forms';
import { amount, freight, result, sum, wide } from './amountItems';

const hidden = { visibleInd: 'N' };

/**
 * The tracking fields are text items that start invisible, unlike those of type HIDDEN, which have
 * no input.
 */
const tracked = (id: string): Item => item(id, 'TEXT', { maxLength: '200', ...hidden });

/** The row for one item of the shipment. The taxes on the freight are enabled if there is freight. */
const itemRow = form(
  'INVOICE_ITEMS_FORM',
  [
    result('ITEM_NAME', { ...wide, hideLabel: 'Y' }),
    result('pendingQty'),
    item('SuppliedQty', 'TEXT', { vType: 'QUANTITY', maxLength: '9' }),
    sum('itemTotalPrice', wide),
    amount('CGST'),
    amount('GST_TYPE'),
    sum('GST'),
    amount('CESS'),
    ...freight,
    item('itemId', 'HIDDEN'),
    item('ITEM_SELECTED', 'HIDDEN'),
    item('ITEM_PRICE', 'HIDDEN'),
  ],
  { totalColumns: '2' },
);

/**
 * Maps each name to itself, so "Courier" is both the value that is sent and the caption that is
 * shown.
 */
const names = (...all: string[]) => Object.fromEntries(all.map((name) => [name, name]));

/**
 * The two conditions at the end cover an empty and a filled total, so they need to stay a pair:
 * one shows the preview note and the other hides it.
 */
export const invoiceForm = form(
  'INVOICE_CREATION_FORM',
  [
    mandatory('INVOICE_NO', 'TEXT', { maxLength: '30' }),
    mandatory('INVOICE_DATE', 'DATE'),
    mandatory('DISPATCH_DATE', 'DATE'),
    mandatory('BILL_ADDR', 'COMBO', { includeSelectInd: 'Y' }),
    choice('DISPATCH_MODE', 'COMBO', names('Courier', 'India Post', 'Transport', 'By hand'), {
      requiredInd: 'Y',
      includeSelectInd: 'Y',
    }),
    tracked('tracking_code'),
    tracked('tracking_url'),
    item('INVOICE_ITEMS_NOTE', 'LABEL', wide),
    rows(itemRow, 1, { ...wide, itemCls: 'vq-form__keeps-columns' }),
    item('ITEM_ID', 'HIDDEN'),
    item('SUPP_QTY', 'HIDDEN'),
    item('TOTAL_PRICE', 'HIDDEN'),
    result('TOTAL_PRODUCT_QNTY', wide),
    item('INVOICE_PREVIEW_NOTE', 'LABEL', wide),
    buttonRow('INVOICE_BUTTONS', ['BACK_BTN', 'PROCRESS_BTN'], 'PROCRESS_BTN'),
  ],
  {
    totalColumns: '2',
    // Only an invoice with an item has a total.
    conditions: [
      when([equals('TOTAL_PRODUCT_QNTY', '')], { INVOICE_PREVIEW_NOTE: 'show' }),
      when([differs('TOTAL_PRODUCT_QNTY', '')], { INVOICE_PREVIEW_NOTE: 'hide' }),
    ],
  },
);

/**
 * The row is a form of its own, so it is registered beside the form that contains it.
 */
export const invoiceForms = [invoiceForm, itemRow];
