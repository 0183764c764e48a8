import type { FormField } from '#forms/contract/field';
import type { FormManager } from '#forms/manager/formManager';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';

export type FormComponent = Component &
  FormField &
  Partial<ValueAddress> & { manager?: FormManager };

/** Returns the items of a form in the order of the page. A widget in the form may hold another one. */
export const itemsIn = (part: Container, form: FormManager): FormComponent[] =>
  part.findBy((component: FormComponent) => component.manager === form) as FormComponent[];

/**
 * Returns those at an address, to which each says its own row as it is now. Without a row, the ones outside
 * the repeated rows come first.
 */
export function findItems(
  items: FormComponent[],
  { itemId, ...row }: ValueAddress,
): FormComponent[] {
  const found = items.filter((item) => [item.name, item.itemId].includes(itemId));
  if (!isInRow(row))
    return found.toSorted((one, two) => Number(isInRow(one)) - Number(isInRow(two)));
  return found.filter((item) => item.index === row.index && item.multiFormId === row.multiFormId);
}
