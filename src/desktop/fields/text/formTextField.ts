import { publish } from '#core/registries/publish';
import { characterFault, isAddressType } from '#forms/checks/characterTypes';
import { takesBlanks } from '#forms/checks/enteredText';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeText } from '#forms/checks/textChecks';
import { shownLine } from '#forms/values/texts/shownLine';
import { registerType } from '../../toolkit/base/component';
import { TextField } from '../../toolkit/fields/textField';
import { formField } from '../base/formField';
import { keepSelection } from './keepSelection';

/** Takes a text of the item's type of characters, and stores it as it was typed. */
export class FormTextField extends formField(TextField) {
  /** The type of characters admits the space, too. */
  allowSpaces?: boolean;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), cls: 'x-form-textField' };
  }

  override get isTyped(): boolean {
    return true;
  }

  /** The browser changes the line breaks of a text that it shows. One that nobody has touched stays as it came. */
  override get plainValue(): unknown {
    return this.value ?? '';
  }

  /** A mark shows while the user types, but for an address that is not finished yet. */
  override initComponent(): void {
    this.validateOnKey = !isAddressType(this.vType);
    super.initComponent();
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeText(value, {
      ...rules,
      ownFault: (_, whole) => this.characterFault(String(whole)),
    });
  }

  /** Scripts that replace this check may ask it first. */
  override validator(text: string): boolean | string {
    const { isValid, message } = this.judgeByForm(text);
    return isValid || message;
  }

  /** Returns the message for a text with other characters than the item's type has. */
  characterFault(text: string): string | undefined {
    return characterFault(text, this.vType, this.allowSpaces);
  }

  /** The value is judged first, and stored then. */
  override onBlur(): void {
    this.dropBlanks();
    super.onBlur();
  }

  /** A form that is checked while the user is in the field stores the text as well. */
  protected override tellChange(): void {
    this.dropBlanks();
    super.tellChange();
  }

  override initEvents(): void {
    super.initEvents();
    if (this.vType !== 'alphaNumericToUpper') return;
    this.listen(this.input, 'compositionend', () => this.onInput());
  }

  /** A word that the keyboard is still putting together would stand there twice if code wrote it. */
  override onInput(event?: InputEvent): void {
    const { input } = this;
    if (this.vType === 'alphaNumericToUpper' && !event?.isComposing) {
      keepSelection(input, () => {
        input.value = input.value.toUpperCase();
      });
    }
    if (!this.validateOnKey) this.clearInvalid();
    super.onInput(event);
  }

  protected override writeValue(value: unknown): string {
    return shownLine(value, this.vType);
  }

  /** A copied number often has a blank before or after it. Nobody would see why it is refused. */
  private dropBlanks(): void {
    if (this.isEdited && !takesBlanks(this)) this.setText(this.getText().trim());
  }
}

registerType('wux-textfield', FormTextField);
publish('varnel.formElement.wuxTextField', FormTextField);
