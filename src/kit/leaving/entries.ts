import type { Owner } from '#core/components/lifetime';
import { controlAt } from '../document/markup/controls';

/** Where the user enters something outside a form, such as into the rows of a list. */
export interface EntryPlace {
  area: HTMLElement;
  /** Finds the fields in the area. */
  fields: string;
  /** Finds the buttons that hand the entries to business code. */
  buttons: string;
  /** Without it, an entry is gone when its field has left the page, or when code has taken the user's choice back. */
  follow?(field: Element): Entry;
  /** Identifies the row around an element. What a button there sends is only what stands beside it. */
  rowAt?(element: Element): unknown;
}

/** Tells whether something that the user has entered is still there. */
export type Entry = () => boolean;

/** Notes an entry, and the row in which it stands. */
export type NoteEntry = (entry: Entry, row?: unknown) => void;

/**
 * Business code may write a typed text in another form. A drop-down that only leads elsewhere gets its former choice back.
 */
export function followField(field: Element): Entry {
  if (!(field instanceof HTMLSelectElement)) return () => field.isConnected;
  const { value } = field;
  return () => field.isConnected && field.value === value;
}

/** Has each change to a field of a place noted as an entry. */
export function noteFields(
  owner: Owner,
  { area, fields, follow = followField, rowAt }: EntryPlace,
  note: NoteEntry,
): void {
  const noteField = ({ target }: Event) => {
    const field = controlAt(target as Element, fields);
    if (field) note(follow(field), rowAt?.(field));
  };
  // Others may stop the event on its way up.
  area.addEventListener('change', noteField, true);
  owner.own(() => area.removeEventListener('change', noteField, true));
}
