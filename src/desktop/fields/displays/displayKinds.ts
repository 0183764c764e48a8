import { isPlainAmount } from '#core/numbers/amountFormatter';
import { isNumber } from '#core/values/kinds';
import type { Count } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { withDecimals } from '#forms/values/numbers/amounts';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { convertDateValueToUserPreferedFmt } from '#workspace/utilities/dates';
import type { LabelKind } from '../base/markerRules';
import type { ChoiceKind } from './choiceEntries';

/** Says in what one display differs from one that shows its value as a text. */
export interface DisplayKind {
  /** Business code finds the class under this name. */
  name: string;
  types?: string[];
  label: LabelKind;
  cls?: string;
  /** Says how the value reads where the item does not. */
  itemType?: string;
  choice?: ChoiceKind;
  /** Names what becomes of a text that is too long: it is cut to two lines, or is whole in a tip, too. */
  fitting?: 'cut' | 'tip';
  hasLines?: boolean;
  hasCurrencyCode?: boolean;
  refusesBlank?: boolean;
  /** `getValue` returns this instead of the text. */
  read?(value: unknown, currency: string): string;
  /** Returns the text for some values, and nothing for all others. */
  write?(value: unknown): string | undefined;
}

interface AreaItem extends ItemConfig {
  maxCharsPerLine?: Count;
  ignoreMaxLines?: boolean;
  newMaxLines?: number;
}

/** Returns how many lines the display of a long text has. */
export function shownLines({ maxNumLines, ignoreMaxLines, newMaxLines }: AreaItem): number {
  if (ignoreMaxLines === true && isNumber(newMaxLines)) return newMaxLines;
  return Number(maxNumLines) > 0 ? Math.min(Number(maxNumLines), 10) : 4;
}

export const longestText = ({ maxNumLines, maxCharsPerLine }: AreaItem): number | undefined =>
  Number(maxNumLines) * Number(maxCharsPerLine) || undefined;

function plainMoney(value: unknown, currency: string): string {
  const plain = plainAmount(value);
  return isPlainAmount(plain) ? withDecimals(plain, currency) : plain;
}

/** A text that is written as a day, but is none, can't be shown as one. */
function impossibleDay(value: unknown): string | undefined {
  const isDay = /^\d+\/\d+\/\d+$/.test(String(value).trim());
  return isDay ? String(convertDateValueToUserPreferedFmt(String(value).trim())) : undefined;
}

export const displayKinds: DisplayKind[] = [
  {
    name: 'DisplayField',
    types: ['wux-displayfield', 'wux-staticfield'],
    label: 'field',
    cls: 'x-form-displayField',
    fitting: 'cut',
  },
  { name: 'StaticField', label: 'text' },
  { name: 'StaticTextArea', types: ['wux-statictextarea'], label: 'lines', hasLines: true },
  {
    name: 'comboStaticField',
    types: ['wux-staticcombobox'],
    label: 'choice',
    cls: 'varnel-staticcombo',
    itemType: 'COMBO',
    choice: {},
    fitting: 'tip',
  },
  {
    name: 'checkboxGroupStaticField',
    types: ['wux-checkboxgroupstaticfield'],
    label: 'choice',
    cls: 'varnel-staticcheckboxgroup',
    itemType: 'CHECKBOX_GROUP',
    choice: { delimiter: ',', isSorted: true, isFixed: true },
  },
  {
    name: 'radioGroupStaticField',
    types: ['wux-radiogroupstaticfield'],
    label: 'text',
    itemType: 'RADIO_GROUP',
    choice: { isFixed: true },
  },
  {
    name: 'staticItemSelector',
    types: ['wux-staticitemselector'],
    label: 'field',
    itemType: 'ITEMSELECTOR',
    choice: { delimiter: '?' },
  },
  {
    name: 'multiselectComboStaticField',
    types: ['wux-staticmultiselectcombobox'],
    label: 'text',
    itemType: 'MUL_SEL_COMBO',
    choice: { delimiter: ',', isSorted: true, reportsList: true },
  },
  {
    name: 'StaticAmountField',
    types: ['wux-staticamountfield'],
    label: 'choice',
    itemType: 'AMOUNT',
    fitting: 'tip',
    hasCurrencyCode: true,
    refusesBlank: true,
    read: plainMoney,
  },
  {
    name: 'StaticDateField',
    types: ['wux-staticdatefield'],
    label: 'date',
    itemType: 'DATE',
    write: impossibleDay,
  },
  {
    name: 'DisplayRateField',
    types: ['wux-displayratefield'],
    label: 'text',
    itemType: 'RATE_FIELD',
    read: plainAmount,
  },
];
