import { Observable } from '../events/observable';
import { apply } from '../values/copy';
import { id, PHANTOM } from '../values/ids';
import { groupBy } from '../values/lists';
import type { Accessor } from './accessor';
import type { StoreDataController } from './storeDataController';
import type { Fields, StoreRecord } from './storeRecord';

/** Holds the records of a store, and finds one by its row index or its id. */
export class HeldRecords extends Observable {
  declare params: Fields;
  /** The server's records: either all pages so far, or only the current one. */
  declare records: StoreRecord[];
  /** The list that views show. A controller merges the server's records and local ones into it. */
  declare consolidatedRecords: StoreRecord[];
  totalAvailableRecords?: number;
  /** The number that the next record gets. */
  declare recordIndex: number;
  dataController?: StoreDataController;
  uniqueColumn?: Accessor;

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

  /** Gives each record a number, by which its row finds it, and a unique id. */
  addUniqueRecAttributes(records: StoreRecord[]): StoreRecord[] {
    for (const record of records) {
      record.REC_CURR = this.recordIndex++;
      record.REC_ID = PHANTOM + id();
    }
    return records;
  }

  /**
   * Numbers all records by their index. Many templates write the number into their rows, and a tap
   * looks for the record at that index.
   */
  protected markAnew(records: StoreRecord[]): void {
    this.recordIndex = 0;
    this.addUniqueRecAttributes(records);
  }

  private get shownRecords(): StoreRecord[] {
    return this.dataController ? this.consolidatedRecords : this.records;
  }
}
