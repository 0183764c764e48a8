import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { groupAmount } from '#core/numbers/grouping';
import { amountToEdit, readAmount, typingStyle } from './plainAmount';

export interface TypedText {
  text: string;
  caret: number;
}

const nothing: TypedText = { text: '', caret: 0 };

const digitsIn = (text: string) => text.replace(/\D/g, '');

/** Returns the position in a grouped number that has so many digits before it. */
function positionAfter(digits: number, grouped: string): number {
  const last = [...grouped.matchAll(/\d/g)][digits - 1];
  return last ? last.index + 1 : 0;
}

/**
 * Returns what a key or a paste adds to an amount that is formatted at every key, or undefined for
 * a text with misplaced separators. The field sets the groups itself, so the key "." is always the
 * decimal sign.
 */
export function insertedAmount(inserted: string): string | undefined {
  const { groupSeparator, decimalSeparator } = usersStyle();
  if (inserted === '.') return decimalSeparator;
  const separators = ['.', groupSeparator];
  if (![...inserted].some((character) => separators.includes(character))) return inserted;
  const plain = readAmount(inserted.replace(/[\p{Letter}\p{Currency_Symbol}]/gu, ''));
  return isPlainAmount(plain) ? amountToEdit(plain) : undefined;
}

/**
 * Formats an amount after each key, and keeps the caret at its digit. The amount has no sign and no
 * leading zero. `earlierCaret` is where the caret stood before the key: it tells the delete key
 * from backspace, so that neither sticks at a group separator.
 */
export function formatWhileTyping(
  { text, caret }: TypedText,
  decimals: number,
  earlierCaret?: number,
  style = typingStyle(),
): TypedText {
  if (text === '0' && caret === 1) return nothing;
  const sign = style.decimalSeparator;
  // Otherwise the keys "0.5" would enter 5.00, since the zero has gone.
  if (text === sign && decimals > 0)
    return { text: `0${sign}${'0'.repeat(decimals)}`, caret: 1 + sign.length };
  const [first, last] = [text.indexOf(sign), text.lastIndexOf(sign)];
  // Of two decimal signs the later one stays, unless it was typed at the very end.
  const point = caret < text.length ? last : first;
  const typedWhole = point < 0 ? text : text.slice(0, point);
  const digits = digitsIn(typedWhole);
  if (!digits) return nothing;

  const whole = groupAmount(digits, 0, style);
  const hasDeletedSign = point < 0 && caret === text.length - decimals;
  const fraction =
    point < 0 ? '0'.repeat(decimals) : digitsIn(text.slice(point)).slice(0, decimals);
  const formatted = decimals === 0 || hasDeletedSign ? whole : whole + sign + fraction;

  let position: number;
  if (first !== last) {
    position = whole.length + sign.length;
  } else if (caret > typedWhole.length) {
    position = whole.length + sign.length + digitsIn(text.slice(point, caret)).length;
  } else {
    const droppedZeros = digits.length - digitsIn(whole).length;
    position = positionAfter(digitsIn(text.slice(0, caret)).length - droppedZeros, whole);
    if (earlierCaret === caret && whole[position] === style.groupSeparator) position += 1;
  }
  return { text: formatted, caret: Math.min(position, formatted.length) };
}
