import { chosenOptions, type Option, splitEntries } from '#forms/values/options/optionList';
import { OptionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the list of the ticked keys. */
export class CheckBoxGroup extends OptionGroup {
  protected override get role() {
    return 'group' as const;
  }

  override getValue(): string[] {
    return this.checkedKeys;
  }

  /** The keys in the stored value, also those that are not offered. */
  get valuesArray(): unknown[] {
    return splitEntries(this.options, this.value);
  }

  getValuesArray(): unknown[] {
    return this.valuesArray;
  }

  getItemValue(): string[] {
    return this.chosenIn(this.value).map(({ rawKey }) => rawKey);
  }

  /** Returns the key of each box, or the empty text for one that is not ticked. */
  getallCheckedUnCheckedValue(): string[] {
    return this.inputs.map(({ checked, value }) => (checked ? value : ''));
  }

  /** Business code may lock single boxes. */
  override showState(): void {
    super.showState();
    for (const input of this.inputs) {
      if (this.config.preConfig?.[0]?.[input.value]?.disabled) input.disabled = true;
    }
  }

  /** A text may hold several keys, unless it is one itself. */
  protected override chosenIn(value: unknown): Option[] {
    const chosen = chosenOptions(this.options, splitEntries(this.options, value));
    return this.options.filter((option) => chosen.includes(option));
  }
}
