/** The number of the entry on show. Entries are numbered in their order, so a smaller number means a step back. */
let shown = -1;

/** Numbers the entry on show if it is new. Returns by how many entries the user has gone back. */
export function enterEntry(): number {
  const number: number | undefined = history.state?.entry;
  const stepsBack = number === undefined ? 0 : Math.max(shown - number, 0);
  shown = number ?? shown + 1;
  if (number === undefined) history.replaceState({ ...history.state, entry: shown }, '');
  return stepsBack;
}

/** Numbers the entry with which the page starts. */
export function startEntries(): void {
  // A step back often keeps the screen, which the browser would scroll to where the one before has been.
  history.scrollRestoration = 'manual';
  enterEntry();
}

/**
 * Adds an entry with this address, without an event. A spare one only gives the back key something to close. It shows
 * the same screen, so it keeps what business code has noted.
 */
export function addEntry(hash: string, isSpare = false): void {
  shown += 1;
  const state = { ...(isSpare && history.state), entry: shown, isSpare };
  history.pushState(state, '', hash === location.hash ? undefined : hash || '#');
}

export const isSpareEntry = (): boolean => history.state?.isSpare === true;

/** Changes the address of the entry on show, without an event. */
export function replaceAddress(hash: string): void {
  history.replaceState(history.state, '', hash);
}

export const isFirstEntry = (): boolean => shown <= 0;

let isOwnStep = false;

/** Returns whether the app itself is going back. Only a step of the user's closes windows, and asks about forms. */
export const isSteppingBack = (): boolean => isOwnStep;

/** Goes back for the app itself. */
export function stepBack(): void {
  const end = () => {
    isOwnStep = false;
  };
  isOwnStep = true;
  addEventListener('popstate', end, { once: true });
  history.back();
}

/** What business code has noted in the entry that the latest step back has left. */
let leftState: object | null = null;

/** Has the entry back that the user has just left. */
export function restoreEntry(hash: string, isSpare: boolean): void {
  addEntry(hash, isSpare);
  history.replaceState({ ...leftState, ...history.state }, '');
}

const isStepBack = ({ navigationType, destination }: NavigateEvent): boolean =>
  navigationType === 'traverse' && destination.index < (navigation.currentEntry?.index ?? 0);

/** A step back that only closes what lies over the page keeps the forms below, so they don't ask whether to lose their entries. */
export function hideStepsFromForms(closesOnly: () => boolean): void {
  const hide = (event: NavigateEvent) => {
    if (!isStepBack(event)) return;
    leftState = history.state;
    if (!isOwnStep && closesOnly()) event.stopImmediatePropagation();
  };
  globalThis.navigation?.addEventListener('navigate', hide, { capture: true });
}
