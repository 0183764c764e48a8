import { Lifetime } from '#core/components/lifetime';
import type { LaterRows } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { isFollowedByScript } from '#forms/manager/scriptListeners';
import type { FormModel } from '#forms/model/formModel';
import { storedValue } from '#forms/rows/fieldAddress';
import type { RepeatedRows } from '#forms/rows/repeatedRows';
import { dataItemsOf, mayBeDrawnLater } from '#forms/rows/rowItems';
import { listen } from '#kit/document/listen';
import { afterPicture } from '#kit/document/page/afterPicture';
import type { FormCmpManager } from '../cmpManager';
import type { DrawnItem } from '../itemIndex';
import { showStored } from '../showStored';
import { DrawnRow, type RowElements, type RowStep } from './drawnRow';

/** So many items fill more than the screen of a phone. */
const firstItems = 50;

/** So many rows come onto the page at once, since each change there costs the browser a look at the whole form. */
const batch = 30;

type Container = Pick<
  FormCmpManager,
  'formManager' | 'itemIndex' | 'childItems' | 'createItems' | 'ncollayout' | 'renderChildItems'
>;

/**
 * Numbers, draws and finds the rows of a repeated sub-form or of a table of rows. In a long form, most rows get their
 * fields after the first picture, or as soon as somebody needs them. A server's script finds all of them from the start.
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
    const mayWait =
      mayBeDrawnLater(container.childItems) && !isFollowedByScript(container.formManager);
    const firstRows = firstItems / container.childItems.length;
    for (let index = rows.length; index < stored.count; index++) {
      const row = new DrawnRow(createRow(), container, stored.id);
      rows.push(row);
      row.number(index);
      if (mayWait && index >= firstRows && index < stored.count - 1) {
        row.drawLater(stored.valuesAt(index));
        this.startBuilding(parent);
      } else row.drawAtOnce();
      parent.append(row.element);
    }
  }

  isWaiting(index: number): boolean {
    return this.rows[index]?.isWaiting === true;
  }

  whenDrawn(index: number, step: RowStep): void {
    const row = this.rows[index];
    if (row) row.whenDrawn(step);
    else step(index);
  }

  drawAll(): void {
    for (const row of this.rows) row.draw();
  }

  /**
   * Removes rows from the page. The indexes run from the last row to the first. The later rows get
   * new numbers.
   */
  remove(indexes: number[]): void {
    for (const index of indexes) this.rows.splice(index, 1)[0]?.remove();
    for (let index = Math.min(...indexes); index < this.count; index++) {
      this.rows[index]?.number(index);
    }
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
    const row = this.rows[index];
    row?.draw();
    return row?.find(itemId);
  }

  /** Shows the model's values for these items in every row. */
  showValues(model: FormModel, items: ItemConfig[]): void {
    const multiFormId = this.stored.id;
    for (const { itemId = '' } of dataItemsOf(items)) {
      for (const row of this.rows) {
        row.whenDrawn((index) => {
          const field = row.find(itemId);
          if (field) showStored(field, storedValue(model.md, { itemId, index, multiFormId }));
        });
      }
    }
  }

  private startBuilding(parent: HTMLElement): void {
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
    const next = this.rows.find(({ isWaiting }) => isWaiting);
    next?.build();
    const built = this.rows.filter(({ isOffPage }) => isOffPage);
    if (!next || built.length >= batch) for (const row of built) row.attach();
    if (next) {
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
      this.rows[index - 1]?.draw();
      this.rows[index + 1]?.draw();
    } else if (this.rows[index]?.element === target) {
      const { skipped } = originalEvent as ContentVisibilityAutoStateChangeEvent;
      if (!skipped) this.rows[index]?.draw();
    }
  }
}
