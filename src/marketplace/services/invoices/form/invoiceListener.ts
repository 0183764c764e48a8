/*
 * Runs the form in which a seller invoices a billing cycle. Once the form is drawn, it is filled
 * from the chosen service and the sums are computed. Each change of a typed amount then rewrites
 * that field, recomputes the sums and judges the amounts. The preview button checks the form
 * before it generates a preview, and the record for the server is built from the form's model and
 * the earlier choices in the store.
 */
import { judgedText } from '#forms/checks/judge';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { FormListener, registerFormListener } from '../../../common/forms/formListener';
import { showError } from '../../../common/screens/dialogBox';
import { guardButtons } from '../../../common/screens/formGuard';
import { decimalOf } from '../../../common/values/decimals';
import '../../../orders/invoice/form/invoiceForm.css';
import { readViewAnswer } from '../../../orders/requests/answers';
import { typedIds, typedText } from './amounts';
import { fillForm } from './formStart';
import { invoiceParts } from './invoiceParts';
import { invoiceRecord, missingFields } from './invoiceRecord';
import { openServicesList } from './openServicesList';
import { generatePreview, showPreview } from './preview';
import { judgeAmounts, showAmount, shownAmounts, showResult, showTotalDue } from './shownAmounts';

const previewButton = 'SERVICE_INVOICE_PREVIEW_BTN';
const cancelButton = 'SERVICE_INVOICE_CANCEL_BTN';

async function preview(listener: ServiceInvoiceListener): Promise<void> {
  const { fm: form } = listener;
  const { OTHER_CHARGES, OTHER_CHARGES_REMARKS } = shownAmounts(form);
  // The form's own check comes first, so a missing field is reported before missing remarks.
  // Remarks are needed for charges above zero, not for a charge of 0.
  if (!form.isFormValid()) showError(missingFields);
  else if (decimalOf(OTHER_CHARGES).gt(0) && !judgedText(OTHER_CHARGES_REMARKS)) {
    showError('Please provide remarks for other charges.');
  } else await listener.generatePreview(form);
}

/** The business code of the form in which a seller invoices a billing cycle of a service. */
export class ServiceInvoiceListener extends FormListener {
  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.POST_FORM_RENDERER, async () => {
      // The sums have to wait for this, since it sets SUB_TOTAL, which is part of TOTAL_AMOUNT.
      await fillForm(fm);
      this.updateAmounts();
    });
    // `judgeAmounts` stands first so that it also runs when the default check has failed. A
    // missing `isDefaultValid` counts as invalid.
    fm.registerHandler(
      VFEC.POST_VALIDATE,
      (_form: FormManager, { isDefaultValid }: { isDefaultValid?: boolean }) =>
        judgeAmounts(fm) && isDefaultValid === true,
    );
    for (const itemId of typedIds) {
      fm.registerHandler(VFEC.CHANGE, itemId, () => this.takeAmount(itemId));
    }
    // Both buttons are guarded together, so the seller can't cancel while a preview is being
    // prepared.
    fm.registerHandler(VFEC.CLICK, previewButton, () =>
      guardButtons(fm, [previewButton, cancelButton], () => preview(this)),
    );
    fm.registerHandler(VFEC.CLICK, cancelButton, openServicesList);
  }

  updateTaxes(form: FormManager): void {
    showResult(form, 'TAXES_OTHERS');
  }

  updateFreightGSTAmount(form: FormManager): void {
    showResult(form, 'FREIGHT_GST');
    // The freight total contains the tax just computed. With FREIGHT 100, a FREIGHT_CESS of 1 and
    // two taxes of 9, FREIGHT_GST is 18.00 and FREIGHT_ITEM_PRICE 119.00.
    this.updateFreightTotalAmount(form);
  }

  updateFreightTotalAmount(form: FormManager): void {
    showResult(form, 'FREIGHT_ITEM_PRICE');
  }

  updateTotalAmount(form: FormManager): void {
    showResult(form, 'TOTAL_AMOUNT');
  }

  updateTotalAmountDue(form: FormManager): void {
    showTotalDue(form);
  }

  generatePreview(form: FormManager): Promise<void> {
    // The bare name is the imported function, so the method doesn't call itself.
    return generatePreview(this, form);
  }

  previewInvoiceSuccessHandler(answer: unknown): Promise<void> {
    return showPreview(this, readViewAnswer(answer));
  }

  parseServiceInvoiceData(form: FormManager) {
    return invoiceRecord(form.getModelData(), invoiceParts(form));
  }

  private takeAmount(itemId: string): void {
    const { fm } = this;
    // The field is rewritten before the sums are made. A text that isn't a plain amount stays as
    // typed, so the seller can correct it.
    showAmount(fm, itemId, typedText(shownAmounts(fm)[itemId]));
    this.updateAmounts();
    judgeAmounts(fm);
  }

  /** The later amounts need the earlier ones. */
  private updateAmounts(): void {
    const { fm } = this;
    // With a SUB_TOTAL of 1000 and two taxes of 90, TAXES_OTHERS becomes 180.00 here, and
    // TOTAL_AMOUNT can then become 1180. In another order it would use the old taxes.
    this.updateTaxes(fm);
    this.updateFreightGSTAmount(fm);
    this.updateTotalAmount(fm);
    this.updateTotalAmountDue(fm);
  }
}

registerFormListener(
  'SERVICE_INVOICE_CREATION_FORM',
  ServiceInvoiceListener,
  'vq.form.listeners.serviceInvoiceForm',
);
