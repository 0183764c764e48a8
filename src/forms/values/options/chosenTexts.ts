import { type Option, optionOfKey, optionOfLabel, splitEntries } from './optionList';

const isBlank = (entry: unknown) => String(entry).trim() === '';

/** Returns the texts of a field that stores these. Codes count too, but only where no text fits. */
export const chosenTexts = (options: readonly Option[], stored: unknown): string[] => [
  ...new Set(
    splitEntries(options, stored)
      .filter((entry) => !isBlank(entry))
      .map(
        (entry) =>
          (optionOfLabel(options, entry) ?? optionOfKey(options, entry))?.rawValue || String(entry),
      ),
  ),
];

/** Servers expect whole numbers first, from the lowest. All other texts stay as they were chosen. */
export const inStoredOrder = (texts: readonly string[]): string[] =>
  // An object keeps its keys in just this order.
  Object.keys(Object.fromEntries(texts.map((text) => [text, true])));
