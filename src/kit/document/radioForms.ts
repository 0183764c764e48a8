import type { Owner } from '#core/components/lifetime';
import { id } from '#core/values/ids';
import { element } from './element';

export type RadioOwner = Pick<Owner, 'own'>;

/** The forms that hold the radio buttons of a view. */
const forms = new WeakMap<RadioOwner, HTMLFormElement>();

function createForm(): HTMLFormElement {
  const form = element('form', { id: id(), hidden: true });
  // The enter key at a radio button would reload the page.
  form.addEventListener('submit', (event) => event.preventDefault());
  return form;
}

function formOf(view: RadioOwner): HTMLFormElement {
  const known = forms.get(view);
  if (known) return known;
  const form = createForm();
  document.body.append(form);
  view.own(() => form.remove());
  forms.set(view, form);
  return form;
}

/** The form goes together with the button. */
function createFormBeside(radio: HTMLInputElement): HTMLFormElement {
  const form = createForm();
  radio.before(form);
  return form;
}

/** Returns the radio buttons that stand in no form, by record and name. */
function choicesIn(drawn: ParentNode): Iterable<HTMLInputElement[]> {
  const choices = new Map<string, HTMLInputElement[]>();
  const radios = 'input[type="radio" i]:not([form], form *)';
  for (const radio of drawn.querySelectorAll<HTMLInputElement>(radios)) {
    const row = radio.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex;
    // On web pages, each element of a template names its record.
    const key = JSON.stringify([row, radio.getAttribute('record_curr'), radio.name]);
    choices.set(key, [...(choices.get(key) ?? []), radio]);
  }
  return choices.values();
}

/**
 * Gives the radio buttons of a template that has no form a form. Outside of forms, the browser allows one chosen button
 * for each name on the whole page, so a choice in a window would clear the one on the page behind it. A template also
 * gives the buttons of all records the same names.
 */
export function separateRadios(view: RadioOwner, drawn: ParentNode): void {
  for (const choice of choicesIn(drawn)) {
    const [first, second] = choice;
    // A single button lets the user choose one of the records.
    const form = first && second ? createFormBeside(first) : formOf(view);
    for (const radio of choice) radio.setAttribute('form', form.id);
  }
}
