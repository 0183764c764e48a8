import type { Owner } from '#core/components/lifetime';
import { id } from '#core/values/ids';
import { element } from '../element';

type FormOwner = Pick<Owner, 'own'>;

/** The forms that hold the radio buttons of a view. */
const forms = new WeakMap<FormOwner, HTMLFormElement>();

/** Enter in a field submits its form, as does a button. Without an address that reloads the page. */
export function stayOnPage(event: { target: EventTarget | null; preventDefault(): void }): void {
  const address = (event.target as Element).getAttribute('action') ?? '';
  if (['', '#'].includes(address)) event.preventDefault();
}

function createForm(): HTMLFormElement {
  const form = element('form', { id: id(), hidden: true });
  form.addEventListener('submit', stayOnPage);
  return form;
}

function formOf(view: FormOwner): HTMLFormElement {
  const known = forms.get(view);
  if (known) return known;
  const form = createForm();
  document.body.append(form);
  view.own(() => form.remove());
  forms.set(view, form);
  return form;
}

/** Returns the radio buttons that stand in no form, by record and name. */
function choicesIn(drawn: ParentNode): HTMLInputElement[][] {
  const choices: Record<string, HTMLInputElement[]> = {};
  const radios = 'input[type="radio" i]:not([form], form *)';
  for (const radio of drawn.querySelectorAll<HTMLInputElement>(radios)) {
    const row = radio.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex;
    // On web pages, each element of a template names its record.
    const key = [row, radio.getAttribute('record_curr'), radio.name].join();
    choices[key] = [...(choices[key] ?? []), radio];
  }
  return Object.values(choices);
}

/**
 * Lets what a template has drawn stand on one page with other forms. Outside of forms, the browser allows one chosen radio
 * button for each name on the whole page, so a choice in a window would clear the one on the page behind it. A template
 * also gives the buttons of all records the same names.
 */
export function keepChoicesApart(view: FormOwner, drawn: ParentNode): void {
  for (const form of drawn.querySelectorAll('form')) form.addEventListener('submit', stayOnPage);
  for (const choice of choicesIn(drawn)) {
    // A single button lets the user choose one of the records.
    const form = choice[1] ? createForm() : formOf(view);
    if (choice[1]) choice[0]?.before(form);
    for (const radio of choice) {
      radio.setAttribute('form', form.id);
      // On the page, a button of the next record has taken this one's tick.
      if (radio.defaultChecked) radio.checked = true;
    }
  }
}
