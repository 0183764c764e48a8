/*
 * Updates a row of the invoice's form after the seller has changed one of its fields, through a
 * table that leads from the item's id to its handler. A handler first brings the dependent fields
 * of the row up to date, and some then compute the totals again from the row in the form. Handlers
 * of amounts are wrapped by `judged`, which marks a fault after the update.
 */
import { isEmpty } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { getItemValue, setItemValue } from '#forms/manager/itemValues';
import { rowsId } from '../rules/itemRows';
import { amountFault, quantityFault } from '../rules/rowFaults';
import { taxSum } from '../rules/totals';
import { followFreight } from './dependentFields';
import { markFault, rowAt, showInvoiceTotal, showTotals } from './rowFields';

/** Updates the form after the seller has changed a value in a row. */
type Change = (form: FormManager, index: number, value: unknown) => void;

/** A row belongs to the invoice if it has a quantity. An invalid quantity leaves the row's totals as they are. */
const changeQuantity: Change = (form, index, value) => {
  // The quantity is judged as it stands in the form's row, not by the `value` argument.
  const fault = quantityFault(rowAt(form, index));
  // Any filled value counts as selected here, even "N". Only an empty one takes the row out, as in
  // `changeSelection`.
  setItemValue('ITEM_SELECTED', isEmpty(value) ? '' : 'N', index, form, rowsId);
  if (fault) {
    markFault(form, index, fault);
    showInvoiceTotal(form);
    return;
  }
  // An earlier invalid quantity may have left its mark on the field.
  form.clearInvalid('SuppliedQty', index, rowsId);
  form.model.updateField('suppliedQuantity', value, index, rowsId);
  showTotals(form, index);
};

const ownValues = [
  'SuppliedQty',
  'CGST',
  'GST_TYPE',
  'GST',
  'CESS',
  'itemTotalPrice',
  'ITEM_PRICE',
  'FREIGHT',
];

/** A row that is removed from the invoice loses its values. */
const changeSelection: Change = (form, index, value) => {
  if (isEmpty(value)) {
    form.clearValues(ownValues, false, index, rowsId);
    // The empty text leads `followFreight` into the branch that clears and disables the freight's
    // taxes.
    followFreight(form, index, '');
  }
  showInvoiceTotal(form);
};

/**
 * Builds a handler that writes the sum of some taxes into another field. It ignores the changed
 * value and reads every tax from the row.
 */
const showSum =
  (sumId: string, ...taxIds: string[]): Change =>
  (form, index) => {
    const taxes = taxIds.map((itemId) => getItemValue(itemId, index, form, rowsId));
    setItemValue(sumId, taxSum(...taxes), index, form, rowsId);
  };

export const showGst = showSum('GST', 'CGST', 'GST_TYPE');
export const showFreightGst = showSum('FREIGHT_GST', 'FREIGHT_CGST', 'FREIGHT_GST_TYPE');

const changeFreightTax: Change = (form, index, value) => {
  // This comes first because `showTotals` reads the row from the form again.
  showFreightGst(form, index, value);
  showTotals(form, index);
};

const amountChanges: Record<string, Change> = {
  CGST: showGst,
  GST_TYPE(form, index, value) {
    form.model.updateField('SGST', value, index, rowsId);
    showGst(form, index, value);
  },
  // Nothing else depends on this handler, but its entry puts `CESS` into the table, so `judged`
  // still checks the amount.
  CESS() {},
  FREIGHT(form, index, value) {
    followFreight(form, index, value);
    showTotals(form, index);
  },
  FREIGHT_CGST: changeFreightTax,
  FREIGHT_GST_TYPE: changeFreightTax,
  FREIGHT_CESS: showTotals,
};

const judged =
  (itemId: string, change: Change): Change =>
  (form, index, value) => {
    // The change runs first, so that the fault is looked for in the updated row.
    change(form, index, value);
    const fault = amountFault(rowAt(form, index), itemId);
    if (fault) markFault(form, index, fault);
  };

/** The handler for each item of a row. */
export const rowChanges: Record<string, Change> = {
  SuppliedQty: changeQuantity,
  ITEM_SELECTED: changeSelection,
  ...Object.fromEntries(
    Object.entries(amountChanges).map(([itemId, change]) => [itemId, judged(itemId, change)]),
  ),
};
