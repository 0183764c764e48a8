import { isArray } from '#core/values/kinds';
import type { ItemDefinition } from '#forms/contract/definition';

type Items = ItemDefinition[];

/** Returns the first item with this id. An item is checked before its own children. */
export function findItem(items: Items, id: string): ItemDefinition | undefined {
  for (const item of items) {
    const found = item.itemId === id ? item : findItem(item.children ?? [], id);
    if (found) return found;
  }
  return undefined;
}

/** Adds an item to another one, or to the items of a form. Without a position it comes last. */
export function addItem(
  parent: ItemDefinition | Items,
  item: ItemDefinition,
  position?: number,
): void {
  item.children ??= [];
  if (!isArray(parent)) parent.children ??= [];
  const siblings = isArray(parent) ? parent : (parent.children as Items);
  siblings.splice(position ?? siblings.length, 0, item);
}

/** Changes each item with this id. The children of such an item stay as they are. */
const updateBy =
  (id: 'itemId' | 'formId') =>
  (items: Items, changes: ItemDefinition): void => {
    for (const item of items) {
      if (item[id] === changes[id]) Object.assign(item, changes);
      else updateBy(id)(item.children ?? [], changes);
    }
  };

export const updateItem = updateBy('itemId');
export const updateSubForm = updateBy('formId');

export function removeItem(items: Items, id: string): void {
  const kept = items.filter(({ itemId }) => itemId !== id);
  items.splice(0, items.length, ...kept);
  for (const { children = [] } of kept) removeItem(children, id);
}

/** Gives all items the id of another form. */
export function updateFormIdforAllItems(items: Items, newFormId: string, oldFormId: string): void {
  for (const item of items) {
    item.formId = newFormId;
    if (item.parentId === oldFormId) item.parentId = newFormId;
    updateFormIdforAllItems(item.children ?? [], newFormId, oldFormId);
  }
}
