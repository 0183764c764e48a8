import { standWithInput } from '#forms/submission/standingForms';
import '#kit/leaving/answers';
import type { Form } from '../../toolkit/forms/form';
import type { FormPanel } from '../../toolkit/forms/formPanel';

/** What the user would not miss. Scripts may fill in a form before, so this is read when the user enters it. */
const known = new WeakMap<Form, string>();

const valuesIn = (form: Form): string =>
  Object.entries(form.getValues())
    .map((entry) => entry.join('='))
    .join('\n');

/** Has the user asked before they lose what they have entered into this form, which has no model that tells it. */
export function askAboutValues(panel: FormPanel): void {
  const { element } = panel;
  // The form around it has these fields, too.
  if (element.parentElement?.closest('.vq-form-panel')) return;
  const form = panel.getForm();
  panel.listen(element, 'focusin', () => {
    if (!known.has(form)) known.set(form, valuesIn(form));
  });
  standWithInput(form, () => known.has(form) && known.get(form) !== valuesIn(form));
}

/** Call this once the server has taken the values. */
export const noteSent = (form: Form): unknown => known.set(form, valuesIn(form));
