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

/** Asks before it closes a window whose fields the user has filled in. */
export function leaveWindow(element: HTMLElement, close: () => void): void {
  const fields = Object.assign(new Lifetime(), { getFormView: () => element });
  // The window may close by itself meanwhile, as with its screen, and the question then goes with it.
  whenRemoved(element, () => fields.end());
  // A form fills in its fields by itself, and so knows better what the user has entered.
  const holdsForm = standingForms().some((form) => element.contains(viewOf(form)));
  if (!holdsForm) standWithInput(fields, () => true);
  leave(close, element, true);
  // The other ways out ask only about forms.
  standNoLonger(fields);
}
