import { html } from '../../../core/transport/page';
import { dayText, label, party, row, totalRow } from '../../orders/invoices/paper';
import { SELLER } from '../../orders/records/parties';
import type { FoundMonth } from '../records/diaries';
import type { ServiceInvoice } from './serviceInvoice';

/** Draws the invoice for a phone. */
export function serviceInvoicePage({ diary, month }: FoundMonth, invoice: ServiceInvoice): string {
  const { order, item, consignee } = diary.service;
  const { billingAddress, share, freight, otherCharges, remarks } = invoice;
  const { name, address, city } = consignee.shipping_address;
  const charges: [string, number, string?][] = [
    ['GST', share.gst],
    ['Cess', share.cess],
    ['Other charges', otherCharges, remarks],
    ['Freight', freight.value],
    ['GST and cess on freight', freight.gst + freight.cess],
  ];
  return html`
<div style="font-size:15px;line-height:1.4">
<h2 style="margin:0 0 4px;font-size:20px">Tax invoice ${invoice.number}</h2>
<p style="margin:0 0 12px;${label}">${dayText(invoice.day)}, contract ${order.contract_number}</p>
${party(
  'Seller',
  SELLER.name,
  billingAddress.address,
  billingAddress.gstin && `GSTIN ${billingAddress.gstin}`,
)}
${party('Buyer', order.buyer.name, order.buyer.departmentName)}
${party('Served at', name, `${address}, ${city}`)}
<table style="width:100%;border-collapse:collapse">
${row(item.title, share.value, `${dayText(month.start)} to ${dayText(month.end)}`)}
${charges.filter(([, amount]) => amount > 0).map((charge) => row(...charge))}
${totalRow(invoice.total)}
</table>
</div>`.text;
}
