import type { FormManager } from '../manager/formManager';
import type { CurrentOptions } from '../submission/currentOptions';

/** Gives a drawn form the options that another form with the same definition has offered. */
export function restoreOptionLists(form: FormManager, lists: CurrentOptions[] = []): void {
  for (const { itemId, parentId, index, key, value } of lists) {
    if (!parentId || index !== undefined) {
      form.updateComboRawStore(itemId, key, value, index, parentId);
      continue;
    }
    const rows = form.getNumberOfSubForms(parentId) ?? 0;
    for (let row = 0; row < rows; row++)
      form.updateComboRawStore(itemId, key, value, row, parentId);
  }
}
