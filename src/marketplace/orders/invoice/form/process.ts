import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { showError } from '../../../common/screens/dialogBox';
import { ownText } from '../../../common/values/ownText';
import { zav } from '../../../common/zav';
import { notePreview, onRelease } from '../preview/previewWindow';
import { showPreview } from '../preview/showPreview';
import { isIncluded, rowsId } from '../rules/itemRows';
import { limitFault } from '../rules/limits';
import { rowFaults } from '../rules/rowFaults';
import { replacesInvoice, sendInvoice } from '../sendInvoice';
import { markFault, rowsOf } from './rowFields';

/** Marks the first tax above its limit in each row, and lists the faults of all rows in one dialog. */
function keepsLimits(form: FormManager): boolean {
  const texts = new Set<string>();
  for (const [index, row] of rowsOf(form).entries()) {
    const fault = isIncluded(row) && limitFault(row);
    if (!fault) continue;
    markFault(form, index, fault);
    texts.add(ownText(fault.text));
  }
  if (texts.size === 0) return true;
  // The dialog gives the focus back to where it was.
  form.wrapper.showFirstFault?.();
  showError([...texts].join('<br>'));
  return false;
}

const itemsIn = ({ children = [] }: Partial<ItemConfig>): ItemConfig[] =>
  children.flatMap((item) => [item, ...itemsIn(item)]);

/**
 * Disables the rows that don't belong to a new invoice. Disabled fields are not checked, so they can't block it. Returns a
 * function that enables them again, except for fields that were disabled before.
 */
function disableOtherRows(form: FormManager): () => void {
  const rowsItem = itemsIn(form.formData ?? {}).find(({ formId }) => formId === rowsId);
  const items = itemsIn(rowsItem ?? {});
  const steps = rowsOf(form).flatMap((row, index) => {
    if (isIncluded(row)) return [];
    const canBeFilled = ({ itemId = '', editableInd }: ItemConfig) =>
      editableInd !== 'N' && !form.findField(itemId, index, rowsId)?.isDisabled?.();
    const openIds = items.filter(canBeFilled).map(({ itemId = '' }) => itemId);
    form.setEnabledFields(openIds, false, index, rowsId);
    for (const { itemId = '' } of items) form.clearInvalid(itemId, index, rowsId);
    return () => form.setEnabledFields(openIds, true, index, rowsId);
  });
  return () => {
    for (const enable of steps) enable();
  };
}

/** Checks the rows of the invoice in addition to the fields' own checks. */
export function judgeRows(form: FormManager, { isDefaultValid }: { isDefaultValid?: boolean }) {
  const faults = rowsOf(form).flatMap((row, index) =>
    isIncluded(row) ? rowFaults(row).map((fault) => ({ index, fault })) : [],
  );
  for (const { index, fault } of faults) markFault(form, index, fault);
  return isDefaultValid === true && faults.length === 0;
}

export async function generatePreview(form: FormManager): Promise<void> {
  const asking = sendInvoice('GENRATE_INVOICE_PREVIEW', form);
  notePreview(form);
  const answer = await asking;
  if (!form.hasEnded) await showPreview(answer);
}

/** Requests a preview of the invoice from the server, unless something is wrong with it. */
export async function processForm(form: FormManager): Promise<void> {
  zav.invoiceForm = form;
  if (!rowsOf(form).some(isIncluded)) {
    form.setFocus('SuppliedQty', 0, rowsId);
    return;
  }
  const isNew = !replacesInvoice(form);
  if (isNew && !keepsLimits(form)) return;
  const enableRows = isNew ? disableOtherRows(form) : () => {};
  const isValid = form.isFormValid();
  form.setEnabledFields(['PROCRESS_BTN'], !isValid);
  if (!isValid) {
    enableRows();
    return;
  }
  onRelease(form, enableRows);
  await generatePreview(form);
}
