import { $ } from '#kit/document/jquery';

export const allItemSelector = 'input, textarea, select';
export const dateSelector = '[wux-type="DATE"]';

/** An item of the form, be that a field, a button or a wizard, serves its own controls. */
function isInItem(element: Element, form: Element): boolean {
  const item = element.closest('[data-item-id]');
  return item !== null && form.contains(item);
}

/** Finds elements in markup that the form has brought along. */
export const findInMarkup = (form: Element, selector: string): JQuery =>
  $(form)
    .find(selector)
    .filter((_, element) => !isInItem(element, form));
