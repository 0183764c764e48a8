import type { LineRules } from '#forms/checks/enteredLines';
import { fitsAfterEdit, undoEdits } from '#kit/document/forms/blockInput';
import type { FieldConfig } from '#kit/fields/base/fieldConfig';
import type { TextControl } from '#kit/fields/base/typing';
import { characterMask, type TypedCharacters, takeRegisteredType } from './typedCharacters';

const linesIn = (text: string) => text.split('\n').length;

/** Returns false for an edit that lengthens a text beyond the limit. One that is too long already may get shorter. */
const staysWithin = (limit: unknown, before: number, after: number) =>
  !(Number(limit) > 0) || after <= Number(limit) || after <= before;

/** A copied number often has a blank after it, which goes when the user leaves. A typed blank is judged like any character. */
function fitsMaskAfter(from: string, to: string, mask: RegExp): boolean {
  const text = to.trimEnd();
  return fitsAfterEdit(from, text === from ? to : text, mask);
}

/** Blocks whatever the control's item doesn't allow, typed or pasted. */
export function blockTyping(
  control: TextControl,
  config: FieldConfig & TypedCharacters,
  { maxLength, maxNumLines }: Omit<LineRules, 'label'> = config,
): void {
  takeRegisteredType(config);
  const mask = characterMask(config);
  undoEdits(
    control,
    (from, to) =>
      staysWithin(maxLength, from.length, to.length) &&
      staysWithin(maxNumLines, linesIn(from), linesIn(to)) &&
      (!mask || fitsMaskAfter(from, to, mask)),
  );
}

/** Returns the attribute with which the browser itself limits the length of a text. */
export const lengthAttribute = (maxLength: unknown): Record<string, string> =>
  Number(maxLength) > 0 ? { maxlength: String(maxLength) } : {};
