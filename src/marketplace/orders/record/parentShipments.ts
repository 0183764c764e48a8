import type { OrderRecord, Shipment } from './orderRecord';

const isParent = ({ parentShipmentNumber }: Shipment) => Number(parentShipmentNumber) === -1;

const isOpen = (shipment: Shipment) =>
  isParent(shipment) && shipment.wfStatus !== 'ShipmentCompleted';

/** Marks the consignees' allotments in the record itself, where templates and requests read them. */
export function markParentShipments({ consignees = [] }: OrderRecord): void {
  for (const consignee of consignees) {
    const { shipments = [] } = consignee;
    for (const shipment of shipments) shipment.isDispatchCompleted = isOpen(shipment) ? 1 : null;
    const parent = shipments.findLast(isParent);
    if (parent) consignee.parentShipment = parent;
  }
}
