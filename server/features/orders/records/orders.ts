import { Deliveries } from '../invoices/deliveries';
import { Agenda } from './agenda';
import { ChargeGuarantee } from './chargeGuarantee';
import { ContractGuarantees } from './contractGuarantees';
import { paymentId } from './makeOrder';
import { rupees } from './money';
import type { Order } from './order';
import { endOfAcceptance, enter, isBeingPaid, isGuaranteed, isIn, nameOf } from './orderState';
import { done, type Outcome, refused } from './outcome';
import { sampleOrders } from './sampleOrders';

/** The sample orders, with the changes that a seller can make. */
export class Orders {
  readonly chargeGuarantee: ChargeGuarantee;
  readonly contractGuarantees: ContractGuarantees;
  readonly deliveries: Deliveries;
  readonly #now: () => Date;
  readonly #agenda: Agenda;
  readonly #orders: Order[];

  constructor({ now, seed = 1 }: { now: () => Date; seed?: number }) {
    this.#now = now;
    this.#orders = sampleOrders(now(), seed);
    this.#agenda = new Agenda(now);
    this.chargeGuarantee = new ChargeGuarantee(this.#orders, this.#agenda);
    this.contractGuarantees = new ContractGuarantees(this.#agenda);
    this.deliveries = new Deliveries(now, this.#agenda);
  }

  /**
   * In the order of the lists, with all steps of the other side that are due, and without time left for those that the
   * seller has not accepted in time. A test may change them.
   */
  get all(): Order[] {
    this.#agenda.catchUp();
    for (const order of this.#orders) {
      const isOpen = order.wfStage === 'OrderPlaced';
      if (isOpen && endOfAcceptance(order) <= this.#now()) enter(order, 'OrderExpired');
    }
    return this.#orders;
  }

  find(contractOrNumber: string): Order | undefined {
    return this.all.find(
      (order) => order.contract_number === contractOrNumber || order.number === contractOrNumber,
    );
  }

  /** Applies a change to the order, or returns that there is no such order. */
  change<Result extends object>(
    orderNo: string,
    apply: (order: Order) => Result,
  ): Result | Outcome {
    const order = this.find(orderNo);
    return order ? apply(order) : refused(`There is no order "${orderNo}".`);
  }

  /** Returns why the order cannot be accepted now, or undefined. */
  refusalToAccept(order: Order): string | undefined {
    const isOpen = isIn(order, 'WaitingForSellerConfirmation') || isGuaranteed(order);
    const reason = isOpen ? this.chargeGuarantee.lackOf(order) : order.stageCaption;
    return reason && `${nameOf(order)} cannot be accepted: ${reason}.`;
  }

  accept(orderNo: string): Outcome {
    return this.change(orderNo, (order) => {
      const refusal = this.refusalToAccept(order);
      if (refusal) return refused(refusal);
      if (isGuaranteed(order)) this.chargeGuarantee.charge(order);
      enter(order, 'SellerAccepted');
      for (const item of order.order_items) item.acceptedQty = item.quantity;
      return done(`${nameOf(order)} accepted.`);
    });
  }

  decline(orderNo: string, reason: string): Outcome {
    return this.change(orderNo, (order) => {
      if (order.wfStage !== 'OrderPlaced' || isIn(order, 'OrderExpired')) {
        return refused(`${nameOf(order)} cannot be declined: ${order.stageCaption}.`);
      }
      if (order.order_type !== 'Direct') {
        return refused(`${nameOf(order)} cannot be declined: it follows from a bid.`);
      }
      enter(order, 'OrderRejected');
      for (const item of order.order_items) item.rejectedReason = reason;
      return done(`${nameOf(order)} declined.`);
    });
  }

  /** Returns why there is no cancellation to answer, or undefined. */
  refusalToCancel(order: Order): string | undefined {
    const isAsked = order.cancellation_requested === 'Y';
    return isAsked ? undefined : `${nameOf(order)} has no open request to cancel.`;
  }

  /** Records the seller's "Y" or "N" for the buyer who wants to cancel. */
  answerCancellation(orderNo: string, response: string): Outcome {
    return this.change(orderNo, (order) => {
      const refusal = this.refusalToCancel(order);
      if (refusal) return refused(refusal);
      if (response !== 'Y' && response !== 'N') {
        return refused(`The answer must be Y or N, not "${response}".`);
      }
      order.cancellation_requested = 'N';
      order.cancellation_reason = '';
      if (response === 'N') return done(`${nameOf(order)} continues.`);
      enter(order, 'OrderCancelled');
      return done(`${nameOf(order)} cancelled.`);
    });
  }

  /** Books a payment of the payment page. It is for the open challan, if there is one. */
  pay(contractNumber: string, amount: string): Outcome {
    return this.change(contractNumber, (order) => {
      if (!/^\d+(\.\d\d?)?$/.test(amount)) return refused(`"${amount}" is no amount.`);
      const isExpired = isIn(order, 'OrderExpired');
      if (!isExpired && this.chargeGuarantee.payChallan(order)) {
        return done(`Challan of ${nameOf(order)} paid.`);
      }
      if (!isIn(order, 'WaitingForSellerPayment')) {
        return refused(`${nameOf(order)} waits for no payment: ${order.stageCaption}.`);
      }
      enter(order, 'WaitingForSellerConfirmation');
      order.paymentId = paymentId(order.contract_number);
      order.paymentTransactionCharge = rupees(Number(amount)).value;
      return done(`${nameOf(order)} paid.`);
    });
  }

  /** Cancels a payment that the bank has not confirmed yet, so that the seller can pay again. */
  cancelPayment(contractNumber: string): Outcome {
    return this.change(contractNumber, (order) => {
      if (!isBeingPaid(order)) {
        return refused(`${nameOf(order)} has no payment under way: ${order.stageCaption}.`);
      }
      enter(order, 'WaitingForSellerPayment');
      order.paymentId = '-1';
      return done(`The payment of ${nameOf(order)} is cancelled.`);
    });
  }
}
