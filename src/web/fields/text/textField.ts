/*
 * Adds typing rules to the shared text field. The length limit works twice: as an attribute of the
 * input, and in `blockTyping`, which also applies the character mask.
 */
import type { TextControl } from '#kit/fields/base/typing';
import { TextField as SharedTextField } from '#kit/fields/text/textField';
import { blockTyping, lengthAttribute } from './blockTyping';

/** Takes one line of text, and only characters that its item allows. */
export class TextField extends SharedTextField {
  override createTextField(): void {
    super.createTextField();
    this.addClass('jqm-wuxTextField');
    blockTyping(this.getControl() as TextControl, this.config);
  }

  override getFieldConfig(): Record<string, string> {
    // A `maxLength` of 0, or none, gives an empty object here, so the input gets no `maxlength`.
    const length = lengthAttribute(this.config.maxLength);
    return { ...super.getFieldConfig(), type: 'text', ...length };
  }
}
