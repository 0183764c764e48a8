import type { Context } from '../../core/marketplace';
import { inUserLanguage } from '../../core/startUp/texts';
import { versionOf } from '../../core/versions';
import { dispatchedPart, invoicedPart } from './invoices/booking';
import type { Order } from './records/order';
import { isDispatch } from './records/shipments';

/**
 * Returns the order as the app gets it: with the captions in the user's language, and with a version of each shipment,
 * since the seller invoices it or corrects its invoice.
 */
export function orderRecord(order: Order, context: Context): Order {
  const caption = inUserLanguage(order.stageCaption, context);
  const consignees = order.consignees.map((consignee) => ({
    ...consignee,
    shipments: consignee.shipments.map((shipment) => ({
      ...shipment,
      ...versionOf(isDispatch(shipment) ? invoicedPart(shipment) : dispatchedPart(shipment)),
    })),
  }));
  return { ...order, consignees, stageCaption: caption, statusCaption: caption };
}
