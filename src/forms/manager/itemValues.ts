import { vq } from '#core/root';
import type { FormManager } from './formManager';

declare global {
  interface VqRoot {
    getItemValue: typeof getItemValue;
    setItemValue: typeof setItemValue;
  }
}

let latest: WeakRef<FormManager> | undefined;

/** Server scripts ask for a value without its form, and mean the one whose handler is running. */
export function noteForm(form: FormManager): void {
  latest = new WeakRef(form);
}

const rowsWith = (form: FormManager, itemId: string, index?: number): string | undefined =>
  index === undefined
    ? undefined
    : form.wrapper.findSubForms().find((rows) => rows.findField(index, itemId))?.formId;

/** Returns the value as text. An item in a row is found without the id of its sub-form, too. */
export function getItemValue(
  itemId: string,
  index?: number,
  form = latest?.deref(),
  multiFormId = form && rowsWith(form, itemId, index),
): string {
  return String(form?.model.getValue(itemId, index, multiFormId) ?? '');
}

/** Shows a value in the item's field, and keeps it in the model. No change handler hears of it. */
export function setItemValue(
  itemId: string,
  value: unknown,
  index: number | undefined,
  form: FormManager,
  multiFormId?: string,
): void {
  form.model.setValue(itemId, value, false, index, multiFormId);
}

Object.assign(vq, { getItemValue, setItemValue });
