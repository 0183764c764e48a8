import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { Hidden } from '../../toolkit/fields/hidden';
import { formField } from '../base/formField';

/** Holds a value that only code sets, and tells the form's handlers of each. */
export class HiddenField extends formField(Hidden) {
  override get tellsCodeValue(): boolean {
    return true;
  }

  /** Nobody can leave this field, so a value from business code is stored at once. */
  override setValue(value: unknown, updatesModel = true): this {
    super.setValue(value, false);
    if (updatesModel) this.syncModelData(true);
    return this;
  }

  /** Scripts listen for each value that the field gets, even if it is the old one. */
  override showValue(value: unknown): void {
    const { value: old, rendered } = this;
    super.showValue(value);
    if (rendered) this.fireEvent('change', this, value, old);
  }

  override getErrors(): string[] {
    return [];
  }

  protected override writeContent(): void {
    this.setFieldValue(this.value);
  }
}

registerType('wux-hidden', HiddenField);
publish('varnel.formElement.wuxHiddenField', HiddenField);
