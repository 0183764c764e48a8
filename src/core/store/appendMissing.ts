import type { StoreRecord } from './storeRecord';

/**
 * Compares values by the number that they contain: 7 equals "07", but the texts "7" and "07"
 * differ.
 */
class UniqueValues {
  private readonly alike = new Map<unknown, unknown[]>();

  has(value: unknown): boolean {
    const alike = this.alike.get(this.reading(value)) ?? [];
    return alike.some((held) => held === value || typeof held !== typeof value);
  }

  add(value: unknown): void {
    const reading = this.reading(value);
    const alike = this.alike.get(reading);
    if (alike) alike.push(value);
    else this.alike.set(reading, [value]);
  }

  private reading(value: unknown): unknown {
    const number = Number(value);
    return Number.isNaN(number) ? value : number;
  }
}

/**
 * Appends the records whose unique value is not in the list yet. A record whose value is empty, 0
 * or false is always appended.
 */
export function appendMissing(list: StoreRecord[], records: StoreRecord[], column: string): void {
  const known = new UniqueValues();
  for (const record of list) if (record[column]) known.add(record[column]);
  for (const record of records) {
    const value = record[column];
    if (value && known.has(value)) continue;
    if (value) known.add(value);
    list.push(record);
  }
}
