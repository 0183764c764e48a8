import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { CheckGroup } from '../../toolkit/fields/checkGroup';
import { optionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the list of the ticked keys. */
export class CheckBoxGroup extends optionGroup(CheckGroup) {
  declare preConfig?: ItemConfig['preConfig'];
  /** A stored value without a box marks the group at the start. */
  declare handleError?: boolean;

  /** Each box has its key as its name. */
  override settingsOf(item: ItemConfig) {
    const settings = super.settingsOf(item);
    const items = settings.items.map((box) => ({ ...box, name: String(box.inputValue) }));
    return { ...settings, items };
  }

  override get marksUnknown(): boolean {
    return this.handleError === true;
  }

  /** Business code may start single boxes ticked or locked, whatever the model holds. */
  override initComponent(): void {
    super.initComponent();
    for (const box of this.items) {
      const { checked, disabled } = this.preConfig?.[0]?.[String(box.inputValue)] ?? {};
      if (checked !== undefined) box.setValue(checked);
      if (disabled) box.disable();
    }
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
