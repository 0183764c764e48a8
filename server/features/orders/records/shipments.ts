import { dayIn, midnight } from '../../../core/indiaTime';
import { marks } from '../../../core/transport/marks';
import { inRupees, sum, times } from './money';
import type { Order, OrderItem, Shipment } from './order';

/** The share of an item for one consignee, and how much of it has been sent and received. */
export interface Share {
  item: OrderItem;
  quantity: number;
  dispatched: number;
  received: number;
}

/** The quantity of an item in one consignment. */
interface Load {
  item: OrderItem;
  quantity: number;
}

type OrderHead = Omit<Order, 'consignees'>;

/** The states of a consignment, in their order. */
export const STEPS = {
  sent: { wfStatus: 'ShipmentDispatched', wfStage: 'ShipmentDispatched' },
  arrived: { wfStatus: 'ShipmentDelivered', wfStage: 'ShipmentDelivered' },
  accepted: { wfStatus: 'ShipmentReceived', wfStage: 'ShipmentAccepted' },
  paid: { wfStatus: 'ShipmentCompleted', wfStage: 'ShipmentPaid' },
};
type Step = keyof typeof STEPS;

/** Returns false for the parent shipment, which is only the consignee's whole quantity. */
export const isDispatch = ({ parentShipmentNumber }: Shipment) => parentShipmentNumber !== -1;

export const dispatchesOf = ({ consignees }: Pick<Order, 'consignees'>): Shipment[] =>
  consignees.flatMap(({ shipments }) => shipments.filter(isDispatch));

/** Returns the earliest expected delivery among the shipments in one of these states. Services have none. */
export const firstDelivery = (order: Order, ...states: string[]): string | undefined =>
  (order.offering_type === 'goods' ? order.consignees : [])
    .flatMap(({ shipments }) => shipments)
    .filter(({ wfStatus }) => states.includes(wfStatus))
    .flatMap(({ shipment_items }) => shipment_items)
    .flatMap(({ expected_delivery_date }) => expected_delivery_date ?? [])
    .sort()[0];

/** Returns the midnight some days after the order was confirmed. */
export const daysAfter = (confirmedAt: string, days: number): string =>
  midnight(dayIn(new Date(Date.parse(confirmedAt) + days * 24 * 60 * 60 * 1000)));

/** Returns the parent shipment, one consignment with the received goods, and one with those that are on their way. */
export function shipmentsOf(order: OrderHead, key: string, shares: Share[]): Shipment[] {
  const received = loads(shares, (share) => share.received);
  const onTheWay = loads(shares, (share) => share.dispatched - share.received);
  const isPaid = order.wfStage === 'OrderPaid' || order.wfStage === 'OrderCompleted';
  const consignments: [Step, Load[]][] = [
    [isPaid ? 'paid' : 'accepted', received],
    [received.length > 0 ? 'arrived' : 'sent', onTheWay],
  ];
  return [
    parentShipment(order, `P${key}`, shares),
    ...consignments
      .filter(([, loads]) => loads.length > 0)
      .map(([step, loads], index) => ({
        number: `S${key}-${index + 1}`,
        parentShipmentNumber: `P${key}`,
        sellerInvoiceNo: `INV-${key}-${index + 1}`,
        zavInvoiceNo: `Z-${key}-${index + 1}`,
        ...consignment(order, step, loads),
      })),
  ];
}

const loads = (shares: Share[], quantityOf: (share: Share) => number): Load[] =>
  shares
    .map((share) => ({ item: share.item, quantity: quantityOf(share) }))
    .filter((load) => load.quantity > 0);

function parentShipment(order: OrderHead, number: string, shares: Share[]): Shipment {
  const isDispatched = shares.every((share) => share.dispatched === share.quantity);
  return {
    number,
    parentShipmentNumber: -1,
    wfStatus: isDispatched ? 'ShipmentCompleted' : 'ShipmentOpen',
    shipment_items: shares.map(({ item, quantity, dispatched }) => ({
      number,
      order_item_id: item.id,
      quantity,
      dispatchedQty: dispatched,
      expected_delivery_date: daysAfter(order.confirmed_at, 20),
      ...(order.offering_type === 'services' && {
        service_params: { usage: [{ display: 'units a month', values: [String(quantity)] }] },
        totalPrice: times(item.unit_price, quantity),
      }),
    })),
  };
}

function consignment(order: OrderHead, step: Step, loads: Load[]) {
  const isAccepted = step === 'accepted' || step === 'paid';
  const shippedAfter = isAccepted ? 4 : 8;
  const day = (days: number) => daysAfter(order.confirmed_at, shippedAfter + days);
  const total = sum(loads.map(({ item, quantity }) => times(item.unit_price, quantity)));
  return {
    ...STEPS[step],
    invoiceDate: day(0),
    shipped_at: day(0),
    ...(step !== 'sent' && { deliveryDate: day(3) }),
    ...(isAccepted && { acceptanceDate: day(5) }),
    ...(step === 'paid' && payment(total.value, day(15))),
    ...(order.offering_type === 'goods' && {
      dispatchMode: 'Courier',
      tracking_code: `T-${order.number}`,
      tracking_url: `${marks.url}/market/TRACKING`,
    }),
    total,
    shipment_items: loads.map(({ item, quantity }) => {
      const rejectedQty = isAccepted && item.rejectedReason ? 1 : 0;
      return {
        order_item_id: item.id,
        quantity,
        dispatchedQty: quantity,
        acceptedQty: isAccepted ? quantity - rejectedQty : 0,
        rejectedQty,
        expected_delivery_date: daysAfter(order.confirmed_at, 20),
      };
    }),
  };
}

/** Returns the buyer's data about a payment. The app shows its amount as it comes. */
export const payment = (amount: string, transaction_date: string) => ({
  paymentType: 'NEFT',
  paymentDataJson: {
    transaction_number: `N${transaction_date.slice(0, 10).replaceAll('-', '')}`,
    transaction_date,
    amount_paid: inRupees(amount),
    bank_name: 'Sample Bank',
    remarks: 'Paid in full',
  },
});
