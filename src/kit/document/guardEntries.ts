import { Lifetime, type Owner } from '#core/components/lifetime';
import { isBeingSent } from '#core/server/sentParts';
import { standWithInput } from '#forms/submission/standingForms';
import { type Entry, type EntryPlace, type NoteEntry, noteFields } from './entries';
import './formsOnScreen';
import { controlAt, controlsIn } from './markup/controls';
import { PressedPart } from './pressedPart';
import { whenSent } from './sentByPress';
import { isTaken } from './takenChange';

/**
 * Has the user asked before they lose what they have entered into a place. Its buttons hand that to business code, and
 * only a change that the server has taken counts as saved. A button in a row saves that row, and leaves the others as they
 * are. Where a place has no buttons, business code has taken each entry at once. The frame holds the buttons. Returns a
 * function that notes an entry.
 */
export function keepEntries(owner: Owner, place: EntryPlace, frame: Element): NoteEntry {
  const { area, buttons } = place;
  let entries: { isThere: Entry; row?: unknown }[] = [];
  /** A press may send each row by itself. Only if the server takes them all, nothing is left to save. */
  let sent = { isRefused: false, saved: [] as typeof entries };
  const startSending = () => {
    sent = { isRefused: false, saved: [] };
  };
  const press = new PressedPart(owner, place, startSending);
  const dropSaved = () => {
    const saved = entries.filter(({ row }) => press.sends(row));
    entries = entries.filter((entry) => !saved.includes(entry));
    return saved;
  };
  const followButton = ({ target }: Event) => {
    if (!controlAt(target as Element, buttons)) return;
    if (!isBeingSent(area)) startSending();
    // The request of an older script doesn't say that it is a change. The entries count as saved once the press has sent
    // one, until its answer says otherwise.
    whenSent(() => {
      if (isBeingSent(area)) return;
      const saved = dropSaved();
      return () => entries.unshift(...saved);
    });
  };
  frame.addEventListener('click', followButton, true);
  owner.own(() => frame.removeEventListener('click', followButton, true));
  const hasEntries = () =>
    entries.some(({ isThere }) => isThere()) && controlsIn(frame, buttons).length > 0;
  const lifetime = new Lifetime();
  owner.own(() => lifetime.end());
  // What business code changes while it handles the answer follows what the server has done.
  let isAnswering = false;
  const handleAnswer = (answer: unknown) => {
    if (!isTaken(answer)) {
      entries.unshift(...sent.saved);
      sent = { isRefused: true, saved: [] };
      return;
    }
    if (!sent.isRefused) sent.saved.push(...dropSaved());
    isAnswering = true;
    queueMicrotask(() => {
      isAnswering = false;
    });
  };
  standWithInput(Object.assign(lifetime, { getFormView: () => area, handleAnswer }), hasEntries);
  return (isThere, row) => {
    if (isAnswering) return;
    startSending();
    entries.push({ isThere, row });
    press.forgetRow();
  };
}

/**
 * Has the user asked before they lose what they have entered into the fields of a place, which also holds the buttons.
 * Returns a function that notes an entry made in another way.
 */
export function guardEntries(owner: Owner, place: EntryPlace): NoteEntry {
  const note = keepEntries(owner, place, place.area);
  noteFields(owner, place, note);
  return note;
}
