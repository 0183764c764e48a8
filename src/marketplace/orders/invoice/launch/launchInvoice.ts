import { options } from '#core/options';
import { vq } from '#core/root';
import { setInvoiceTarget } from './invoiceTarget';

const workspaceId = 'ZAV_ORDER_SUMMARY';

/** Opens the form for a shipment's invoice. Without a shipment, the user first chooses one. */
export function launchInvoiceCreation(
  orderNo: string,
  consigneeId?: string,
  shippingId?: string,
): void {
  setInvoiceTarget(shippingId ? { orderNo, consigneeId, shippingId } : { orderNo });
  options.workspace.forceReloadWorkspace = true;
  // The page scrolls to the widget that a launch names, which would disturb an open form.
  const widgetId = shippingId ? undefined : 'ORDER_SUMMARY_APP';
  vq.launch?.({ workspaceId, layoutId: 'ZAV_ORDER_SUM_SWS', widgetId });
}

/** Opens the form for an invoice that replaces the shipment's last one, if `editInvoice` is "Y". */
export function launchInvoiceRegeneration(
  orderNo: string,
  consigneeId: string,
  shippingId: string,
  editInvoice: string,
): void {
  setInvoiceTarget({ orderNo, consigneeId, shippingId, editInvoice });
  vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
}

Object.assign(globalThis, { launchInvoiceCreation, launchInvoiceRegeneration });
