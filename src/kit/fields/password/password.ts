import { TextField } from '../text/textField';

/** Takes a secret, which travels with the form's data, but never into an export. */
export class Password extends TextField {
  override getFieldConfig(): Record<string, string> {
    return { ...super.getFieldConfig(), type: 'password' };
  }
}
