import { $ } from '#kit/document/jquery';

export const allItemSelector = 'input, textarea, select';
export const dateSelector = '[wux-type="DATE"]';

/** An item of the form, be that a field or a wizard, serves its own controls. */
const itemSelector = '[data-item-id]';

/** Finds elements in markup that the form has brought along. */
export const findInMarkup = (form: Element, selector: string): JQuery =>
  $(form).find(selector).not($(form).find(itemSelector).find(selector));
