import { loadCompiler } from '#workspace/templates/engine';
import { loadPlacing } from '../responsive/placing';
import { announcements } from '../views/viewAnnouncements';
import { loadCleaner } from './markup/cleaner';
import { prepareNotice } from './noticeIn';

/**
 * The libraries are loaded after this many milliseconds, so that they do not slow down the first
 * screen.
 */
const delay = 2000;

/** What the user's next taps and business code may need. */
const loads: (() => Promise<unknown>)[] = [loadPlacing, loadCleaner, loadCompiler, prepareNotice];

/** Also loads this then. Whoever needs it has to ask before the first screen is drawn. */
export function loadLater(load: () => Promise<unknown>): void {
  loads.push(load);
}

/** A failed load is tried again by the first code that needs the library. */
const loadLibraries = () => Promise.allSettled(loads.map((load) => load()));

let isPlanned = false;

announcements.on('firstdrawing', () => {
  if (!isPlanned) setTimeout(loadLibraries, delay);
  isPlanned = true;
});
