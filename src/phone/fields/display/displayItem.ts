import { isEmpty } from '#core/values/kinds';
import { FormElements } from '../base/formElements';

/** The base of the items that show something of their own, whether or not they have a value. */
export class DisplayItem extends FormElements {
  /** An export prints the item even if no value ever comes. */
  override generateFieldSpecificEvents(): void {
    this.updateScreenViewData();
  }

  override getFieldValue(): unknown {
    return '';
  }

  override setFieldValue(_value: unknown): void {}

  /** An item that has never had a value stays out of the form's data. */
  override reset(): void {
    if (!isEmpty(this.initialValue) || !isEmpty(this.getValue())) super.reset();
  }
}
