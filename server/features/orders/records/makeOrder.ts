/*
 * Turns a few facts into a whole order, so that its figures agree with each other. The lines
 * become items, the items give the total, and the total gives the charge. The finished items are
 * then divided among the places as shipments.
 */
import { isoTime } from '../../../core/indiaTime';
import { marks } from '../../../core/transport/marks';
import { taxedCharge } from './charges';
import { consigneesOf } from './consignees';
import { rupees, sum, times } from './money';
import type { Offer } from './offers';
import type { Buyer, Order, OrderItem, Place } from './order';
import { SELLER } from './parties';
import type { Offering } from './plan';
import { daysAfter } from './shipments';
import { STATES, type Status, stateFields } from './stages';

/** One offer in an order: the quantity ordered, and how much of it has been sent and received. */
export interface Line {
  offer: Offer;
  quantity: number;
  /**
   * When left out, this and the received quantity count as 0. Both are totals for all places.
   */
  dispatched?: number;
  received?: number;
  rejectedReason?: string;
}

/** The fields that distinguish an order. All its other fields follow from them. */
export interface OrderFacts {
  /**
   * Must differ between orders, since their numbers come from it: position 3 gives "1003",
   * "CN-2026-0003", "PAY-3" and the item ids "31", "32" and so on. Keep it below 10000, as
   * paymentId reads just the last four digits.
   */
  position: number;
  status: Status;
  offering: Offering;
  type?: 'Direct' | 'Bid';
  confirmedAt: Date;
  buyer: Buyer;
  lines: Line[];
  places: Place[];
}

export const contractNumber = (position: number) => `CN-2026-${String(position).padStart(4, '0')}`;

/** Each order is paid once, so the payment has the order's number. */
export const paymentId = (contractNumber: string) => `PAY-${Number(contractNumber.slice(-4))}`;

/** In these states nothing is paid yet. Later a guarantee may replace the payment. */
const UNPAID = ['WaitingForSellerPayment', 'WaitingForEpbgConfirmation'];
/**
 * These are stages, to be compared with wfStage, while UNPAID holds statuses.
 */
const UNACCEPTED = ['OrderPlaced', 'OrderCancelled', 'OrderRejected'];

export function makeOrder(facts: OrderFacts): Order {
  const { position, status, type = 'Direct' } = facts;
  const number = String(1000 + position);
  const contract_number = contractNumber(position);
  const confirmed_at = isoTime(facts.confirmedAt);
  // The stage is looked up from the status. It decides whether the items count as accepted in full
  // or not at all.
  const isAccepted = !UNACCEPTED.includes(STATES[status].wfStage);
  const order_items = facts.lines.map((line, index) => ({
    ...orderItem(line, `${position}${index + 1}`, isAccepted),
    max_delivery_date: daysAfter(confirmed_at, 30),
  }));
  // Adds the items' rounded totals. Five chairs at 2500 make 12500.00, on which the charge is
  // 62.50 and its tax 11.25, so paymentTransactionCharge becomes "73.75".
  const total = sum(order_items.map((item) => item.total));
  const order = {
    contract_number,
    number,
    contract: { number: contract_number },
    ...stateFields(status),
    order_type: type,
    offering_type: facts.offering,
    bid_number: type === 'Bid' ? `BID-${number}` : '',
    created_at: daysAfter(confirmed_at, -1),
    confirmed_at,
    paymentId: UNPAID.includes(status) ? '-1' : paymentId(contract_number),
    paymentTransactionCharge: taxedCharge(total),
    isBidEpbgEnable: 'No',
    is_bidEpbg_issuer_Detail_filled: 'No',
    tender_details: {},
    amended: 'N',
    cancellation_requested: 'N',
    cancellation_reason: '',
    seller: { qev_seller_id: 'S-9', ...(facts.offering === 'services' && { name: SELLER.name }) },
    buyer: facts.buyer,
    total,
    totalQuantity: order_items.reduce((all, item) => all + item.quantity, 0),
    order_items,
  };
  // The consignees come last because their shipments are worked out from the order's number and
  // its items' quantities.
  return { ...order, consignees: consigneesOf(order, facts.places) };
}

function orderItem(line: Line, id: string, isAccepted: boolean): OrderItem {
  // The price is taken out because an item holds it as unit_price, an Amount. All other fields of
  // the offer are copied, including those that only services have.
  const { price, ...described } = line.offer;
  const { quantity, rejectedReason } = line;
  const unit_price = rupees(price);
  // The picture's name follows from the title: "LED lamp" gives "led-lamp.svg". A reason for
  // rejection is added only if there is one, so other items lack the field.
  return {
    id,
    ...described,
    image_url: `${marks.url}/market/pictures/${described.title.toLowerCase().replaceAll(' ', '-')}.svg`,
    unit_price,
    quantity,
    total: times(unit_price, quantity),
    acceptedQty: isAccepted ? quantity : 0,
    dispatchedQty: line.dispatched ?? 0,
    receivedQty: line.received ?? 0,
    ...(rejectedReason && { rejectedReason }),
  };
}
