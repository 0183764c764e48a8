import { Lifetime } from '#core/components/lifetime';
import { askToCancel } from '#forms/containers/cancelQuestion';
import { standingForms } from '#forms/submission/standingForms';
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
 * Closes a window with fields at once if the user has entered nothing, and otherwise asks first. Without the flag,
 * only entries in forms count, and not what the user has searched for.
 */
export function leaveWindow(element: HTMLElement, close: () => void, keepsEntries = false): void {
  const holdsForm = standingForms().some((form) => element.contains(form.getFormView() as Element));
  const controls = [...element.querySelectorAll<Control>('input, select, textarea')];
  // A form fills in its fields by itself, and so knows better what the user has entered.
  if (holdsForm || !keepsEntries || !controls.some(isFilled)) {
    leave(close, element, true);
    return;
  }
  // The window may close by itself meanwhile, as with its screen, and the question then goes with it.
  const lifetime = new Lifetime();
  whenRemoved(element, () => lifetime.end());
  askToCancel(close, [lifetime]);
}
