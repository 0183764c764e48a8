import type { FormManager } from '../manager/formManager';
import type { CurrentOptions } from '../submission/currentOptions';

/** Gives a drawn form the options that another form of the same definition has offered. */
export function restoreOptionLists(form: FormManager, lists: CurrentOptions[] = []): void {
  for (const { itemId, parentId, key, value } of lists as CurrentOptions[]) {
    if (!parentId) form.updateComboRawStore(itemId, key, value);
    const rows = parentId ? (form.getNumberOfSubForms(parentId) ?? 0) : 0;
    for (let index = 0; index < rows; index++) {
      form.updateComboRawStore(itemId, key, value, index, parentId);
    }
  }
}
