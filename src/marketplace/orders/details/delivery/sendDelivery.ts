import dayjs from 'dayjs';
import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import { showError } from '../../../common/screens/dialogBox';
import { getGlobal } from '../../../common/session/sessionValues';
import { orderDetails } from '../../record/orderDetails';
import type { OrderResult } from '../../requests/answers';
import { changeOrder } from '../../requests/requests';
import { orderRefresher } from '../refreshOrder';

interface Delivery {
  shipment_number: unknown;
  day?: Date;
  invoice_No?: string;
}

/**
 * The list of dispatches may show before the order itself, or without it. Then the earlier order is still held. A script
 * may hold an order without its shipments.
 */
function orderOf(shipmentNumber: unknown): string | null | undefined {
  const isHeld = orderDetails.isCurrent() || orderDetails.findShipment(shipmentNumber);
  return (isHeld ? orderDetails.getOrderNumber() : null) ?? getGlobal('orderNo');
}

/** Tells the server when a shipment has arrived. Resolves like `changeOrder`. */
export async function sendDelivery(delivery: Delivery): Promise<OrderResult | undefined> {
  const { day, ...shipment } = delivery;
  const orderNo = orderOf(delivery.shipment_number);
  if (!orderNo || !day) {
    showError('Something went wrong.');
    return undefined;
  }
  const fields = {
    orderNo,
    receivedDate: formatDate(new Date(), requestFormat),
    DELIVERY_DATE: dayjs(day).format(),
    ...shipment,
  };
  return changeOrder('UPDATE_INVOICE', fields, orderRefresher());
}
