/** Each entry of the browser's history has a number, and a smaller one than before is a step back. */
let shown = -1;

/** Numbers the entry on show if it is new. Returns whether the user has come back to it. */
export function enterEntry(): boolean {
  const number: number | undefined = history.state?.entry;
  const isBack = number !== undefined && number < shown;
  shown = number ?? shown + 1;
  if (number === undefined) history.replaceState({ ...history.state, entry: shown }, '');
  return isBack;
}

/** Gives the entry on show another address, which the browser does not report. */
export function replaceAddress(hash: string): void {
  history.replaceState(history.state, '', hash);
}

export const isFirstEntry = (): boolean => shown <= 0;
