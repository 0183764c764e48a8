import {
  chosenOptions,
  entriesOf,
  isNoChoice,
  type Option,
  splitEntries,
} from '#forms/values/options/optionList';

export interface ChoiceKind {
  /** A text of several keys has this between them. */
  delimiter?: string;
  /** The texts follow the options, and not the keys. */
  isSorted?: boolean;
  /** Nobody replaces the options, and a value that is none of them shows as it is. */
  isFixed?: boolean;
  /** The screen view gets each text by itself. */
  reportsList?: boolean;
}

/** Returns what a value holds, in the order in which it is shown. */
export function choiceEntries(
  value: unknown,
  options: readonly Option[],
  { delimiter, isSorted }: ChoiceKind,
): unknown[] {
  const entries = delimiter ? splitEntries(options, value, delimiter) : entriesOf(value);
  if (!isSorted) return entries;
  const chosen = chosenOptions(options, entries);
  const keys = options.filter((option) => chosen.includes(option)).map(({ rawKey }) => rawKey);
  return keys.length ? keys : entries;
}

/** Says whether there is a choice, but no option that has it. */
export const isUnknownChoice = (entries: unknown[], options: readonly Option[]): boolean =>
  !isNoChoice(entries, options) && !chosenOptions(options, entries).length;
