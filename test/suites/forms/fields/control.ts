import { userEvent } from 'vitest/browser';

/** Knows the markup of one component type. Each function gets the field's cell. */
export interface Control {
  /** Returns what the user reads. Several entries are joined by ", ". */
  shown(cell: HTMLElement): string;
  /** Puts a value in the place of the present one, as a user does, and leaves the field. */
  enter?(cell: HTMLElement, entry: string): Promise<void>;
  /** Is needed only where taps on the field's controls and a typed digit would change nothing. */
  attemptInput?(cell: HTMLElement): Promise<void>;
}

/** A binding has a folder of files that each export their controls as `controls`, by component types. */
export type Controls = Record<string, Control>;

export function within<Found extends HTMLElement>(cell: HTMLElement, selector: string): Found {
  const found = cell.querySelector<Found>(selector);
  if (!found) throw new Error(`The field ${cell.dataset.itemId} has no ${selector}.`);
  return found;
}

/** Returns the element that is named by the item id. */
export const named = <Found extends HTMLElement = HTMLInputElement>(cell: HTMLElement): Found =>
  within<Found>(cell, `[name="${cell.dataset.itemId}"]`);

/** Serves every field whose value is typed into its named control. */
export const typed: Control = {
  shown: (cell) => named(cell).value,
  async enter(cell, entry) {
    await userEvent.fill(named(cell), entry);
    named(cell).blur();
  },
};
