import type { FormField } from '#forms/contract/field';
import { $ } from '#kit/document/jquery';

export const allItemSelector = 'input, textarea, select';
export const dateSelector = '[wux-type="DATE"]';

/** Returns true for an element inside a field, which stores and checks its value itself. */
function isInField(element: Element, form: Element): boolean {
  for (let one: Element | null = element; one && one !== form; one = one.parentElement) {
    if ((one.parentCt as FormField | undefined)?.isFormField) return true;
  }
  return false;
}

/** Finds elements in markup that the form has brought along. */
export const findInMarkup = (form: Element, selector: string): JQuery =>
  $(form)
    .find(selector)
    .filter((_, element) => !isInField(element, form));
