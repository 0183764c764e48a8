import { publish } from '#core/registries/publish';
import { optionsOfLists, selectKey as storedSelectKey } from '#forms/values/options/optionList';
import {
  beginOptions,
  bundleTextOf,
  type ComboSettings,
  fillOptions,
  keyNamedBy,
} from '../../fields/select/comboOptions';
import { optionBase, optionOperations } from '../../fields/select/optionOperations';
import { registerType } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import { DropDown } from '../../toolkit/fields/dropDown';
import { bundleOf } from '../base/memberTexts';
import { olderField } from '../base/olderField';

export interface OlderComboSettings extends ComboSettings {
  rawKeys?: readonly unknown[] | null;
  rawValues?: readonly unknown[] | null;
  /** The prefix of the texts in the bundle, for keys without a text of their own. */
  resourcePrefix?: string;
  /** The key that is chosen at first. */
  defaultValue?: unknown;
}

/** Offers a list of keys, each with a text. The entry for no choice has a blank key. */
export class OlderComboBox extends optionBase(olderField(DropDown, 'comboBox')) {
  rawKeys?: OlderComboSettings['rawKeys'];
  rawValues?: OlderComboSettings['rawValues'];
  resourcePrefix?: string;
  defaultValue?: unknown;

  constructor(settings?: OlderComboSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), isSelect: true, includeSelect: true, selectKey: ' ' };
  }

  override initComponent(): void {
    const { resourcePrefix } = this;
    const rawKeys = this.rawKeys ?? [];
    this.combundleKey ||= bundleOf(this, 'comboBox');
    const texts = rawKeys.map(
      (key, index) =>
        this.rawValues?.[index] ?? bundleTextOf(this.combundleKey, key, resourcePrefix),
    );
    this.options = optionsOfLists(rawKeys, texts);
    super.initComponent();
    beginOptions(this);
    this.setValue(this.value ?? this.defaultValue ?? this.firstKey);
    this.resetValue = this.value;
    this.on('select', () => this.askForValue());
  }

  override onBlur(): void {
    super.onBlur();
    this.askForValue();
  }

  override setValue(value: unknown): this {
    const isNoChoice = String(value) === storedSelectKey && !this.hasValue(storedSelectKey);
    return super.setValue(isNoChoice ? this.selectKey : value);
  }

  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): true | undefined {
    return fillOptions(this, keys, texts);
  }

  setSelect(): void {
    this.setValue(this.selectKey);
  }

  override rowOf(value: unknown): Row | undefined {
    return super.rowOf(value) ?? super.rowOf(keyNamedBy(value, this.options));
  }

  chooseFilled(key: string | undefined, isOnlyOption: boolean): void {
    if (key !== undefined) this.setValue(key);
    if (isOnlyOption && this.fireEventOnSingleSelect) this.fireEvent('select', this);
  }

  /** Only the entry for no choice is blank. An empty value means that the list has no entries yet. */
  protected override isBlank(value: unknown): boolean {
    return value === this.selectKey;
  }

  /** The key to choose at first. Without an entry for no choice, only a single option is chosen by itself. */
  private get firstKey(): unknown {
    const isClear = this.options.length === 1 || this.hasValue(this.selectKey);
    return isClear ? this.store.getAt(0)?.get(this.valueField) : undefined;
  }
}

Object.assign(OlderComboBox.prototype, optionOperations);

registerType('quorvel-combobox', OlderComboBox);
publish('vq.formelement.ComboBox', OlderComboBox);
