import { Lifetime } from '#core/components/lifetime';
import {
  standingForms,
  standNoLonger,
  standWithInput,
  viewOf,
} from '#forms/submission/standingForms';
import '#kit/document/formsOnScreen';
import { whenRemoved } from '#kit/document/removal';
import { leave } from '#kit/layouts/leaving';

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** Without a mark in the markup, the browser selects the first option. */
function isChosenAnew({ options, selectedIndex }: HTMLSelectElement): boolean {
  const marked = [...options].findIndex(({ defaultSelected }) => defaultSelected);
  return selectedIndex > Math.max(marked, 0) || selectedIndex < marked;
}

function isFilled(control: Control): boolean {
  if (control instanceof HTMLSelectElement) return isChosenAnew(control);
  if (control.value !== control.defaultValue) return true;
  return control instanceof HTMLInputElement && control.checked !== control.defaultChecked;
}

/**
 * Closes a window with fields, but first asks a user who would lose something. The back key is easily pressed by
 * mistake, so with the flag it asks about fields without a form, too. Without it, they are those of a search.
 */
export function leaveWindow(element: HTMLElement, close: () => void, keepsEntries = false): void {
  const fields = Object.assign(new Lifetime(), { getFormView: () => element });
  // The window may close by itself meanwhile, as with its screen, and the question then goes with it.
  whenRemoved(element, () => fields.end());
  // A form fills in its fields by itself, and so knows better what the user has entered.
  const holdsForm = standingForms().some((form) => element.contains(viewOf(form)));
  if (keepsEntries && !holdsForm) {
    const controls = [...element.querySelectorAll<Control>('input, select, textarea')];
    standWithInput(fields, () => controls.some(isFilled));
  }
  leave(close, element, true);
  // The other ways out ask only about forms.
  standNoLonger(fields);
}
