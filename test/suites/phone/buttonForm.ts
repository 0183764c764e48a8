import '#modules/FORM_FRAMEWORK';
import '#modules/jqtbs_FORM_COMPONENTS';
import type { FormDefinition } from '#forms/contract/definition';
import { form, item } from '#server/builders/forms';

/** Lets the phone draw a form of buttons without a server. The text of each button is its id. */
export function addButtonForm(formId: string, buttonIds: string[] = []): void {
  const buttons = buttonIds.map((itemId) => item(itemId, 'BUTTON', { plainLbl: itemId }));
  VFR.addFormDef(formId, form(formId, buttons).definition as FormDefinition);
}
