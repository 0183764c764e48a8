import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import { amountOf, chosenDay } from '../../orders/invoices/invoice';

/** A group of amounts. The request has one for the month's share, and one for the freight. */
interface Charge {
  value: number;
  gst: number;
  cess: number;
  total: number;
}

/** The values that the seller has typed into the form. */
export interface ServiceInvoice {
  monthId: string;
  number: string;
  /** In the form `2026-03-10`, or "" if the request has none. */
  day: string;
  billingAddress: { address: string; gstin: string };
  share: Charge;
  freight: Charge;
  otherCharges: number;
  remarks: string;
  total: number;
}

const textOf = (value: unknown) => String(value ?? '').trim();

function readAmount(value: unknown): number {
  const amount = amountOf(value);
  if (amount >= 0) return amount;
  throw new RequestFault(`"${textOf(value)}" is no amount.`);
}

const readCharge = (value: unknown): Charge => {
  const { value: net, GST, CESS, totalValue } = Object(value);
  return {
    value: readAmount(net),
    gst: readAmount(GST),
    cess: readAmount(CESS),
    total: readAmount(totalValue),
  };
};

/** The address is JSON inside the JSON of the details. */
function readAddress(text: unknown) {
  const { address, gstin } = objectInField({ billing_address: textOf(text) }, 'billing_address');
  return { address: textOf(address), gstin: textOf(gstin) };
}

export function readServiceInvoice(fields: Fields): ServiceInvoice {
  const details = objectInField(fields, 'invoiceDetails');
  return {
    monthId: textOf(details.billing_cycle_id),
    number: textOf(details.seller_invoice_number),
    day: chosenDay(textOf(details.invoice_date)),
    billingAddress: readAddress(details.billing_address),
    share: readCharge(details.pro_rata),
    freight: readCharge(details.freight),
    otherCharges: readAmount(Object(details.other_charges).value),
    remarks: textOf(details.other_charges_remarks),
    total: readAmount(details.totalAmountDue),
  };
}

const paise = (...amounts: number[]) =>
  amounts.reduce((sum, amount) => sum + Math.round(amount * 100), 0);

/** Checks that each total matches the amounts beside it, and the share matches the log. */
export function addsUp(invoice: ServiceInvoice, monthlyAmount: string): boolean {
  const { share, freight, otherCharges, total } = invoice;
  return (
    paise(share.value) === paise(Number(monthlyAmount)) &&
    paise(share.total) === paise(share.value, share.gst, share.cess, otherCharges) &&
    paise(freight.total) === paise(freight.value, freight.gst, freight.cess) &&
    paise(total) === paise(share.total, freight.total)
  );
}
