import type { FormManager } from '#forms/manager/formManager';
import type { Panel } from '../toolkit/panel/panel';

/** Gives the focus to a form that has come at last, unless its own code or the user has put it there already. */
export function focusWhenDrawn(form: FormManager, panel: Panel, focus: () => void): void {
  form.on('initialized', () => {
    // Business code may hide the first fields in the same turn.
    panel.later(0, () => {
      const { activeElement } = document;
      const isThere = panel.body?.contains(activeElement) && activeElement?.checkVisibility();
      if (!isThere) focus();
    });
  });
}
