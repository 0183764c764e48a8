import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import type { Mode } from '../../contract/definition';
import { dateText, dayOf } from '../dates/typedDate';
import { type AmountSettings, exportedAmount, shownAmount } from '../numbers/amounts';
import { type RateSettings, shownRate } from '../numbers/rates';
import { shownNumber, sliderPositions } from '../numbers/steps';
import { chosenTexts } from '../options/chosenTexts';
import {
  chosenOptions,
  entriesOf,
  isNoChoice,
  type Option,
  type OptionSource,
  optionOfKey,
  optionsOf,
  splitEntries,
} from '../options/optionList';
import { isSwitchedOn, isTicked, tickedValue } from '../options/switches';
import { colourText } from './colours';
import { shownFiles } from './shownFiles';
import { shownLine } from './shownLine';

/** A binding that writes some values in its own way says so here. */
export interface TextStyle {
  /** Stands between several texts. */
  separator?: string;
  colourPrefix?: '#' | '';
  /** An item selector without a value shows nothing. */
  listsOnlyChosen?: boolean;
  /**
   * An item selector stores texts, which may look like the keys of others. Without any it shows nothing. The keys of
   * other fields may come as one text.
   */
  storesTexts?: boolean;
  /** Stands for no value. Without it this is the server's text, or else "--". */
  emptyValue?: string;
}

/** An item's configuration fits here, with the currency and the options that its field has now. */
export interface ShownItem extends AmountSettings, RateSettings, OptionSource, TextStyle {
  itemType?: string;
  vType?: string;
  mode?: Mode;
  /** Without these the item's first options count. */
  options?: readonly Option[];
}

type Show = (stored: unknown, item: ShownItem) => string;

/** The mask does not tell how long the password is, nor whether there is one. */
export const passwordMask = '••••••••';

const joined = (texts: unknown[], { separator = ', ' }: TextStyle) => texts.join(separator);
const labelsOf = (options: readonly Option[], style: TextStyle) =>
  joined(
    options.map(({ rawValue }) => rawValue),
    style,
  );
const currentOptions = (item: ShownItem) => item.options ?? optionsOf(item);

/** An item selector in view mode lists the chosen options, and all of them while it has no value. */
export const viewedOptions = (options: readonly Option[], stored: unknown): readonly Option[] =>
  isEmpty(stored) ? options : chosenOptions(options, stored);

const asItStands: Show = (stored, item) => joined(entriesOf(stored), item);
const choice: Show = (stored, item) => labelsOf(chosenOptions(currentOptions(item), stored), item);
const several: Show = (stored, item) =>
  choice(item.storesTexts ? splitEntries(currentOptions(item), stored) : stored, item);

const shows: Record<string, Show | undefined> = {
  TEXT: (stored, item) =>
    joined(
      entriesOf(stored).map((entry) => shownLine(entry, item.vType)),
      item,
    ),
  PASSWORD: () => passwordMask,
  AMOUNT: shownAmount,
  RATE_FIELD: shownRate,
  SPINNER: shownNumber,
  SLIDER_FIELD: (stored, item) => joined(sliderPositions(stored), item),
  DATE: dateText,
  COLOR_FIELD: (stored, { colourPrefix }) => colourText(stored, colourPrefix),
  UPLOADPANEL: (stored, item) =>
    joined(
      shownFiles(stored).map(({ filename }) => filename),
      item,
    ),
  COMBO: choice,
  ICONCOMBO: choice,
  MUL_SEL_COMBO: several,
  RADIO_GROUP: choice,
  CHECKBOX_GROUP: several,
  AUTO_SUGGEST(stored, item) {
    if (isNoChoice(stored, currentOptions(item))) return '';
    return optionOfKey(currentOptions(item), stored)?.rawValue ?? String(stored);
  },
  ITEMSELECTOR(stored, item) {
    const options = currentOptions(item);
    if (item.storesTexts) return joined(chosenTexts(options, stored), item);
    return item.mode === 'view' && !item.listsOnlyChosen
      ? labelsOf(viewedOptions(options, stored), item)
      : choice(stored, item);
  },
  CHECKBOX(stored, item) {
    const options = currentOptions(item);
    return isTicked(options, stored) ? options[0]?.rawValue || tickedValue(options) : '';
  },
};

export const emptyText = (bundleKey?: string, usualBlank = '--'): string =>
  bundleText(bundleKey, 'LBL_NULL_VAL', VRB.getFWBundleKey()) || usualBlank;

/** Returns the text, not markup, that stands for a value in view mode. */
export function shownText(stored: unknown, item: ShownItem): string {
  const text = (shows[item.itemType ?? ''] ?? asItStands)(stored, item);
  return text.trim() ? text : (item.emptyValue ?? emptyText(item.bundleKey));
}

/**
 * Returns what a field reports to the screen view, which is its shown text. An amount goes without
 * its groups and a toggle as a flag. An editable date goes as it is stored: the export converts it.
 */
export function screenViewData(stored: unknown, item: ShownItem): string | boolean {
  const { itemType, mode } = item;
  if (itemType === 'TOGGLE') return isSwitchedOn(stored);
  if (itemType === 'DATE' && mode === 'edit' && dayOf(stored)) return String(stored);
  return (itemType === 'AMOUNT' && exportedAmount(stored, item)) || shownText(stored, item);
}
