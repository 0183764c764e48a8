import { isArray, isObject, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ModelData } from '../model/modelData';

/** Fields store these in the model for their own use. */
const notEntered = ['OLD_VALUE', 'selectionStartPosition'];

const isEmptyList = (value: unknown) => isArray(value) && value.length === 0;

/** The form has read the character references in its texts. */
const isAsRead = (initial: unknown, current: unknown) =>
  initial === current || (isString(initial) && htmlDecode(initial) === current);

function isValueUpdated(initial: unknown, current: unknown): boolean {
  if (isArray(current)) return isChildArrayUpdated(initial, current);
  return isObject(current) ? isChildDataUpdated(initial, current) : !isAsRead(initial, current);
}

function isChildArrayUpdated(initial: unknown, current: unknown[]): boolean {
  if (!isArray(initial) || initial.length !== current.length) return true;
  return [...current].some((value, index) => isValueUpdated(initial[index], value));
}

const isFieldUpdated = (initial: ModelData, name: string, value: unknown): boolean =>
  !notEntered.includes(name) &&
  (!Object.hasOwn(initial, name) || isValueUpdated(initial[name], value));

/** Reading a row already creates an empty list for its field, so such a list is not a change. */
function isChildDataUpdated(initial: unknown, current: ModelData): boolean {
  if (!isObject(initial)) return true;
  return Object.entries(current)
    .filter(([name, value]) => !isEmptyList(value) || Object.hasOwn(initial, name))
    .some(([name, value]) => isFieldUpdated(initial, name, value));
}

/** Compares strictly and at every depth. A field that only the initial data has is ignored. */
export const isModelUpdated = (initial: ModelData, current: ModelData): boolean =>
  Object.entries(current).some(
    ([name, value]) => name !== 'state' && isFieldUpdated(initial, name, value),
  );
