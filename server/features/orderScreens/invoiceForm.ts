import { buttonRow, choice, form, type Item, item, mandatory, rows } from '../../builders/forms';

const hidden = { visibleInd: 'N' };
const locked = { editableInd: 'N' };
const inRupees = { linkedCurrComp: 'INR' };

const amount = (id: string, properties = {}) => item(id, 'AMOUNT', { ...inRupees, ...properties });

/** Builds an item whose value the app works out. */
const result = (id: string, properties = {}) => item(id, 'TEXT', { ...locked, ...properties });

const tracked = (id: string): Item => item(id, 'TEXT', { maxLength: '200', ...hidden });

/** Each row is an item of the shipment. The taxes on the freight open once there is a freight. */
const itemRow = form(
  'INVOICE_ITEMS_FORM',
  [
    item('ITEM_NAME', 'DISPLAYFIELD'),
    item('itemId', 'HIDDEN'),
    item('ITEM_SELECTED', 'TEXT', hidden),
    result('pendingQty'),
    item('SuppliedQty', 'TEXT', { vType: 'QUANTITY', maxLength: '9' }),
    amount('CGST'),
    amount('GST_TYPE'),
    result('GST'),
    amount('CESS'),
    result('itemTotalPrice'),
    result('ITEM_PRICE', hidden),
    amount('FREIGHT'),
    amount('FREIGHT_CGST', locked),
    amount('FREIGHT_GST_TYPE', locked),
    result('FREIGHT_GST'),
    amount('FREIGHT_CESS', locked),
    result('FREIGHT_ITEM_PRICE'),
  ],
  { totalColumns: '2' },
);

const names = (...all: string[]) => Object.fromEntries(all.map((name) => [name, name]));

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
    item('INVOICE_ITEMS_NOTE', 'LABEL', { colSpan: '2' }),
    rows(itemRow, 1, { colSpan: '2' }),
    item('ITEM_ID', 'HIDDEN'),
    item('SUPP_QTY', 'HIDDEN'),
    item('TOTAL_PRICE', 'HIDDEN'),
    result('TOTAL_PRODUCT_QNTY', { colSpan: '2' }),
    buttonRow('INVOICE_BUTTONS', ['BACK_BTN', 'PROCRESS_BTN'], 'PROCRESS_BTN'),
  ],
  { totalColumns: '2' },
);

export const invoiceForms = [invoiceForm, itemRow];
