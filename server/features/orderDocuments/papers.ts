import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import type { Order } from '../orders/records/order';
import { SELLER } from '../orders/records/parties';
import { findOrderFor, ordersFor } from '../orders/state';

interface Paper {
  title: string;
  /** Returns undefined when the user has no document of this number. */
  lines(number: string, context: Context): string[] | undefined;
}

const parties = ({ contract_number, buyer }: Order) => [
  `Contract: ${contract_number}`,
  `Seller: ${SELLER.name}`,
  `Buyer: ${buyer.name}, ${buyer.departmentName}`,
];

const orderPaper = (title: string, details: (order: Order) => string[]): Paper => ({
  title,
  lines(number, context) {
    const order = findOrderFor(context, number);
    return order && [...parties(order), ...details(order)];
  },
});

const total = (order: Order) => `Order value: INR ${order.total.value}`;

function shipmentLines(number: string, context: Context): string[] | undefined {
  for (const order of ordersFor(context)) {
    for (const { shipments, shipping_address: place } of order.consignees) {
      if (shipments.some((shipment) => shipment.number === number)) {
        return [...parties(order), `Deliver to: ${place.name}, ${place.address}, ${place.city}`];
      }
    }
  }
}

function guaranteeLines(orgId: string, { user }: Context): string[] | undefined {
  const isAllowed = hasRole(user, 'admin') || detailOf(user, 'primaryOrgId') === orgId;
  return isAllowed ? ['The guarantee awaits the confirmation of the bank.'] : undefined;
}

/** Holds the kinds of documents, by the query field that asks for each. */
export const papers: Record<string, Paper> = {
  contractId: orderPaper('Contract', (order) => [
    ...order.order_items.map(({ quantity, title }) => `${quantity} x ${title}`),
    total(order),
  ]),
  contractNumber: orderPaper('Payment receipt', (order) => [
    total(order),
    order.paymentId === '-1'
      ? 'No transaction charge has been paid.'
      : `Payment ${order.paymentId}: INR ${order.paymentTransactionCharge}`,
  ]),
  contract_number: orderPaper('Performance bank guarantee', (order) => [total(order)]),
  shipmentNumber: { title: 'Shipment', lines: shipmentLines },
  sequenceNumber: { title: 'Bank guarantee request', lines: guaranteeLines },
};
