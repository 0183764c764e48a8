import { isObject } from '#core/values/kinds';
import type { FieldValue } from '../contract/wrapper';
import type { ModelData } from '../model/modelData';
import { fieldAt, whenRowDrawn } from './findField';
import type { FormManager } from './formManager';
import type { Row } from './liveForm';

/** Shows values that code has written to the model. The fields do not write them back. */
export class ModelToScreen {
  /**
   * The data on the screen. A whole load may replace the model's data, and omit values that fields
   * still show.
   */
  private shownData: ModelData;

  constructor(private readonly form: FormManager) {
    this.shownData = form.model.getModelData();
  }

  updateField(itemId: string, value: unknown, row: Row): void {
    const { form } = this;
    if (form.formPanelRendered) {
      this.showValue(itemId, value, row);
      return;
    }
    const held = form.model.getValue(itemId, ...row);
    form.add_to_queue(() => {
      // The model may have a newer value by the time that this call runs.
      const latest = form.model.getValue(itemId, ...row);
      this.showValue(itemId, latest === held ? value : (latest ?? ''), row);
    });
  }

  updateForm(data: unknown): void {
    if (!this.form.formPanelRendered) {
      this.form.add_to_queue(this.updateForm, this, [data]);
      return;
    }
    if (!isObject(data) || !this.hasFields()) return;
    const gone = Object.keys(this.shownData).filter((id) => !(id in data));
    this.shownData = data;
    this.setValues([
      ...gone.map((id) => ({ id, value: '' })),
      ...Object.entries(data).map(([id, value]) => ({ id, value })),
    ]);
    // Business code hears of the data next, and may set any value but one that the user is typing.
    this.form.model.arrived?.forgetEntries();
  }

  private hasFields(): boolean {
    return !this.form.hasWrapperEnded && this.form.wrapper.hasChildren();
  }

  private showValue(itemId: string, value: unknown, row: Row): void {
    whenRowDrawn(this.form, row, (now) => this.showInField(itemId, value, now));
  }

  private showInField(itemId: string, value: unknown, row: Row): void {
    if (!this.hasFields()) return;
    const { form } = this;
    const [index, multiFormId] = row;
    const field = fieldAt(form, itemId, row);
    if (form.lazzyFormPanel) field?.setValue?.(value, false);
    else this.setValues([{ id: itemId, value, index, multiFormId, managerScope: form }]);
    field?.noteCodeValue?.();
    // An export prints what the field shows: the label of a choice, and never a password.
    if (!field?.getScreenViewData || field.triggerField) return;
    const formId = field.formId ?? form.formId;
    form.screenView.updateScreenViewData(formId, itemId, field.getScreenViewData(), ...row);
  }

  private setValues(values: FieldValue[]): void {
    if (this.form.wrapper.setValues(values, false) !== false) return;
    for (const { id, value, index, multiFormId } of values) {
      fieldAt(this.form, id, [index, multiFormId])?.setValue?.(value, false);
    }
  }
}
