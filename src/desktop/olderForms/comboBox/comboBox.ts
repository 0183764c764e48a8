import { publish } from '#core/registries/publish';
import { optionsOfLists, selectKey as storedSelectKey } from '#forms/values/options/optionList';
import { OptionBox, type OptionBoxSettings } from '../../fields/select/optionBox';
import { registerType } from '../../toolkit/base/component';
import { bundleOf } from '../base/memberTexts';
import { olderField } from '../base/olderField';

export interface OlderComboSettings extends OptionBoxSettings {
  rawKeys?: readonly unknown[] | null;
  rawValues?: readonly unknown[] | null;
  /** The prefix of the texts in the bundle, for keys without a text of their own. */
  resourcePrefix?: string;
  /** The key that is chosen at first. */
  defaultValue?: unknown;
}

/** Offers a list of keys, each with a text. The entry for no choice has a blank key. */
export class ComboBox extends olderField(OptionBox, 'comboBox') {
  declare rawKeys?: OlderComboSettings['rawKeys'];
  declare rawValues?: OlderComboSettings['rawValues'];
  declare resourcePrefix?: string;
  declare defaultValue?: unknown;

  constructor(settings?: OlderComboSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), includeSelect: true, selectKey: ' ' };
  }

  override initComponent(): void {
    const { resourcePrefix } = this;
    const rawKeys = this.rawKeys ?? [];
    this.combundleKey ||= bundleOf(this, 'comboBox');
    const texts = rawKeys.map(
      (key, index) => this.rawValues?.[index] ?? this.bundleTextOf(key, resourcePrefix),
    );
    this.options = optionsOfLists(rawKeys, texts);
    super.initComponent();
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

  /** Only the entry for no choice is blank. An empty value means that the list has no entries yet. */
  protected override isBlank(value: unknown): boolean {
    return value === this.selectKey;
  }

  /** The key to choose at first. Without an entry for no choice, only a single option is chosen by itself. */
  private get firstKey(): unknown {
    const isClear = this.getStoreCount() === 1 || this.hasValue(this.selectKey);
    return isClear ? this.store.getAt(0)?.get(this.valueField) : undefined;
  }
}

registerType('quorvel-combobox', ComboBox);
publish('vq.formelement.ComboBox', ComboBox);
