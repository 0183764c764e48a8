import { isArray, isEmpty } from '#core/values/kinds';
import { findOption, type Option, optionOfKey } from './optionList';

/** Holds a field's options, and decides what becomes of its value when they are replaced. */
export class OfferedOptions {
  /** An empty list only holds the value back, so the next one is compared with the one before. */
  private lastFilled: Option[];

  constructor(public current: Option[]) {
    this.lastFilled = current;
  }

  /**
   * Returns what the model is to hold now, which is the given value itself when nothing leaves it.
   * A key that the old list did not offer stays, since its option may still come.
   */
  replace(options: Option[], stored: unknown): unknown {
    const old = this.lastFilled;
    this.current = options;
    if (options.length === 0) return stored;
    this.lastFilled = options;
    const isWithdrawn = (entry: unknown) => {
      const find = optionOfKey(old, entry) ? optionOfKey : findOption;
      return Boolean(find(old, entry)) && !find(options, entry);
    };
    if (!isArray(stored)) return !isEmpty(stored) && isWithdrawn(stored) ? '' : stored;
    return stored.some(isWithdrawn) ? stored.filter((entry) => !isWithdrawn(entry)) : stored;
  }
}
