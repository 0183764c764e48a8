import type { Agenda } from './agenda';
import { taxedCharge } from './charges';
import type { Order } from './order';
import { isGuaranteed, nameOf } from './orderState';
import { done, type Outcome, refused } from './outcome';

/** Whether the guarantee covers the charge on an order. The misspelt name comes from the app. */
type Cover =
  'acceptOrderWithInEpbg' | 'epbgExausted' | 'epbgExceeded' | 'epbgPending' | 'epbgInvalid';

/** The reason why the seller may not accept the order, for each of these states. */
const LACKS: Partial<Record<Cover, string>> = {
  epbgExceeded: 'its challan must be paid first',
  epbgPending: 'the bank has still to confirm the guarantee',
  epbgInvalid: 'it needs a bank guarantee',
};

export interface LedgerEntry {
  contract_number: string;
  order_value: string;
  transaction_amount: string;
  amount_paid: string;
  payment_status: 'Paid' | 'Open';
}

export interface Challan {
  challan_number: string;
  contract_number: string;
  total_value: string;
  /** The charge on the value, with taxes. */
  amount: string;
  payment_status: 'Paid' | 'Open';
}

const entry = (order: Order, payment_status: LedgerEntry['payment_status']): LedgerEntry => ({
  contract_number: order.contract_number,
  order_value: order.total.value,
  transaction_amount: taxedCharge(order.total),
  amount_paid: payment_status === 'Paid' ? taxedCharge(order.total) : '0.00',
  payment_status,
});

const challan = (order: Order, payment_status: Challan['payment_status']): Challan => ({
  challan_number: `CH-${order.number}`,
  contract_number: order.contract_number,
  total_value: order.total.value,
  amount: taxedCharge(order.total),
  payment_status,
});

/** The seller's bank guarantee for the charges on orders, which are settled later by challans. */
export class ChargeGuarantee {
  /** The orders whose charges are covered by the guarantee. */
  readonly ledger: LedgerEntry[];
  readonly challans: Challan[];
  readonly #agenda: Agenda;
  readonly #covers = new Map<string, Cover>();

  /** Among the orders that wait for a guarantee, the first has exceeded it, and the second has none. */
  constructor(orders: Order[], agenda: Agenda) {
    this.#agenda = agenda;
    const settled = orders.filter(({ wfStage }) => wfStage === 'OrderPaid').slice(0, 3);
    const [exceeded, uncovered] = orders.filter(isGuaranteed);
    this.ledger = settled.map((order) => entry(order, 'Paid'));
    this.challans = settled.slice(0, 1).map((order) => challan(order, 'Paid'));
    if (exceeded) {
      this.challans.push(challan(exceeded, 'Open'));
      this.#covers.set(exceeded.number, 'epbgExceeded');
    }
    if (uncovered) this.#covers.set(uncovered.number, 'epbgInvalid');
  }

  coverOf({ number }: Order): Cover {
    this.#agenda.catchUp();
    return this.#covers.get(number) ?? 'acceptOrderWithInEpbg';
  }

  /** Returns why the order cannot be accepted under the guarantee, or undefined. */
  lackOf(order: Order): string | undefined {
    return isGuaranteed(order) ? LACKS[this.coverOf(order)] : undefined;
  }

  request(order: Order): Outcome {
    const name = nameOf(order);
    if (!isGuaranteed(order)) return refused(`${name} waits for no guarantee.`);
    const cover = this.coverOf(order);
    if (cover === 'epbgPending') return refused(`A guarantee for ${name} is requested already.`);
    if (cover !== 'epbgInvalid') return refused(`${name} needs no further guarantee.`);
    this.#covers.set(order.number, 'epbgPending');
    this.#agenda.plan(() => this.#covers.set(order.number, 'acceptOrderWithInEpbg'));
    return done('The guarantee is requested. In the sample the bank confirms it in 15 seconds.');
  }

  /** Adds the charge on an accepted order to the guarantee, unless a challan has settled it before. */
  charge(order: Order): void {
    const isSettled = this.challans.some((one) => one.contract_number === order.contract_number);
    this.ledger.push(entry(order, isSettled ? 'Paid' : 'Open'));
  }

  /** Settles the order's open challan. Returns false when there is none. */
  payChallan({ number, contract_number }: Order): boolean {
    const open = this.challans.find(
      (one) => one.contract_number === contract_number && one.payment_status === 'Open',
    );
    if (!open) return false;
    open.payment_status = 'Paid';
    this.#covers.set(number, 'epbgExausted');
    return true;
  }
}
