import './comboBox.css';
import './wux-combobox.vqtpl';
import { findOption, isNoChoice, selectKey } from '#forms/values/options/optionList';
import { listen } from '#kit/document/listen';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';
import { ReadOnlyBox } from '../choice/readOnlyBox';

/** Offers its options in the phone's own list, and stores the chosen key. */
export class ComboBox extends ChoiceField {
  declare private select: HTMLSelectElement;
  declare private readOnlyBox: ReadOnlyBox;

  override generateFieldSpecificEvents(): void {
    const { drawing, control } = this;
    // Only a later drawing sees this default, and hides the select entry.
    this.includeSelectInd ||= 'N';
    this.select = control[0] as HTMLSelectElement;
    this.readOnlyBox = new ReadOnlyBox(this, this.select, { 'data-combo-static': '' });
    listen(drawing, control, 'change', () => this.updateValue(this.getFieldValue()));
    listen(drawing, control, 'focus', () => {
      this.setValid(true);
      this.clearInvalid();
    });
    listen(drawing, control, 'blur', () => {
      if (!this.validateValue(this.getValue())) this.markInvalid();
    });
  }

  override getFieldValue(): string {
    return this.formCompRendered ? this.select.value : '';
  }

  /** A key that is not offered leaves the list without a selection. */
  override setFieldValue(value: unknown): void {
    if (!this.formCompRendered) return;
    const option = findOption(this.options, value);
    if (option) this.select.value = option.rawKey;
    else if (isNoChoice(this.options, value)) this.select.value = selectKey;
    else this.select.selectedIndex = -1;
    this.readOnlyBox.write(option?.rawValue ?? '');
  }

  override setEnabledField(isEnabled: unknown): void {
    super.setEnabledField(isEnabled);
    if (this.isDisabled()) this.clearInvalid();
  }

  override showState(): void {
    this.readOnlyBox.showState();
    super.showState();
  }
}

registerField('vq.lib.ComboBox', ComboBox, ['wux-combobox'], { showsSuccess: true });
