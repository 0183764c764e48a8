import type { Field } from '../../toolkit/fields/field';

declare global {
  var preventCopyPaste: (event: Event) => void;
}

/** Only these can be guarded. The user of other fields chooses from what they offer. */
const guardedTypes = ['TEXT', 'PASSWORD', 'TEXTAREA', 'LOOKUP', 'AMOUNT', 'SPINNER'];

/** The codes stay the same where the keys have other letters, such as Cyrillic ones. */
const copyKeys = ['C', 'V'].map((letter) => letter.charCodeAt(0));

/** Refuses to copy and paste by keys, and to drag a text into the field or out of it. */
export function preventCopyPaste(event: Event): void {
  const { ctrlKey, keyCode } = event as KeyboardEvent;
  const isDragged = event.type === 'drop' || event.type === 'dragstart';
  if (!isDragged && !(ctrlKey && copyKeys.includes(keyCode))) return;
  event.stopPropagation();
  event.preventDefault();
}

export function blockCopying(field: Field & { itemType?: string }): void {
  if (!guardedTypes.includes(field.itemType ?? '')) return;
  for (const type of ['keydown', 'drop', 'dragstart'] as const) {
    field.listen(field.input, type, preventCopyPaste);
  }
}

globalThis.preventCopyPaste = preventCopyPaste;
