import { isArray, isEmpty } from '#core/values/kinds';
import { findOption, type Option, optionOfKey } from './optionList';

/** Decides what becomes of a field's value when its options are replaced. */
export class OfferedOptions {
  /** An empty list only holds the value back, so the next one is compared with the one before. */
  constructor(private lastFilled: Option[]) {}

  /**
   * Returns what the model is to hold now, which is the given value itself when nothing leaves it.
   * A key that the old list did not offer stays, since its option may still come.
   */
  replace(options: Option[], stored: unknown): unknown {
    const old = this.lastFilled;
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
