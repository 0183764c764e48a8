import { publish } from '#core/registries/publish';
import { fitsMask } from '#core/registries/validationTypes';
import { $ } from '../jquery';

interface BlockOptions {
  /** Each character has to match this. */
  regex: RegExp | string;
}

declare global {
  interface JQuery {
    /** Keeps characters that do not match out of these inputs and text areas. */
    blockInput(options: BlockOptions): this;
  }
}

/** Returns the text whose insertion turns `from` into `to`, if there is one. */
function insertedText(from: string, to: string): string | undefined {
  let start = 0;
  while (start < from.length && from[start] === to[start]) start++;
  const rest = from.slice(start);
  const isInsertion = to.length > from.length && to.slice(start).endsWith(rest);
  return isInsertion ? to.slice(start, to.length - rest.length) : undefined;
}

/** Judges a typed character by itself, but the whole text after a paste or a replacement. */
export function fitsAfterEdit(from: string, to: string, mask: RegExp): boolean {
  if (from === to || insertedText(to, from) !== undefined) return true;
  const inserted = insertedText(from, to);
  return fitsMask(inserted?.length === 1 ? inserted : to, mask);
}

/** Undoes each edit by the user that is not allowed. */
export function undoEdits(
  input: HTMLInputElement | HTMLTextAreaElement,
  allows: (from: string, to: string) => boolean,
): void {
  let accepted = input.value;
  $(input as HTMLElement)
    // Code may have changed the text since the last key.
    .on('focus beforeinput', () => {
      accepted = input.value;
    })
    .on('input', () => {
      const { value, selectionEnd } = input;
      if (!allows(accepted, value)) {
        input.value = accepted;
        // The caret returns to where the user was typing.
        const caret = (selectionEnd ?? 0) - (value.length - accepted.length);
        if (selectionEnd !== null) input.setSelectionRange(caret, caret);
      }
      accepted = input.value;
    });
}

export function blockInput(this: JQuery, { regex }: BlockOptions): JQuery {
  const mask = new RegExp(regex);
  for (const element of this) {
    if (!element.matches('input, textarea')) continue;
    undoEdits(element as HTMLInputElement, (from, to) => fitsAfterEdit(from, to, mask));
  }
  return this;
}

Object.assign($.fn, { blockInput });
publish('vq.lib.blockInput', blockInput);
