import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormModel } from '#forms/model/formModel';
import { storedValue } from '#forms/rows/fieldAddress';
import { dataItemsOf } from '#forms/rows/rowItems';
import { $ } from '#kit/document/jquery';
import { type DrawnItem, ItemIndex } from '../itemIndex';
import { showStored } from '../showStored';

export interface DrawnRow {
  element: HTMLElement;
  itemIndex: ItemIndex;
}

/** Numbers and finds the rows of a repeated sub-form or of a table of rows. */
export class DrawnRows {
  private readonly rows: DrawnRow[] = [];

  constructor(
    private readonly id: string,
    private readonly formIndex: ItemIndex,
  ) {}

  get count(): number {
    return this.rows.length;
  }

  elements(): HTMLElement[] {
    return this.rows.map(({ element }) => element);
  }

  /** Takes an element as the last row. The caller builds the row's items into the returned index. */
  add(element: HTMLElement): ItemIndex {
    const itemIndex = new ItemIndex(this.formIndex);
    this.number(this.rows.push({ element, itemIndex }) - 1);
    return itemIndex;
  }

  /** Takes the rows off the page, from the last one down, and numbers the later ones anew. */
  remove(indexes: number[]): void {
    for (const index of indexes) {
      const [row] = this.rows.splice(index, 1);
      row?.itemIndex.end();
      if (row) $(row.element).remove();
    }
    for (let index = Math.min(...indexes); index < this.count; index++) this.number(index);
  }

  /** Lists the rows from this one on, in the order in which `remove` takes them. */
  indexesFrom(first: number): number[] {
    return [...this.rows.keys()].slice(first).reverse();
  }

  /** Removes the rows beyond this many. */
  cutTo(count: number): void {
    this.remove(this.indexesFrom(count));
  }

  findField(index: number, itemId: string): DrawnItem | undefined {
    return this.rows[index]?.itemIndex.find(itemId);
  }

  /** Shows in every row what the model holds for these items. */
  showValues(model: FormModel, items: ItemConfig[]): void {
    for (const { itemId = '' } of dataItemsOf(items)) {
      for (const index of this.rows.keys()) {
        const value = storedValue(model.md, { itemId, index, multiFormId: this.id });
        const field = this.findField(index, itemId);
        if (field) showStored(field, value);
      }
    }
  }

  /** Gives a row's element and all its components the row's index. */
  number(index: number): void {
    const row = this.rows[index];
    if (!row) return;
    row.element.dataset.itemId = `${this.id}_${index}`;
    row.element.dataset.itemIndex = String(index);
    for (const item of row.itemIndex.items()) item.multiFormIndex = index;
  }
}
