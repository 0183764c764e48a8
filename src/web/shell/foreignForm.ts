import type { Owner } from '#core/components/lifetime';
import { isForeign } from '#kit/document/foreignParts';

const controls = 'button, input, select, textarea';

/**
 * Takes the controls of a part of the app out of the form that another firm's page has around it, as the pages of many
 * portal servers do. Enter in a field would press a button of that page and send the form, and so would a button without
 * a type. Forms within the app keep their controls. The app's windows may stand in that form, too.
 */
export function keepOutOfForeignForm(owner: Pick<Owner, 'own'>, part: HTMLElement): void {
  const form = part.closest('form');
  if (!form) return;
  const release = () => {
    for (const control of form.querySelectorAll<HTMLInputElement>(controls)) {
      // An empty name stands for no form at all.
      if (control.form === form && !isForeign(control)) control.setAttribute('form', '');
    }
  };
  const releaseOnEnter = ({ key }: KeyboardEvent) => {
    if (key === 'Enter') release();
  };
  // Many older pages press a button of their own at each Enter that their form hears of. The field itself still hears of it.
  const keepEnter = ({ key, target }: KeyboardEvent) => {
    if (key !== 'Enter' || isForeign(target as Element)) return;
    target?.addEventListener('keypress', (event) => event.stopPropagation(), { once: true });
  };
  // The browser looks for the form of a control only after all listeners have run.
  form.addEventListener('click', release, true);
  form.addEventListener('keydown', releaseOnEnter, true);
  form.addEventListener('keypress', keepEnter, true);
  owner.own(() => {
    form.removeEventListener('click', release, true);
    form.removeEventListener('keydown', releaseOnEnter, true);
    form.removeEventListener('keypress', keepEnter, true);
  });
}
