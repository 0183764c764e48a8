import { isEmpty } from '../values/kinds';
import { arrayToObject } from '../values/lists';
import type { StoreRecord } from './storeRecord';

/**
 * Keeps records by their value in the unique column. A record without a value equals no other
 * record.
 */
export class KeyedRecords {
  private readonly keyed: Record<string, StoreRecord>;
  private readonly others: StoreRecord[];

  constructor(
    records: readonly StoreRecord[],
    private readonly column = '',
  ) {
    this.keyed = arrayToObject(
      records.filter((record) => this.hasKey(record)),
      column,
    );
    this.others = records.filter((record) => !this.hasKey(record));
  }

  find(record: StoreRecord): StoreRecord | undefined {
    return this.hasKey(record) ? this.keyed[this.key(record)] : undefined;
  }

  put(record: StoreRecord): void {
    if (this.hasKey(record)) this.keyed[this.key(record)] = record;
    else this.others.push(record);
  }

  remove(record: StoreRecord): void {
    delete this.keyed[this.key(record)];
  }

  /**
   * Returns the records. Those with whole numbers as keys come first, in rising order, and then the
   * others in their original order.
   */
  toList(): StoreRecord[] {
    return [...Object.values(this.keyed), ...this.others];
  }

  private hasKey(record: StoreRecord): boolean {
    return !isEmpty(record[this.column]);
  }

  private key(record: StoreRecord): string {
    return String(record[this.column]);
  }
}
