import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { widgets } from '#workspace/widgets/widgets';
import { stepBackTo } from '../../../common/orders/leaveForOrder';
import { openOrder } from '../../../common/orders/openOrder';
import { getGlobal } from '../../../common/session/sessionValues';
import { orderDetails } from '../../record/orderDetails';

/**
 * Opens the current order or, without one, the list. From the screen of an invoice that is a step back, or else the back
 * key would lead to that screen again, with an empty form.
 */
export function updateOrder(): void {
  widgets.getWidget('INVOICE_PREVIEW_APP')?.hide();
  const orderNo = orderDetails.getOrderNumber() ?? getGlobal('orderNo');
  const isInvoiceOpen = workspaceMetadata.getCurrentWorkspaceId() === 'ZAV_ORDER_SUMMARY';
  if (isInvoiceOpen && stepBackTo('ORDER_SUMMARY')) return;
  if (orderNo) void openOrder(orderNo);
  else vq.launch?.({ workspaceId: 'ORDERS_WS', layoutId: 'ORDERS_SWS' });
}

Object.assign(globalThis, { updateOrder });
