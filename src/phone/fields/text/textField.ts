import './wux-textfield.vqtpl';
import { isString } from '#core/values/kinds';
import { type CheckRules, isTooLong, type Verdict } from '#forms/checks/judge';
import { judgeText, lengthFault } from '#forms/checks/textChecks';
import { shownLine } from '#forms/values/texts/shownLine';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** These types bring up a phone's own keyboard. A negative amount needs the full one for its sign. */
const inputModes: Record<string, string | undefined> = {
  NUMBER: 'numeric',
  NUMERIC: 'numeric',
  DECIMAL: 'decimal',
  POSITIVE: 'decimal',
  QUANTITY: 'decimal',
  EMAIL: 'email',
};

/** Takes one line of text, and stores it as it was typed. */
export class TextField extends FormElements {
  override generateFieldSpecificEvents(): void {
    const inputMode = inputModes[this.dataType];
    if (inputMode) this.control.attr('inputmode', inputMode);
    this.followTyping();
  }

  /**
   * An input drops line breaks. While its text stands for the stored one, that has to keep them. A copied number or code
   * often has a blank after it, which doesn't belong to it.
   */
  override getFieldValue(): string {
    const [text, stored] = [String(super.getFieldValue()), this.getValue()];
    const isShown = isString(stored) && this.lineOf(stored).replace(/[\r\n]/g, '') === text;
    if (isShown) return stored;
    return this.allowsTyping(' ') ? text : text.trim();
  }

  override setFieldValue(value: unknown): void {
    super.setFieldValue(this.lineOf(value));
  }

  override getScreenViewData(): string {
    return this.lineOf(this.getFieldValue());
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeText(this.lineOf(value), rules);
  }

  /** Returns false while the shown text is too long. It marks nothing. */
  lengthValidation(): boolean {
    return !isTooLong(String(this.getFieldValue()).length, this);
  }

  /** What the user has typed stays as it is. */
  private lineOf(value: unknown): string {
    return this.values.isEntered ? String(value ?? '') : shownLine(value, this.dataType);
  }

  /** Marks the field with the bound that this text breaks, or else with the last message. */
  updateErrorMsg(text: string): void {
    this.markInvalid(lengthFault(text, this));
  }
}

registerField('vq.lib.TextField', TextField, ['wux-textfield'], { showsSuccess: true });
