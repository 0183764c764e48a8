import { vq } from '#core/root';
import { awaitsAnswer } from '#core/server/ajax';
import { isReplaced } from '#core/startup/builtScripts';
import { loadCompiler } from '#workspace/templates/engine';
import { loadPlacing } from '../../responsive/placing';
import { announcements } from '../../views/viewAnnouncements';
import { loadCleaner } from '../markup/cleaner';
import { prepareNotice } from '../notices/noticeIn';

/** The libraries load so many milliseconds after the first drawing, so that they don't slow down the first screen. */
const delay = 2000;

/** What the user's next taps and business code may need. */
const loads: (() => Promise<unknown>)[] = [
  loadPlacing,
  loadCleaner,
  loadCompiler,
  prepareNotice,
  () => import('../../leaving/answers'),
  async () => vq.encryptHandler?.loadCode(),
  // A browser may keep the page of an earlier build for days. This way, at least the next start has the new one.
  isReplaced,
];

/** Also loads this then. Whoever needs it has to ask before the first screen is drawn. */
export function loadLater(load: () => Promise<unknown>): void {
  loads.push(load);
}

/**
 * On a slow line, the first rows may still be on their way, and come first. A failed load is tried again by the first
 * code that needs the library.
 */
function loadLibraries(): void {
  if (awaitsAnswer()) setTimeout(loadLibraries, delay);
  else Promise.allSettled(loads.map((load) => load()));
}

let isPlanned = false;

announcements.on('firstdrawing', () => {
  if (!isPlanned) setTimeout(loadLibraries, delay);
  isPlanned = true;
});
