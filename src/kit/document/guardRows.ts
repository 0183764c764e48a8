import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { widgetOf } from './formParts';
import type { Entry, EntryPlace } from './guardEntries';
import { loadLater } from './lateLibraries';
import { controlAt } from './markup/controls';

const loadGuard = () => import('./guardEntries');

loadLater(loadGuard);

/**
 * Has the user asked before they lose what they have entered into the rows of a list. Few lists have fields there, so the
 * code for that only runs once the user has reached one. Returns a function that notes an entry made in another way.
 */
export function guardRows(owner: Owner, place: EntryPlace): (entry: Entry) => void {
  const { area, fields, follow = (field) => () => field.isConnected } = place;
  /** Those from before the code was there. */
  const early: Entry[] = [];
  let note: ((entry: Entry) => void) | undefined;
  let isLoading = false;

  async function begin(): Promise<void> {
    if (isLoading || note) return;
    isLoading = true;
    try {
      const { guardEntries } = await loadGuard();
      if (owner.hasEnded) return;
      stop();
      note = guardEntries(owner, place, widgetOf(area) ?? area);
      early.forEach(note);
    } catch (error) {
      // The next entry tries again.
      LOGGER.error('The code that guards the entries in a list could not be loaded.', error);
    }
    isLoading = false;
  }

  const noteEntry = (entry: Entry) => {
    if (note) {
      note(entry);
      return;
    }
    early.push(entry);
    void begin();
  };
  const reach = ({ type, target }: Event) => {
    const field = controlAt(target as Element, fields);
    if (!field) return;
    if (type === 'change') noteEntry(follow(field));
    else void begin();
  };
  const events = ['focusin', 'change'];
  const stop = () => {
    for (const event of events) area.removeEventListener(event, reach, true);
  };
  for (const event of events) area.addEventListener(event, reach, true);
  owner.own(stop);
  return noteEntry;
}
