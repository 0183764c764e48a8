import { options } from '#core/options';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, checkMessage } from '#forms/checks/judge';
import { rowOf } from '#forms/rows/fieldAddress';
import { notifyAmounts } from '#forms/values/numbers/linkedCurrency';
import { startValue } from '#forms/values/startValue';
import type { FormElements } from './formElements';

const containerTypes = ['FIELD-SET', 'PANEL', 'TABPANEL', 'FORMCOMPOSIT', 'DESIGNER_PANEL'];

/**
 * Keeps a field's control, its mark and the model in step. An invalid value is stored and marked;
 * only a refused one stays out of the model.
 */
export class FieldValues {
  /** Holds the message for a text that stands in the control but not in the model. */
  refusal?: string;

  constructor(private readonly field: FormElements) {}

  get isRefusing(): boolean {
    return this.refusal !== undefined;
  }

  judge(value: unknown): boolean {
    const { field } = this;
    field.ErrMsgDetail = '';
    const { isValid, message } = field.judgeValue(value, this.rules());
    // The handler that refuses a value may have marked the field with a message of its own.
    if (isValid || message) field.ErrMsgDetail = message;
    return isValid;
  }

  /** Shows a value in its display form, and stores it. */
  update(value: unknown): void {
    this.present(value);
    this.field.updateModelData(value);
  }

  /** Stores a value that the user is still typing or dragging. It is too early to judge it. */
  accept(value: unknown): void {
    this.write(value, value);
    this.mark(true);
    this.field.updateModelData(value);
  }

  /** Shows a value as it is, since the model holds it already. */
  show(value: unknown): void {
    const isValid = this.field.validateValue(value);
    this.write(value, value);
    this.mark(isValid);
  }

  /** An empty field gets no mark here: the user has not had the chance to fill it. */
  clear(): void {
    this.write('', '');
    this.field.setValid(true);
    this.field.clearInvalid();
  }

  /** Marks the text in the control, and lets the field fail until another value takes its place. */
  refuse(message: string): void {
    this.refusal = message;
    this.field.ErrMsgDetail = message;
    this.mark(false);
  }

  /** Judges what the form would send, which is the model's value and not the shown text. */
  check(): boolean {
    const { field, refusal } = this;
    if (refusal !== undefined) field.ErrMsgDetail = refusal;
    const isValid = refusal === undefined && field.validateValue(field.getValue());
    this.mark(isValid);
    return isValid;
  }

  /** The item's own value fills a gap in the model, without marking the form as changed. */
  showFirst(): void {
    const { field } = this;
    field.initialValue = '';
    if (containerTypes.includes(field.itemType ?? '')) return;
    const stored = field.getValue();
    const value = startValue(stored, field.value);
    if (isEmpty(value)) return;
    if (value !== stored) {
      field.model.updateField(field.itemId, value, ...rowOf(field.address));
      notifyAmounts(field.model, field.itemId);
    }
    field.initialValue = value;
    this.present(value);
  }

  /** Fills a control that was drawn anew. An empty one keeps its mark. */
  showAgain(): void {
    const { field } = this;
    const value = field.getValue();
    if (!isEmpty(value)) {
      this.present(value);
      return;
    }
    this.write('', '');
    if (field.marks.hasError) field.markInvalidField();
  }

  private present(value: unknown): void {
    const { field } = this;
    const { failureKey } = field;
    const isValid = field.validateValue(value);
    this.write(value, isValid ? field.formatValue(value) : value);
    if (!isValid && failureKey) field.ErrMsgDetail = checkMessage(failureKey, field.elemLabel);
    this.mark(isValid);
  }

  private write(value: unknown, shown: unknown): void {
    const { field } = this;
    this.refusal = undefined;
    field.value = value;
    field.setFieldValue(shown ?? '');
    if (field.labelAlignType === 'INLINE') field.labels.raise(!isEmpty(value));
    field.updateScreenViewData();
  }

  private mark(isValid: boolean): void {
    const { field } = this;
    field.setValid(isValid);
    if (!isValid) {
      field.markInvalid();
      return;
    }
    field.clearInvalid();
    const isWanted = options.form.showValidationSuccessIcon && field.requiredInd === 'Y';
    if (isWanted && field.showsSuccess) field.markValid();
  }

  private rules(): CheckRules {
    const { field } = this;
    const { elemLabel, itemType, dataType, allowBlank, minLength, maxLength } = field;
    return {
      elemLabel,
      itemType,
      dataType,
      allowBlank,
      minLength,
      maxLength,
      ownFault: (text, value) =>
        field.fieldSpecificValidation(text, value) ? undefined : field.ErrMsgDetail,
      handleValidateEvent: (text) => field.handleValidateEvent(text),
    };
  }
}
