import { isArray, isBoolean, isEmpty, isNumber, isObject, isString } from '#core/values/kinds';
import type { FieldValue } from '#forms/contract/wrapper';
import { fieldAt } from '#forms/manager/findField';
import { isInRow } from '#forms/model/modelData';
import type { Container } from '../base/container';
import { Emitter } from '../base/emitter';
import { Field } from '../fields/field';
import { type SubmitOptions, submitForm } from './submitForm';

const sources = new WeakMap<object, Form>();

/** Returns the form whose `getValues` has given these values. */
export const formOfValues = (values: object): Form | undefined => sources.get(values);

/** The fields of a container, wherever they stand in it. */
export class Form extends Emitter {
  declare container: Container;
  /** If true, `reset` returns to the values that were last set in bulk. */
  keepsResetValues?: boolean;

  constructor(settings: { container: Container; keepsResetValues?: boolean }) {
    super(settings);
  }

  /** A request that sends the form's values names the form, and so locks this part of the page. */
  getFormView(): Container {
    return this.container;
  }

  /** Returns the fields in the order of the page. */
  get items(): Field[] {
    return this.container.findBy((component) => component instanceof Field) as Field[];
  }

  findField(key: string): Field | undefined {
    // Many fields have no name.
    return this.items.find((field) => field.id === key || (key && field.getName() === key));
  }

  /**
   * Returns the values of the fields that have a name and can be used. Some fields keep a further value in a
   * hidden input, which has a name of its own.
   */
  getValues(): Record<string, unknown> {
    const fields = this.items.filter((field) => field.getName() && !field.disabled);
    const inputs = fields.flatMap(({ element }) => [
      ...(element?.querySelectorAll<HTMLInputElement>('input[type="hidden"][name]:enabled') ?? []),
    ]);
    const values = Object.fromEntries([
      ...inputs.map(({ name, value }) => [name, value]),
      ...fields
        .map((field) => [field.getName(), field.getSubmitValue()])
        .filter(([, value]) => value !== undefined),
    ]);
    sources.set(values, this);
    return values;
  }

  submit(options: SubmitOptions = {}): void {
    submitForm(this, options);
  }

  /** Sets the values of many fields. With `hasFeedback`, the result says whether there was a field for each value. */
  setValues(entries: FieldValue[], hasFeedback: true): boolean;
  setValues(entries: FieldValue[], hasFeedback?: boolean): boolean | this;
  setValues(entries: FieldValue[], hasFeedback?: boolean): boolean | this {
    const areSet = entries.map((entry) => this.setEntry(entry));
    return hasFeedback === true ? areSet.every(Boolean) : this;
  }

  /** Checks and marks all fields. */
  isValid(): boolean {
    return this.items.filter((field) => !field.validate()).length === 0;
  }

  reset(): void {
    for (const field of this.items) field.reset();
  }

  private setEntry(entry: FieldValue): boolean {
    const { value } = entry;
    if (isObject(value)) {
      if (!isEmpty(value)) this.setRows(entry, value);
      return false;
    }
    const field = this.fieldFor(entry);
    if (!field) return false;
    if (field.loadValue) field.loadValue(value);
    else field.setValue(value);
    if (this.keepsResetValues) field.resetValue = field.getValue();
    return true;
  }

  /** Sets the values of a sub-form's rows, which a record has by the id of the field and the number of the row. */
  private setRows({ id: multiFormId, managerScope }: FieldValue, columns: object): void {
    for (const [id, rows] of Object.entries(columns)) {
      for (const [index, value] of Object.entries(rows ?? {})) {
        this.setValues([{ id, value, index: Number(index), multiFormId, managerScope }], true);
      }
    }
  }

  private fieldFor({ id, value, index, multiFormId, managerScope }: FieldValue) {
    if (!isArray(value) && !isString(value) && !isNumber(value) && !isBoolean(value)) return;
    const isRow = isInRow({ index, multiFormId });
    const found = isRow
      ? managerScope && fieldAt(managerScope, id, [index, multiFormId])
      : this.findField(id);
    const field = found as Field | undefined;
    return isArray(value) && !field?.holdsList ? undefined : field;
  }
}
