import { publish } from '#core/registries/publish';
import { characterFault, isAddressType } from '#forms/checks/characterTypes';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeText } from '#forms/checks/textChecks';
import { registerType } from '../../toolkit/base/component';
import { TextField as ToolkitTextField } from '../../toolkit/fields/textField';
import { formField } from '../base/formField';

/** Takes one line of text, and stores it as it was typed. */
export class TextField extends formField(ToolkitTextField) {
  /** The type of characters admits the space, too. */
  declare allowSpaces?: boolean;

  override get isTyped(): boolean {
    return true;
  }

  /** A mark shows while the user types, but for an address that is not finished yet. */
  override initComponent(): void {
    this.validateOnKey = !isAddressType(this.vType);
    super.initComponent();
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const ownFault = (text: string) => characterFault(text, this.vType, this.allowSpaces);
    return judgeText(value, { ...rules, ownFault });
  }

  protected override onInput(): void {
    const { input } = this;
    if (this.vType === 'alphaNumericToUpper') {
      const { selectionStart, selectionEnd } = input;
      input.value = input.value.toUpperCase();
      input.setSelectionRange(selectionStart, selectionEnd);
    }
    if (!this.validateOnKey) this.clearInvalid();
    super.onInput();
  }
}

registerType('wux-textfield', TextField);
publish('varnel.formElement.wuxTextField', TextField);
