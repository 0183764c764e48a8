export const longestName = 35;

const readableName = /^[A-Za-z\d #$%^*+,\-./:?@[\]_`]*$/;

const inOneCase = (name: string): string => name.toLowerCase();

/** Returns the key of the message about a name that a new view can't have. */
export function nameFault(typed: string, isTaken: (name: string) => boolean): string | undefined {
  const name = typed.trim();
  if (!name) return 'LBL_VIEW_NAME_EMPTY';
  if (!readableName.test(name)) return 'ERR_INVALID_CHAR';
  if (typed.length > longestName) return 'LBL_VIEW_NAME_MAXLENGTH';
  return isTaken(name) ? 'ERR_VIEW_NM_NT_UNIQUE' : undefined;
}

/** Capitals don't tell two views apart. */
export const isAmong = (names: string[], name: string): boolean =>
  names.some((one) => inOneCase(one) === inOneCase(name));
