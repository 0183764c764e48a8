import { isArray } from '#core/values/kinds';
import { decodeTexts } from '../../common/values/decodeTexts';
import type { Consignee, OrderRecord, Shipment } from './orderRecord';

const lists = ['order_items', 'consignees', 'shipments', 'shipment_items'] as const;

type Lists = Partial<Record<(typeof lists)[number], unknown>>;

/** The server may write null or the empty text for an empty list. All screens read that as no list. */
function dropEmptyLists(record: Lists): void {
  for (const name of lists) if (name in record && !isArray(record[name])) delete record[name];
}

const isParent = ({ parentShipmentNumber }: Shipment) => Number(parentShipmentNumber) === -1;

const isOpen = (shipment: Shipment) =>
  isParent(shipment) && shipment.wfStatus !== 'ShipmentCompleted';

function prepareConsignee(consignee: Consignee): void {
  dropEmptyLists(consignee);
  const { shipments = [] } = consignee;
  for (const shipment of shipments) {
    dropEmptyLists(shipment);
    shipment.isDispatchCompleted = isOpen(shipment) ? 1 : null;
  }
  const parent = shipments.findLast(isParent);
  if (parent) consignee.parentShipment = parent;
}

/** Tidies the record itself, where templates and requests read it, and marks the consignees' allotments. */
export function prepareOrder(order: OrderRecord): void {
  // Names and addresses are read, and the ids in controls and requests are plain text.
  decodeTexts(order);
  dropEmptyLists(order);
  order.consignees?.forEach(prepareConsignee);
}
