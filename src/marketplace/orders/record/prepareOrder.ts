import { isArray } from '#core/values/kinds';
import { decodeForTemplates } from '../../common/values/decodeTexts';
import type { Consignee, OrderRecord, Shipment } from './orderRecord';

const lists = ['order_items', 'consignees', 'shipments', 'shipment_items'] as const;

type Lists = Partial<Record<(typeof lists)[number], unknown>>;

/**
 * For an empty list the server may write null or an empty text. This removes the field, so that all screens find no
 * list.
 */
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

/** Changes the record itself, which templates and requests read, and marks the consignees' parent shipments. */
export function prepareOrder(order: OrderRecord): void {
  // Users read the names and addresses, and controls and requests need plain ids.
  decodeForTemplates(order);
  dropEmptyLists(order);
  order.consignees?.forEach(prepareConsignee);
}
