import type { FormManager } from '#forms/manager/formManager';
import type { Panel } from '../toolkit/panel/panel';

/** Gives the focus to a form that has come at last, unless its own code or the user has put it there already. */
export function focusWhenDrawn(form: FormManager, panel: Panel, focus: () => void): void {
  form.on('initialized', () => {
    // Business code hides fields in the same turn.
    panel.later(0, () => {
      if (!panel.body?.contains(document.activeElement)) focus();
    });
  });
}
