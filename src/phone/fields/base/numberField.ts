import type { Count } from '#forms/contract/definition';
import {
  allowsAmountTyping,
  amountToEdit,
  plainAmount,
  readAmount,
} from '#forms/values/numbers/plainAmount';
import { FormElements } from './formElements';
import type { TypingOptions } from './typedInput';

/**
 * The base of the fields whose number is typed. The model holds the plain number. The input
 * shows it in the user's format, and in a form to edit while it has the focus.
 */
export abstract class NumberField extends FormElements {
  decimalPrecision?: Count;

  /** Returns the text of the input while it does not have the focus. */
  protected abstract displayText(stored: unknown): string;

  protected editText(stored: unknown): string {
    return amountToEdit(stored);
  }

  protected readText(text: string): string {
    return readAmount(text);
  }

  protected get input(): HTMLInputElement | undefined {
    return this.control[0] as HTMLInputElement | undefined;
  }

  private get isEditing(): boolean {
    const { input } = this;
    return input !== undefined && input === document.activeElement && !input.readOnly;
  }

  override generateFieldSpecificEvents(): void {
    this.followTyping();
  }

  override followTyping(options?: TypingOptions): void {
    super.followTyping({ editText: (stored) => this.editText(stored), ...options });
  }

  /** The server may have sent a number. While the text stands for it, nothing has changed. */
  override getFieldValue(): unknown {
    const plain = this.readText(this.input?.value ?? '');
    const stored = this.getValue() ?? '';
    return plain === plainAmount(stored) ? stored : plain;
  }

  /** A text that the user is typing stays while it stands for the value, and so does the caret. */
  override setFieldValue(value: unknown): void {
    if (!this.isEditing) {
      super.setFieldValue(this.displayText(value));
    } else if (this.readText(this.input?.value ?? '') !== plainAmount(value)) {
      super.setFieldValue(this.editText(value));
    }
  }

  /** The value is formatted only when it is shown: a formatted text cannot be formatted again. */
  override formatValue(value: unknown): unknown {
    return value;
  }

  override allowsTyping(typed: string): boolean {
    return allowsAmountTyping(typed, this.dataType || undefined);
  }

  setDecimalPrecision(precision: Count): void {
    this.decimalPrecision = precision;
    this.reformat();
  }

  /** Shows the value again after its format has changed. A text that is being typed has no format yet. */
  protected reformat(): void {
    if (!this.formCompRendered || this.values.isRefusing) return;
    if (!this.isEditing) this.setFieldValue(this.value ?? '');
    this.updateScreenViewData();
  }
}
