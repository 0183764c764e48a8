import { LOGGER } from '#core/log/logger';
import { getGlobal } from '../../common/session/sessionValues';
import { areAlike } from '../../common/templateHelpers/operators';
import type { Id, OrderItem, OrderRecord, Shipment } from './orderRecord';
import { prepareOrder } from './prepareOrder';

declare global {
  var orderDetails: OrderDetails;
}

/**
 * The current order, and the shipment that was selected last. All screens share the record itself, so each sees the
 * changes of the others.
 */
class OrderDetails {
  private record?: OrderRecord;
  /** The order that the user had opened last when this one came. */
  private openedBefore: unknown;
  private shipment: Shipment | null = null;

  assignOrderDetails(record?: OrderRecord): void {
    if (!record?.number) LOGGER.error('Order details not provided.');
    this.record = record;
    this.openedBefore = getGlobal('orderNo');
    if (!record) return;
    prepareOrder(record);
    record.orderNo = record.number;
  }

  getOrderNumber(): string | null {
    return this.record?.number ?? null;
  }

  /** Returns false if the user has opened another order since, whose record is still on its way. */
  isCurrent(): boolean {
    return this.openedBefore === getGlobal('orderNo');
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

  findShipment(shipmentNumber: unknown): Shipment | undefined {
    return this.record?.consignees
      ?.flatMap(({ shipments = [] }) => shipments)
      .find(({ number }) => areAlike(number, shipmentNumber));
  }

  /** For an unknown shipment, an empty one is selected. */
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
