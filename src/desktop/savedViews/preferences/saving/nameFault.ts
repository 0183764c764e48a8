export const longestName = 35;

const readableName = /^[A-Za-z\d #$%^*+,\-./:?@[\]_`]*$/;

const inOneCase = (name: string): string => name.toLowerCase();

/** Returns the key of the message about a name that can't be used for a new view. */
export function nameFault(typed: string, isTaken: (name: string) => boolean): string | undefined {
  const name = typed.trim();
  if (!name) return 'LBL_VIEW_NAME_EMPTY';
  if (!readableName.test(name)) return 'ERR_INVALID_CHAR';
  if (typed.length > longestName) return 'LBL_VIEW_NAME_MAXLENGTH';
  return isTaken(name) ? 'ERR_VIEW_NM_NT_UNIQUE' : undefined;
}

/** Ignores the letter case, so that no two names differ in it alone. */
export const isAmong = (names: string[], name: string): boolean =>
  names.some((one) => inOneCase(one) === inOneCase(name));
