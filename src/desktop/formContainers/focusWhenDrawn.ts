import type { FormManager } from '#forms/manager/formManager';
import type { Panel } from '../toolkit/panel/panel';
import { firstControl } from '../toolkit/windows/window';

/** The form may start with a request that covers it for a moment. */
const pauseUnderMask = 100;

function giveFocus(panel: Panel): void {
  // Nothing under a mask takes the focus.
  if (panel.element?.closest('[aria-busy="true"]')) {
    panel.later(pauseUnderMask, () => giveFocus(panel));
    return;
  }
  const { activeElement } = document;
  const isThere = panel.body?.contains(activeElement) && activeElement?.checkVisibility();
  if (!isThere) firstControl(panel.body)?.focus();
}

/** Gives the focus to a form that has come at last, unless its own code or the user has put it there already. */
export function focusWhenDrawn(form: FormManager, panel: Panel): void {
  // Business code may hide the first fields in the same turn.
  form.on('initialized', () => panel.later(0, () => giveFocus(panel)));
}
