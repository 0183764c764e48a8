import { Observable } from '../events/observable';
import { apply } from '../values/copy';
import { id, PHANTOM } from '../values/ids';
import { isEmpty } from '../values/kinds';
import { groupBy } from '../values/lists';
import type { Accessor } from './accessor';
import type { StoreDataController } from './storeDataController';
import type { Fields, StoreRecord } from './storeRecord';

/** Holds the records of a store, and finds one by its row index or its id. */
export class HeldRecords extends Observable {
  declare params: Fields;
  /** Holds the server's records: all pages so far, or only the current one. */
  declare records: StoreRecord[];
  /** A controller merges the server's records with local ones into this list, which views show. */
  declare consolidatedRecords: StoreRecord[];
  declare totalAvailableRecords?: number;
  /** The next record gets this number. */
  declare recordIndex: number;
  declare dataController?: StoreDataController;
  declare uniqueColumn?: Accessor;

  getParams(): Fields {
    return this.params;
  }

  updateParams(fields: Fields): void {
    apply(this.params, fields);
  }

  getCount(): number {
    return this.records.length;
  }

  getTotalCount(): number | undefined {
    return this.totalAvailableRecords;
  }

  getAt(index: number | string): StoreRecord | undefined {
    return this.shownRecords[Number.parseInt(String(index), 10)];
  }

  getById(recordId: string): StoreRecord | '' {
    return this.shownRecords.find((record) => record.REC_ID === recordId) ?? '';
  }

  getGroupedRecords(column: string) {
    return groupBy(this.shownRecords, column);
  }

  /** Returns the value in the unique column, or the empty text. */
  getUniqueId(record: StoreRecord): unknown {
    return this.uniqueColumn?.(record) ?? '';
  }

  getId(record: StoreRecord): unknown {
    const value = this.getUniqueId(record);
    return value === '' ? record.REC_CURR : value;
  }

  /**
   * Marks the records that lack marks. Widgets hand in records of earlier loads and copies of them:
   * so that each row finds its own record, no two records of a list keep the same number.
   */
  addUniqueRecAttributes(records: StoreRecord[]): StoreRecord[] {
    const taken = new Set<number>();
    const unmarked: StoreRecord[] = [];
    for (const record of records) {
      const { REC_CURR, REC_ID } = record;
      if (REC_CURR === undefined || isEmpty(REC_ID) || taken.has(REC_CURR)) unmarked.push(record);
      else taken.add(REC_CURR);
    }
    for (const number of taken) this.recordIndex = Math.max(this.recordIndex, number + 1);
    for (const record of unmarked) this.mark(record);
    return records;
  }

  protected mark(record: StoreRecord): void {
    record.REC_CURR = this.recordIndex++;
    record.REC_ID = PHANTOM + id();
  }

  private get shownRecords(): StoreRecord[] {
    return this.dataController ? this.consolidatedRecords : this.records;
  }
}
