import { RequestFault } from '../../../core/transport/requestFault';
import { refuseOlder, versionOf } from '../../../core/versions';
import type { Order, Shipment, ShipmentItem } from '../records/order';
import { enter, isBeingFulfilled, nameOf } from '../records/orderState';
import { dispatchesOf, isDispatch, STEPS } from '../records/shipments';
import type { Invoice } from './invoice';

/** The keys of the texts that the app shows. */
export type InvoiceRefusal =
  'ERR_DUP_INVOICE' | 'ERR_QTY_CHANGED' | 'ERR_QTY_OPEN' | 'ERR_NOT_INVOICEABLE';

/** The part of an order that an invoice is for. */
export interface InvoiceTarget {
  order: Order;
  consigneeIndex: number;
  parent: Shipment;
  /** Only set if the invoice replaces an earlier one, which already has a dispatch. */
  dispatch?: Shipment;
}

/** Finds the target by the number of a parent shipment or of one of its dispatches. */
export function findTarget(order: Order, shipmentNumber: string): InvoiceTarget {
  const isAsked = ({ number }: Shipment) => number === shipmentNumber;
  const consigneeIndex = order.consignees.findIndex(({ shipments }) => shipments.some(isAsked));
  const shipments = order.consignees[consigneeIndex]?.shipments ?? [];
  const parent = shipments.find((shipment) => !isDispatch(shipment));
  if (!parent) throw new RequestFault(`${nameOf(order)} has no shipment "${shipmentNumber}".`);
  const dispatch = shipments.filter(isDispatch).find(isAsked);
  return { order, consigneeIndex, parent, dispatch };
}

const itemOf = ({ shipment_items }: Pick<Shipment, 'shipment_items'>, itemId: string | number) =>
  shipment_items.find(({ order_item_id }) => String(order_item_id) === String(itemId));

/** Returns false if the contract needs a bank guarantee that is not verified yet. */
const hasVerifiedGuarantee = ({ isBidEpbgEnable }: Order) =>
  ['No', 'verified', 'partial_match'].includes(isBidEpbgEnable);

const isReplaceable = ({ wfStatus }: Shipment) =>
  [STEPS.sent.wfStatus, STEPS.arrived.wfStatus].includes(wfStatus);

function isInvoiceable({ order, dispatch }: InvoiceTarget): boolean {
  const isReady = isBeingFulfilled(order) && hasVerifiedGuarantee(order);
  return isReady && order.offering_type === 'goods' && (!dispatch || isReplaceable(dispatch));
}

/** Returns what has been dispatched of each item in a parent shipment, and so what is left to invoice. */
export const dispatchedPart = ({ shipment_items }: Shipment) =>
  shipment_items.map(({ dispatchedQty }) => dispatchedQty);

/**
 * Returns true if goods of the shipment were invoiced after the app got this version. They may be the same ones, even if
 * enough is left.
 */
const hasOtherInvoice = ({ parent, dispatch }: InvoiceTarget, version: unknown): boolean =>
  !dispatch && Boolean(version) && version !== versionOf(dispatchedPart(parent)).VERSION;

/**
 * Returns the first reason why the invoice cannot be raised, or undefined. One that is sent again after a lost answer is
 * refused for its number.
 */
export function refusalOf(
  target: InvoiceTarget,
  { head, items }: Invoice,
  version: unknown,
): InvoiceRefusal | undefined {
  const { order, parent, dispatch } = target;
  const isTaken = dispatchesOf(order).some(
    (other) => other !== dispatch && other.sellerInvoiceNo === head.sellerInvoiceNo,
  );
  if (isTaken) return 'ERR_DUP_INVOICE';
  if (hasOtherInvoice(target, version)) return 'ERR_QTY_CHANGED';
  const isOpen = items.every(({ itemId, quantity }) => {
    const allotted = itemOf(parent, itemId);
    const own = dispatch && itemOf(dispatch, itemId);
    const sent = (allotted?.dispatchedQty ?? 0) - (own?.quantity ?? 0);
    return quantity <= (allotted?.quantity ?? 0) - sent;
  });
  if (!isOpen) return 'ERR_QTY_OPEN';
  return isInvoiceable(target) ? undefined : 'ERR_NOT_INVOICEABLE';
}

/** Adds the quantities to those that are dispatched, or with the sign -1 subtracts them. */
function count({ order, parent }: InvoiceTarget, items: ShipmentItem[], sign: 1 | -1): void {
  for (const { order_item_id, quantity } of items) {
    const ordered = order.order_items.find(({ id }) => id === order_item_id);
    for (const counted of [ordered, itemOf(parent, order_item_id)]) {
      if (counted) counted.dispatchedQty += sign * quantity;
    }
  }
  const isComplete = parent.shipment_items.every((item) => item.dispatchedQty === item.quantity);
  parent.wfStatus = isComplete ? 'ShipmentCompleted' : 'ShipmentOpen';
}

const itemsOf = ({ parent }: InvoiceTarget, { items }: Invoice): ShipmentItem[] =>
  items.flatMap(({ itemId, quantity, amounts }) => {
    const allotted = itemOf(parent, itemId);
    if (!allotted) return [];
    const { order_item_id, expected_delivery_date } = allotted;
    const quantities = { quantity, dispatchedQty: quantity, acceptedQty: 0, rejectedQty: 0 };
    return { order_item_id, expected_delivery_date, ...quantities, ...amounts };
  });

const headFields = [
  'sellerInvoiceNo',
  'BILL_ADDR',
  'invoiceDate',
  'shipped_at',
  'dispatchMode',
  'tracking_code',
  'tracking_url',
  'total',
] as const;

/**
 * Returns what another invoice would replace, and how far the goods had come. Whoever corrects an invoice has to know that
 * they have arrived meanwhile.
 */
export const invoicedPart = (dispatch: Shipment) => ({
  step: dispatch.wfStatus,
  head: headFields.map((field) => dispatch[field]),
  items: dispatch.shipment_items.map(({ acceptedQty, rejectedQty, ...sent }) => sent),
});

/** Refuses an invoice for a dispatch whose last one was replaced after the app got this version. */
export function checkVersion(target: InvoiceTarget, invoice: Invoice, version: unknown): void {
  const { dispatch } = target;
  if (!dispatch) return;
  const next = { ...dispatch, ...invoice.head, shipment_items: itemsOf(target, invoice) };
  refuseOlder('The invoice', { version, stored: invoicedPart(dispatch), next: invoicedPart(next) });
}

/** Books an invoice that has been checked. If it replaces another one, it keeps the numbers of that. */
export function bookInvoice(target: InvoiceTarget, invoice: Invoice): Shipment {
  const { order, consigneeIndex, parent, dispatch } = target;
  const shipment_items = itemsOf(target, invoice);
  if (dispatch) {
    count(target, dispatch.shipment_items, -1);
    count(target, shipment_items, 1);
    return Object.assign(dispatch, invoice.head, { shipment_items });
  }
  const { shipments } = order.consignees[consigneeIndex] as { shipments: Shipment[] };
  const key = `${order.number}-${consigneeIndex + 1}-${shipments.length}`;
  const booked: Shipment = {
    number: `S${key}`,
    parentShipmentNumber: parent.number,
    zavInvoiceNo: `Z-${key}`,
    ...STEPS.sent,
    ...invoice.head,
    shipment_items,
  };
  shipments.push(booked);
  count(target, shipment_items, 1);
  enter(order, 'PartlyDispatched');
  return booked;
}
