import type { FormManager } from '#forms/manager/formManager';
import { showDialogBox, showError } from '../../../common/screens/dialogBox';
import { zav } from '../../../common/zav';
import { decodeMarkup } from '../../../orders/invoice/preview/decodeMarkup';
import { notePreview, openPreview } from '../../../orders/invoice/preview/previewWindow';
import type { OrderResult } from '../../../orders/requests/answers';
import { tryAgain } from '../../errors';
import { askInvoicing, bookInvoicing } from '../askInvoicing';
import { invoiceParts } from './invoiceParts';
import { invoiceRecord, missingPart } from './invoiceRecord';
import { openServicesList } from './openServicesList';

/** Sends the form's data, for a preview or to book the invoice. Resolves like `askInvoicing`. */
async function sendInvoice(
  send: typeof askInvoicing,
  operation: string,
  form: FormManager,
): Promise<OrderResult | undefined> {
  const parts = invoiceParts(form);
  const fault = missingPart(parts);
  if (fault) {
    showError(fault);
    return undefined;
  }
  const invoiceDetails = JSON.stringify(invoiceRecord(form.getModelData(), parts));
  return send('SERVICE_INVOICE_FORM_VIEW', operation, { invoiceDetails });
}

async function bookInvoice(form: FormManager, close: () => void): Promise<void> {
  const result = await sendInvoice(bookInvoicing, 'GENERATE_SERVICE_INVOICE', form);
  if (!result) return;
  close();
  const message = result.message || 'Invoice successfully created.';
  // A user who has gone on to another screen stays there.
  showDialogBox('SUCCESS', 'Success', message, form.whileAlive(openServicesList));
}

/** Shows the server's preview of an invoice, from which the seller books it. */
export async function showPreview({ invoice_html }: OrderResult): Promise<void> {
  const markup = decodeMarkup(invoice_html);
  if (markup) await openPreview('SERVICE_INVOICE_PREV_IFRAME_APP', markup, bookInvoice);
  else showError(tryAgain);
}

export async function generatePreview(form: FormManager): Promise<void> {
  zav.invoiceForm = form;
  const asking = sendInvoice(askInvoicing, 'GENERATE_SERVICE_INVOICE_PREVIEW', form);
  notePreview(form);
  const result = await asking;
  if (result && !form.hasEnded) await showPreview(result);
}
