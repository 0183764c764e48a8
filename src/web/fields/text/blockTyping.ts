import type { LineRules } from '#forms/checks/enteredLines';
import { takesBlanks } from '#forms/checks/enteredText';
import { fitsAfterEdit, undoEdits } from '#kit/document/forms/blockInput';
import type { FieldConfig } from '#kit/fields/base/fieldConfig';
import type { TextControl } from '#kit/fields/base/typing';
import { characterMask, type TypedCharacters, takeRegisteredType } from './typedCharacters';

const linesIn = (text: string) => text.split('\n').length;

/** Returns false for an edit that lengthens a text beyond the limit. One that is too long already may get shorter. */
const staysWithin = (limit: unknown, before: number, after: number) =>
  !(Number(limit) > 0) || after <= Number(limit) || after <= before;

/** A copied number often has blanks around it, which go when the user leaves. A typed blank is judged like any character. */
function fitsMaskAfter(from: string, to: string, mask: RegExp): boolean {
  const text = to.trim();
  return fitsAfterEdit(from, text === from ? to : text, mask);
}

/** The browser cuts a pasted text to its length, so a blank before a number would cost its last digit. */
function pasteTrimmed(control: HTMLElement): void {
  control.addEventListener('paste', (event) => {
    const pasted = event.clipboardData?.getData('text/plain') ?? '';
    const text = pasted.trim();
    if (!text || text === pasted) return;
    event.preventDefault();
    document.execCommand('insertText', false, text);
  });
}

/** Blocks whatever the control's item doesn't allow, typed or pasted. */
export function blockTyping(
  control: TextControl,
  config: FieldConfig & TypedCharacters,
  { maxLength, maxNumLines }: Omit<LineRules, 'label'> = config,
): void {
  takeRegisteredType(config);
  const mask = characterMask(config);
  if (!takesBlanks(config)) pasteTrimmed(control);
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
