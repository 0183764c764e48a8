import { Lifetime, type Owner } from '#core/components/lifetime';
import { isBeingSent } from '#core/server/sentParts';
import { standWithInput } from '#forms/submission/standingForms';
import { type Entry, type EntryPlace, type NoteEntry, noteFields } from './entries';
import { cardOf, senderOf, widgetPopupOf, windowOf } from './formParts';
import './formsOnScreen';
import { controlAt, controlsIn } from './markup/controls';
import { isTaken, whenSent } from './sentByPress';

/**
 * Has the user asked before they lose what they have entered into a place. Its buttons hand that to business code, and
 * only a change that the server has taken counts as saved. A button in a row saves that row, and leaves the others as they
 * are. Where a place has no buttons, business code has taken each entry at once. The frame holds the buttons. Returns a
 * function that notes an entry.
 */
export function keepEntries(
  owner: Owner,
  { area, buttons, rowAt, isRead }: EntryPlace,
  frame: Element,
): NoteEntry {
  let entries: { isThere: Entry; row?: unknown }[] = [];
  /** The row in which the user has pressed something since their last entry. */
  let pressedRow: unknown;
  /** A field may only lose the focus, and so bring its entry, during the press on a button. */
  let isPressing = false;
  /** The user has pressed something in a widget that has opened over this place, and sends only what stands there. */
  let isInPopup = false;
  /** The user has pressed something in another card beside that of this place. */
  let isInOtherCard = false;
  const dropSaved = () => {
    if (isInPopup || (isInOtherCard && isRead?.() === false)) return [];
    const before = entries;
    entries = before.filter(({ row }) => pressedRow !== undefined && row !== pressedRow);
    return before.filter((entry) => !entries.includes(entry));
  };
  /** A press may send each row by itself. Only if the server takes them all, nothing is left to save. */
  let sent = { isRefused: false, saved: [] as typeof entries };
  const startSending = () => {
    sent = { isRefused: false, saved: [] };
  };
  // The list may stand in a form or window whose buttons send all of it. A question belongs to the row that has asked it.
  const followRow = ({ target }: Event) => {
    const popup = widgetPopupOf(target as Element);
    const sender = senderOf(target as Element) ?? windowOf(target as Element);
    if (popup || sender?.contains(area)) isInPopup = popup?.contains(area) === false;
    if (!sender?.contains(area) || isBeingSent(area)) return;
    startSending();
    pressedRow = rowAt?.(target as Element);
    isInOtherCard = cardOf(target as Element)?.contains(area) === false;
    isPressing = true;
    setTimeout(() => {
      isPressing = false;
    });
  };
  const followPress = ({ target }: Event) => {
    if (!controlAt(target as Element, buttons)) return;
    if (!isBeingSent(area)) startSending();
    // The request of an older script doesn't say that it is a change. The entries count as saved once the press has sent
    // one, until its answer says otherwise.
    whenSent(() => {
      if (isBeingSent(area)) return;
      const dropped = dropSaved();
      return () => entries.unshift(...dropped);
    });
  };
  document.addEventListener('click', followRow, true);
  frame.addEventListener('click', followPress, true);
  owner.own(() => {
    document.removeEventListener('click', followRow, true);
    frame.removeEventListener('click', followPress, true);
  });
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
    // Business code may send an entry at once, wherever the user has pressed before.
    if (!isPressing) pressedRow = undefined;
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
