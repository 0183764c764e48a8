import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isArray, isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { OptionRow } from '../../contract/definition';
import type { ItemConfig } from '../../contract/itemConfig';

/** A list of these can stand in a field's `addData`, where the manager reads the current options. */
export interface Option {
  rawKey: string;
  rawValue: string;
}

export type OptionSource = Pick<ItemConfig, 'addData' | 'rawKeys' | 'rawValues' | 'bundleKey'>;

/** The select entry has this key. A binding may store the empty text in its place. */
export const selectKey = '-1';

const textOf = (value: unknown) => String(value ?? '');

/** Servers write character references into labels. A key stays as it came, since it goes back to them. */
const optionOf = (key: unknown, label: unknown): Option => ({
  rawKey: textOf(key),
  rawValue: htmlDecode(label),
});

/** Takes the lists that code gives a field: nothing is trimmed, dropped or translated. */
export const optionsOfLists = (
  keys: readonly unknown[],
  labels: readonly unknown[] = [],
): Option[] => keys.map((key, index) => optionOf(key, labels[index]));

export const optionsOfRows = (rows: readonly OptionRow[]): Option[] =>
  rows.map(({ rawKey, rawValue }) => optionOf(rawKey, rawValue));

/** The texts of bundles may hold markup, such as "&amp;". A label that is no key of the bundle stays as it is. */
const labelIn = (bundleKey: string | undefined, label: string): string =>
  bundleText(bundleKey, `LBL_${label}`) || label;

/**
 * Returns an item's first options, also one without a key, such as "None". The item's additional data takes the place of
 * its own two lists.
 */
export function listedOptions({ addData, rawKeys, rawValues, bundleKey }: OptionSource): Option[] {
  const given = addData?.length ? optionsOfRows(addData) : optionsOfLists(rawKeys || [], rawValues);
  return given.map(({ rawKey, rawValue }) => ({
    rawKey: rawKey.trim(),
    rawValue: labelIn(bundleKey, rawValue),
  }));
}

const hasKey = ({ rawKey }: Option): boolean => rawKey !== '';

/** Returns an item's first options for a field that offers none without a key. */
export const optionsOf = (source: OptionSource): Option[] => listedOptions(source).filter(hasKey);

export const firstWithKey = (options: readonly Option[]): Option | undefined =>
  options.find(hasKey);

/** Looks the labels up in the item's bundle or, for an item without one, in the framework's. */
export const translated = (options: readonly Option[], bundleKey?: string): Option[] =>
  options.map(({ rawKey, rawValue }) => ({
    rawKey,
    rawValue: labelIn(bundleKey || VRB.getFWBundleKey(), rawValue),
  }));

export const optionOfKey = (options: readonly Option[], key: unknown): Option | undefined =>
  options.find(({ rawKey }) => rawKey.trim() === textOf(key).trim());

/** An option may have an icon in place of a label. An empty value does not choose it. */
export const optionOfLabel = (options: readonly Option[], label: unknown): Option | undefined =>
  options.find(({ rawValue }) => rawValue !== '' && rawValue === textOf(label));

const wordsOf = (label: unknown) => textOf(label).trim().toLowerCase();

/** Returns the option whose whole label the user has typed, in any letter case. */
export const optionOfWords = (options: readonly Option[], typed: unknown): Option | undefined =>
  options.find(({ rawValue }) => wordsOf(rawValue) === wordsOf(typed));

/**
 * Returns the chosen entries with the option that the user has typed and not chosen yet, or the same list if there is
 * none. A text that names no option gives undefined: the form would go out without it, so the field refuses it. The
 * entries are the keys or the labels of options, as the field stores them.
 */
export function withTyped(
  chosen: string[],
  typed: string,
  options: readonly Option[],
  stored: keyof Option,
): string[] | undefined {
  if (typed.trim() === '') return chosen;
  const entry = optionOfWords(options, typed)?.[stored];
  if (entry === undefined) return undefined;
  return chosen.includes(entry) ? chosen : [...chosen, entry];
}

/** Some fields store labels, so a label counts too, but only when no key fits. */
export const findOption = (options: readonly Option[], stored: unknown): Option | undefined =>
  optionOfKey(options, stored) ?? optionOfLabel(options, stored);

/** Several keys are a list. A text is always one key, even when it holds a comma. */
export const entriesOf = (stored: unknown): unknown[] =>
  (isArray(stored) ? stored : [stored]).filter((entry) => !isEmpty(entry));

/** Serves a binding whose values may be texts of joined keys. One that is an option itself stays whole. */
export const splitEntries = (
  options: readonly Option[],
  stored: unknown,
  delimiter = ',',
): unknown[] =>
  isArray(stored) || findOption(options, stored)
    ? entriesOf(stored)
    : entriesOf(textOf(stored).split(delimiter));

/** Returns the keys in a value as texts, also those that are not offered. */
export const keysIn = (options: readonly Option[], stored: unknown): string[] =>
  splitEntries(options, stored).map(String);

/** Returns the chosen options in the order of the value. A key that is not offered gives none. */
export const chosenOptions = (options: readonly Option[], stored: unknown): Option[] => [
  ...new Set(entriesOf(stored).flatMap((entry) => findOption(options, entry) ?? [])),
];

export const chosenTexts = (options: readonly Option[], stored: unknown): string[] =>
  chosenOptions(options, stored).map(({ rawValue }) => rawValue);

/** Bindings store different keys for the select entry. Each of them reads all, since a draft may come from another. */
const noChoiceKeys = ['', selectKey];

export const isNoChoice = (stored: unknown, options: readonly Option[] = []): boolean =>
  entriesOf(stored).every(
    (entry) => noChoiceKeys.includes(textOf(entry).trim()) && !optionOfKey(options, entry),
  );

/** Returns the labels that contain the term in any letter case, and all for the empty term. */
export const suggestionsFor = (options: readonly Option[], term: string): string[] =>
  options
    .map(({ rawValue }) => rawValue)
    .filter((label) => label.toLowerCase().includes(term.toLowerCase()));
