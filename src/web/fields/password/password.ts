import type { TextControl } from '#kit/fields/base/typing';
import { Password as SharedPassword } from '#kit/fields/password/password';
import { blockTyping } from '../text/blockTyping';

/** Takes a new password. The stored one never shows, and stays until the user types another. */
export class Password extends SharedPassword {
  /** True while the model may have a password that the input doesn't show. */
  declare private isUnseen: boolean;

  override createTextField(): void {
    super.createTextField();
    blockTyping(this.getControl() as TextControl, this.config);
  }

  override getFieldConfig(): Record<string, string> {
    const className = `wux-textbox ${this.config.customClass ?? ''}`.trim();
    return { ...super.getFieldConfig(), class: className };
  }

  override getValue(): unknown {
    const typed = super.getValue();
    return typed === '' && this.isUnseen ? (this.value ?? '') : typed;
  }

  override syncModelData(): void {
    const typed = super.getValue();
    const { isUnseen } = this;
    if (typed === '' && isUnseen) {
      // The user has emptied the input, so the earlier password counts again.
      this.setValue(this.value);
      return;
    }
    this.isUnseen = false;
    super.syncModelData();
    // The model still has the earlier password while the form refuses the typed one.
    if (this.value !== typed) this.isUnseen ||= isUnseen;
  }

  protected override showValue(): void {
    this.isUnseen = true;
    super.showValue('');
  }
}
