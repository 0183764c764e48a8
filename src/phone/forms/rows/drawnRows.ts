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

  /** Adds an element as the last row. The caller adds the row's items to the returned index. */
  add(element: HTMLElement): ItemIndex {
    const itemIndex = new ItemIndex(this.formIndex);
    this.number(this.rows.push({ element, itemIndex }) - 1);
    return itemIndex;
  }

  /**
   * Removes rows from the page. The indexes run from the last row to the first. The later rows get
   * new numbers.
   */
  remove(indexes: number[]): void {
    for (const index of indexes) {
      const [row] = this.rows.splice(index, 1);
      row?.itemIndex.end();
      if (row) $(row.element).remove();
    }
    for (let index = Math.min(...indexes); index < this.count; index++) this.number(index);
  }

  /** Returns the indexes from this row on, in the order that `remove` needs. */
  indexesFrom(first: number): number[] {
    return [...this.rows.keys()].slice(first).reverse();
  }

  /** Keeps this many rows, and removes the rest. */
  cutTo(count: number): void {
    this.remove(this.indexesFrom(count));
  }

  findField(index: number, itemId: string): DrawnItem | undefined {
    return this.rows[index]?.itemIndex.find(itemId);
  }

  /** Shows the model's values for these items in every row. */
  showValues(model: FormModel, items: ItemConfig[]): void {
    for (const { itemId = '' } of dataItemsOf(items)) {
      for (const index of this.rows.keys()) {
        const value = storedValue(model.md, { itemId, index, multiFormId: this.id });
        const field = this.findField(index, itemId);
        if (field) showStored(field, value);
      }
    }
  }

  /** Sets the index of a row on its element and on all its components. */
  number(index: number): void {
    const row = this.rows[index];
    if (!row) return;
    row.element.dataset.itemId = `${this.id}_${index}`;
    row.element.dataset.itemIndex = String(index);
    for (const item of row.itemIndex.items()) item.multiFormIndex = index;
  }
}
