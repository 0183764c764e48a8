import type { FormManager } from '#forms/manager/formManager';
import { storedDate } from '#forms/values/dates/typedDate';
import { offerAddresses } from '../../../orders/invoice/billingAddresses';
import { arrivedService } from '../../chosen/arrival';
import { serviceStore } from '../../serviceStore';
import { typedText } from './amounts';
import { showAmount } from './shownAmounts';

/** Fills in the values of the billing cycle, and offers the seller's addresses. */
export async function fillForm(form: FormManager): Promise<void> {
  const service = await arrivedService();
  if (!service || form.hasEnded) return;
  offerAddresses(form, 'BILLING_ADDRESS');
  const { billingCycleName, billingCycleSubTotal } = serviceStore;
  const values = {
    ORDER_NO: service.order.contract?.number,
    BILLING_CYCLE_NAME: billingCycleName,
    // The seller may have picked a day while the service was loading.
    INVOICE_DATE: form.model.getValue('INVOICE_DATE') || storedDate(new Date()),
  };
  for (const [itemId, value] of Object.entries(values)) form.model.setValue(itemId, value, true);
  showAmount(form, 'SUB_TOTAL', typedText(billingCycleSubTotal));
}
