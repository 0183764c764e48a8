import { isPlainAmount } from '#core/numbers/amountFormatter';
import { amountToEdit, plainAmount } from '#forms/values/numbers/plainAmount';
import type { ClassOf } from '../../forms/items/formItem';
import type { TextField } from '../../toolkit/fields/textField';
import { formField } from './formField';

/** Makes a text field of the toolkit one of a form that shows a number in the user's format. */
export function formattedNumber<Base extends ClassOf<TextField>>(Base: Base) {
  return class FormattedNumber extends formField(Base) {
    // These steps are a class's own.

    /** Returns the plain number of a value from the model or from code. */
    plainOf(value: unknown): string {
      return plainAmount(value);
    }

    /** Returns the number as it stands while the user is elsewhere. */
    formatNumber(plain: string): string {
      return amountToEdit(plain);
    }

    /** Only writes the number into the field. */
    showNumber(plain: unknown): void {
      super.setValue(plain);
    }

    /** Writes the number anew after its format has changed. */
    showAgain(): void {
      const plain = this.plainOf(this.getValue());
      if (isPlainAmount(plain)) this.showNumber(plain);
    }

    /**
     * Group separators would stand in the way of new digits. Another text loses the selection that the key Tab
     * has made, while a click still places the caret afterwards.
     */
    override onFocus(): void {
      this.showAgain();
      this.input.select();
      super.onFocus();
    }

    override onBlur(): void {
      super.onBlur();
      this.showAgain();
    }

    protected override writeValue(value: unknown): string {
      const plain = this.plainOf(value);
      return this.hasFocus && this.takesInput() ? amountToEdit(plain) : this.formatNumber(plain);
    }
  };
}
