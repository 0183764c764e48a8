/*
 * Changes an invoice for the ledger's two actions. Both let one function find the invoice and
 * refuse what can't be changed, then write to the found entry itself, which the lists read too.
 */
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import { type Entry, invoicesOf, todayIn } from './entries';
import { openInvoices } from './lists';

function openInvoice({ NUMBER = '' }: Fields, context: Context): Entry {
  if (!context.widgets.has(openInvoices.id)) throw new RequestFault('You have no ledger.');
  // Only the newest 300 entries are searched, so an older one such as INV-00001 counts as unknown.
  const invoice = invoicesOf(context).find((one) => one.NUMBER === NUMBER);
  if (!invoice) throw new RequestFault(`There is no invoice ${NUMBER}.`);
  if (invoice.PAID === 'Y') throw new RequestFault(`${NUMBER} is paid already.`);
  return invoice;
}

const done = (message: string) => ({ ...header, STATUS: 'SUCCESS', MESSAGE: message });

/** Books the payment of an invoice, which removes it from the open ones. */
export const payInvoice: Action = (fields, context) => {
  const invoice = openInvoice(fields, context);
  // Nothing is awaited between the check and this line, so of two payments at once the second is
  // refused.
  invoice.PAID = 'Y';
  return done(`${invoice.NUMBER} is paid.`);
};

export const remindBuyer: Action = (fields, context) => {
  const invoice = openInvoice(fields, context);
  invoice.REMINDED_DT = todayIn(context.now());
  return done(`${invoice.BUYER} was reminded of ${invoice.NUMBER}.`);
};
