import { createAccessor } from '#core/store/accessor';
import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';

/**
 * Keeps the rows that the user has ticked on the pages of a list. The store holds them twice, by
 * record and by page, and both lists must agree.
 */
export class PageTicks {
  private shownList = '';

  constructor(private readonly store: Store) {}

  set(page: number, position: number | string, isTicked: boolean): void {
    const { store } = this;
    if (isTicked) {
      store.addSelectedData(position);
      store.addCheckedData(page, position);
    } else {
      store.removeSelectedData(position);
      store.removeCheckedData(page, position);
    }
  }

  has(page: number, position: number | string): boolean {
    return this.store.checkedDataMap[page]?.[position] !== undefined;
  }

  clear(): void {
    this.store.removeEntireSelectedData();
  }

  /**
   * Ticks the records of a new answer that were ticked before. After a new order or filter, none
   * are.
   */
  restore(page: number): void {
    const { store } = this;
    const { start: _start, limit: _limit, ...list } = store.params;
    const isSameList = this.shownList === JSON.stringify(list);
    this.shownList = JSON.stringify(list);
    const earlier = Object.entries(isSameList ? store.checkedDataMap : {});
    this.clear();
    // Without this, the first records of all pages would be taken for the same one.
    if (!store.colId) store.uniqueColumn = createAccessor('REC_ID');
    if (earlier.length === 0) return;
    const positions = new Map(
      store.records.map((record, position) => [this.keyOf(record, page, position), position]),
    );
    for (const [number, rows] of earlier) {
      for (const [oldPosition, record] of Object.entries(rows)) {
        const position = positions.get(this.keyOf(record, number, oldPosition));
        if (position !== undefined) this.set(page, position, true);
        else if (Number(number) !== page) this.keep(number, oldPosition, record);
      }
    }
  }

  /**
   * Records may have moved since. Without an id, a record is the same only if its position and all
   * its values are.
   */
  private keyOf(record: StoreRecord, page: number | string, position: number | string): string {
    const id = record[this.store.colId ?? ''];
    if (!isEmpty(id)) return String(id);
    const { REC_ID: _id, RECORD_CURR: _position, CHECKED: _isChecked, ...values } = record;
    return JSON.stringify([Number(page), Number(position), values]);
  }

  /** The store itself marks only records of the current page. */
  private keep(page: string, position: string, record: StoreRecord): void {
    const { store } = this;
    store.selectedDataMap[String(store.getId(record))] = record;
    store.checkedDataMap[page] ??= {};
    store.checkedDataMap[page][position] = record;
  }
}
