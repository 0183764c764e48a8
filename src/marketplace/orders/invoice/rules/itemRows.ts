import { isArray, isObject } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';

/** The rows of this sub-form are the items of the shipment. The model has one list for each field. */
export const rowsId = 'INVOICE_ITEMS_FORM';

export type ItemRow = ModelData;

export function itemRows({ [rowsId]: stored }: ModelData): ItemRow[] {
  const lists = Object.entries(isObject(stored) ? stored : {}).filter(([, list]) => isArray(list));
  const count = Math.max(0, ...lists.map(([, list]) => (list as unknown[]).length));
  return Array.from({ length: count }, (_, index) =>
    Object.fromEntries(lists.map(([field, list]) => [field, (list as unknown[])[index]])),
  );
}

/** The value is "N" for a row that belongs to the invoice, not "Y". */
export const isIncluded = ({ ITEM_SELECTED }: ItemRow): boolean => ITEM_SELECTED === 'N';
