import { type Option, optionOfKey, splitEntries } from './optionList';

/** Returns the texts of a field that stores these. Codes count too, but only where no text fits. */
export function chosenTexts(options: readonly Option[], stored: unknown): string[] {
  // The user may add a thousand options at once, and the field asks for its texts after each.
  const offered = new Set(options.map(({ rawValue }) => rawValue));
  const textFor = (entry: string) =>
    offered.has(entry) ? entry : optionOfKey(options, entry)?.rawValue || entry;
  const entries = splitEntries(options, stored).map(String);
  return [...new Set(entries.filter((entry) => entry.trim() !== '').map(textFor))];
}

const isWholeNumber = (text: string) =>
  /^(0|[1-9]\d{0,9})$/.test(text) && Number(text) < 2 ** 32 - 1;

/** Servers expect whole numbers first, from the lowest. All other texts stay as they were chosen. */
export function inStoredOrder(texts: readonly string[]): string[] {
  const chosen = [...new Set(texts)];
  const numbers = chosen.filter(isWholeNumber).sort((one, other) => Number(one) - Number(other));
  return [...numbers, ...chosen.filter((text) => !isWholeNumber(text))];
}
