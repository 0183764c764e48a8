import { chosenOptions } from '#forms/values/options/optionList';
import { listen } from '#kit/document/listen';
import type { FormElements } from '../base/formElements';
import { ReadOnlyBox } from './readOnlyBox';

/** Reads and writes the check boxes or radio buttons of one drawing of a group. */
export class OptionGroup {
  readonly readOnlyBox: ReadOnlyBox;
  private readonly inputs: HTMLInputElement[];

  /** The read-only box holds the item id in the attribute `boxMarker`. */
  constructor(
    private readonly field: FormElements,
    boxMarker: string,
  ) {
    const group = field.cell.querySelector('[data-control]') as HTMLElement;
    this.inputs = [...group.querySelectorAll('input')];
    this.readOnlyBox = new ReadOnlyBox(field, group, {
      class: 'vq-form__input-no-border',
      [boxMarker]: field.itemId,
    });
    listen(field.drawing, field.control, 'change', () => field.updateValue(field.getFieldValue()));
  }

  checkedKeys(): string[] {
    return this.inputs.filter(({ checked }) => checked).map(({ value }) => value);
  }

  /** Checks exactly the options of this value. */
  check(value: unknown): void {
    const { options } = this.field;
    const chosen = chosenOptions(options, value);
    for (const [index, input] of this.inputs.entries()) {
      input.checked = chosen.some((option) => option === options[index]);
    }
    const shown = options.filter((option) => chosen.includes(option));
    this.readOnlyBox.write(shown.map(({ rawValue }) => rawValue.trim()).join(','));
  }
}
