import type { Count } from '../contract/definition';
import {
  type CheckRules,
  checkMessage,
  isTooLong,
  isTooShort,
  judge,
  judgedText,
  judgeWithMessage,
  refusedWith,
  rulesWith,
  type Verdict,
} from './judge';

/** A line limit that is empty or 0 does not apply. */
export interface TextAreaRules extends CheckRules {
  maxNumLines?: Count;
  maxCharsPerLine?: Count;
  /** Only `judgeLines` reads this. */
  countsLineBreaks?: boolean;
}

const tooLongFault = (length: number, rules: CheckRules) =>
  isTooLong(length, rules)
    ? checkMessage('ERR_MAXLENGTH_EXCEED', rules.elemLabel, rules.maxLength)
    : undefined;

const tooShortFault = (length: number, rules: CheckRules) =>
  length > 0 && isTooShort(length, rules)
    ? checkMessage('ERR_MINLENGTH_EXCEED', rules.elemLabel, rules.minLength)
    : undefined;

/** Returns the message for the limit that a text exceeds. An empty text exceeds none. */
export const lengthFault = ({ length }: string, rules: CheckRules): string | undefined =>
  tooLongFault(length, rules) ?? tooShortFault(length, rules);

const linesOf = (text: string) => text.split(/\r*\n/);

const exceeds = (count: number, limit?: Count) => Number(limit) > 0 && count > Number(limit);

/** Returns the message for a text that a text area refuses to store. Line breaks do not count. */
export const shortTextAreaFault = (text: string, rules: CheckRules): string | undefined =>
  tooShortFault(linesOf(text).join('').length, rules);

const lineCountFault = ({ length }: string[], { maxNumLines }: TextAreaRules) =>
  exceeds(length, maxNumLines)
    ? checkMessage('ERR_INVALID_NUMBER_OF_LINES', maxNumLines)
    : undefined;

const lineLengthFault = (lines: string[], { maxCharsPerLine }: TextAreaRules) =>
  lines.some(({ length }) => exceeds(length, maxCharsPerLine))
    ? checkMessage('ERR_INVALID_NUMBER_OF_CHARS_PERLINE', maxCharsPerLine)
    : undefined;

/** Checks the number of lines, the length without line breaks, and the length of each line. */
export function textAreaFault(text: string, rules: TextAreaRules): string | undefined {
  const lines = linesOf(text);
  return (
    lineCountFault(lines, rules) ??
    tooLongFault(lines.join('').length, rules) ??
    lineLengthFault(lines, rules)
  );
}

function judgeAfter(fault: string | undefined, value: unknown, rules: CheckRules): Verdict {
  return fault === undefined ? judge(value, rules) : refusedWith(rules.standingFault ?? fault);
}

/** In a text field, the message about a length takes precedence over that about the type. */
export const judgeText = (value: unknown, rules: CheckRules): Verdict =>
  judgeAfter(lengthFault(judgedText(value), rules), value, rules);

/** The lines are counted as the user has typed them, so a final line break starts another line. */
export const judgeTextArea = (value: unknown, rules: TextAreaRules): Verdict =>
  judgeAfter(judgedText(value) ? textAreaFault(String(value), rules) : undefined, value, rules);

/** Checks the length first, then the lines, and last the characters, without the line breaks. */
export function judgeLines(value: unknown, rules: TextAreaRules): Verdict {
  const text = String(value ?? '');
  const lines = linesOf(text);
  const joined = lines.join('');
  const fault = judgedText(text)
    ? (lengthFault(rules.countsLineBreaks ? text : joined, rules) ??
      lineLengthFault(lines, rules) ??
      lineCountFault(lines, rules))
    : undefined;
  return judgeAfter(fault, joined, rulesWith(rules, { minLength: '', maxLength: '' }));
}

/** A password has a single message for all errors. */
export const judgePassword = (value: unknown, rules: CheckRules): Verdict =>
  judgeWithMessage(value, rules, 'ERR_INVALID_PASSWORD');
