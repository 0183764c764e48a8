import type { FormManager } from '../manager/formManager';

/**
 * Call this after a save. The server may give a record a version, which the form sends back with all other values, so
 * that no save undoes one from another device. If the form stays open, its next save needs the new version.
 */
export function takeVersion({ model }: FormManager, answer: object): void {
  if ('VERSION' in answer) model.updateField('VERSION', answer.VERSION);
}
