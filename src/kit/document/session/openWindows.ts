import { digestOf } from '#core/values/digest';
import { preferences } from '#metadata/preferences/preferences';

/**
 * Each open window has a cookie. Of several that close together, the last one has to know that, and only cookies change
 * for all windows at once. The local storage would still show the others to each of them.
 */
const prefix = 'openWindow-';

/** Here a window keeps its name for the next page that it shows. */
const nameKey = 'openWindow';

/** A user may never come back from the page of a service. In seconds. */
const longestAbsence = 900;

let name = '';

/** Returns a mark for the user. Another one who has signed on since has a session of their own. */
const owner = (): string => digestOf(preferences.getLoggedInUserName());

function write(age = ''): void {
  // biome-ignore lint/suspicious/noDocumentCookie: a closing page can't wait for the cookie store
  document.cookie = `${name}=${owner()}; SameSite=Lax${age}`;
}

/** Counts this window as open. */
export function markOpen(): void {
  name ||= sessionStorage.getItem(nameKey) ?? `${prefix}${Math.random().toString(36).slice(2)}`;
  // A tab that the user duplicates has a copy of the storage.
  sessionStorage.removeItem(nameKey);
  write();
}

/** Counts this window as open while another page takes the place of this one for a while. */
export function markAway(): void {
  if (!name) return;
  sessionStorage.setItem(nameKey, name);
  write(`; max-age=${longestAbsence}`);
}

/** Counts this window as closed. Returns whether the user has no other one. */
export function markClosed(): boolean {
  if (name) write('; max-age=0');
  const mark = `=${owner()}`;
  return !document.cookie
    .split('; ')
    .some((cookie) => cookie.startsWith(prefix) && cookie.endsWith(mark));
}
