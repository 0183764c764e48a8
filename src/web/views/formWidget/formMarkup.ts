import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';

export const allItemSelector = 'input, textarea, select';
export const dateSelector = '[wux-type="DATE"]';

/** The form's items, such as fields, buttons and wizards, handle their own controls. */
function isInItem(element: Element, form: Element): boolean {
  const item = element.closest('[data-item-id]');
  return item !== null && form.contains(item);
}

/** Finds elements in the form's own markup. */
export const findInMarkup = (form: Element, selector: string): JQuery =>
  $(controlsIn(form, selector).filter((element) => !isInItem(element, form)));
