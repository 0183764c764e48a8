/*
 * Prepares the dispatches of an order as rows of text for the delivery screens, numbered from 1.
 * Missing invoice numbers and dispatch times become empty strings.
 */
import { displayTime } from '../../core/indiaTime';
import type { Order, Shipment } from '../orders/records/order';
import { dispatchesOf } from '../orders/records/shipments';

const STATES: Record<string, string> = {
  ShipmentDispatched: 'On its way',
  ShipmentDelivered: 'Delivered',
  ShipmentReceived: 'Accepted',
  ShipmentCompleted: 'Paid',
};

/**
 * A status without a caption is shown as it is, so a new one appears under its technical name
 * until it is added to STATES.
 */
export const stateOf = ({ wfStatus }: Shipment) => STATES[wfStatus] ?? wfStatus;

/** Lists the dispatches of an order, in the form that the proofs of delivery need. */
export const dispatchRows = (order: Order) =>
  dispatchesOf(order).map((shipment, index) => ({
    SERIAL_NO: String(index + 1),
    INVOICE_NO: shipment.sellerInvoiceNo ?? '',
    shipment_number: shipment.number,
    DISPATCHED_ON: shipment.shipped_at
      ? displayTime(new Date(shipment.shipped_at)).slice(0, 10)
      : '',
    STATE: stateOf(shipment),
  }));
