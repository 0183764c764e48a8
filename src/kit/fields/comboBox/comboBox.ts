import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import {
  entriesOf,
  findOption,
  firstWithKey,
  isNoChoice,
  listedOptions,
  type Option,
} from '#forms/values/options/optionList';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import type { FieldConfig } from '../base/fieldConfig';
import { ChoiceField } from '../choice/choiceField';
import type { SelectMenu } from '../choice/selectMenu';
import './comboBox.css';

/** Business code may lay these over an item. */
interface ComboConfig extends FieldConfig {
  /** Each of these lets the field choose an option by itself while the model has none. */
  selectFirstValue?: boolean;
  selectSingleValue?: boolean;
  fireEventOnSingleSelect?: boolean;
}

/** The key that is stored when the user takes the choice back. */
const selectKey = ' ';

/** Offers its options in a list that opens, and stores the chosen key. */
export class ComboBox extends ChoiceField {
  declare config: ComboConfig;
  /** The list begins with an entry for no choice. */
  declare includeSelect: boolean;
  declare protected select: HTMLSelectElement;
  /** Opens instead of the browser's own list, in a class that needs more than that can do. */
  private menu?: SelectMenu;

  protected override build(): void {
    this.includeSelect = this.config.includeSelectInd === 'Y';
    this.blankText ??= VRB.getFWBundleValue('ERR_MANDATORY_SELECT');
    this.createComboBox();
    listen(this, this.getControl() as HTMLElement, 'focus', () => this.findLastFocussedField());
    listen(this, this.select, 'change', () => {
      this.takeChoice();
      if (!this.hasEnded) this.validate();
      const isTaken = !this.hasEnded && !this.fieldValue.isRefusing;
      if (isTaken) this.raiseFormEvent(VFEC.AFTER_SELECT, this.getValue());
    });
  }

  createComboBox(): void {
    const box = element('div', { class: 'vq-field__box' });
    this.select = this.createControl('select', { class: 'wux-textbox vq-combo' });
    this.menu = this.createMenu();
    box.append(this.select, ...(this.menu ? [this.menu.button] : []));
    this.wrapper.append(this.createLabel(this.getControl()?.id), box);
    this.listOptions();
  }

  /** Scripts find the entry for no choice before options that came as two lists. */
  get comboBoxData(): Option[] {
    const { options, areListed, includeSelect } = this;
    const noChoice = includeSelect
      ? { rawKey: selectKey, rawValue: selectText() }
      : { rawKey: '', rawValue: '' };
    return areListed ? [noChoice, ...options] : options;
  }

  override getControl(): HTMLElement | undefined {
    return this.menu?.button ?? this.select;
  }

  /** A late answer may lock the field while its list is open. */
  override showState(): void {
    super.showState();
    if (this.isDisabled()) this.menu?.finish();
  }

  override getValue(): unknown {
    return this.select.value;
  }

  /** Chooses on the screen. With true, the field hears of it as of a choice of the user. */
  selectValue(value: unknown, raisesChange?: boolean): void {
    const key = String(value ?? '');
    const option = [...this.select.options].find((one) => one.value === key);
    if (key.trim() === '') this.select.selectedIndex = this.unchosenIndex;
    else if (option) option.selected = true;
    this.menu?.refresh();
    if (raisesChange) this.select.dispatchEvent(new Event('change', { bubbles: true }));
  }

  /** Returns to the state without a choice. */
  setSelect(): void {
    this.selectValue(this.includeSelect ? selectKey : '');
    this.validateCombo();
  }

  validateCombo(): void {
    if (this.isSelectSelected()) this.validate();
  }

  isSelectSelected(): boolean {
    return [selectKey, 'Select'].includes(String(this.getValue()));
  }

  override updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): void {
    super.updateComboRawStore(keys, texts);
    const own = this.ownChoice();
    if (isEmpty(own) || !this.isBlank(this.storedValue)) return;
    if (this.formManager.isOpening) {
      this.showFirst();
      return;
    }
    this.showValue(own);
    this.syncModelData();
  }

  /** The entry for no choice has a text only among options that code has given. */
  override getDisplayValue(key: unknown): unknown {
    return key === selectKey && this.storeUpdated && this.includeSelect
      ? selectText()
      : super.getDisplayValue(key);
  }

  /** The item's own options come back, too. */
  override reset(): void {
    const { addData, rawKeys } = this.config;
    if (this.storeUpdated && rawKeys?.length && !addData?.length) {
      this.offer(this.firstOptions(this.config));
    }
    super.reset();
  }

  protected override firstOptions(config: FieldConfig): Option[] {
    return listedOptions(config);
  }

  /** The first entry stands for no choice. Among several choices it is none itself. */
  private get unchosenIndex(): number {
    return this.select.multiple ? -1 : 0;
  }

  /** Makes the menu that opens instead of the browser's own list. */
  protected createMenu(): SelectMenu | undefined {
    return undefined;
  }

  /** Without an entry for no choice, an empty one that nobody can choose stands for it. */
  protected override listOptions(): void {
    const first = this.includeSelect
      ? element('option', { value: selectKey }, selectText())
      : element(
          'option',
          { value: '', hidden: true, 'data-placeholder': 'true' },
          this.select.multiple ? selectText() : '',
        );
    this.menu?.close();
    this.select.replaceChildren(first, ...this.options.map(createOption));
  }

  protected override showValue(value: unknown): void {
    const { options, select } = this;
    for (const unlisted of select.querySelectorAll('[data-unlisted]')) unlisted.remove();
    select.selectedIndex = this.unchosenIndex;
    for (const entry of this.entriesIn(value)) {
      const option = findOption(options, entry);
      const shown = option && select.options[options.indexOf(option) + 1];
      if (shown) shown.selected = true;
      else if (!isNoChoice(entry, options)) this.showUnlisted(String(entry));
    }
    this.menu?.refresh();
  }

  /** Returns the keys that a value of the model holds. Even the empty text may be one. */
  protected entriesIn(value: unknown): unknown[] {
    return [entriesOf(value)[0] ?? ''];
  }

  /** Shows a key that is not offered, since the next tap would lose it. Its option may still come. */
  protected showUnlisted(key: string): void {
    const hidden = !this.select.multiple;
    const option = element('option', { value: key, hidden, 'data-unlisted': true }, key);
    this.select.append(option);
    option.selected = true;
  }

  protected override ownValue(): unknown {
    return super.ownValue() ?? this.ownChoice();
  }

  /** Returns the option that fills a gap in the model by itself: the only one, or the first if the item says so. */
  protected ownChoice(): unknown {
    const { selectFirstValue, selectSingleValue } = this.config;
    const { options, includeSelect, storeUpdated } = this;
    const takesOnly = options.length === 1 && (selectSingleValue || !includeSelect);
    const first = storeUpdated ? options[0] : firstWithKey(options);
    return takesOnly || selectFirstValue ? first?.rawKey : undefined;
  }
}

const selectText = () => frameworkText('LBL_SELECT', 'Select');

const createOption = ({ rawKey, rawValue }: Option) =>
  element('option', { value: rawKey }, rawValue);
