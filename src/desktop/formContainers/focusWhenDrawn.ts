import type { FormManager } from '#forms/manager/formManager';
import type { Panel } from '../toolkit/panel/panel';
import { focusFirst } from '../toolkit/windows/window';

/** In milliseconds. The form may first be covered by the mask of a request. */
const pauseUnderMask = 100;

function giveFocus(panel: Panel): void {
  // An element under a mask can't get the focus.
  if (panel.element?.closest('[aria-busy="true"]')) {
    panel.later(pauseUnderMask, () => giveFocus(panel));
    return;
  }
  const { activeElement } = document;
  const isThere = panel.body?.contains(activeElement) && activeElement?.checkVisibility();
  if (!isThere) focusFirst(panel.body);
}

/** Gives the focus to a form that has been drawn, unless its own code or the user has already moved it there. */
export function focusWhenDrawn(form: FormManager, panel: Panel): void {
  // Delayed, since business code may hide the first fields right after the event.
  form.on('initialized', () => panel.later(0, () => giveFocus(panel)));
}
