import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { OptionRow } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { judgeListedChoice } from '#forms/values/options/judgeChoice';
import { OfferedOptions } from '#forms/values/options/offeredOptions';
import {
  chosenOptions,
  chosenTexts,
  isNoChoice,
  listedOptions,
  type Option,
  optionsOf,
} from '#forms/values/options/optionList';
import { registerType } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import type { Store } from '../../toolkit/data/store';
import { DropDown } from '../../toolkit/fields/dropDown';
import { formField } from '../base/formField';
import { beginOptions, fillOptions, keyNamedBy, listOptions } from '../select/comboOptions';
import { optionBase, optionOperations } from '../select/optionOperations';

interface ComboItem extends ItemConfig {
  /** Asks the server for the options. */
  store?: Store;
  fireEventOnSingleSelect?: boolean;
  combundleKey?: string;
}

/** Offers options in a drop-down, and stores the chosen key. */
export class ComboBox extends optionBase(formField(DropDown)) {
  /** Holds the options for the form, which restores them with a draft. */
  addData?: OptionRow[];
  /** The field stands in a row that nobody has added yet, whose values the form must not send. */
  isRowWaiting?: boolean;
  /** The name of the field in the message about a choice that isn't offered. */
  toolTipLabel?: string;
  conditionalInd?: string;
  declare private offered: OfferedOptions;
  private waitingChoice?: () => void;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), selectKey: '' };
  }

  /** At the opening, the only option fills a gap in the model as an item's own value does. */
  override settingsOf(item: ComboItem) {
    const { bundleKey, combundleKey = bundleKey, fireEventOnSingleSelect = true } = item;
    const includeSelect = item.includeSelectInd === 'Y';
    const options = this.firstOptions(item, includeSelect);
    const [only, ...others] = options;
    const isChosen = only && !others.length && !includeSelect && fireEventOnSingleSelect;
    return {
      ...super.settingsOf(item),
      isSelect: true,
      mode: item.store?.url ? 'remote' : 'local',
      options,
      includeSelect,
      includeSelectOnSingleValue: includeSelect,
      combundleKey,
      fireEventOnSingleSelect,
      value: item.value ?? (isChosen ? this.storedOf(only) : undefined),
    };
  }

  /** An entry for no choice stands for an option without a key. */
  protected firstOptions(item: ItemConfig, includeSelect: boolean): Option[] {
    return includeSelect ? optionsOf(item) : listedOptions(item);
  }

  override initComponent(): void {
    this.offered = new OfferedOptions([...this.options]);
    super.initComponent();
    beginOptions(this);
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeListedChoice(value, this.options, rules, this.toolTipLabel);
  }

  override getChosenTexts(): string[] {
    return chosenTexts(this.options, this.plainValue);
  }

  override onSelect(row: Row, position: number, staysOpen?: boolean): void {
    super.onSelect(row, position, staysOpen);
    this.tellChange();
  }

  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): true | undefined {
    if (keys?.length || texts?.length) return fillOptions(this, keys, texts);
    this.removeComboRawStore();
    return undefined;
  }

  /** The value waits for the next options. */
  removeComboRawStore(): void {
    listOptions(this, [], Boolean(this.includeSelect || this.includeSelectOnSingleValue));
    this.clearInvalid();
    this.chooseFilled(undefined, false);
  }

  rePopulateAdditionaldata(rows: OptionRow[]): void {
    const texts = this.populateAddData(rows, 'rawValue');
    this.updateComboRawStore(this.populateAddData(rows, 'rawKey'), texts);
  }

  populateAddData(rows: OptionRow[] | undefined, part: keyof OptionRow): unknown[] {
    return (rows ?? []).map((row) => row[part]);
  }

  /** The form must not send a choice that the field no longer shows. */
  override clearValue(): void {
    this.setValue('', true);
  }

  setSelect(): void {
    this.setValue(this.selectKey, !isEmpty(this.fieldValue.stored));
    this.validate();
  }

  /** The entry for no choice does not count. */
  getStoreCount(): number {
    return this.options.length;
  }

  getKeyValueMatch(): boolean {
    return chosenOptions(this.options, this.getValue()).length > 0;
  }

  isKeyValueMatch(): boolean {
    return this.getKeyValueMatch();
  }

  /** Says whether the entry for no choice is the chosen one. */
  isSelectSelected(): boolean {
    return this.hasValue(this.selectKey) && this.isNotSelectSelected();
  }

  /** Says whether nothing is chosen, also in a list without an entry for that. */
  isNotSelectSelected(): boolean {
    return isNoChoice(this.getValue(), this.options);
  }

  /** Marks the field if it needs a choice and has none. */
  validateCombo(): void {
    if (this.isSelectSelected()) this.validate();
  }

  /** Marks the field for a value that is a single blank, also if it is required under some conditions only. */
  mandatoryValidator(value: unknown): void {
    const needsValue = this.allowBlank === false || this.conditionalInd === 'Y';
    if (value === ' ' && needsValue) this.markInvalid(this.getBlankText());
  }

  /** Returns what the model holds for an option. */
  storedOf({ rawKey }: Option): unknown {
    return rawKey;
  }

  /** The options may have come before the row. */
  onRowAdded(): void {
    this.waitingChoice?.();
    this.waitingChoice = undefined;
  }

  /** The model's choice stays as long as it is offered. */
  chooseFilled(key: string | undefined, isOnlyOption: boolean): void {
    const options = [...this.options];
    this.addData = options;
    if (this.isRowWaiting) {
      this.waitingChoice = () => this.chooseFilled(key, isOnlyOption);
      return;
    }
    const stored = this.fieldValue.stored;
    const kept = this.offered.replace(options, stored);
    // Options often arrive while the user types. A choice that is no longer offered leaves the model, not the screen.
    if (this.isSearching) {
      if (kept !== stored) {
        this.value = kept;
        this.syncModelData();
      }
      if (this.hasFocus) this.doQuery(this.getText());
      return;
    }
    const mayChange = this.manager.isInitialized || isEmpty(stored);
    if (isOnlyOption && mayChange && !chosenOptions(options, kept).length) {
      this.takeOnlyOption(key);
      return;
    }
    if (kept !== this.getValue()) this.setFieldValue(kept);
    if (kept !== stored) this.syncModelData();
    // The same choice may have another text now.
    else this.updateScreenViewData();
  }

  /** Without a value, the entry for no choice is the chosen one. */
  override rowOf(value: unknown): Row | undefined {
    if (isEmpty(value)) return super.rowOf(this.selectKey);
    return super.rowOf(value) ?? super.rowOf(keyNamedBy(value, this.options));
  }

  /** A choice that is not offered shows as none, unless the user can type it. */
  protected override writeValue(value: unknown): string {
    if (!this.isSelect) return super.writeValue(value);
    const row = this.rowOf(value) ?? this.rowOf(this.selectKey);
    return row ? this.textOf(row) : '';
  }

  /** Where the user types a text, as with suggestions, that is no choice. */
  protected override tellChange(): void {
    const isChosen = this.isEdited && this.isSelect;
    super.tellChange();
    if (isChosen) this.raiseAfterSelect();
  }

  /** The form hears of a choice when it is stored. A handler of the change may have closed the form. */
  protected raiseAfterSelect(): void {
    if (!this.hasEnded) this.raiseFormEvent(VFEC.AFTER_SELECT, this.plainValue);
  }

  /** While the form opens, this counts as its first value and not as a change. */
  private takeOnlyOption(key: unknown): void {
    this.setFieldValue(key);
    if (!this.fireEventOnSingleSelect) return;
    if (this.manager.isInitialized) this.syncModelData();
    else this.fieldValue.begin(this.plainValue);
  }
}

Object.assign(ComboBox.prototype, optionOperations);

registerType('wux-combobox', ComboBox);
publish('varnel.formElement.ComboBox', ComboBox);
