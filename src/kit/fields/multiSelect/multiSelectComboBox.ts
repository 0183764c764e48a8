import {
  chosenOptions,
  type Option,
  optionsOf,
  splitEntries,
} from '#forms/values/options/optionList';
import type { FieldTraits } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';
import { SelectMenu } from '../choice/selectMenu';
import { ComboBox } from '../comboBox/comboBox';

/** Offers its options in a list from which the user chooses several, and stores the list of their keys. */
export class MultiSelectComboBox extends ComboBox {
  protected override get traits(): Partial<FieldTraits> {
    return { invalidClass: 'wux-form-bg-optional' };
  }

  /** A list of chosen keys holds no empty one. */
  protected override firstOptions(config: FieldConfig): Option[] {
    return optionsOf(config);
  }

  override getValue(): string[] {
    return [...this.select.selectedOptions].map(({ value }) => value);
  }

  override isSelectSelected(): boolean {
    return this.getValue().length === 0;
  }

  /** Returns the texts of all the keys, in the order of the options. */
  override getDisplayValue(value: unknown): string[] {
    const chosen = chosenOptions(this.options, splitEntries(this.options, value));
    return this.options.filter((option) => chosen.includes(option)).map(({ rawValue }) => rawValue);
  }

  protected override createMenu(): SelectMenu {
    this.select.multiple = true;
    return new SelectMenu(this, this.select, {
      buttonId: this.pageIds.of(`${this.itemId}_field-button`),
      title: () => this.labelText,
      leftAsItWas: () => this.validate(),
    });
  }

  /** The button shows the first entry while nothing is chosen, and the list leaves it out. */
  protected override listOptions(): void {
    super.listOptions();
    const [first] = this.select.options;
    if (first) first.hidden = true;
  }

  protected override entriesIn(value: unknown): unknown[] {
    return splitEntries(this.options, value);
  }

  protected override ownChoice(): unknown {
    const key = this.config.fireEventOnSingleSelect ? super.ownChoice() : undefined;
    return key === undefined ? undefined : [key];
  }
}
