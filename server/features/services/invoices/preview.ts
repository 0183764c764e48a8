/*
 * Turns an invoice and the month it bills into one HTML string. The share, charges and total come
 * from the invoice as they are, while the parties and the title come from the diary's service.
 * Nothing here checks that the amounts add up.
 */
import type { Settings } from '../../../core/startUp/preferences';
import { html } from '../../../core/transport/page';
import { label, party, row, totalRow, writerFor } from '../../orders/invoices/paper';
import { SELLER } from '../../orders/records/parties';
import type { FoundMonth } from '../records/diaries';
import type { ServiceInvoice } from './serviceInvoice';

/** Draws the invoice for a phone, with the days and amounts as the seller reads them. */
export function serviceInvoicePage(
  { diary, month }: FoundMonth,
  invoice: ServiceInvoice,
  settings: Settings,
): string {
  const { money, day } = writerFor(settings);
  const { order, item, consignee } = diary.service;
  const { billingAddress, share, freight, otherCharges, remarks } = invoice;
  const { name, address, city } = consignee.shipping_address;
  // Rows with an amount of 0 are dropped when the table is drawn. Freight taxes share a row, so
  // GST of 18.00 and cess of 0.00 show as 18.00.
  const charges: [string, number, string?][] = [
    ['GST', share.gst],
    ['Cess', share.cess],
    ['Other charges', otherCharges, remarks],
    ['Freight', freight.value],
    ['GST and cess on freight', freight.gst + freight.cess],
  ];
  // Values put into the template are escaped, so a remark such as "Keys <b>" is shown as typed.
  return html`
<div style="font-size:15px;line-height:1.4">
<h2 style="margin:0 0 4px;font-size:20px">Tax invoice ${invoice.number}</h2>
<p style="margin:0 0 12px;${label}">${day(invoice.day)}, contract ${order.contract_number}</p>
${party(
  'Seller',
  SELLER.name,
  billingAddress.address,
  billingAddress.gstin && `GSTIN ${billingAddress.gstin}`,
)}
${party('Buyer', order.buyer.name, order.buyer.departmentName)}
${party('Served at', name, `${address}, ${city}`)}
<table style="width:100%;border-collapse:collapse">
${row(item.title, money(share.value), `${day(month.start)} to ${day(month.end)}`)}
${charges.filter(([, amount]) => amount > 0).map(([text, amount, note]) => row(text, money(amount), note))}
${totalRow(money(invoice.total))}
</table>
</div>`.text;
}
