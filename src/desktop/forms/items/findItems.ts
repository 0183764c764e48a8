import type { FormField } from '#forms/contract/field';
import type { FormManager } from '#forms/manager/formManager';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';

export type FormComponent = Component &
  FormField &
  Partial<ValueAddress> & { manager?: FormManager };

/** Returns the items of a form in the order of the page. Those of a form in a widget inside this one are left out. */
export const itemsIn = (part: Container, form: FormManager): FormComponent[] =>
  part.findBy((component: FormComponent) => component.manager === form) as FormComponent[];

/**
 * Returns the items at an address. Each item knows its present row, which a script may name by a text. Without a row
 * in the address, items outside of repeated rows come first.
 */
export function findItems(
  items: FormComponent[],
  { itemId, ...row }: ValueAddress,
): FormComponent[] {
  const found = items.filter((item) => [item.name, item.itemId].includes(itemId));
  if (!isInRow(row))
    return found.toSorted((one, two) => Number(isInRow(one)) - Number(isInRow(two)));
  const index = Number(row.index);
  return found.filter((item) => item.index === index && item.multiFormId === row.multiFormId);
}
