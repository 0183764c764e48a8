import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { widgetOf } from '../document/forms/formParts';
import { controlAt } from '../document/markup/controls';
import { loadLater } from '../document/page/lateLibraries';
import { type EntryPlace, type NoteEntry, noteFields } from './entries';

const loadQuestion = () => import('./askAboutEntries');

loadLater(loadQuestion);

/**
 * Has the user asked before they lose what they have entered into the rows of a list. Few lists have fields there, so the
 * code for that only runs once the user has reached one. Returns a function that notes an entry made in another way.
 */
export function askAboutRows(owner: Owner, place: EntryPlace): NoteEntry {
  const { area, fields } = place;
  /** Those from before the code was there. */
  const early: Parameters<NoteEntry>[] = [];
  let note: NoteEntry | undefined;
  let isLoading = false;

  async function begin(): Promise<void> {
    if (isLoading || note) return;
    isLoading = true;
    try {
      const { askAboutEntries } = await loadQuestion();
      if (owner.hasEnded) return;
      note = askAboutEntries(owner, place, widgetOf(area) ?? area);
      for (const entry of early) note(...entry);
    } catch (error) {
      // The next entry tries again.
      LOGGER.error('The code that asks about the entries in a list could not be loaded.', error);
    }
    isLoading = false;
  }

  const noteEntry: NoteEntry = (...entry) => {
    if (note) {
      note(...entry);
      return;
    }
    early.push(entry);
    void begin();
  };
  noteFields(owner, place, noteEntry);
  // The user may leave a field and the list with the same press, so the code has to be there by then.
  const reachField = ({ target }: Event) => {
    if (controlAt(target as Element, fields)) void begin();
  };
  area.addEventListener('focusin', reachField, true);
  owner.own(() => area.removeEventListener('focusin', reachField, true));
  return noteEntry;
}
