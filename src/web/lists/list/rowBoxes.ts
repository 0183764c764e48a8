/*
 * Keeps the box of each row, the box in the table head and the remembered ticks of every page in
 * step. A change by the user arrives in take or setAll, and both write through set, which changes
 * a box and its tick together. Call restore before show, as it creates the ticks once there is a
 * store and notes the page that show looks them up for.
 */
import { listen } from '#kit/document/listen';
import { PageTicks } from '#kit/lists/pageTicks';
import { isSingle } from '#kit/lists/selection';
import { positionOf } from '../../views/shared/recordMarks';
import type { ListView } from './listView';

const rowBox = '[data-chk-single]';
const allBox = 'thead [data-chk-all]';

/** Lets the user tick the rows of a list, one by one or the whole page. */
export class RowBoxes {
  private ticks?: PageTicks;
  /** The page whose rows are on show. While another one loads, the list already names that. */
  private page = 1;

  constructor(private readonly list: ListView) {
    listen(list, list.grid, 'change', `tbody ${rowBox}`, ({ currentTarget }) =>
      this.take(currentTarget),
    );
    listen(list, list.grid, 'change', allBox, ({ currentTarget }) =>
      this.setAll(currentTarget.checked),
    );
  }

  /** Shows the ticks of earlier visits to the page. */
  restore(): void {
    const { list } = this;
    if (!list.store) return;
    this.ticks ??= new PageTicks(list.store);
    this.page = list.currentPage;
    this.ticks.restore(this.page);
  }

  show(): void {
    for (const box of this.boxes) {
      box.checked = this.ticks?.has(this.page, positionOf(box)) ?? false;
    }
    this.markAllBox();
  }

  get ticked(): HTMLInputElement[] {
    return this.boxes.filter(({ checked }) => checked);
  }

  set(box: HTMLInputElement, isTicked: boolean): void {
    box.checked = isTicked;
    this.ticks?.set(this.page, positionOf(box), isTicked);
  }

  setAll(isTicked: boolean): void {
    for (const box of this.boxes) this.set(box, isTicked);
    this.markAllBox();
  }

  clear(): void {
    // Boxes on show stay as they are. RowChanges has already removed the ticked rows when it calls
    // this.
    this.ticks?.clear();
    this.markAllBox();
  }

  markAllBox(): void {
    const box = this.list.grid.querySelector<HTMLInputElement>(allBox);
    const { boxes } = this;
    // On a page without rows, every alone would give true and tick the head.
    if (box) box.checked = boxes.length > 0 && boxes.every(({ checked }) => checked);
  }

  private get boxes(): HTMLInputElement[] {
    return [...this.list.grid.querySelectorAll<HTMLInputElement>(`tbody ${rowBox}`)];
  }

  private take(box: HTMLInputElement): void {
    // Read this first: with single selection the loop below unticks all boxes, this one included,
    // and set then ticks it again.
    const { checked } = box;
    if (checked && isSingle(this.list.selectionModel)) {
      this.ticks?.clear();
      for (const other of this.boxes) other.checked = false;
    }
    this.set(box, checked);
    this.markAllBox();
  }
}
