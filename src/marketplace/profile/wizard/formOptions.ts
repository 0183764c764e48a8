import type { Owner } from '#core/components/lifetime';
import { options } from '#core/options';

const wizards = new Set<Owner>();

/** What the app has set for all other forms. */
let others: Partial<typeof options.form> = {};

/** Marks the fields of the profile with icons. Once the wizard has ended, forms show their messages again. */
export function setFormOptions(wizard: Owner): void {
  if (wizards.has(wizard)) return;
  if (wizards.size === 0) {
    const { errorLblPosition, showValidationSuccessIcon } = options.form;
    others = { errorLblPosition, showValidationSuccessIcon };
  }
  wizards.add(wizard);
  Object.assign(options.form, { errorLblPosition: 'inline', showValidationSuccessIcon: true });
  wizard.own(() => {
    wizards.delete(wizard);
    if (wizards.size === 0) Object.assign(options.form, others);
  });
}
