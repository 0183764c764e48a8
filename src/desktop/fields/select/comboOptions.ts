import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isEmpty } from '#core/values/kinds';
import { findOption, type Option, optionsOfLists } from '#forms/values/options/optionList';
import type { DropDown, DropDownSettings } from '../../toolkit/fields/dropDown';

/** The settings of a drop-down with options. The field keeps them as its members. */
export interface OptionMembers {
  /** The entry for no choice is none of these. */
  options: readonly Option[];
  /** The list begins with an entry that stands for no choice. A single option has none. */
  includeSelect?: boolean;
  includeSelectOnSingleValue?: boolean;
  /** Stands for no choice. */
  selectKey: string;
  /** The bundle with the text of that entry, and with the texts of `updateComboStore`. */
  combundleKey?: string;
  /** An option that is chosen because it is the only one counts as chosen by the user. */
  fireEventOnSingleSelect?: boolean;
}

export interface ComboSettings extends DropDownSettings, Partial<OptionMembers> {}

/** A drop-down whose options code replaces by the functions below. */
export interface OptionField extends DropDown, OptionMembers {
  /** Chooses the entry for no choice. */
  setSelect(): void;
  /**
   * Chooses after the options have been replaced. The given key is that of the only option, or stands for no
   * choice. Without one the value stays.
   */
  chooseFilled(key: string | undefined, isOnlyOption: boolean): void;
}

interface Filling {
  /** The list may begin with the entry for no choice. */
  offersSelect?: boolean;
  /** A single option is chosen even where the list has an entry for no choice. */
  choosesOnly?: boolean;
}

const listsSelect = (field: OptionField, count: number): boolean =>
  Boolean(field.includeSelect && (count > 1 || field.includeSelectOnSingleValue));

function selectTextOf({ combundleKey }: OptionField): string {
  const key = 'LBL_SELECT';
  return bundleText(combundleKey, key) || frameworkText(key, 'Select');
}

/** The text stands in the bundle under a prefix and the key. A key without a text shows itself. */
export const bundleTextOf = (bundleKey: string | undefined, key: unknown, prefix = ''): unknown =>
  bundleText(bundleKey, `${prefix}${key}`) || key;

/** Blanks around a key count only where two keys differ in nothing else, and a text only where no key fits. */
export const keyNamedBy = (value: unknown, options: readonly Option[]): string | undefined =>
  isEmpty(value) ? undefined : findOption(options, value)?.rawKey;

/** Shows these options in place of the old ones. */
export function listOptions(
  field: OptionField,
  options: readonly Option[],
  hasSelect: boolean,
): void {
  field.options = options;
  const select = { rawKey: field.selectKey, rawValue: selectTextOf(field) };
  const listed = hasSelect ? [select, ...options] : options;
  field.store.loadData(listed.map(({ rawKey, rawValue }) => [rawKey, rawValue]));
}

/** The chosen option stays one, although the server may not send it again. */
function followServer(field: OptionField): void {
  const { store, options, value, valueField, displayField } = field;
  const chosen = findOption(options, value);
  const sent = store.rows.map((row) => ({
    rawKey: String(row.get(valueField)),
    rawValue: String(row.get(displayField) ?? ''),
  }));
  field.options = chosen ? [chosen, ...sent] : sent;
}

/** Lists the field's first options, or takes those that the server sends. */
export function beginOptions(field: OptionField): void {
  const { mode, value, options, store } = field;
  if (mode === 'remote') {
    field.options = isEmpty(value) ? [] : optionsOfLists([value], [value]);
    field.listen(store, 'load', () => followServer(field));
  } else listOptions(field, options, listsSelect(field, options.length));
}

/** Takes keys and texts. If they aren't as many, nothing changes. */
export function fillOptions(
  field: OptionField,
  keys: unknown[] | null = [],
  texts: unknown[] | null = [],
  { offersSelect = true, choosesOnly = false }: Filling = {},
): true | undefined {
  const options = optionsOfLists(keys ?? [], texts ?? []);
  if (options.length !== (texts ?? []).length) return undefined;
  const { includeSelectOnSingleValue, selectKey } = field;
  const hasSelect = listsSelect(field, options.length);
  const isOnly = options.length === 1 && (choosesOnly || !includeSelectOnSingleValue);
  const choosesSelect = hasSelect || (options.length === 1 && includeSelectOnSingleValue);
  listOptions(field, options, hasSelect && offersSelect);
  field.clearInvalid();
  if (isOnly) field.chooseFilled(options[0]?.rawKey, true);
  else field.chooseFilled(choosesSelect ? selectKey : undefined, false);
  return true;
}

/** Takes keys, whose texts stand in the field's bundle. */
export function fillFromBundle(
  field: OptionField,
  keys: unknown[],
  prefix?: string,
): boolean | undefined {
  if (!isArray(keys)) return false;
  const texts = keys.map((key) => bundleTextOf(field.combundleKey, key, prefix));
  if (keys.length) return fillOptions(field, keys, texts, { choosesOnly: true });
  listOptions(field, [], false);
  return undefined;
}

/** From now on, the list begins with the entry for no choice. */
export function offerSelect(field: OptionField): void {
  const { store, valueField, selectKey, options } = field;
  field.includeSelect = true;
  // An option with an empty key also answers to a blank one, and is no such entry.
  if (!store.find(valueField, selectKey)) listOptions(field, options, true);
}
