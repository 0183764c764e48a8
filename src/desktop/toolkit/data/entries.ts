import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { isArray, isObject, isString } from '#core/values/kinds';
import { findStore, Store } from './store';

/** A store, its id, or the entries themselves: texts, or rows of a key and a text. */
export type EntrySource = Store | string | unknown[];

export interface EntryFields {
  /** The field with the key of an entry. */
  valueField: string;
  /** The field with the text that the user reads. */
  displayField: string;
}

/** A text is its own key. */
const entryOf = (given: unknown): unknown =>
  isArray(given) || isObject(given) ? given : { key: given, value: given };

/**
 * Returns the store from which a list or a drop-down offers its entries, and the fields to read. A store that
 * is made here ends with its owner.
 */
export function openEntries(
  owner: Owner,
  source: EntrySource = [],
  fields: Partial<EntryFields> = {},
): EntryFields & { store: Store } {
  const { valueField = 'key', displayField = 'value' } = fields;
  const known = isString(source) ? findStore(source) : source;
  if (known && !isArray(known)) return { store: known, valueField, displayField };
  if (!known) LOGGER.error(`No store has the id "${source}".`);
  const store = new Store({ fields: ['key', 'value'], data: known?.map(entryOf) });
  owner.own(() => store.destroy());
  return { store, valueField: 'key', displayField: 'value' };
}
