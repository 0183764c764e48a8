import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { taxedCharge } from '../orders/records/charges';
import type { Order } from '../orders/records/order';
import { STAGE_NAMES } from '../orders/records/stages';
import { ordersFor } from '../orders/state';
import { momentOf } from '../views/values';

interface Row {
  name: string;
  value?: string;
  /** Shown as an amount in rupees, in the user's format. */
  amount?: number;
  /** The date by which the user can sort. */
  date?: number;
}

const worthOf = (orders: Order[]): number =>
  orders.reduce((sum, order) => sum + Number(order.total.value), 0);

const withStatus = (orders: Order[], ...statuses: string[]) =>
  orders.filter(({ wfStatus }) => statuses.includes(wfStatus));

/** The seller's next task for each status of an order. */
const tasks = new Map([
  ['WaitingForSellerConfirmation', 'Accept or decline'],
  ['WaitingForSellerPayment', 'Pay the charge of'],
  ['SellerAccepted', 'Dispatch'],
  ['PartlyDispatched', 'Deliver the rest of'],
]);

/** Returns what the seller has to pay, or else the worth of the order. */
const amountOf = (order: Order): number =>
  order.wfStatus === 'WaitingForSellerPayment'
    ? Number(taxedCharge(order.total))
    : worthOf([order]);

const newestFirst = (one: Order, other: Order) =>
  momentOf(other.confirmed_at) - momentOf(one.confirmed_at);

const openStages = ['OrderPlaced', 'OrderAccepted', 'FullfillmentInProgress'];

/** An order that has expired keeps its stage. */
const isOpen = ({ wfStage, wfStatus }: Order) =>
  openStages.includes(wfStage) && wfStatus !== 'OrderExpired';

/** Returns the rows that the screen shows for some orders, the newest first. */
const latest = (orders: Order[], describe: (order: Order) => Omit<Row, 'name'>): Row[] =>
  orders.slice(0, 5).map((order) => ({ name: order.contract_number, ...describe(order) }));

/** The rows of each widget on the desktop, from the user's orders. */
const figures: Record<string, (orders: Order[]) => Row[]> = {
  DESK_TODO_APP: (orders) =>
    withStatus(orders, ...tasks.keys())
      .sort(newestFirst)
      .slice(0, 6)
      .map((order) => ({
        name: `${tasks.get(order.wfStatus)} ${order.contract_number}`,
        amount: amountOf(order),
        date: momentOf(order.confirmed_at),
      })),
  DESK_FIGURES_APP(orders) {
    const open = orders.filter(isOpen);
    return [
      { name: 'Orders', value: String(open.length) },
      { name: 'Worth', amount: worthOf(open) },
    ];
  },
  DESK_DELIVERIES_APP: (orders) =>
    latest(withStatus(orders, 'SellerAccepted', 'PartlyDispatched'), (order) => ({
      value: order.stageCaption,
    })),
  DESK_PAYMENTS_APP: (orders) =>
    latest(withStatus(orders, 'PaymentCompleted'), (order) => ({ amount: worthOf([order]) })),
  DESK_BIDS_APP: (orders) =>
    latest(
      orders.filter(({ bid_number }) => bid_number),
      (order) => ({ value: order.bid_number }),
    ),
};

export const deskFigures: Action = ({ WIDGET_ID = '' }, context) => ({
  ROWS: Object.hasOwn(figures, WIDGET_ID) ? figures[WIDGET_ID]?.(ordersFor(context)) : [],
});

export const orderRecords = (_: object, context: Context) =>
  ordersFor(context).map((order) => ({
    ORDER_NUMBER: order.contract_number,
    ORDER_BUYER: order.buyer.name,
    ORDER_STAGE: order.stageCaption,
    ORDER_QUANTITY: order.totalQuantity,
    ORDER_TOTAL: order.total.value,
    ORDER_CURRENCY: order.total.currency,
  }));

/** Returns the orders in groups, for printing. */
export const ordersByStage: Action = (_, context) => ({
  STAGES: Object.entries(STAGE_NAMES)
    .map(([stage, name]) => ({
      name,
      orders: ordersFor(context)
        .filter(({ wfStage }) => wfStage === stage)
        .map(({ contract_number, buyer, total }) => [contract_number, buyer.name, total.value]),
    }))
    .filter(({ orders }) => orders.length > 0),
});
