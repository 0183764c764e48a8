import { dropPresses, latestPress } from '#core/events/presses';

/** The dialogs that are about to cover the page, each with the time of the last press before it was called for. */
const expected = new Map<object, number>();

/**
 * An impatient user presses a button until something shows. Just before a dialog does, such a press would send the form
 * again whose answer has come, or hit what a closed window has left in its place.
 */
dropPresses((press) => {
  if (!(press instanceof MouseEvent) || !press.isTrusted) return false;
  return [...expected.values()].some((latest) => press.timeStamp > latest);
});

/** Keeps the user's next presses from the page until `endExpecting` is called for the same dialog. */
export function expectDialog(dialog: object): void {
  expected.set(dialog, latestPress?.timeStamp ?? 0);
}

export function endExpecting(dialog: object): void {
  expected.delete(dialog);
}
