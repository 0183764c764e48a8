import type { Owner } from '#core/components/lifetime';
import { id } from '#core/values/ids';
import { element } from './element';

type RadioOwner = Pick<Owner, 'own'>;

/** The ids of the forms that hold the radio buttons of a view. */
const formIds = new WeakMap<RadioOwner, string>();

function formIdOf(view: RadioOwner): string {
  const known = formIds.get(view);
  if (known) return known;
  const form = element('form', { id: id(), hidden: true });
  // The enter key at a radio button would reload the page.
  form.addEventListener('submit', (event) => event.preventDefault());
  document.body.append(form);
  view.own(() => form.remove());
  formIds.set(view, form.id);
  return form.id;
}

/**
 * Gives the radio buttons of a template that has no form a form of their view. Outside of forms, the browser allows one
 * chosen button for each name on the whole page, so a choice in a window would clear the one on the page behind it.
 */
export function separateRadios(view: RadioOwner, drawn: ParentNode): void {
  for (const radio of drawn.querySelectorAll('input[type="radio" i]:not([form], form *)')) {
    radio.setAttribute('form', formIdOf(view));
  }
}
