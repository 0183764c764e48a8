/*
 * Keeps fields of the invoice's form in step with the values they depend on: the tracking fields
 * with the mode of dispatch, and a row's freight taxes with its freight. Filling the form and
 * later changes by the seller both use these functions.
 */
import { isEmpty } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { isTracked } from '../../../common/orders/isTracked';
import { decimalOf } from '../../../common/values/decimals';
import { rowsId } from '../rules/itemRows';

const freightTaxes = ['FREIGHT_CESS', 'FREIGHT_CGST', 'FREIGHT_GST', 'FREIGHT_GST_TYPE'];

export function followDispatchMode(form: FormManager, mode: unknown): void {
  form.setVisibleFields(['tracking_url', 'tracking_code'], isTracked(mode));
}

export const enableFreightTaxes = (form: FormManager, index: number, isEnabled: boolean): void =>
  form.setEnabledFields(freightTaxes, isEnabled, index, rowsId);

/** The taxes on the freight can only be typed if there is freight. Without it they are cleared. */
export function followFreight(form: FormManager, index: number, freight: unknown): void {
  // A filled freight that isn't above zero matches neither branch, so the taxes stay as they were.
  if (isEmpty(freight)) {
    form.clearValues([...freightTaxes, 'FREIGHT_ITEM_PRICE'], false, index, rowsId);
    enableFreightTaxes(form, index, false);
  } else if (decimalOf(freight).gt(0)) {
    enableFreightTaxes(form, index, true);
  }
}
