import { isArray, isObject } from '#core/values/kinds';
import type { FormManager } from '../manager/formManager';
import type { Row } from '../manager/liveForm';
import type { FormModel } from '../model/formModel';
import { isInRow, type ModelData, readValue, type ValueAddress } from '../model/modelData';

/**
 * Returns the last arguments of an operation on this field, as in `markInvalid(id, text, ...row)`.
 */
export const rowOf = (address: Omit<ValueAddress, 'itemId'>): Row =>
  isInRow(address) ? [address.index, address.multiFormId] : [];

/** Unlike the model's own `getValue`, this does not convert a 0 or an empty text in a list. */
export function storedValue(data: ModelData, address: ValueAddress): unknown {
  const lists = isInRow(address) && data[address.multiFormId];
  const list = isObject(lists) && lists[address.itemId];
  return isArray(list) && isInRow(address) ? list[address.index] : readValue(data, address);
}

/** Stores what the user has entered. If the model already has the value, no CHANGE is raised. */
export function storeValue(model: FormModel, address: ValueAddress, value: unknown): void {
  if (storedValue(model.md, address) === value) return;
  model.updateValue(address.itemId, value, false, ...rowOf(address));
}

/**
 * Runs the handler of a field's event and returns its result. For a field in a row, the row comes
 * after the values.
 */
export const raiseFieldEvent = (
  form: Pick<FormManager, 'handlerEvent'>,
  event: string,
  address: ValueAddress,
  ...values: unknown[]
): unknown => form.handlerEvent(event, address.itemId, ...values, ...rowOf(address));

/**
 * Creates a handler for the events of a row. The other arguments of an event differ between the
 * bindings.
 */
export const inRow =
  <Form>(act: (form: Form, index: number) => unknown) =>
  (form: Form, ...given: unknown[]) =>
    act(form, given.at(-2) as number);
