import type { OptionRow } from '#forms/contract/definition';
import { OfferedOptions } from '#forms/values/options/offeredOptions';
import {
  isNoChoice,
  type Option,
  optionOfKey,
  optionsOf,
  optionsOfLists,
  optionsOfRows,
} from '#forms/values/options/optionList';
import { screenViewData } from '#forms/values/texts/shownText';
import { Field } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';

/** The base of the fields whose user chooses among options. Code may replace these at any time. */
export abstract class ChoiceField extends Field {
  /** An entry for no choice is none of these. */
  declare options: Option[];
  /** The form reads here which options it has to keep with a draft. */
  addData?: OptionRow[];
  /** Code has replaced the options. */
  storeUpdated?: boolean;
  /** The present options came as two lists. */
  protected areListed?: boolean;
  declare private offered: OfferedOptions;

  override initialize(config: FieldConfig): void {
    this.options = this.labelled(this.firstOptions(config), config);
    this.offered = new OfferedOptions([...this.options]);
    super.initialize(config);
  }

  /** Draws the present options. The value on show is written afterwards. */
  protected abstract listOptions(): void;

  /** Takes a list of keys and one of texts. Lists of different lengths leave the field without options. */
  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): void {
    const isWhole = (keys?.length ?? 0) === (texts?.length ?? 0);
    this.storeUpdated = true;
    this.offer(isWhole ? optionsOfLists(keys ?? [], texts ?? []) : [], isWhole);
  }

  rePopulateAdditionaldata(rows: OptionRow[]): void {
    this.offer(optionsOfRows(rows));
  }

  /** Empties the list. The value waits for the next options. */
  removeComboStore(): void {
    this.offer([]);
  }

  populateAddData(rows: OptionRow[] | undefined, member: keyof OptionRow): unknown[] {
    return (rows || []).map((row) => row[member]);
  }

  getRawKeyValue(keys: unknown[], values: unknown[]): Option[] {
    return optionsOfLists(keys, values);
  }

  getDisplayValue(key: unknown): unknown {
    return optionOfKey(this.options, key)?.rawValue ?? '';
  }

  getStoreCount(): number {
    return this.options.length;
  }

  override getScreenViewData(): unknown {
    const { value, itemType, options, bundleKey } = this;
    return screenViewData(value, { itemType, options, bundleKey, storesTexts: true });
  }

  protected firstOptions(config: FieldConfig): Option[] {
    return optionsOf(config);
  }

  /** Returns the options with the labels that the user reads. */
  protected labelled(options: Option[], _config: FieldConfig): Option[] {
    return options;
  }

  /** Shows these options. A chosen one that they withdraw leaves the model. */
  protected offer(given: Option[], areListed = false): void {
    const options = this.labelled(given, this.config);
    this.options = options;
    this.areListed = areListed;
    this.addData = options;
    this.listOptions();
    this.showState();
    const stored = this.storedValue;
    const kept = this.offered.replace(options, stored);
    this.setValue(kept, kept !== stored);
  }

  /** Stores what the user has chosen. */
  protected takeChoice(): void {
    this.findLastFocussedField();
    this.syncModelData();
  }

  protected override isBlank(value: unknown): boolean {
    return isNoChoice(value, this.options);
  }
}
