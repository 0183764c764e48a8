import { publish } from '#core/registries/publish';
import { isBoolean } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { CheckGroup } from '../../toolkit/fields/checkGroup';
import { optionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the list of the ticked keys. */
export class CheckBoxGroup extends optionGroup(CheckGroup) {
  preConfig?: ItemConfig['preConfig'];
  /** A stored value without a box marks the group at the start. */
  handleError?: boolean;

  /** Each box has its key as its name. Business code may give single boxes settings of their own. */
  override settingsOf(item: ItemConfig) {
    const settings = super.settingsOf(item);
    const items = settings.items.map((box) => {
      const name = String(box.inputValue);
      return { ...box, name, ...item.preConfig?.[0]?.[name] };
    });
    return { ...settings, items };
  }

  override get marksUnknown(): boolean {
    return this.handleError === true;
  }

  /** Business code may start single boxes ticked or not, whatever the model holds. */
  override initComponent(): void {
    super.initComponent();
    for (const box of this.items) {
      const { checked } = this.preConfig?.[0]?.[String(box.inputValue)] ?? {};
      if (checked !== undefined) box.setValue(checked);
    }
  }

  /** Business code may give the keys one by one. The form itself gives a flag after the value. */
  override setValue(value: unknown, ...others: unknown[]): this {
    const [flag] = others;
    return flag === undefined || isBoolean(flag)
      ? super.setValue(value, flag)
      : super.setValue([value, ...others]);
  }

  /** Ticks boxes or not, by their keys. Those that are not named keep their state. */
  setValues(states: Record<string, boolean>): this {
    const chosen = this.items.filter(
      ({ inputValue, checked }) => states[String(inputValue)] ?? checked,
    );
    return super.setValue(chosen.map(({ inputValue }) => inputValue));
  }

  override getValue(): unknown {
    const keys = this.getChecked().map(({ inputValue }) => inputValue);
    return keys.length ? keys : '';
  }

  /** Returns the texts of the ticked boxes, whatever is asked for. */
  getDisplayValue(): string[] {
    return this.getChosenTexts();
  }
}

registerType('wux-checkboxgroup', CheckBoxGroup);
publish('varnel.formElement.checkboxgroup', CheckBoxGroup);
