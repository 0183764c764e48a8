import type { ItemConfig } from '#forms/contract/itemConfig';
import { storedValue } from '#forms/rows/fieldAddress';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import { dataItemsOf } from '#forms/rows/rowItems';
import { nameRow } from '../../document/forms/nameRow';
import { $ } from '../../document/jquery';
import { DrawnItems, rowAttribute } from './drawnItems';

interface RowBuilder {
  /** Makes the empty element of a row, which stands nowhere yet. */
  createRow(): HTMLElement;
  fillRow(element: HTMLElement, index: number): void;
}

/** Keeps the rows of a repeated sub-form on the screen in step with those in the model. */
export class PanelRows {
  readonly elements: HTMLElement[] = [];
  /** Single rows are being removed, which does not end their sub-form. */
  isRemoving = false;
  private readonly stored: RepeatedRows;

  /** The sub-form is found by its first element. Without a row, that one stands there empty. */
  constructor(
    private readonly item: ItemConfig,
    private readonly builder: RowBuilder,
    private emptyElement?: HTMLElement,
  ) {
    this.stored = new RepeatedRows(item);
    this.draw();
  }

  get first(): HTMLElement | undefined {
    return this.elements[0] ?? this.emptyElement;
  }

  itemsOf(index: number): DrawnItems | undefined {
    const element = this.elements[index];
    return element && new DrawnItems(element, this.item.manager);
  }

  add(): void {
    this.stored.add();
    this.draw();
  }

  /** Without a last row, all rows from the first one on go. */
  remove(first: number, last?: number): void {
    for (const index of this.stored.remove(first, last)) this.takeOff(index);
    for (const index of this.elements.keys()) this.number(index);
  }

  /** Shows data that has come for the rows. A table may have other rows then. */
  followModel(): void {
    this.stored.followModel();
    while (this.elements.length > this.stored.count) this.takeOff(this.elements.length - 1);
    const { model, formId: multiFormId, children = [] } = this.item;
    for (const { itemId = '' } of dataItemsOf(children)) {
      for (const index of this.elements.keys()) {
        const value = storedValue(model.md, { itemId, index, multiFormId });
        this.itemsOf(index)
          ?.find(itemId)
          ?.setValue?.(value ?? '', false);
      }
    }
    this.draw();
  }

  /** Returns to the rows and values of the start. */
  reset(): void {
    while (this.elements.length > 0) this.takeOff(this.elements.length - 1);
    this.stored.reset();
    this.draw();
  }

  /** Draws the rows that the screen lacks. */
  private draw(): void {
    for (let index = this.elements.length; index < this.stored.count; index++) {
      const element = this.emptyElement ?? this.builder.createRow();
      this.emptyElement = undefined;
      this.elements.at(-1)?.after(element);
      this.elements.push(element);
      this.builder.fillRow(element, index);
      this.number(index);
    }
  }

  private takeOff(index: number): void {
    const [element] = this.elements.splice(index, 1);
    if (!element) return;
    this.isRemoving = true;
    if (this.elements.length > 0) {
      $(element).remove();
    } else {
      $(element).empty();
      this.emptyElement = element;
    }
    this.isRemoving = false;
  }

  /** The rows after a removed one move up, with all that stands in them. */
  private number(index: number): void {
    const element = this.elements[index];
    if (!element) return;
    element.setAttribute(rowAttribute, String(index));
    element.dataset.itemId = `${this.item.formId}_${index}`;
    nameRow(element, index);
    for (const item of this.itemsOf(index)?.list() ?? []) {
      item.index = index;
      // A script's own class reads its row there.
      if (item.config) item.config.index = index;
    }
  }
}
