import type { Component } from '#core/components/component';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { endWith } from '#kit/document/endWith';
import { shelfClass } from './cells';
import type { Placement } from './placedItem';

export type DrawnItem = Component &
  FormField &
  Partial<Pick<Placement, 'parentContainer' | 'multiFormIndex'>>;

const isInShutTab = (item: DrawnItem) => Boolean(item.parentContainer?.closest(`.${shelfClass}`));

/** Finds the components of a form, or of one repeated row, without a search of the page. */
export class ItemIndex {
  private readonly byId = new Map<string, DrawnItem[]>();
  private readonly rows = new Set<ItemIndex>();
  /** Holds the components that wait for their tab to open again. */
  private readonly shelved = new Set<DrawnItem>();

  constructor(private readonly parent?: ItemIndex) {
    parent?.rows.add(this);
  }

  /** Ties a component to its cell, and keeps it under its ids until it ends. Only a form has a form id. */
  add(item: DrawnItem, cell: HTMLElement, itemId?: string, formId?: string): void {
    cell.parentCt = item;
    endWith(item, cell);
    if (itemId) this.enter(itemId, item);
    if (formId && formId !== itemId) this.enter(formId, item);
  }

  /** Leaves the repeated rows out. Of several components, one in a shut tab comes last. */
  findOwn(id: string): DrawnItem | undefined {
    const namesakes = this.namesakes(id);
    if (namesakes.length < 2) return namesakes[0];
    return namesakes.find((item) => !isInShutTab(item)) ?? namesakes[0];
  }

  /** An id that stands only in repeated rows is found in the first of them. */
  find(id: string): DrawnItem | undefined {
    let found = this.findOwn(id);
    for (const row of this.rows) {
      if (found) break;
      found = row.find(id);
    }
    return found;
  }

  /** Lists the components outside the repeated rows, each once. */
  items(): DrawnItem[] {
    return [...new Set([...this.byId.values()].flat())];
  }

  shelve(item: DrawnItem): void {
    this.shelved.add(item);
    item.own(() => this.shelved.delete(item));
  }

  /** Hands out the shelved component of an item. Two tabs may have items of one id. */
  unshelve({ itemId, formId }: ItemConfig): DrawnItem | undefined {
    if (this.shelved.size === 0) return undefined;
    const item = this.namesakes(itemId || formId).find(
      (one) => this.shelved.has(one) && one.formId === formId,
    );
    if (item) this.shelved.delete(item);
    return item;
  }

  /** The index of a row ends with the row. */
  end(): void {
    this.parent?.rows.delete(this);
  }

  private namesakes(id: string): DrawnItem[] {
    return this.byId.get(id) ?? [];
  }

  private enter(id: string, item: DrawnItem): void {
    const namesakes = this.byId.get(id);
    if (namesakes) namesakes.push(item);
    else this.byId.set(id, [item]);
    item.own(() => {
      const others = this.namesakes(id).filter((one) => one !== item);
      this.byId.set(id, others);
    });
  }
}

const formIndexes = new WeakMap<object, ItemIndex>();

/** The wrapper and the panel of one form share its index. */
export function itemIndexOf(formManager: object): ItemIndex {
  const index = formIndexes.get(formManager) ?? new ItemIndex();
  formIndexes.set(formManager, index);
  return index;
}
