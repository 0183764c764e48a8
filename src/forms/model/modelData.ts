import { isArray, isEmpty, isObject } from '#core/values/kinds';

/**
 * Holds the values by item id. The rows of a repeated sub-form stand under its id, either as a list
 * of records or as one list for each field. A stored shape is never converted.
 */
export type ModelData = Record<string, unknown>;

/** Every value has one address. With both `index` and `multiFormId` it lies in a repeated row. */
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

/** In the shape with one list for each field, a value that counts as false reads as null. */
export function readValue(data: ModelData, address: ValueAddress): unknown {
  if (!isInRow(address)) return data[address.itemId];
  const { itemId, index, multiFormId } = address;
  const rows = data[multiFormId];
  if (isArray(rows)) return isObject(rows[index]) ? rows[index][itemId] : null;
  return (isObject(rows) && listOf(rows, itemId)[index]) || null;
}

/** Creates the entry, list or record that is missing on the way. */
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
