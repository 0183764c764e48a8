import { id } from '#core/values/ids';
import { element } from '#kit/document/element';

/** A template gives the radio buttons of all records the same names, and the browser allows one choice for each name. */
export function separateChoices(drawn: ParentNode): void {
  const choices = new Map<string, HTMLInputElement[]>();
  for (const radio of drawn.querySelectorAll<HTMLInputElement>(
    'input[type="radio" i]:not([form], form *)',
  )) {
    // The template may draw several records at once.
    const choice = JSON.stringify([radio.name, radio.getAttribute('record_curr')]);
    choices.set(choice, [...(choices.get(choice) ?? []), radio]);
  }
  for (const radios of choices.values()) {
    // A single button may be part of a choice among the records.
    if (radios.length === 1) continue;
    const form = element('form', { id: id(), hidden: true });
    // The enter key at a radio button would reload the page.
    form.addEventListener('submit', (event) => event.preventDefault());
    radios[0]?.before(form);
    for (const radio of radios) radio.setAttribute('form', form.id);
  }
}

/** Returns the other radio buttons of a choice, none of which is ticked once the user has ticked this one. */
export const othersOfChoice = (area: ParentNode, ticked: HTMLInputElement): HTMLInputElement[] =>
  [...area.querySelectorAll<HTMLInputElement>('input[type="radio" i][name]')].filter(
    (radio) => radio !== ticked && radio.name === ticked.name && radio.form === ticked.form,
  );
