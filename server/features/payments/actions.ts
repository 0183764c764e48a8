/*
 * Books due payments as paid and sends reminders about them. Both actions look the payment up with
 * duePayment, which throws unless the user has the list of due payments and the number is in it.
 * Only booking changes the shared state.
 */
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import { duePayments } from './lists';
import { type Payment, paymentsOf } from './state';

/** The buyer has complained about the goods of this payment. */
const disputed = 'P-013';

function duePayment({ NO = '' }: Fields, context: Context): Payment {
  if (!context.widgets.has(duePayments.id)) throw new RequestFault('You have no payments.');
  const payment = paymentsOf(context).due.find((one) => one.NO === NO);
  if (!payment) throw new RequestFault(`${NO} is not due.`);
  return payment;
}

const done = (message: string) => ({ ...header, STATUS: 'SUCCESS', MESSAGE: message });

/** Moves a payment to the paid ones. */
export const markAsPaid: Action = (fields, context) => {
  const payment = duePayment(fields, context);
  if (payment.NO === disputed) throw new RequestFault(`The buyer disputes ${payment.NO}.`);
  // A payment on hold is one whose menu lacks this entry. Checking it here covers requests that
  // don't come from the menu.
  if (!payment.MENUS_AVAILABLE?.MARK_AS_PAID) throw new RequestFault(`${payment.NO} is on hold.`);
  const payments = paymentsOf(context);
  // The paid copy loses its menu. A repeated request then fails in duePayment, because the payment
  // has left the due list.
  const { MENUS_AVAILABLE: _menus, ...paid } = payment;
  payments.due = payments.due.filter((one) => one !== payment);
  payments.done = [{ ...paid, STATE: 'Paid' }, ...payments.done];
  return done(`${payment.NO} is paid.`);
};

export const sendReminder: Action = (fields, context) => {
  const { NO, BUYER } = duePayment(fields, context);
  return done(`${BUYER} was reminded of ${NO}.`);
};
