import { VRB } from '#core/texts/resourceBundle';
import { isArray, isEmpty } from '#core/values/kinds';
import { findOption, type Option, optionsOfLists } from '#forms/values/options/optionList';
import type { Row } from '../../toolkit/data/row';
import { SelectBox, type SelectBoxSettings } from './selectBox';

export interface OptionBoxSettings extends SelectBoxSettings {
  options?: readonly Option[];
  /** The list begins with an entry that stands for no choice. A single option has none. */
  includeSelect?: boolean;
  includeSelectOnSingleValue?: boolean;
  /** Stands for no choice. */
  selectKey?: string;
  /** The bundle with the text of that entry, and with the texts of `updateComboStore`. */
  combundleKey?: string;
  /** An option that is chosen because it is the only one counts as chosen by the user. */
  fireEventOnSingleSelect?: boolean;
}

interface Filling {
  /** The list may begin with the entry for no choice. */
  offersSelect?: boolean;
  /** A single option is chosen even where the list has an entry for no choice. */
  choosesOnly?: boolean;
}

/** A select box whose options code replaces, in one of four ways. */
export class OptionBox extends SelectBox {
  /** The entry for no choice is none of these. */
  declare options: readonly Option[];
  declare includeSelect?: boolean;
  declare includeSelectOnSingleValue?: boolean;
  declare selectKey: string;
  declare combundleKey?: string;
  declare fireEventOnSingleSelect?: boolean;

  constructor(settings?: OptionBoxSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), options: [], selectKey: '' };
  }

  override initComponent(): void {
    super.initComponent();
    if (this.mode === 'remote') {
      this.options = isEmpty(this.value) ? [] : optionsOfLists([this.value], [this.value]);
      this.listen(this.store, 'load', () => this.followServer());
    } else this.list(this.options, this.listsSelect(this.options.length));
  }

  /** Takes keys and texts, which have to be as many. */
  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): true | undefined {
    return this.fill(keys, texts);
  }

  updateComboRawStoreNoSelect(keys: unknown[], texts: unknown[]): true | undefined {
    return this.fill(keys, texts, { offersSelect: false });
  }

  /** The list is as wide as its texts in any case. */
  updateComboNoWrapRawStore(keys: unknown[], texts: unknown[]): true | undefined {
    return this.fill(keys, texts);
  }

  /** The texts stand in the field's bundle, under a prefix and the key. One without a text shows its key. */
  updateComboStore(keys: unknown[], prefix = ''): boolean | undefined {
    if (!isArray(keys)) return false;
    const texts = keys.map((key) => this.bundleTextOf(key, prefix));
    if (keys.length) return this.fill(keys, texts, { choosesOnly: true });
    this.list([], false);
    return undefined;
  }

  /** From now on, the list begins with the entry for no choice, which is chosen. */
  forceSelect(): void {
    this.includeSelect = true;
    if (!this.hasValue(this.selectKey)) this.list(this.options, true);
    this.setSelect();
  }

  setSelect(): void {
    this.setValue(this.selectKey);
  }

  getDisplayValue(key: unknown): unknown {
    const row = this.rowOf(key);
    return row ? this.textOf(row) : key;
  }

  /** The entry for no choice does not count. */
  getStoreCount(): number {
    return this.options.length;
  }

  /** Blanks around a key count only where two keys differ in nothing else, and a text only where no key fits. */
  protected override rowOf(value: unknown): Row | undefined {
    const exact = super.rowOf(value);
    if (exact || isEmpty(value)) return exact;
    const option = findOption(this.options, value);
    return option && super.rowOf(option.rawKey);
  }

  /**
   * Chooses after the options have been replaced. The given key is that of the only option, or stands for no
   * choice. Without one the value stays.
   */
  protected chooseFilled(key: string | undefined, isOnlyOption: boolean): void {
    if (key !== undefined) this.setValue(key);
    if (isOnlyOption && this.fireEventOnSingleSelect) this.fireEvent('select', this);
  }

  /** Shows these options in place of the old ones. */
  protected list(options: readonly Option[], listsSelect: boolean): void {
    this.options = options;
    const select = { rawKey: this.selectKey, rawValue: this.getSelectText() };
    const listed = listsSelect ? [select, ...options] : options;
    this.store.loadData(listed.map(({ rawKey, rawValue }) => [rawKey, rawValue]));
  }

  protected bundleTextOf(key: unknown, prefix = ''): unknown {
    return VRB.getBundleValue(this.combundleKey, `${prefix}${key}`) || key;
  }

  protected getSelectText(): string {
    const key = 'LBL_SELECT';
    return VRB.getBundleValue(this.combundleKey, key) || VRB.getFWBundleValue(key);
  }

  /** The chosen option stays one, although the server may not send it again. */
  private followServer(): void {
    const { store, options, value, valueField } = this;
    const chosen = findOption(options, value);
    const sent = store.rows.map((row) => ({
      rawKey: String(row.get(valueField)),
      rawValue: this.textOf(row),
    }));
    this.options = chosen ? [chosen, ...sent] : sent;
  }

  private listsSelect(count: number): boolean {
    const { includeSelect, includeSelectOnSingleValue } = this;
    return Boolean(includeSelect && (count > 1 || includeSelectOnSingleValue));
  }

  private fill(
    keys: unknown[] | null = [],
    texts: unknown[] | null = [],
    { offersSelect = true, choosesOnly = false }: Filling = {},
  ): true | undefined {
    const options = optionsOfLists(keys ?? [], texts ?? []);
    if (options.length !== (texts ?? []).length) return undefined;
    const hasSelect = this.listsSelect(options.length);
    const isOnly = options.length === 1 && (choosesOnly || !this.includeSelectOnSingleValue);
    const choosesSelect = hasSelect || (options.length === 1 && this.includeSelectOnSingleValue);
    this.list(options, hasSelect && offersSelect);
    this.clearInvalid();
    if (isOnly) this.chooseFilled(options[0]?.rawKey, true);
    else this.chooseFilled(choosesSelect ? this.selectKey : undefined, false);
    return true;
  }
}
