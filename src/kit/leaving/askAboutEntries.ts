import { Lifetime, type Owner } from '#core/components/lifetime';
import { isBeingSent } from '#core/leaving/sentParts';
import { standWithInput } from '#forms/submission/standingForms';
import { formFrameOf, senderOf, widgetPopupOf, windowOf } from '../document/forms/formParts';
import { controlAt, controlsIn } from '../document/markup/controls';
import './answers';
import { type Entry, type EntryPlace, type NoteEntry, noteFields } from './entries';
import { isTaken } from './takenChange';

interface RowEntry {
  isThere: Entry;
  row?: unknown;
}

/** What the user has pressed or entered last, and what has become of the requests that followed. */
interface Press {
  /** Whatever is sent from a row saves only that row. */
  row?: unknown;
  /** Older scripts save without saying so, but only after a press on a button. Other requests look something up. */
  isAtButton?: boolean;
  /** The press was in a widget or form that has opened over the place, and saves only what stands there. */
  isInPopup?: boolean;
  /** A press may send each row by itself. Only if the server takes them all, nothing is left to save. */
  isRefused?: boolean;
  saved: RowEntry[];
}

/** Returns nothing for a press that belongs to an earlier one, such as the answer to its question. */
function readPress(target: Element, { area, buttons, rowAt }: EntryPlace): Press | undefined {
  const popup = widgetPopupOf(target) ?? formFrameOf(target);
  if (popup && !popup.contains(area)) return { isInPopup: true, saved: [] };
  const sender = senderOf(target) ?? windowOf(target);
  if (!sender?.contains(area)) return undefined;
  return { row: rowAt?.(target), isAtButton: controlAt(target, buttons) !== null, saved: [] };
}

/**
 * Has the user asked before they lose what they have entered into a place. An entry counts as unsaved until the server has
 * taken a change that was sent from the widget around, or until its field has gone. Where the frame has no buttons, business
 * code has taken each entry at once. Returns a function that notes an entry.
 */
export function askAboutEntries(owner: Owner, place: EntryPlace, frame: Element): NoteEntry {
  const { area, buttons } = place;
  let entries: RowEntry[] = [];
  let press: Press = { saved: [] };
  // A field may only lose the focus during a press, which then brings its entry.
  let isPressing = false;
  const followPress = ({ target }: Event) => {
    if (isBeingSent(area)) return;
    press = readPress(target as Element, place) ?? press;
    isPressing = true;
    setTimeout(() => {
      isPressing = false;
    });
  };
  document.addEventListener('click', followPress, true);
  owner.own(() => document.removeEventListener('click', followPress, true));

  // What business code changes while it handles the answer follows what the server has done.
  let isAnswering = false;
  const handleAnswer = (answer: unknown) => {
    const { row, isInPopup, saved } = press;
    if (isInPopup) return;
    if (!isTaken(answer)) {
      entries.push(...saved.splice(0));
      press.isRefused = true;
      return;
    }
    isAnswering = true;
    queueMicrotask(() => {
      isAnswering = false;
    });
    if (press.isRefused) return;
    const isSaved = (entry: RowEntry) => row === undefined || entry.row === row;
    saved.push(...entries.filter(isSaved));
    entries = entries.filter((entry) => !isSaved(entry));
  };

  const hasEntries = () =>
    entries.some(({ isThere }) => isThere()) && controlsIn(frame, buttons).length > 0;
  const lifetime = new Lifetime();
  owner.own(() => lifetime.end());
  const form = { getFormView: () => area, maySave: () => press.isAtButton === true, handleAnswer };
  standWithInput(Object.assign(lifetime, form), hasEntries);
  return (isThere, row) => {
    if (isAnswering) return;
    entries.push({ isThere, row });
    // Business code may send each entry at once.
    if (!isPressing) press = { row, saved: [] };
  };
}

/**
 * Has the user asked before they lose what they have entered into the fields of a place, which also holds the buttons.
 * Returns a function that notes an entry made in another way.
 */
export function askAboutFields(owner: Owner, place: EntryPlace): NoteEntry {
  const note = askAboutEntries(owner, place, place.area);
  noteFields(owner, place, note);
  return note;
}
