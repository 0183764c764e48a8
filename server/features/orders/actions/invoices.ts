/*
 * Maps request names to what a seller does with invoices: preview, book, replace, ask for a copy
 * and record an arrival. The first three go through withInvoice, which finds the target, reads the
 * form and checks both inside one change of the order, so a step runs only when nothing was
 * refused. Booking and replacing end in the same bookInvoice, which tells them apart by
 * target.dispatch alone.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { detailOf } from '../../../core/sessions/roles';
import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import {
  bookInvoice,
  checkVersion,
  findTarget,
  type InvoiceTarget,
  refusalOf,
} from '../invoices/booking';
import { type Invoice, readInvoice } from '../invoices/invoice';
import { invoicePage } from '../invoices/preview';
import { done, refused } from '../records/outcome';
import { findShipmentFor, ordersOf } from '../state';
import { bySeller } from './bySeller';

type Step = (target: InvoiceTarget, invoice: Invoice, context: Context) => object;

/**
 * Makes an action on an invoice, which is checked first. The request names a parent shipment, or the dispatch whose
 * invoice is replaced. For the codes the app has its own texts.
 */
const withInvoice = (step: Step) =>
  bySeller('orderNo', (orderNo, fields: Fields, context) =>
    ordersOf(context).change(orderNo, (order) => {
      const { number, VERSION } = objectInField(fields, 'shippmentDetail');
      const target = findTarget(order, String(number));
      const invoice = readInvoice(fields);
      // Looks only at a dispatch that is to be replaced, and can stop the request only by
      // throwing. For a parent shipment it returns at once; there refusalOf compares the version
      // and answers ERR_QTY_CHANGED.
      checkVersion(target, invoice, VERSION);
      const code = refusalOf(target, invoice, VERSION);
      if (!code) return step(target, invoice, context);
      // A code for which the context has no text is shown as it is.
      return { ...refused(context.texts.fulfilment?.[code] ?? code), errorCodes: [code] };
    }),
  );

const booked = (target: InvoiceTarget, invoice: Invoice) => ({
  ...done('Invoice booked.'),
  zavInvoiceNo: bookInvoice(target, invoice).zavInvoiceNo,
});

const sendCopy: Action = ({ shipment_number = '' }, context) => {
  // An unknown shipment and one without an invoice number lead to the same refusal.
  const invoiceNo = findShipmentFor(context, shipment_number)?.shipment.sellerInvoiceNo;
  return invoiceNo
    ? done(`Invoice ${invoiceNo} is sent to ${detailOf(context.user, 'primaryEmail')}.`)
    : refused(`There is no invoice for the shipment "${shipment_number}".`);
};

/** The steps with which a seller invoices shipments and records their arrival. */
export const invoices: Record<string, Action> = {
  'GENRATE_INVOICE_PREVIEW / ZAV_FULFILMENT': withInvoice((...invoice) => ({
    ...done(''),
    invoice_html: Buffer.from(invoicePage(...invoice)).toString('base64'),
  })),
  'CREATE_INVOICE / ZAV_FULFILMENT': withInvoice((target, invoice) => {
    // The number of a dispatch sets target.dispatch, and bookInvoice would then overwrite that
    // invoice instead of adding one.
    if (target.dispatch) throw new RequestFault('This shipment has its invoice already.');
    return booked(target, invoice);
  }),
  'REGENRATE_INVOICE / ZAV_FULFILMENT': withInvoice((target, invoice) => {
    // The number of a parent shipment leaves dispatch unset, and bookInvoice would then push a
    // further dispatch.
    if (!target.dispatch) throw new RequestFault('There is no invoice to replace.');
    return { ...booked(target, invoice), editInvoice: 'Y' };
  }),
  'DOWNLOAD_INVOICE / DOWNLOAD_INVOICE': sendCopy,
  'UPDATE_INVOICE / ZAV_FULFILMENT': bySeller(
    'orderNo',
    (orderNo, { shipment_number = '', DELIVERY_DATE = '' }, context) => {
      const orders = ordersOf(context);
      return orders.change(orderNo, (order) =>
        orders.deliveries.record(order, shipment_number, DELIVERY_DATE),
      );
    },
  ),
};
