import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { Field } from './field';

const components = new WeakMap<Element, FormField>();

/** Returns the component of an item inside an element, or inside one row of a repeated sub-form. */
export function findItem(root: Element, itemId: string): FormField | undefined {
  const cell = root.querySelector(`[data-item-id="${CSS.escape(itemId)}"]`);
  return cell ? components.get(cell) : undefined;
}

export const allItems = (root: Element): FormField[] =>
  [...root.querySelectorAll('[data-item-id]')].flatMap((cell) => components.get(cell) ?? []);

/** Holds other items, and can only be shown and hidden. */
class Group implements FormField {
  constructor(
    private readonly cell: HTMLElement,
    item: ItemConfig,
  ) {
    for (const child of item.children ?? []) drawItem(cell, child);
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  isVisible = () => !this.cell.closest('[hidden]');
}

export function drawItem(parent: Element, item: ItemConfig): HTMLElement {
  const cell = document.createElement('div');
  cell.dataset.itemId = item.itemId ?? item.formId;
  cell.hidden = item.visibleInd === 'N';
  parent.append(cell);
  components.set(cell, item.children?.length ? new Group(cell, item) : new Field(cell, item));
  return cell;
}
