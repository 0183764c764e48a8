import { vq } from '#core/root';
import type { FormManager } from './formManager';

declare global {
  interface VqRoot {
    getItemValue: typeof getItemValue;
    setItemValue: typeof setItemValue;
  }
}

let latest: WeakRef<FormManager> | undefined;

/**
 * Server scripts request a value without naming a form. They mean the form whose handler is
 * running.
 */
export function noteForm(form: FormManager): void {
  latest = new WeakRef(form);
}

const rowsWith = (form: FormManager, itemId: string, index?: number): string | undefined =>
  index === undefined
    ? undefined
    : form.wrapper.findSubForms().find((rows) => rows.findField(index, itemId))?.formId;

/** Returns the value as text. An item in a row is also found without the id of its sub-form. */
export function getItemValue(
  itemId: string,
  index?: number,
  form = latest?.deref(),
  multiFormId = form && rowsWith(form, itemId, index),
): string {
  return String(form?.model.getValue(itemId, index, multiFormId) ?? '');
}

/** Shows a value in the item's field, and stores it in the model. No change handler runs. */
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
