import { Dice } from '../../../core/dice';
import { dayIn } from '../../../core/indiaTime';
import { addDays, addMonths } from './days';
import { fixedOrders } from './fixedOrders';
import { contractNumber, type Line, makeOrder } from './makeOrder';
import { PRODUCTS, SERVICES } from './offers';
import type { Order } from './order';
import { BUYERS, PLACES } from './parties';
import { MARKS, OFFERINGS, type Offering, PLAN } from './plan';
import { startServices } from './serviceStart';
import type { Status } from './stages';

/** An order of the plan: the nth generated one with its state and offering. */
interface Slot {
  status: Status;
  offering: Offering;
  nth: number;
}

const NUMBER_OF_ORDERS = 60;

/** The number of days between an order's confirmation and the start of its services. */
const DAYS_TO_START = 3;

/** Returns all orders by number. They are the same for the same seed and time. */
export function sampleOrders(now: Date, seed: number): Order[] {
  const dice = new Dice(seed);
  const fixed = fixedOrders(now);
  const taken = fixed.map((order) => order.contract_number);
  const free = Array.from({ length: NUMBER_OF_ORDERS }, (_, index) => index + 1).filter(
    (position) => !taken.includes(contractNumber(position)),
  );
  const positions = dice.some(free, free.length);
  const generated = openSlots(fixed).map((slot, index) =>
    generate(slot, positions[index] as number, now, dice),
  );
  // Each order has its own copy of the data, so a change affects no other order or server.
  return [...fixed, ...generated]
    .sort((one, other) => Number(one.number) - Number(other.number))
    .map((order) => structuredClone(order));
}

const openSlots = (fixed: Order[]): Slot[] =>
  (Object.keys(PLAN) as Status[]).flatMap((status) =>
    OFFERINGS.flatMap((offering) => {
      const taken = fixed.filter(
        (order) => order.wfStatus === status && order.offering_type === offering,
      ).length;
      const length = PLAN[status][offering] - taken;
      return Array.from({ length }, (_, nth) => ({ status, offering, nth }));
    }),
  );

function generate(slot: Slot, position: number, now: Date, dice: Dice): Order {
  const { status, offering, nth } = slot;
  const { hours } = PLAN[status];
  const [from, to] = hours[nth % hours.length] as (typeof hours)[number];
  const mark = MARKS[offering][status]?.[nth];
  const confirmedAt = new Date(now.getTime() - dice.whole(from * 60, to * 60) * 60 * 1000);
  const order = makeOrder({
    position,
    status,
    offering,
    type: mark?.tender_details || nth % 3 === 1 ? 'Bid' : 'Direct',
    confirmedAt: isLongRunning(slot) ? longAgo(now) : confirmedAt,
    buyer: dice.one(BUYERS),
    lines: linesFor(slot, dice),
    places: dice.some(PLACES, dice.whole(1, 3)),
  });
  if (offering === 'services') startServices(order, serviceStart(order, nth));
  return { ...order, ...mark };
}

/** One accepted service started long ago, and has logs and an invoice. */
const isLongRunning = ({ status, offering, nth }: Slot) =>
  offering === 'services' && status === 'SellerAccepted' && nth === 3;

/** A service that was confirmed at this time started at least two months ago. */
function longAgo(now: Date): Date {
  const firstDay = addMonths(`${dayIn(now).slice(0, 7)}-01`, -2);
  return new Date(`${addDays(firstDay, -DAYS_TO_START)}T11:00:00+05:30`);
}

/** Returns "" if the seller still has to set the date, which is so for every second accepted order. */
function serviceStart(order: Order, nth: number): string {
  const hasDispatches = order.order_items.some((item) => item.dispatchedQty > 0);
  const isSet = hasDispatches || (order.wfStage === 'OrderAccepted' && nth % 2 === 1);
  return isSet ? addDays(order.confirmed_at.slice(0, 10), DAYS_TO_START) : '';
}

function linesFor(slot: Slot, dice: Dice): Line[] {
  const offers =
    slot.offering === 'goods'
      ? dice.some(Object.values(PRODUCTS), dice.whole(1, 3))
      : dice.some(SERVICES, dice.whole(1, 2));
  return offers.map((offer) => {
    const quantity = dice.whole(3, 12);
    return { offer, quantity, ...progress(slot, quantity, dice) };
  });
}

/** Returns how much has been sent and received. In one order of each offering, a piece was refused. */
function progress({ status, nth }: Slot, quantity: number, dice: Dice): Partial<Line> {
  if (status === 'PaymentCompleted' || status === 'OrderCompleted') {
    return { dispatched: quantity, received: quantity };
  }
  if (status !== 'PartlyDispatched') return {};
  const dispatched = dice.whole(1, quantity - 1);
  return nth === 0
    ? { dispatched, received: dispatched, rejectedReason: 'Not as ordered' }
    : { dispatched, received: dice.whole(0, dispatched) };
}
