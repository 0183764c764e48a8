/** The number of the entry on show. Entries are numbered in their order, so a smaller number means a step back. */
let shown = -1;

/** Numbers the entry on show if it is new. Returns whether the user has come back to it. */
export function enterEntry(): boolean {
  const number: number | undefined = history.state?.entry;
  const isBack = number !== undefined && number < shown;
  shown = number ?? shown + 1;
  if (number === undefined) history.replaceState({ ...history.state, entry: shown }, '');
  return isBack;
}

/** Changes the address of the entry on show, without an event. */
export function replaceAddress(hash: string): void {
  history.replaceState(history.state, '', hash);
}

export const isFirstEntry = (): boolean => shown <= 0;
