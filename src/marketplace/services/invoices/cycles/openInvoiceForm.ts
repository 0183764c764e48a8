import { vq } from '#core/root';
import { serviceFields } from '../../chosen/chosenService';
import { serviceStore } from '../../serviceStore';
import { askInvoicing } from '../askInvoicing';

/** Loads the amounts of a billing cycle, and opens the form for its invoice. After a refusal the list reloads. */
export async function openInvoiceForm(button: HTMLElement, reload: () => void): Promise<void> {
  const { billingCycleId = '', billingCycleName } = button.dataset;
  const billedService = serviceFields();
  const view = 'ZAV_SERVICE_INVOICE_DETAILS_VIEW';
  const fields = { ...billedService, billing_cycle_id: billingCycleId };
  const result = await askInvoicing(view, 'GET_SERVICE_INVOICE_DATA', fields, reload);
  // If the user has left the list meanwhile, the form doesn't open.
  if (!result || !button.isConnected) return;
  Object.assign(serviceStore, {
    billingCycleId,
    billingCycleName,
    billingCycleSubTotal: result.pro_rata_amount,
    billedService,
  });
  vq.launch?.({
    workspaceId: 'ZAV_SERVICE_INVOICE_SUMMARY',
    layoutId: 'ZAV_SERVICE_INVOICE_SUM_SWS',
    widgetId: 'SERVICE_INVOICE_FORM_APP',
  });
}
