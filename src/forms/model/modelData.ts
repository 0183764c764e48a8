import { isArray, isEmpty, isObject } from '#core/values/kinds';

/**
 * Holds the values by item id. The rows of a repeated sub-form are under its id, either as a list
 * of records or as one list for each field. Neither form is ever converted to the other.
 */
export type ModelData = Record<string, unknown>;

/** The address of a value. With both `index` and `multiFormId`, the value is in a repeated row. */
export interface ValueAddress {
  itemId: string;
  index?: number;
  multiFormId?: string;
}

export const isInRow = <Address extends Omit<ValueAddress, 'itemId'>>(
  address: Address,
): address is Address & { index: number; multiFormId: string } =>
  !isEmpty(address.index) && !isEmpty(address.multiFormId);

function listOf(lists: ModelData, itemId: string): unknown[] {
  if (!isArray(lists[itemId])) lists[itemId] = [];
  return lists[itemId] as unknown[];
}

/** If there is one list for each field, empty values, 0 and false are read as null. */
export function readValue(data: ModelData, address: ValueAddress): unknown {
  if (!isInRow(address)) return data[address.itemId];
  const { itemId, index, multiFormId } = address;
  const rows = data[multiFormId];
  if (isArray(rows)) return isObject(rows[index]) ? rows[index][itemId] : null;
  return (isObject(rows) && listOf(rows, itemId)[index]) || null;
}

/** Creates the missing entries, lists and records on the path to the value. */
export function writeValue(data: ModelData, address: ValueAddress, value: unknown): void {
  if (!isInRow(address)) {
    data[address.itemId] = value;
    return;
  }
  const { itemId, index, multiFormId } = address;
  const rows = data[multiFormId];
  if (isArray(rows)) {
    while (rows.length < index) rows.push({});
    if (!isObject(rows[index])) rows[index] = {};
    (rows[index] as ModelData)[itemId] = value;
    return;
  }
  if (!isObject(rows)) data[multiFormId] = {};
  listOf(data[multiFormId] as ModelData, itemId)[index] = value;
}
