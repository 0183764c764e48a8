import type { Owner } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';

type TextField = HTMLInputElement | HTMLTextAreaElement;

/** What stood in the fields when the user first came to them, or when an event last told of a change. */
const knownTexts = new WeakMap<Element, string>();

const isTextField = (field: Element): field is TextField =>
  field.matches('textarea, input:not([type="checkbox" i], [type="radio" i])');

/** Code that changes a field calls this, so that its text isn't taken for the user's. */
export const forgetText = (field: Element): boolean => knownTexts.delete(field);

/** A keyboard on the screen may enter a text without an event. The event follows as the user leaves the field. */
export function tellSilentEntries(
  owner: Pick<Owner, 'own'>,
  area: HTMLElement,
  fields: string,
): void {
  listen(owner, area, 'change', fields, ({ currentTarget: field }) => {
    if (isTextField(field)) knownTexts.set(field, field.value);
  });
  listen(owner, area, 'focusin', fields, ({ currentTarget: field }) => {
    if (isTextField(field) && !knownTexts.has(field)) knownTexts.set(field, field.value);
  });
  listen(owner, area, 'focusout', fields, ({ currentTarget: field }) => {
    const known = knownTexts.get(field);
    if (known === undefined || known === field.value) return;
    field.dispatchEvent(new Event('change', { bubbles: true }));
  });
}
