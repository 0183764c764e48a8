import { insertedAmount } from '#forms/values/numbers/typedAmount';

/**
 * Rewrites what a key or a paste has inserted into an amount in the user's format. This comes
 * before the field formats the whole amount, which drops all group separators. Returns false for a
 * misplaced one.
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
