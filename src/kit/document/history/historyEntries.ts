export interface Entry {
  /** Entries are numbered in their order, so a smaller number means a step back. */
  number: number;
  /** The entry shows the same screen as the one before. */
  isSpare: boolean;
  /** A link or a script has added the entry, and the app sees it for the first time. */
  isNew: boolean;
  address: string;
}

let latest: Entry = { number: -1, isSpare: false, isNew: true, address: '' };

/** Returns the entry that was on show when the app last looked, which is before a step that the browser has just done. */
export const latestEntry = (): Entry => latest;

/** Returns the entry on show, which gets a number if it is new. */
export function entryOnShow(): Entry {
  const { entry, isSpare = false } = history.state ?? {};
  const isNew = entry === undefined;
  const number: number = isNew ? latest.number + 1 : entry;
  if (isNew) keepInEntry({ entry: number });
  latest = { number, isSpare, isNew, address: location.href };
  return latest;
}

/** Adds an entry that shows the present address, and keeps this state. */
export function addEntry(state: object): void {
  history.pushState({ ...state, entry: entryOnShow().number + 1 }, '');
  entryOnShow();
}

/** Keeps in the entry on show what its address doesn't name, for when the back key leads there again. */
export function keepInEntry(values: object): void {
  history.replaceState({ ...history.state, ...values }, '');
}

/** Changes the address of the entry on show, without an event. */
export function replaceAddress(address: string): void {
  history.replaceState(history.state, '', address);
  entryOnShow();
}

/** Opens an address in the entry on show. The browser tells of that as of any other change. */
export function openInEntry(hash: string): void {
  const { state } = history;
  location.replace(hash);
  history.replaceState(state, '');
  entryOnShow();
}

/** Returns whether a step back would leave the page. */
export function isFirstEntry(): boolean {
  const { number, isSpare } = entryOnShow();
  return number <= 0 || isSpare;
}
