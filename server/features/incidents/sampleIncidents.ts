/*
 * Builds a fixed list of up to 40 incidents from short lists of statuses, reasons and parties,
 * without chance, so the same orders and time give the same result. `onOffers`, `onOrder` and
 * `watchListing` supply the facts, and `sampleIncidents` joins them and adds numbers and days. The
 * place in the joined list decides both, so a change of order renumbers the incidents.
 */
import { PRODUCTS, SERVICES } from '../orders/records/offers';
import type { Buyer, Order } from '../orders/records/order';
import { BUYERS, MEHTA, SELLER } from '../orders/records/parties';
import type { Incident, IncidentStatus } from './incident';

const FIRST_ID = 1001;
const DAY = 24 * 60 * 60 * 1000;

const WATCHED_SELLER = { orgId: 'ORG-2', name: 'Quick Supplies' };

const sellers = [
  { orgId: 'ORG-3', name: 'Deccan Office Mart' },
  SELLER,
  { orgId: 'ORG-4', name: 'Eastern Electricals' },
  { orgId: 'ORG-5', name: 'Lotus Enterprises' },
  WATCHED_SELLER,
];

/**
 * A status that stands here several times comes up more often: `Pending` has 4 of the 13 places.
 * `TOOK_ACTION` is left to `watchListing`.
 */
const statuses: IncidentStatus[] = [
  'Pending',
  'In-Progress',
  'Closed',
  'EscalatedToZav',
  'Pending',
  'SCNSENT',
  'Rejected',
  'Pending',
  'RESPONDED_TO_SCN',
  'In-Progress',
  'RECOMMEND_ACTION',
  'Closed',
  'Pending',
];

const offerReasons = [
  'Wrong price',
  'Wrong category',
  'False claim',
  'Wrong price',
  'Wrong picture',
  'Duplicate offer',
];
const orderReasons = ['Late delivery', 'Poor quality', 'Wrong invoice'];

/** Goes round the list, so that its items are spread over the incidents. */
const inTurn = <Item>(items: Item[], index: number) => items[index % items.length] as Item;

/**
 * The fields left out are added at the end, since the number and the day depend on the place in
 * the whole list.
 */
type Facts = Omit<Incident, 'INCIDENT_ID' | 'DCEO_ID' | 'CREATED_AT'>;

const parties = (seller: typeof SELLER, buyer: Buyer) => ({
  SELLER_ORG_ID: seller.orgId,
  SELLER_NAME: seller.name,
  BUYER_NAME: buyer.name,
  BUYER_DEPARTMENT: buyer.departmentName,
});

/**
 * The lists have different lengths, so their combinations vary. Index 7 gives the status at 7,
 * `Pending`, the reason at 7 % 6 = 1, `Wrong category`, and the seller at 7 % 5 = 2, `Eastern
 * Electricals`.
 */
const onOffers = (count: number, OFFERING_TYPE: string, offers: { title: string }[]): Facts[] =>
  Array.from({ length: count }, (_, index) => ({
    INCIDENT_FOR: 'CATALOG',
    OFFERING_TYPE,
    INCIDENT_STATUS: inTurn(statuses, index),
    REASON: inTurn(offerReasons, index),
    TITLE: `${inTurn(offerReasons, index)}: ${inTurn(offers, index).title}`,
    ORDER_NO: '',
    ...parties(inTurn(sellers, index), inTurn(BUYERS, index)),
  }));

/**
 * The index counts the chosen orders, not all orders, as `map` runs after the filter and the cut.
 */
const onOrder = (order: Order, index: number): Facts => ({
  INCIDENT_FOR: 'CONTRACT',
  OFFERING_TYPE: order.offering_type,
  INCIDENT_STATUS: inTurn(statuses, index),
  REASON: inTurn(orderReasons, index),
  TITLE: `${inTurn(orderReasons, index)}: order ${order.contract_number}`,
  ORDER_NO: order.contract_number,
  ...parties(SELLER, order.buyer),
});

const watchListing: Facts = {
  INCIDENT_FOR: 'CATALOG',
  OFFERING_TYPE: 'goods',
  INCIDENT_STATUS: 'TOOK_ACTION',
  REASON: 'False claim',
  TITLE: 'False claim: quality mark without a licence',
  ORDER_NO: '',
  ...parties(WATCHED_SELLER, MEHTA),
  ACTION_TAKEN: 'WATCHLIST',
  PERIOD: '30',
};

/**
 * One dispatched item is enough. An order without items has no deliveries.
 */
const hasDeliveries = ({ order_items }: Order) =>
  order_items.some((item) => item.dispatchedQty > 0);

/** Returns the incidents by id. One was raised each day, and the last yesterday. */
export function sampleIncidents(now: Date, orders: Order[]): Incident[] {
  // With six orders the watch listing is 1001, the goods are 1002 to 1026, the services 1027 to
  // 1034 and the orders 1035 to 1040.
  const all = [
    watchListing,
    ...onOffers(25, 'goods', Object.values(PRODUCTS)),
    ...onOffers(8, 'services', SERVICES),
    ...orders.filter(hasDeliveries).slice(0, 6).map(onOrder),
  ];
  // The first of 40 incidents is dated 40 days before `now` and the last, at index 39, one day
  // before.
  return all.map((facts, index) => ({
    INCIDENT_ID: String(FIRST_ID + index),
    ...facts,
    DCEO_ID: 'dceo1',
    CREATED_AT: new Date(now.getTime() - (all.length - index) * DAY).toISOString(),
  }));
}
