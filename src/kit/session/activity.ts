import { vq } from '#core/root';
import { digestOf } from '#core/values/digest';
import { systemPreferences } from '#metadata/preferences/preferences';

/**
 * The browser's windows share when the user was last active, and in whose name. The local storage tells that to windows
 * which the browser had stopped in the background, too.
 */
const storageKey = 'lastActivity';

/** Typing and scrolling would write as often as the screen draws. In milliseconds. */
const pause = 1000;

/** The last entry that this window has written or read. */
let known = '';

const timeOf = (entry: string): number => Number(entry.split(' ')[1] ?? 0);

/** Returns a mark for the user, or else for the session. Neither an id nor a token may lie in the storage. */
function owner(): string | undefined {
  const name = vq.userDetails?.userId || systemPreferences.getCSRFUniqueId();
  return name ? digestOf(name) : undefined;
}

/** Tells the user's other windows that somebody is active in this one. */
export function shareActivity(): void {
  const now = Date.now();
  if (Math.abs(now - timeOf(known)) < pause) return;
  const mark = owner();
  if (!mark) return;
  known = `${mark} ${now}`;
  try {
    localStorage.setItem(storageKey, known);
  } catch {
    // If the storage is full, each window only knows of its own user.
  }
}

/**
 * Returns how many milliseconds ago the same user was active in another window. Returns undefined if this window knows
 * of that already.
 */
export function newsOfActivity(): number | undefined {
  const mark = owner();
  const entry = (mark && localStorage.getItem(storageKey)) ?? '';
  if (entry === known || !entry.startsWith(`${mark} `)) return undefined;
  known = entry;
  return Math.max(Date.now() - timeOf(entry), 0);
}
