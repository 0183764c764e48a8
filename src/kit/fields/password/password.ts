import { TextField } from '../text/textField';

/** Takes a secret, which travels with the form's data, but never into an export. */
export class Password extends TextField {
  /** With "off", the browser would still fill in the password with which the user signs on. */
  override getFieldConfig(): Record<string, string> {
    return { ...super.getFieldConfig(), type: 'password', autocomplete: 'new-password' };
  }
}
