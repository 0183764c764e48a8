import type { FormField } from '#forms/contract/field';

/** The component of each cell. */
export const components = new WeakMap<Element, FormField>();

/** Returns the component of an item inside an element, or inside one row of a repeated sub-form. */
export function findItem(root: Element, itemId: string): FormField | undefined {
  const cell = root.querySelector(`[data-item-id="${CSS.escape(itemId)}"]`);
  return cell ? components.get(cell) : undefined;
}

export const allItems = (root: Element): FormField[] =>
  [...root.querySelectorAll('[data-item-id]')].flatMap((cell) => components.get(cell) ?? []);
