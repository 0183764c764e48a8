import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { id, PHANTOM } from '#core/values/ids';
import { $ } from '#kit/document/jquery';
import { positionOf, recordOf } from '../../views/shared/recordMarks';
import type { ListView } from './listView';

const totalOf = (store: Store): number => Number(store.getTotalCount()) || 0;

function number(row: Element, position: number): void {
  for (const element of [row, ...row.querySelectorAll('[record_curr]')]) {
    element.setAttribute('record_curr', String(position));
  }
}

/** Adds and removes rows of a list, without a request. */
export class RowChanges {
  constructor(private readonly list: ListView) {}

  /** Adds a row that shows the values, and a record that holds those of the second object. */
  add(shown: StoreRecord, stored: StoreRecord): void {
    const { list } = this;
    const { store } = list;
    if (!store || !list.rows.template) return;
    const position = store.getCount();
    // The given records may be copies of another one, so these members replace its position, id and tick.
    const marks = {
      RECORD_CURR: position,
      REC_CURR: position,
      REC_ID: PHANTOM + id(),
      CHECKED: false,
    };
    store.records.push({ ...stored, ...marks });
    store.totalAvailableRecords = totalOf(store) + 1;
    list.rows.draw(
      [{ ...shown, ...marks }],
      (rows) => {
        list.appendRows(rows);
        list.boxes.markAllBox();
      },
      position,
    );
  }

  /** Removes the ticked rows. Their records stay in the store. */
  removeRows(): void {
    const { boxes } = this.list;
    for (const box of boxes.ticked) {
      boxes.set(box, false);
      $(box).closest('tr').remove();
    }
    this.list.appendRows([]);
    boxes.markAllBox();
  }

  /** Removes the ticked rows and their records, and numbers the others again. */
  removeRecords(): void {
    const { list } = this;
    const { store } = list;
    if (!store) return;
    const rows = list.boxes.ticked.flatMap((box) => box.closest('tr') ?? []);
    const removed = new Set(rows.map((row) => recordOf(row, store)));
    $(rows).remove();
    // Rows may have gone without their records, so each one looks for its own.
    const left = new Map(list.recordRows.map((row) => [row, recordOf(row, store)]));
    if (removed.size > 0) {
      const records = store.records.filter((record) => !removed.has(record));
      store.records = records;
      // The next answer brings a list of its own, in which nothing is removed.
      list.noteEntry(() => store.records === records);
    }
    store.totalAvailableRecords = totalOf(store) - removed.size;
    for (const [position, record] of store.records.entries()) {
      Object.assign(record, { RECORD_CURR: position, REC_CURR: position });
    }
    for (const [row, record] of left) number(row, store.records.indexOf(record as StoreRecord));
    list.appendRows([]);
    list.boxes.clear();
  }

  /** Numbers the rows in their order on the page. Returns the new numbers by the former ones. */
  numberRows(): Record<string, number> {
    return Object.fromEntries(
      this.list.recordRows.map((row, position) => {
        const former = positionOf(row);
        number(row, position);
        return [former, position];
      }),
    );
  }
}
