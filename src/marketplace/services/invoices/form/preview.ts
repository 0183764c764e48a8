import type { FormManager } from '#forms/manager/formManager';
import { showDialogBox, showError } from '../../../common/screens/dialogBox';
import { zav } from '../../../common/zav';
import { decodeMarkup } from '../../../orders/invoice/preview/decodeMarkup';
import { notePreview, openPreview } from '../../../orders/invoice/preview/previewWindow';
import type { OrderResult } from '../../../orders/requests/answers';
import { tryAgain } from '../../errors';
import { askInvoicing, bookInvoicing } from '../askInvoicing';
import type { ServiceInvoiceListener } from './invoiceListener';
import { invoiceParts } from './invoiceParts';
import { missingPart } from './invoiceRecord';
import { openServicesList } from './openServicesList';

// A server's script may extend the form's listener, so what it can replace is called there.

/** Sends the form's data, for a preview or to book the invoice. Resolves like `askInvoicing`. */
async function sendInvoice(
  send: typeof askInvoicing,
  operation: string,
  listener: ServiceInvoiceListener,
  form: FormManager,
): Promise<OrderResult | undefined> {
  const fault = missingPart(invoiceParts(form));
  if (fault) {
    showError(fault);
    return undefined;
  }
  const invoiceDetails = JSON.stringify(listener.parseServiceInvoiceData(form));
  return send('SERVICE_INVOICE_FORM_VIEW', operation, { invoiceDetails });
}

async function bookInvoice(
  listener: ServiceInvoiceListener,
  form: FormManager,
  close: () => void,
): Promise<void> {
  const result = await sendInvoice(bookInvoicing, 'GENERATE_SERVICE_INVOICE', listener, form);
  if (!result) return;
  close();
  const message = result.message || 'Invoice successfully created.';
  // A user who has gone on to another screen stays there.
  showDialogBox('SUCCESS', 'Success', message, form.whileAlive(openServicesList));
}

/** Shows the server's preview of an invoice, from which the seller books it. */
export async function showPreview(
  listener: ServiceInvoiceListener,
  { invoice_html }: OrderResult,
): Promise<void> {
  const markup = decodeMarkup(invoice_html);
  if (!markup) {
    showError(tryAgain);
    return;
  }
  await openPreview('SERVICE_INVOICE_PREV_IFRAME_APP', markup, (form, close) =>
    bookInvoice(listener, form, close),
  );
}

export async function generatePreview(
  listener: ServiceInvoiceListener,
  form: FormManager,
): Promise<void> {
  zav.invoiceForm = form;
  const operation = 'GENERATE_SERVICE_INVOICE_PREVIEW';
  const asking = sendInvoice(askInvoicing, operation, listener, form);
  notePreview(form);
  const result = await asking;
  if (!result || form.hasEnded) return;
  await listener.previewInvoiceSuccessHandler({ response: { value: { ALL_RECORDS: [result] } } });
}
