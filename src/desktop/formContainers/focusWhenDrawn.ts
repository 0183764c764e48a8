import type { FormManager } from '#forms/manager/formManager';
import type { Panel } from '../toolkit/panel/panel';

/** The form may start with a request that covers it for a moment. */
const pauseUnderMask = 100;

function giveFocus(panel: Panel, focus: () => void): void {
  // Nothing under a mask takes the focus.
  if (panel.element?.closest('[aria-busy="true"]')) {
    panel.later(pauseUnderMask, () => giveFocus(panel, focus));
    return;
  }
  const { activeElement } = document;
  const isThere = panel.body?.contains(activeElement) && activeElement?.checkVisibility();
  if (!isThere) focus();
}

/** Gives the focus to a form that has come at last, unless its own code or the user has put it there already. */
export function focusWhenDrawn(form: FormManager, panel: Panel, focus: () => void): void {
  // Business code may hide the first fields in the same turn.
  form.on('initialized', () => panel.later(0, () => giveFocus(panel, focus)));
}
