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

/** Adds rows to a list and takes them away, without a request. */
export class RowChanges {
  constructor(private readonly list: ListView) {}

  /** Adds a row that shows the values, and a record that holds those of the second object. */
  add(shown: StoreRecord, stored: StoreRecord): void {
    const { list } = this;
    const { store } = list;
    if (!store || !list.rows.template) return;
    const position = store.getCount();
    // A copy of a record brings the marks of its original.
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

  /** Takes the ticked rows away. Their records stay in the store. */
  removeRows(): void {
    const { boxes } = this.list;
    for (const box of boxes.ticked) {
      boxes.set(box, false);
      $(box).closest('tr').remove();
    }
    this.list.appendRows([]);
    boxes.markAllBox();
  }

  /** Takes the ticked rows away with their records, and numbers the others anew. */
  removeRecords(): void {
    const { list } = this;
    const { store } = list;
    if (!store) return;
    const rows = list.boxes.ticked.flatMap((box) => box.closest('tr') ?? []);
    const removed = new Set(rows.map((row) => recordOf(row, store)));
    $(rows).remove();
    // Rows may have gone without their records, so each one looks for its own.
    const left = new Map(list.recordRows.map((row) => [row, recordOf(row, store)]));
    store.records = store.records.filter((record) => !removed.has(record));
    store.totalAvailableRecords = totalOf(store) - removed.size;
    for (const [position, record] of store.records.entries()) {
      Object.assign(record, { RECORD_CURR: position, REC_CURR: position });
    }
    for (const [row, record] of left) number(row, store.records.indexOf(record as StoreRecord));
    list.appendRows([]);
    list.boxes.clear();
  }

  /** Numbers the rows as they stand. Returns the former numbers with the new ones. */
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
