import { loadCompiler } from '#workspace/templates/engine';
import { loadPlacing } from '../responsive/placing';
import { announcements } from '../views/viewAnnouncements';
import { loadCleaner } from './markup/cleaner';

/** The libraries wait this many milliseconds, so that the first screen has the phone to itself. */
const delay = 2000;

/** Loads what the user's next taps and business code may need. Whoever needs one that has failed tries again. */
const loadLibraries = () => Promise.allSettled([loadPlacing(), loadCleaner(), loadCompiler()]);

let isPlanned = false;

announcements.on('firstdrawing', () => {
  if (!isPlanned) setTimeout(loadLibraries, delay);
  isPlanned = true;
});
