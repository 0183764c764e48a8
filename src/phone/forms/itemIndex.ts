import type { Component } from '#core/components/component';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { endWith } from '#kit/document/elements/endWith';
import { shelfClass } from './cells';
import type { Placement } from './placedItem';

export type DrawnItem = Component &
  FormField &
  Partial<Pick<Placement, 'parentContainer' | 'multiFormIndex'>>;

const isInShutTab = (item: DrawnItem) => Boolean(item.parentContainer?.closest(`.${shelfClass}`));

/** Finds the components of a form, or of one repeated row, without searching the page. */
export class ItemIndex {
  private readonly byId = new Map<string, DrawnItem[]>();
  private readonly rows = new Set<ItemIndex>();
  /** The components that are kept until their tab opens again. */
  private readonly shelved = new Set<DrawnItem>();

  constructor(private readonly parent?: ItemIndex) {
    parent?.rows.add(this);
  }

  /**
   * Attaches a component to its cell, and keeps it under its ids until it ends. Only a form has a
   * form id.
   */
  add(item: DrawnItem, cell: HTMLElement, itemId?: string, formId?: string): void {
    cell.parentCt = item;
    endWith(item, cell);
    if (itemId) this.enter(itemId, item);
    if (formId && formId !== itemId) this.enter(formId, item);
  }

  /** Ignores repeated rows. If several components have the id, one in an open tab is preferred. */
  findOwn(id: string): DrawnItem | undefined {
    const namesakes = this.namesakes(id);
    if (namesakes.length < 2) return namesakes[0];
    return namesakes.find((item) => !isInShutTab(item)) ?? namesakes[0];
  }

  /** Also searches the repeated rows, from the first one on. */
  find(id: string): DrawnItem | undefined {
    let found = this.findOwn(id);
    for (const row of this.rows) {
      if (found) break;
      found = row.find(id);
    }
    return found;
  }

  /** Returns the components outside the repeated rows, each of them once. */
  items(): DrawnItem[] {
    return [...new Set([...this.byId.values()].flat())];
  }

  shelve(item: DrawnItem): void {
    this.shelved.add(item);
    item.own(() => this.shelved.delete(item));
  }

  /**
   * Returns the kept component of an item, which is then no longer kept. Two tabs may have items
   * with the same id.
   */
  unshelve({ itemId, formId }: ItemConfig): DrawnItem | undefined {
    if (this.shelved.size === 0) return undefined;
    const item = this.namesakes(itemId || formId).find(
      (one) => this.shelved.has(one) && one.formId === formId,
    );
    if (item) this.shelved.delete(item);
    return item;
  }

  /** Removes the index of a row from that of its form. */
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

/** The wrapper and the panel of a form share one index. */
export function itemIndexOf(formManager: object): ItemIndex {
  const index = formIndexes.get(formManager) ?? new ItemIndex();
  formIndexes.set(formManager, index);
  return index;
}
