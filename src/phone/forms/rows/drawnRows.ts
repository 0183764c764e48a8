import { Lifetime } from '#core/components/lifetime';
import { runSafely } from '#core/log/runSafely';
import type { LaterRows } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormModel } from '#forms/model/formModel';
import type { ModelData } from '#forms/model/modelData';
import { storedValue } from '#forms/rows/fieldAddress';
import type { RepeatedRows } from '#forms/rows/repeatedRows';
import { dataItemsOf, mayBeDrawnLater } from '#forms/rows/rowItems';
import { afterPicture } from '#kit/document/afterPicture';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { createBox } from '../cells';
import type { FormCmpManager } from '../cmpManager';
import { type DrawnItem, ItemIndex } from '../itemIndex';
import { showStored } from '../showStored';
import './drawnRows.css';

/** So many items fill more than the screen of a phone. */
const firstItems = 50;

/** So many rows come onto the page at once, since each change there costs the browser a look at the whole form. */
const batch = 30;

const waitingClass = 'vq-form__row--waiting';

/** Gets the index that the row has by then. */
type RowStep = (index: number) => void;

interface RowElements {
  element: HTMLElement;
  /** The part of the row's element that holds its fields. */
  fields: HTMLElement;
}

interface DrawnRow extends RowElements {
  itemIndex: ItemIndex;
  /** Missing once the row's fields are built. */
  waiting?: {
    steps: RowStep[];
    /** The values to which a reset returns. The model may get others before the fields are there. */
    start: ModelData;
  };
  /** Holds the fields until they come onto the page. */
  offPage?: HTMLElement;
}

type Container = Pick<
  FormCmpManager,
  'itemIndex' | 'childItems' | 'createItems' | 'ncollayout' | 'renderChildItems'
>;

/**
 * Numbers, draws and finds the rows of a repeated sub-form or of a table of rows. In a long form, most rows get their
 * fields after the first picture, or as soon as somebody needs them.
 */
export class DrawnRows implements LaterRows {
  private readonly rows: DrawnRow[] = [];
  /** Lasts as long as there are rows that wait. */
  private building?: Lifetime;

  constructor(
    private readonly stored: RepeatedRows,
    private readonly container: Container,
  ) {}

  get count(): number {
    return this.rows.length;
  }

  elements(): HTMLElement[] {
    return this.rows.map(({ element }) => element);
  }

  /**
   * Adds the rows that are missing on the screen. The last one gets its fields at once, so that the user can also go
   * back into the rows from the field after them.
   */
  addMissing(parent: HTMLElement, createRow: () => RowElements): void {
    const { stored, container, rows } = this;
    container.childItems ??= container.createItems();
    const mayWait = mayBeDrawnLater(container.childItems);
    const firstRows = firstItems / container.childItems.length;
    for (let index = rows.length; index < stored.count; index++) {
      const row: DrawnRow = { ...createRow(), itemIndex: new ItemIndex(container.itemIndex) };
      rows.push(row);
      this.number(index);
      if (mayWait && index >= firstRows && index < stored.count - 1) this.defer(row, index, parent);
      else this.drawFields(row, row.fields, index);
      parent.append(row.element);
    }
  }

  isWaiting(index: number): boolean {
    return this.rows[index]?.waiting !== undefined;
  }

  whenDrawn(index: number, step: RowStep): void {
    const waiting = this.rows[index]?.waiting;
    if (waiting) waiting.steps.push(step);
    else step(index);
  }

  drawAll(): void {
    for (const index of this.rows.keys()) this.draw(index);
  }

  /**
   * Removes rows from the page. The indexes run from the last row to the first. The later rows get
   * new numbers.
   */
  remove(indexes: number[]): void {
    for (const index of indexes) {
      const [row] = this.rows.splice(index, 1);
      if (!row) continue;
      row.itemIndex.end();
      this.attach(row);
      $(row.element).remove();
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
    // A script may name a row by a text.
    this.draw(Number(index));
    return this.rows[index]?.itemIndex.find(itemId);
  }

  /** Shows the model's values for these items in every row. */
  showValues(model: FormModel, items: ItemConfig[]): void {
    const multiFormId = this.stored.id;
    for (const { itemId = '' } of dataItemsOf(items)) {
      for (const row of this.rows.keys()) {
        this.whenDrawn(row, (index) => {
          const field = this.findField(index, itemId);
          if (field) showStored(field, storedValue(model.md, { itemId, index, multiFormId }));
        });
      }
    }
  }

  /** Sets the index of a row on its element and on all its components. */
  number(index: number): void {
    const row = this.rows[index];
    if (!row) return;
    row.element.dataset.itemId = `${this.stored.id}_${index}`;
    row.element.dataset.itemIndex = String(index);
    for (const item of row.itemIndex.items()) item.multiFormIndex = index;
  }

  private drawFields({ itemIndex }: DrawnRow, parent: HTMLElement, index: number): void {
    this.container.ncollayout(parent);
    this.container.renderChildItems(parent, index, this.stored.id, itemIndex);
  }

  private defer(row: DrawnRow, index: number, parent: HTMLElement): void {
    row.waiting = { steps: [], start: this.stored.valuesAt(index) };
    row.element.classList.add(waitingClass);
    if (this.building) return;
    this.building = new Lifetime();
    listen(this.building, parent, 'focusin contentvisibilityautostatechange', (event) =>
      this.drawAround(event),
    );
    afterPicture(() => {
      const height = this.rows[0]?.element.offsetHeight;
      if (height) parent.style.setProperty('--row-height', `${height}px`);
      this.buildNext();
    });
  }

  /** Builds one row after the other, and lets the browser handle what the user does in between. */
  private buildNext(): void {
    const next = this.rows.findIndex(({ waiting }) => waiting);
    this.build(next);
    const built = this.rows.filter(({ offPage }) => offPage);
    if (next < 0 || built.length >= batch) for (const row of built) this.attach(row);
    if (next >= 0) {
      setTimeout(() => this.buildNext());
      return;
    }
    this.building?.end();
    this.building = undefined;
  }

  /** Draws a row that comes into sight, and those to which the user can go from the present field. */
  private drawAround({ type, target, originalEvent }: JQuery.TriggeredEvent): void {
    const index = this.rows.findIndex(({ element }) => element.contains(target));
    if (type === 'focusin') {
      this.draw(index - 1);
      this.draw(index + 1);
    } else if (this.rows[index]?.element === target) {
      const { skipped } = originalEvent as ContentVisibilityAutoStateChangeEvent;
      if (!skipped) this.draw(index);
    }
  }

  private draw(index: number): void {
    this.build(index);
    const row = this.rows[index];
    if (row) this.attach(row);
  }

  /** Builds the fields of a row that waits, and runs the steps for them. */
  private build(index: number): void {
    const row = this.rows[index];
    if (!row?.waiting) return;
    const { steps, start } = row.waiting;
    row.waiting = undefined;
    const offPage = createBox('');
    this.drawFields(row, offPage, index);
    for (const field of row.itemIndex.items() as (DrawnItem & { initialValue?: unknown })[]) {
      if ('initialValue' in field) field.initialValue = start[field.itemId ?? ''] ?? '';
    }
    for (const step of steps) runSafely(() => step(index));
    row.offPage = offPage;
  }

  private attach(row: DrawnRow): void {
    if (!row.offPage) return;
    row.fields.append(...row.offPage.children);
    row.offPage = undefined;
    row.element.classList.remove(waitingClass);
  }
}
