import type { Owner } from '#core/components/lifetime';
import { insertedAmount } from '#forms/values/numbers/typedAmount';
import { listen } from '../listen';

/**
 * Runs after each key and paste in an amount, and says whether the inserted text can belong to one. A text that a
 * keyboard or a pen puts together is theirs until it is complete: at each stroke they replace all of it.
 */
export function followKeys(
  owner: Pick<Owner, 'own'>,
  input: HTMLInputElement,
  take: (isReadable: boolean) => void,
): void {
  listen(owner, input, 'input compositionend', ({ originalEvent }) => {
    const { data, isComposing } = (originalEvent ?? {}) as Partial<InputEvent>;
    if (!isComposing) take(!data || readInserted(input, data));
  });
}

/**
 * Rewrites what a key or a paste has inserted into an amount in the user's format. This comes
 * before the field formats the whole amount, which drops all group separators. Returns false for a
 * misplaced one.
 */
function readInserted(input: HTMLInputElement, inserted: string): boolean {
  const end = input.selectionEnd ?? 0;
  // A filter of the keys may have removed the text already.
  if (!input.value.endsWith(inserted, end)) return true;
  const text = insertedAmount(inserted);
  if (text === undefined) return false;
  if (text !== inserted) input.setRangeText(text, end - inserted.length, end, 'end');
  return true;
}
