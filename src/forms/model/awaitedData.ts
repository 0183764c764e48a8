import { isEmpty } from '#core/values/kinds';
import { storedValue } from '../rows/fieldAddress';
import { isInRow, type ModelData, type ValueAddress, writeValue } from './modelData';

interface Entry {
  address: ValueAddress;
  before: unknown;
}

const isSameAddress = (one: ValueAddress, other: ValueAddress): boolean =>
  one.itemId === other.itemId && one.index === other.index && one.multiFormId === other.multiFormId;

/** Data on its way to a form that the user can fill by now. What the user enters meanwhile stays. */
export class AwaitedData {
  private entries: Entry[] = [];

  /** Call this before the user's value is written. */
  note(current: ModelData, address: ValueAddress): void {
    if (this.isEntered(address)) return;
    this.entries.push({ address, before: storedValue(current, address) });
  }

  isEntered(address: ValueAddress): boolean {
    return this.entries.some((entry) => isSameAddress(entry.address, address));
  }

  /** The rows below a removed one move up, and with them what the user has entered there. */
  removeRow(multiFormId: string, removed: number): void {
    this.entries = this.entries.flatMap((entry) => {
      const { address } = entry;
      if (!isInRow(address) || address.multiFormId !== multiFormId || address.index < removed) {
        return [entry];
      }
      const moved = { ...address, index: address.index - 1 };
      return address.index === removed ? [] : [{ ...entry, address: moved }];
    });
  }

  /** Forgets what the user has taken back, and returns the addresses of all other entries. */
  settle(current: ModelData): ValueAddress[] {
    this.entries = this.entries.filter(
      ({ address, before }) => (storedValue(current, address) ?? '') !== (before ?? ''),
    );
    return this.entries.map(({ address }) => address);
  }

  /** From now on, code may replace what the user has entered. */
  forgetEntries(): void {
    this.entries = [];
  }

  /** Returns the data that has come, in which the user's own values stand as in the model. */
  withEntries(data: ModelData, current: ModelData): ModelData {
    const merged = { ...data };
    for (const { address } of this.entries) {
      const value = storedValue(current, address);
      const hasPlace = isInRow(address)
        ? !isEmpty(merged[address.multiFormId])
        : address.itemId in merged;
      // The user may have removed the row since.
      if (hasPlace && value !== undefined) writeValue(merged, address, value);
    }
    return merged;
  }
}
