import type { FormManager } from '#forms/manager/formManager';
import { isSuccess } from '../../../common/requests/responseCode';
import { zav } from '../../../common/zav';
import type { OrderResult } from '../../requests/answers';
import { replacesInvoice, sendInvoice } from '../sendInvoice';
import { decodeMarkup } from './decodeMarkup';
import { createInvoiceSuccessHandler, showRefusal } from './invoiceResult';
import { openPreview, releaseForm } from './previewWindow';

async function bookInvoice(form: FormManager, close: () => void): Promise<void> {
  const action = replacesInvoice(form) ? 'REGENRATE_INVOICE' : 'CREATE_INVOICE';
  const result = await sendInvoice(action, form);
  if (!result) return;
  if (isSuccess(result)) close();
  createInvoiceSuccessHandler(result, form);
}

/** If the answer has a document, a missing code doesn't mean a refusal. */
const isRefused = (answer: OrderResult) => Boolean(answer.responseCode) && !isSuccess(answer);

/**
 * Shows the server's preview of the form that `zav.invoiceForm` holds. The seller books the invoice from there.
 * Without a document the form's process button is unlocked.
 */
export async function showPreview(answer?: OrderResult): Promise<void> {
  const markup = answer && !isRefused(answer) ? decodeMarkup(answer.invoice_html) : '';
  if (markup) {
    if (replacesInvoice(zav.invoiceForm)) zav.editInvoice = 'Y';
    await openPreview('INVOICE_PREV_IFRAME_APP', markup, bookInvoice);
    return;
  }
  releaseForm(zav.invoiceForm);
  if (answer) showRefusal(answer);
}
