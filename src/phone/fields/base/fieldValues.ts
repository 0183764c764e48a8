import { options } from '#core/options';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, checkMessage } from '#forms/checks/judge';
import { FieldValue, type ValueSteps } from '#forms/values/fieldValue';
import type { FormElements } from './formElements';

const containerTypes = ['FIELD-SET', 'PANEL', 'TABPANEL', 'FORMCOMPOSIT', 'DESIGNER_PANEL'];

/**
 * Brings a field's value to its control, label and mark. An invalid value is stored and marked; only a refused one
 * stays out of the model.
 */
export class FieldValues implements ValueSteps {
  private readonly fieldValue: FieldValue;

  constructor(private readonly field: FormElements) {
    this.fieldValue = new FieldValue(field, this, { storesRefused: true, keepsNumbers: true });
  }

  /** The message for a text that stands in the control but not in the model. */
  get refusal(): string | undefined {
    return this.fieldValue.refusal;
  }

  get isEntered(): boolean {
    return this.fieldValue.isEntered;
  }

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
    this.fieldValue.enter(value);
  }

  /** Stores a value that the user is still typing or dragging. It is too early to judge it. */
  accept(value: unknown): void {
    this.write(value, value);
    this.mark(true);
    this.store(value);
  }

  store(value: unknown): void {
    this.fieldValue.store(value);
  }

  /** Shows a value as it is, since the model holds it already. */
  show(value: unknown): void {
    this.fieldValue.show(value);
  }

  /** An empty field gets no mark here: the user has not had the chance to fill it. */
  clear(): void {
    if (this.fieldValue.isAheadOfLoad) return;
    this.write('', '');
    this.field.updateScreenViewData();
    this.field.setValid(true);
    this.field.clearInvalid();
  }

  /** Marks the text in the control, and lets the field fail until another value replaces it. */
  refuse(message: string): void {
    this.fieldValue.refuse(message);
  }

  /** Judges what the form would send, which is the model's value and not the shown text. */
  check(): boolean {
    const { field, refusal } = this;
    if (refusal !== undefined) field.ErrMsgDetail = refusal;
    const isValid = refusal === undefined && this.acceptsEntry(field.getValue());
    this.mark(isValid);
    return isValid;
  }

  showFirst(): void {
    const { field } = this;
    field.initialValue = '';
    if (containerTypes.includes(field.itemType ?? '')) return;
    const value = this.fieldValue.begin(field.value);
    if (!isEmpty(value)) this.present(value);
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
    field.updateScreenViewData();
    if (field.marks.hasError) field.markInvalidField();
  }

  // These are the phone's own steps in the life of a value.

  isBeingEdited(): boolean {
    return this.field.isBeingEdited();
  }

  showGiven(value: unknown): void {
    const isValid = this.acceptsEntry(value);
    this.write(value, value);
    this.mark(isValid);
  }

  /** Nobody could mend a value in view mode, so none is marked there, and none keeps the form from being sent. */
  acceptsEntry(value: unknown): boolean {
    return this.field.mode === 'view' || this.field.validateValue(value);
  }

  /** A value that is wrong stays as it was entered. */
  showEntry(value: unknown, isAccepted: boolean): void {
    const { field } = this;
    const { failureKey } = field;
    this.write(value, isAccepted ? field.formatValue(value) : value);
    if (!isAccepted && failureKey) field.ErrMsgDetail = checkMessage(failureKey, field.elemLabel);
    this.mark(isAccepted);
  }

  markRefusal(message = ''): string {
    this.field.ErrMsgDetail = message;
    this.mark(false);
    return message;
  }

  private present(value: unknown): void {
    this.showEntry(value, this.acceptsEntry(value));
    this.field.updateScreenViewData();
  }

  private write(value: unknown, shown: unknown): void {
    const { field } = this;
    this.fieldValue.refusal = undefined;
    field.value = value;
    field.setFieldValue(shown ?? '');
    if (field.labelAlignType === 'INLINE') field.labels.raise(!isEmpty(value));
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
      doMinMaxValidation: (text, limits) => field.doMinMaxValidation(text, limits),
      handleValidateEvent: (text) => field.handleValidateEvent(text),
    };
  }
}
