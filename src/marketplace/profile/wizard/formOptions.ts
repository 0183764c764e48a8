import { options } from '#core/options';

/** Sets options that also apply to every later form of the app. */
export function setFormOptions(): void {
  options.form.errorLblPosition = 'inline';
  options.form.showValidationSuccessIcon = true;
}
