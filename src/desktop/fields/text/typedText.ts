import { characterFault, isAddressType } from '#forms/checks/characterTypes';
import { shownLine } from '#forms/values/texts/shownLine';
import type { ClassOf } from '../../forms/items/formItem';
import type { TextField } from '../../toolkit/fields/textField';
import { formField } from '../base/formField';
import { keepSelection } from './keepSelection';

/** Makes a field of the toolkit one that takes a text of the item's type of characters. */
export function typedText<Base extends ClassOf<TextField>>(Base: Base) {
  return class TypedText extends formField(Base) {
    /** The type of characters admits the space, too. */
    declare allowSpaces?: boolean;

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

    protected override writeValue(value: unknown): string {
      return shownLine(value, this.vType);
    }

    /** Returns the message for a text with other characters than the item's type has. */
    characterFault(text: string): string | undefined {
      return characterFault(text, this.vType, this.allowSpaces);
    }

    override onInput(): void {
      const { input } = this;
      if (this.vType === 'alphaNumericToUpper') {
        keepSelection(input, () => {
          input.value = input.value.toUpperCase();
        });
      }
      if (!this.validateOnKey) this.clearInvalid();
      super.onInput();
    }
  };
}
