import { htmlEncode } from '#core/values/texts';
import type { Count } from '../contract/definition';
import { checkMessage } from './judge';

/** A limit that is missing, empty or 0 does not apply. */
export interface LineRules {
  /** The field's label in messages, which is markup. */
  label: string;
  maxNumLines?: Count;
  maxLength?: Count;
  maxCharsPerLine?: Count;
}

const exceeds = (count: number, limit?: Count) => Number(limit) > 0 && count > Number(limit);

/**
 * Returns the message for a text with too many lines, too many characters, or a line that is too
 * long.
 */
export function enteredLinesFault(text: string, rules: LineRules): string | undefined {
  const { label, maxNumLines, maxLength, maxCharsPerLine } = rules;
  const lines = text.split('\n');
  if (exceeds(lines.length, maxNumLines)) {
    return checkMessage('ERR_INVALID_NUMBER_OF_LINES', htmlEncode(maxNumLines));
  }
  if (exceeds(text.length, maxLength)) {
    return checkMessage('ERR_MAXLENGTH_EXCEED', label, htmlEncode(maxLength));
  }
  return lines.some(({ length }) => exceeds(length, maxCharsPerLine))
    ? checkMessage('ERR_MAXLENGTH_EXCEED_TEXTAREA', label, htmlEncode(maxCharsPerLine))
    : undefined;
}
