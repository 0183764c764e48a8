import { LOGGER } from '#core/log/logger';
import { isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { areAlike } from '../../common/templateHelpers/operators';
import type { Id, OrderItem, OrderRecord, Shipment } from './orderRecord';
import { markParentShipments } from './parentShipments';

declare global {
  var orderDetails: OrderDetails;
}

/**
 * The server may write these ids with character references. The screens' controls and the requests carry
 * them as plain text.
 */
function readConsigneeIds({ consignees = [] }: OrderRecord): void {
  for (const consignee of consignees) {
    if (isString(consignee.post_id)) consignee.post_id = htmlDecode(consignee.post_id);
  }
}

/**
 * Holds the order that the seller works on, and the shipment chosen last. All screens share the
 * record itself, so what one of them marks the others see.
 */
class OrderDetails {
  private record?: OrderRecord;
  private shipment: Shipment | null = null;

  assignOrderDetails(record?: OrderRecord): void {
    if (!record?.number) LOGGER.error('Order details not provided.');
    this.record = record;
    if (!record) return;
    readConsigneeIds(record);
    markParentShipments(record);
    record.orderNo = record.number;
  }

  getOrderNumber(): string | null {
    return this.record?.number ?? null;
  }

  getOrderItems(): OrderItem[] {
    return this.record?.order_items ?? [];
  }

  getOrderItem(index: number): OrderItem | null {
    return this.record?.order_items?.[index] ?? null;
  }

  getOrderItemsCount(): number {
    return this.getOrderItems().length;
  }

  /** Returns the price of the item whose id has the same value and type, or 0. */
  getUnitPrice(itemId: Id): string | number {
    return this.getOrderItems().find(({ id }) => id === itemId)?.unit_price?.value ?? 0;
  }

  /** An unknown shipment is chosen as an empty one. */
  setSelectedShippment(consigneeId: Id, shipmentNumber: Id): void {
    const consignee = this.record?.consignees?.find(({ post_id }) =>
      areAlike(post_id, consigneeId),
    );
    const { parentShipment, shipments = [] } = consignee ?? {};
    const candidates = parentShipment ? [parentShipment, ...shipments] : shipments;
    const chosen = candidates.find(({ number }) => areAlike(number, shipmentNumber)) ?? {};
    const { qev_user_id } = consignee ?? {};
    this.shipment = Object.assign(chosen, { post_id: consigneeId, qev_user_id });
  }

  getSelectedShippment(): Shipment | null {
    return this.shipment;
  }
}

export const orderDetails = new OrderDetails();

Object.assign(globalThis, { orderDetails });
