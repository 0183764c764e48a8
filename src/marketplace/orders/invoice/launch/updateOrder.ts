import { vq } from '#core/root';
import { widgets } from '#workspace/widgets/widgets';
import { openOrder } from '../../../common/orders/openOrder';
import { getGlobal } from '../../../common/session/sessionValues';
import { orderDetails } from '../../record/orderDetails';

/** Opens the current order or, without one, the list. */
export function updateOrder(): void {
  widgets.getWidget('INVOICE_PREVIEW_APP')?.hide();
  const orderNo = orderDetails.getOrderNumber() ?? getGlobal('orderNo');
  if (orderNo) void openOrder(orderNo);
  else vq.launch?.({ workspaceId: 'ORDERS_WS', layoutId: 'ORDERS_SWS' });
}

Object.assign(globalThis, { updateOrder });
