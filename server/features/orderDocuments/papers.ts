/*
 * Turns a document number into the lines of text that are printed in a PDF. Each paper looks up
 * its own record for the current user and returns undefined if there is none, which the route
 * answers with status 404. The route takes the first key of papers that has a value in the query,
 * so the order of the keys decides if several are given. The keys contractId, contractNumber and
 * contract_number stand for three different papers.
 */
import { displayTime, midnight } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import { inRupees } from '../orders/records/money';
import type { Order } from '../orders/records/order';
import { isBeingPaid } from '../orders/records/orderState';
import { SELLER } from '../orders/records/parties';
import { findOrderFor, findShipmentFor } from '../orders/state';
import { diariesOf, sidesOf } from '../services/state';

/**
 * A paper does its own check of access in lines. The title is printed before the number, as in
 * "Contract CN-2026-0001".
 */
interface Paper {
  title: string;
  /** Returns undefined if the user has no document with this number. */
  lines(number: string, context: Context): string[] | undefined;
}

const parties = ({ contract_number, buyer }: Order) => [
  `Contract: ${contract_number}`,
  `Seller: ${SELLER.name}`,
  `Buyer: ${buyer.name}, ${buyer.departmentName}`,
];

/**
 * Builds a paper about a whole order: the parties come first, then the details of its kind.
 */
const orderPaper = (title: string, details: (order: Order) => string[]): Paper => ({
  title,
  // The lookup depends on the user, so an order that isn't found for this user gives undefined,
  // and details never runs without an order.
  lines(number, context) {
    const order = findOrderFor(context, number);
    return order && [...parties(order), ...details(order)];
  },
});

const total = (order: Order) => `Order value: ${inRupees(order.total.value)}`;

/**
 * Keeps the first ten characters of the displayed time, which are its date.
 */
const dayText = (time: string) => displayTime(new Date(time)).slice(0, 10);

/**
 * Describes one shipment with its order's parties, the address and the items. The invoice and the
 * acceptance add a line each once the shipment has them.
 */
function shipmentLines(number: string, context: Context): string[] | undefined {
  const found = findShipmentFor(context, number);
  if (!found) return undefined;
  const { order, consignee, shipment } = found;
  const { name, address, city } = consignee.shipping_address;
  const lines = [...parties(order), `Deliver to: ${name}, ${address}, ${city}`];
  for (const { quantity, order_item_id } of shipment.shipment_items) {
    // A shipment's item holds only a quantity and the id of the order's item, so the title has to
    // come from the order.
    const item = order.order_items.find(({ id }) => id === order_item_id);
    lines.push(`${quantity} x ${item?.title}`);
  }
  const { sellerInvoiceNo, total, acceptanceDate } = shipment;
  // The total decides whether there is an invoice line, as in "Invoice INV-7: INR 402.00".
  if (total) lines.push(`Invoice ${sellerInvoiceNo}: ${inRupees(total.value)}`);
  if (acceptanceDate) lines.push(`Accepted by the consignee on ${dayText(acceptanceDate)}`);
  return lines;
}

/**
 * The number is an organisation's id here, such as ORG-1, and no record is looked up: it is
 * compared with the user's own organisation, and an admin passes with any number.
 */
function guaranteeLines(orgId: string, { user }: Context): string[] | undefined {
  const isAllowed = hasRole(user, 'admin') || detailOf(user, 'primaryOrgId') === orgId;
  return isAllowed ? ['The guarantee awaits the confirmation of the bank.'] : undefined;
}

/** Only the seller and the consignee of a service get its invoices. */
function serviceInvoiceLines(monthId: string, context: Context): string[] | undefined {
  const found = diariesOf(context).findMonth(monthId);
  const invoice = found?.month.invoice;
  // An unknown month, a month without an invoice and a user on neither side of the service all end
  // in the same undefined.
  if (!invoice || sidesOf(found.diary, context).length === 0) return undefined;
  const { order, item, consignee } = found.diary.service;
  return [
    `Invoice ${invoice.number}: ${inRupees(invoice.total)}`,
    ...parties(order),
    `${item.title} for ${consignee.shipping_address.name}`,
    `From ${dayText(midnight(found.month.start))} to ${dayText(midnight(found.month.end))}`,
  ];
}

/** The kinds of documents, by the query field that requests them. */
export const papers: Record<string, Paper> = {
  contractId: orderPaper('Contract', (order) => [
    ...order.order_items.map(({ quantity, title }) => `${quantity} x ${title}`),
    total(order),
  ]),
  contractNumber: orderPaper('Payment receipt', (order) => [
    total(order),
    order.paymentId === '-1' || isBeingPaid(order)
      ? 'No transaction charge has been paid.'
      : `Payment ${order.paymentId}: ${inRupees(order.paymentTransactionCharge)}`,
  ]),
  contract_number: orderPaper('Performance bank guarantee', (order) => [total(order)]),
  shipmentNumber: { title: 'Shipment', lines: shipmentLines },
  billing_cycle_id: { title: 'Service invoice of billing cycle', lines: serviceInvoiceLines },
  sequenceNumber: { title: 'Bank guarantee request', lines: guaranteeLines },
};
