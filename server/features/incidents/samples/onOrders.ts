/*
 * Turns orders into the facts of sample incidents between the first seller and its buyers, and one
 * more about a bid. `onOrder` gives what both directions share, and `bySeller` and `byItsBuyer`
 * add the maker, the accused and a status that suits the accused. `onOrders` needs at least one
 * order of the first buyer with a dispatch, because it goes round that list.
 */
import type { Order } from '../../orders/records/order';
import { MEHTA, SELLER } from '../../orders/records/parties';
import { dispatchesOf } from '../../orders/records/shipments';
import { categoryOf } from '../records/catalogue';
import { byAdministrator, byBuyer, byFirstBuyer, byFirstSeller } from '../records/makers';
import { REASONS } from '../records/reasons';
import { against, allStatuses, inTurn, type SampleFacts, statusAgainst } from './people';

/** The only sanction against a buyer is the watch list. */
const statusesAgainstBuyers = allStatuses.filter((status) => status !== 'TOOK_ACTION');

function onOrder(order: Order, accused: 'BUYER' | 'SELLER', index: number): SampleFacts {
  // The reasons depend on the accused, and text and severity come from the same entry.
  const { text, severity } = inTurn(REASONS[accused], index);
  const category = categoryOf(order);
  return {
    OFFERING_TYPE: order.offering_type,
    ORDER_NO: order.contract_number,
    SHIPMENT_NO: dispatchesOf(order)[0]?.number ?? '-1',
    REASON: text,
    ADMIN_SEVERITY: severity,
    TITLE: `${text}: order ${order.contract_number}`,
    INCIDENT_DESC: `${text}. Please see to it this week.`,
    PRODUCT_CATEGORY_ID: category.category_id,
    PRODUCT_CATEGORY_NAME: category.name,
    BUYER_NAME: order.buyer.name,
    BUYER_DEPARTMENT: order.buyer.departmentName,
  };
}

const bySeller = (order: Order, index: number): SampleFacts => ({
  ...onOrder(order, 'BUYER', index),
  ...byFirstSeller,
  RAISED_AGAINST_ROLE: 'BUYER',
  INCIDENT_STATUS: inTurn(statusesAgainstBuyers, index),
});

/**
 * Names are compared here, so the buyer in the order need not be the same object as `MEHTA`. The
 * status comes from the list without sanctions, as the accused is `SELLER`.
 */
const byItsBuyer = (order: Order, index: number): SampleFacts => ({
  ...onOrder(order, 'SELLER', index),
  ...(order.buyer.name === MEHTA.name ? byFirstBuyer : byBuyer(order.buyer.name)),
  ...against(SELLER),
  INCIDENT_STATUS: statusAgainst(SELLER, index),
});

/** Returns incidents in which the first seller and its buyers accuse one another in turn. */
export function onOrders(orders: Order[]): SampleFacts[] {
  const delivered = orders.filter((order) => dispatchesOf(order).length > 0);
  const ofFirstBuyer = delivered.filter(({ buyer }) => buyer.name === MEHTA.name);
  const others = delivered.filter(({ buyer }) => buyer.name !== MEHTA.name);
  // Repeats the first buyer's orders until there are twelve: with five orders, index 5 is the
  // first order again.
  const own = Array.from({ length: 12 }, (_, index) => inTurn(ofFirstBuyer, index));
  // Each order gives two incidents with the same index, so there are at most 21 × 2 = 42. The
  // index runs on into the other buyers: the first of them has 12, which gives `RECOMMEND_ACTION`
  // (12 % 8 = 4) against the buyer and `Pending` (12 % 6 = 0) against the seller.
  return [...own, ...others.slice(0, 9)].flatMap((order, index) => [
    bySeller(order, index),
    byItsBuyer(order, index),
  ]);
}

/** An administrator has raised this on the first bid. */
export function onBid(orders: Order[]): SampleFacts[] {
  const order = orders.find(({ bid_number }) => bid_number);
  // Without a bid the result is an empty list, not an error.
  if (!order) return [];
  // The order matters: the administrator replaces the buyer as maker, and then the bid replaces
  // the order and its shipment. The seller stays the accused.
  return [
    {
      ...byItsBuyer(order, 0),
      ...byAdministrator,
      INCIDENT_FOR: 'BID',
      ORDER_NO: '',
      SHIPMENT_NO: '-1',
      BID_NO: order.bid_number,
      TITLE: `Late delivery: bid ${order.bid_number}`,
    },
  ];
}
