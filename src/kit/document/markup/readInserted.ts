import { insertedAmount } from '#forms/values/numbers/typedAmount';

/**
 * Writes what a key or a paste has put into an amount in the user's format, before the whole is formatted. That
 * drops every group separator, so new ones are read first. Returns false for a misplaced one.
 */
export function readInserted(input: HTMLInputElement, inserted: string): boolean {
  const end = input.selectionEnd ?? 0;
  // A filter of the keys may have removed the text already.
  if (!input.value.endsWith(inserted, end)) return true;
  const text = insertedAmount(inserted);
  if (text === undefined) return false;
  if (text !== inserted) input.setRangeText(text, end - inserted.length, end, 'end');
  return true;
}
