import { Lifetime } from '#core/components/lifetime';
import { standingForms, standWithInput, viewOf } from '#forms/submission/standingForms';
import '#kit/leaving/answers';
import { whenRemoved } from '#kit/document/elements/removal';
import { hasFilledFields } from './filledFields';

/**
 * From now on, the user is asked before a step of their own closes this window while its fields are filled in, as when
 * they open a notification.
 */
export function askAboutWindow(element: HTMLElement): void {
  // A form fills in its fields by itself, and so knows better what the user has entered.
  const holdsForm = standingForms().some((form) => element.contains(viewOf(form)));
  const content = element.querySelector('[data-content-id]');
  if (holdsForm || !content || !element.isConnected) return;
  const fields = Object.assign(new Lifetime(), { getFormView: () => content });
  whenRemoved(element, () => fields.end());
  standWithInput(fields, () => hasFilledFields(element));
}
