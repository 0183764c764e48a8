/*
 * Takes a dispatch from sent through arrived and accepted to paid. The seller's request triggers
 * only the first move, in record; #accept and #pay are callbacks that the agenda runs later, each
 * planned by the step before it. All of them change the order's own objects in place, and both
 * callbacks check first that the order is still being fulfilled.
 */
import { dayIn, midnight } from '../../../core/indiaTime';
import type { Agenda } from '../records/agenda';
import type { Order, Shipment } from '../records/order';
import { enter, isBeingFulfilled, nameOf } from '../records/orderState';
import { done, type Outcome, refused } from '../records/outcome';
import { dispatchesOf, payment, STEPS } from '../records/shipments';
import { chosenDay } from './invoice';

/** Returns true if the consignees have received everything, and it is paid. */
const isPaid = (order: Order): boolean =>
  order.order_items.every(({ quantity, dispatchedQty }) => quantity === dispatchedQty) &&
  dispatchesOf(order).every(({ wfStage }) => wfStage === STEPS.paid.wfStage);

/** Moves dispatches on from their delivery to the payment. */
export class Deliveries {
  readonly #now: () => Date;
  readonly #agenda: Agenda;

  constructor(now: () => Date, agenda: Agenda) {
    this.#now = now;
    this.#agenda = agenda;
  }

  /**
   * Records the day on which a dispatch has arrived. The next steps of the consignee and the buyer follow by
   * themselves.
   */
  record(order: Order, shipmentNumber: string, time: string): Outcome {
    const dispatch = dispatchesOf(order).find(({ number }) => number === shipmentNumber);
    if (!dispatch) return refused(`${nameOf(order)} has no dispatch "${shipmentNumber}".`);
    const day = chosenDay(time);
    // Every check comes before the first change, so a refused delivery leaves the dispatch
    // untouched and plans nothing.
    const refusal = this.#refusalFor(order, dispatch, day);
    if (refusal) return refused(refusal);
    Object.assign(dispatch, STEPS.arrived, { deliveryDate: midnight(day) });
    this.#agenda.plan((date) => this.#accept(order, dispatch, date));
    return done(
      'Delivery recorded. In the sample the consignee accepts in 15 seconds, and the buyer pays 15 seconds later.',
    );
  }

  #refusalFor(order: Order, dispatch: Shipment, day: string): string | undefined {
    const name = `Invoice ${dispatch.sellerInvoiceNo}`;
    if (!isBeingFulfilled(order))
      return `${nameOf(order)} is not under way: ${order.stageCaption}.`;
    // Also keeps a second request from planning another acceptance, which would add the quantities
    // to receivedQty twice.
    if (dispatch.wfStatus !== STEPS.sent.wfStatus) return `${name} is delivered already.`;
    // Has to come before the comparisons: "" sorts before any day, so the seller would otherwise
    // read that the invoice was dispatched later.
    if (!day) return 'Please choose the day of the delivery.';
    if (day > dayIn(this.#now())) return 'The day of the delivery is still to come.';
    // Arrival on the day of dispatch is allowed; only an earlier day is refused.
    const isTooEarly = day < chosenDay(dispatch.shipped_at);
    return isTooEarly ? `${name} was dispatched after this day.` : undefined;
  }

  #accept(order: Order, dispatch: Shipment, date: Date): void {
    // The buyer may have cancelled the order meanwhile.
    if (!isBeingFulfilled(order)) return;
    Object.assign(dispatch, STEPS.accepted, { acceptanceDate: midnight(dayIn(date)) });
    // The items are read now, not when the delivery was recorded. An invoice replaced in between
    // keeps its dispatch object, so the new quantities are the ones accepted.
    for (const item of dispatch.shipment_items) {
      item.acceptedQty = item.quantity;
      const ordered = order.order_items.find(({ id }) => id === item.order_item_id);
      // Adds up over the dispatches of an order: after 6 and then 4 pieces, receivedQty is 10.
      if (ordered) ordered.receivedQty += item.quantity;
    }
    this.#agenda.plan((payday) => this.#pay(order, dispatch, payday), date);
  }

  #pay(order: Order, dispatch: Shipment, date: Date): void {
    if (!isBeingFulfilled(order)) return;
    const paid = payment(dispatch.total?.value ?? '', midnight(dayIn(date)));
    Object.assign(dispatch, STEPS.paid, paid);
    // Must follow the assignment above, because isPaid reads the stage of this dispatch too. With
    // 10 pieces ordered and 6 dispatched and paid, the order stays open until the other 4 are paid
    // as well.
    if (isPaid(order)) enter(order, 'PaymentCompleted');
  }
}
