import { options } from '#core/options';

/** These stay set for every later form of the app. */
export function setFormOptions(): void {
  options.form.errorLblPosition = 'inline';
  options.form.showValidationSuccessIcon = true;
}
