/*
 * Builds the HTML text of one tax invoice from an order, one of its consignees and the invoice's
 * items. Sums stay plain numbers until the end, so that they can be compared with zero, and become
 * text through the writers made for the user's settings. The grand total is read from the
 * invoice's head and not added up from the rows, so the two have separate sources.
 */
import type { Context } from '../../../core/marketplace';
import { detailOf } from '../../../core/sessions/roles';
import { html } from '../../../core/transport/page';
import type { ItemAmounts } from '../records/order';
import type { InvoiceTarget } from './booking';
import { amountOf, type Invoice, type InvoiceItem } from './invoice';
import { label, party, row, totalRow, writerFor } from './paper';

const taxNote = (taxes: string) => html`
<p style="margin:8px 0 0;${label}">The prices of the goods include ${taxes} of GST and cess.</p>`;

/** Returns the sum of one kind of amount for all items. */
const sumOf = (items: InvoiceItem[], ...ids: (keyof ItemAmounts)[]) =>
  items.reduce((sum, { amounts }) => ids.reduce((all, id) => all + amountOf(amounts[id]), sum), 0);

/** Draws the invoice for a phone, with the days and amounts as the seller reads them. */
export function invoicePage(
  target: InvoiceTarget,
  invoice: Invoice,
  { user, settings }: Context,
): string {
  const { money, day } = writerFor(settings);
  const { order, consigneeIndex } = target;
  const { head, items, billingAddress } = invoice;
  const { buyer } = order;
  const consignee = order.consignees[consigneeIndex]?.shipping_address;
  // Item ids in an order may be numbers or texts, so they are compared as text. An item that the
  // order lacks still gets a row, with an empty title and a price of 0. For 5 chairs at 2500, the
  // row shows 12500 and "5 × 2500", both in the user's format.
  const goods = items.map(({ itemId, quantity }) => {
    const ordered = order.order_items.find(({ id }) => String(id) === itemId);
    const price = Number(ordered?.unit_price.value ?? 0);
    return row(ordered?.title ?? '', money(price * quantity), `${quantity} × ${money(price)}`);
  });
  // Charges that come to 0 are dropped when the table is drawn, so an invoice without freight has
  // neither row.
  const charges: [string, number][] = [
    ['Freight', sumOf(items, 'FREIGHT')],
    ['GST and cess on freight', sumOf(items, 'FREIGHT_GST', 'FREIGHT_CESS')],
  ];
  // The taxes on freight are left out, as they have a row of their own above.
  const taxes = sumOf(items, 'GST', 'CESS');
  return html`
<div style="font-size:15px;line-height:1.4">
<h2 style="margin:0 0 4px;font-size:20px">Tax invoice ${head.sellerInvoiceNo ?? ''}</h2>
<p style="margin:0 0 12px;${label}">${day(head.invoiceDate)}, contract ${order.contract_number}</p>
${party(
  'Seller',
  detailOf(user, 'primaryOrgName'),
  billingAddress.address,
  billingAddress.gstin && `GSTIN ${billingAddress.gstin}`,
)}
${party('Buyer', buyer.name, buyer.departmentName, `${buyer.address}, ${buyer.city}`)}
${party('Deliver to', consignee?.name ?? '', `${consignee?.address}, ${consignee?.city}`)}
${party('Dispatch', `${head.dispatchMode}, ${day(head.shipped_at)}`, head.tracking_code ?? '')}
<table style="width:100%;border-collapse:collapse">
${goods}
${charges.filter(([, amount]) => amount > 0).map(([text, amount]) => row(text, money(amount)))}
${totalRow(money(Number(head.total?.value)))}
</table>
${taxes > 0 ? taxNote(money(taxes)) : ''}
</div>`.text;
}
