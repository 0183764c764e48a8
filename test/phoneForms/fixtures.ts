/*
 * Opens forms for the phone tests and gives them short lookups into the page. openFirst has the
 * market serve the forms before it opens the first one by id; further forms are there for the
 * first one to use as sub-forms. The lookups search the form's view anew at each call, so they
 * also see what is drawn later.
 */
import type { FormConfig } from '#forms/manager/formManager';
import { type Form, type FormParts, form, type Item } from '#server/builders/forms';
import type { PlainOptions } from '../market/commands';
import { openMarket } from '../market/market';
import { newFormId, openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

export const formOf = (items: Item[], parts?: FormParts): Form => form(newFormId(), items, parts);

/** Serves these forms, and opens the first of them. */
export async function openFirst(
  forms: Form[],
  config?: FormConfig,
  options?: PlainOptions,
  userName?: string,
) {
  const market = await openMarket({ ...options, forms }, userName);
  const manager = await openForm({ formId: forms[0]?.id, ...config });
  const all = (selector: string) => [
    ...manager.getFormView().querySelectorAll<HTMLElement>(selector),
  ];
  return {
    market,
    manager,
    all,
    // Without a match this gives undefined despite its type, and tests rely on that to see that an
    // element is gone.
    one: (selector: string) => all(selector)[0] as HTMLElement,
    cell: (itemId: string) => all(`[data-item-id="${itemId}"][data-item-type]`)[0] as HTMLElement,
    field: (itemId: string, index?: number) => phone.field(manager, itemId, index),
  };
}
