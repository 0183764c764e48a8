import { onTestFinished } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { standWithInput } from './standingForms';

/** Until the test ends, the user would lose entries with this part of the page. */
export function fillForm(view: unknown, hasInput = () => true) {
  const form = Object.assign(new Lifetime(), { getFormView: () => view });
  standWithInput(form, hasInput);
  onTestFinished(() => form.end());
  return form;
}
