/*
 * Draws the rows of a repeated form and keeps them in line with RepeatedRows, which knows how many
 * there are. A row's position in `items` must equal the `index` in its configs, because its fields
 * use that index to address the model. Each change goes to RepeatedRows first, and the elements
 * follow.
 */
import { validateRows } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import { dataItemsOf } from '#forms/rows/rowItems';
import { findItem } from './components';

interface DrawnRow {
  element: HTMLElement;
  /** The fields read their address from these, so a new index applies to them at once. */
  configs: ItemConfig[];
}

/** Draws both kinds of repeated rows, one below the other and without buttons. */
export class Rows implements MultiForm {
  /**
   * The wrapper recognises repeated forms by the presence of this property.
   */
  readonly multiFormInd = true;
  readonly items: DrawnRow[] = [];
  private readonly rows: RepeatedRows;
  private readonly children: ItemConfig[];

  /**
   * drawItem comes as an argument, since its module already imports this one and an import back
   * would close a circle.
   */
  constructor(
    private readonly cell: HTMLElement,
    private readonly item: ItemConfig,
    private readonly drawItem: (parent: Element, item: ItemConfig) => unknown,
  ) {
    this.children = item.children ?? [];
    this.rows = new RepeatedRows(item);
    this.drawRows();
  }

  findField(index: number, itemId: string): FormField | undefined {
    const row = this.items[index];
    return row && findItem(row.element, itemId);
  }

  addNext(): void {
    this.drawRow(this.rows.add());
  }

  removeAt(index: number): void {
    // RepeatedRows reports which rows are gone, and just those lose their element.
    for (const gone of this.rows.remove(index, index))
      this.items.splice(gone, 1)[0]?.element.remove();
    for (const [position, { configs }] of this.items.entries()) {
      // Later rows move up: when row 1 of 0, 1 and 2 goes, the former row 2 gets index 1. Its
      // fields then address the right values without being drawn again.
      for (const config of configs) config.index = position;
    }
  }

  /** Called when the model has new data for the rows. */
  setValue(): void {
    // Must come first, as drawRows relies on the new count.
    this.rows.followModel();
    this.drawRows();
  }

  reset(): void {
    this.rows.reset();
    this.drawRows();
  }

  validate(): boolean {
    return validateRows(this, this.children);
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  private drawRows(): void {
    // Cuts off the surplus: with five rows drawn and a count of 3, rows 3 and 4 go. With fewer
    // rows drawn, nothing is removed.
    for (const { element } of this.items.splice(this.rows.count)) element.remove();
    // Done before new rows are added, because those read their values from the model while they
    // are built.
    for (const index of this.items.keys()) this.showValues(index);
    while (this.items.length < this.rows.count) this.drawRow(this.items.length);
  }

  private showValues(index: number): void {
    for (const { itemId = '' } of dataItemsOf(this.children)) {
      const value = this.item.model.getValue(itemId, index, this.rows.id);
      // The value comes from the model, so it is only shown and neither checked nor written back.
      this.findField(index, itemId)?.setValue?.(value, false);
    }
  }

  private drawRow(index: number): void {
    const row: DrawnRow = { element: document.createElement('div'), configs: [] };
    // Each row needs copies of its own, since a shared config could hold only one index. Nested
    // children are copied and listed too, so that removeAt reaches them when it renumbers.
    const inRow = (child: ItemConfig): ItemConfig => {
      const children = child.children?.map(inRow);
      const config = { ...child, children, multiInd: true, index, multiFormId: this.rows.id };
      row.configs.push(config);
      return config;
    };
    this.items.push(row);
    this.cell.append(row.element);
    for (const child of this.children) this.drawItem(row.element, inRow(child));
  }
}
