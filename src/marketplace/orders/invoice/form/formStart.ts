/*
 * Prepares the invoice's form for the chosen shipment, and fills it once it is drawn.
 * `prepareForm` has to run first, because it puts the order and the shipment into the shared
 * `orderDetails`, from which `fillForm` reads. A replacement starts with the values and rows of
 * the last invoice and gets its totals computed. A new invoice starts with the shipment's rows,
 * and its freight taxes are disabled.
 */
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { ownText } from '../../../common/values/ownText';
import { orderDetails } from '../../record/orderDetails';
import type { Id } from '../../record/orderRecord';
import { dataStore } from '../../record/screenStore';
import { offerAddresses } from '../billingAddresses';
import { rowsId } from '../rules/itemRows';
import { dateBounds, invoicedRows, invoicedValues, newRows } from '../rules/startValues';
import { replacesInvoice } from '../sendInvoice';
import { enableFreightTaxes, followDispatchMode, followFreight } from './dependentFields';
import { showInRow, showInvoiceTotal, showRowTotals } from './rowFields';

/** Selects the shipment to invoice, and returns the settings of its form. */
export function prepareForm({ extraParams = {} }: FormManager) {
  const { SELECTED_ORDER } = dataStore;
  const { consigneeId = '', shippingId = '' } = extraParams as Record<string, Id | undefined>;
  orderDetails.assignOrderDetails(SELECTED_ORDER);
  orderDetails.setSelectedShippment(consigneeId, shippingId);
  // The form gets one row for each item, so three items give three rows. Without a shipment or a
  // list of items it gets one row, but an empty list gives none.
  const items = orderDetails.getSelectedShippment()?.shipment_items;
  return {
    [rowsId]: { initialMultiplicity: items?.length ?? 1 },
    INVOICE_DATE: dateBounds(SELECTED_ORDER),
    DISPATCH_DATE: dateBounds(SELECTED_ORDER),
    BILL_ADDR: { selectLbl: ownText('Select Billing Address') },
    DISPATCH_MODE: { selectLbl: ownText('Mode of Dispatch') },
    labelProposition: { COL_2: [4, 8] },
  };
}

function show(form: FormManager, values: ModelData): void {
  for (const [itemId, value] of Object.entries(values)) form.model.setValue(itemId, value, true);
}

/** Offers the seller's addresses, and fills in the values of the shipment or of its last invoice. */
export function fillForm(form: FormManager): void {
  const order = dataStore.SELECTED_ORDER ?? {};
  const shipment = orderDetails.getSelectedShippment() ?? {};
  const isReplacement = replacesInvoice(form);
  offerAddresses(form, 'BILL_ADDR');
  if (isReplacement) show(form, invoicedValues(shipment));
  // The mode is read back from the model, so this has to follow the step that fills in the last
  // invoice's values.
  followDispatchMode(form, form.model.getValue('DISPATCH_MODE'));
  const rows = isReplacement ? invoicedRows(shipment, order) : newRows(shipment, order);
  for (const [index, row] of rows.entries()) {
    showInRow(form, index, row);
    if (isReplacement) {
      // An empty freight clears `FREIGHT_ITEM_PRICE`, which `showRowTotals` writes, so the totals
      // come second.
      followFreight(form, index, row.FREIGHT);
      showRowTotals(form, index);
    } else {
      // The row has no freight yet, and so nothing to clear.
      enableFreightTaxes(form, index, false);
    }
  }
  // The total covers all rows, so it waits until the loop has filled them.
  if (isReplacement) showInvoiceTotal(form);
}
