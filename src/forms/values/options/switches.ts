import { entriesOf, type Option } from './optionList';

/** A single check box stores this while it is ticked, and the empty text otherwise. */
export const tickedValue = (options: readonly Option[]): string => options[0]?.rawKey ?? 'Y';

export const isTicked = (options: readonly Option[], stored: unknown): boolean =>
  entriesOf(stored).some((entry) => String(entry) === tickedValue(options));

/** A toggle shows every other value as off, the empty text too. */
export const isSwitchedOn = (stored: unknown): boolean =>
  stored === true || stored === 1 || stored === '1';
