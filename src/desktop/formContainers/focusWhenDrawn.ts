import type { FormManager } from '#forms/manager/formManager';
import { formElementOf } from '#forms/submission/standingForms';
import type { Panel } from '../toolkit/panel/panel';
import { focusFirst } from '../toolkit/windows/window';

/** In milliseconds. The form may first be covered by the mask of a request, or locked until its data has come. */
const pauseWhileBusy = 100;

function giveFocus(form: FormManager, panel: Panel): void {
  // An element under a mask or in a locked form can't get the focus.
  if (panel.element?.closest('[aria-busy="true"]') || formElementOf(form)?.inert) {
    panel.later(pauseWhileBusy, () => giveFocus(form, panel));
    return;
  }
  const { activeElement } = document;
  const isThere = panel.body?.contains(activeElement) && activeElement?.checkVisibility();
  if (!isThere) focusFirst(panel.body);
}

/** Gives the focus to a form that has been drawn, unless its own code or the user has already moved it there. */
export function focusWhenDrawn(form: FormManager, panel: Panel): void {
  // Delayed, since business code may hide the first fields right after the event.
  form.on('initialized', () => panel.later(0, () => giveFocus(form, panel)));
}
