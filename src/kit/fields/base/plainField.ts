import { enteredTextFault } from '#forms/checks/enteredText';
import { judgedText } from '#forms/checks/judge';
import { $ } from '../../document/jquery';
import { isYes } from './fieldConfig';
import { marksOf } from './fieldMarks';
import {
  addFieldOperations,
  addMissing,
  blankMessage,
  isOnShow,
  nameOf,
  type OperableField,
} from './fieldOperations';

interface PlainField extends OperableField {
  formField?: JQuery;
  /** Holds the message of the last check that failed. */
  ErrMsgDetail?: string;
  getFormField(): JQuery;
}

/** With these, a class that is not built on `Field` keeps its control, and takes part in the check of its form. */
const plainField = {
  setFormField(field: JQuery) {
    this.formField = field;
  },
  getFormField(): JQuery {
    return this.formField ?? $();
  },
  getControl(): Element | undefined {
    return this.getFormField()[0];
  },
  getCompositeWidth: (anchor?: string) => anchor,
  findLastFocussedField() {
    globalThis.focusEle = this;
  },

  isVisible(): boolean {
    return isOnShow(this.getComponentDOM());
  },
  isDisabled(): boolean {
    return this.getComponentDOM().querySelector('[disabled]') !== null;
  },
  /** A mark that the class or other code has set holds until it is cleared. */
  validate(): boolean {
    const { config, canValidate } = this;
    const marks = marksOf(this);
    if (!canValidate) return true;
    if (marks.isByCode) return false;
    const text = judgedText(this.getValue?.());
    const missing = isYes(config.requiredInd) ? blankMessage(this) : undefined;
    const fault = text ? enteredTextFault(text, { ...config, label: nameOf(this) }) : missing;
    this.ErrMsgDetail = fault ?? '';
    if (fault === undefined) marks.clear();
    else marks.show(fault, false);
    return fault === undefined;
  },
} satisfies Record<string, unknown> & ThisType<PlainField>;

/** Gives a class of business code whatever it lacks as a field. */
export function completeFieldClass(Field: { prototype: object }): void {
  addFieldOperations(Field);
  addMissing(Field, plainField);
}
