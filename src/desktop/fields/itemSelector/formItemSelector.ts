/*
 * Binds a control with two lists to a form field, one list for the options on offer and one for
 * those chosen. The rows of the chosen list are what the field reports and checks as its value.
 * Values from the form are first turned into option keys and then shown, while new options replace
 * the old ones and bring back what may stay of the stored value. Rendering, setting a value and
 * offering options run inside a guard, whose flag keeps these changes from counting as edits by
 * the user.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import {
  type CheckRules,
  checkMessage,
  judge,
  refusedWith,
  type Verdict,
} from '#forms/checks/judge';
import type { OptionRow } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { OfferedOptions } from '#forms/values/options/offeredOptions';
import {
  chosenOptions,
  chosenTexts,
  findOption,
  type Option,
  optionsOf,
  optionsOfLists,
  optionsOfRows,
  splitEntries,
} from '#forms/values/options/optionList';
import { getItemSelectorFieldSetHeight } from '#workspace/utilities/widgetHeights';
import { ItemSelector } from '../../controls/itemSelector/itemSelector';
import type { MultiSelect } from '../../controls/multiSelect/multiSelect';
import { registerType } from '../../toolkit/base/component';
import { setTip } from '../../toolkit/tips/setTip';
import { formField } from '../base/formField';
import './formItemSelector.css';

interface SelectorItem extends ItemConfig {
  showCountInd?: string;
  leftTitle?: string;
  rightTitle?: string;
}

const leastHeight = 125;
const barHeights = 60;
const countBarHeight = 30;
const titleHeight = 24;

const rowsOf = (options: readonly Option[]) =>
  options.map(({ rawKey, rawValue }) => [rawKey, rawValue]);

/** Lets the user move options into a list of the chosen ones, and stores the keys in that list's order. */
export class FormItemSelector extends formField(ItemSelector) {
  declare options: readonly Option[];
  leftTitle?: string;
  rightTitle?: string;
  showCountInd?: string;
  maxNumLines?: ItemConfig['maxNumLines'];
  /** Holds the options for the form, which restores them with a draft. */
  addData?: OptionRow[];
  declare private offered: OfferedOptions;
  /** The lists change to show a value, which is no change by the user. */
  declare private isShowing: boolean;

  override settingsOf(item: SelectorItem) {
    const options = optionsOf(item);
    const list = { height: this.getFieldSetHeight(item.maxNumLines), width: undefined };
    return {
      ...super.settingsOf(item),
      options,
      cls: `vq-form-selector ${item.cls ?? ''}`,
      holdsList: true,
      delimiter: '?',
      validateOnKey: true,
      multiselects: [
        { ...list, store: rowsOf(options) },
        { ...list, store: [] },
      ],
    };
  }

  override initComponent(): void {
    // The flag and the options are set before the base class initialises, so a hook called from
    // there, such as noteEdit, finds them. The copy gives OfferedOptions an array of its own.
    this.isShowing = false;
    this.offered = new OfferedOptions([...this.options]);
    super.initComponent();
    this.describeList(this.fromMultiselect, htmlDecode(this.leftTitle));
    this.describeList(this.toMultiselect, htmlDecode(this.rightTitle));
    if (this.showCountInd === 'N') return;
    this.fromMultiselect.showCount();
    this.toMultiselect.showCount();
  }

  override afterRender(): void {
    this.showOnly(() => super.afterRender());
  }

  /** Returns the joined keys, or null without any. */
  override getValue(): unknown {
    return this.plainValue?.join(this.delimiter) ?? null;
  }

  override get plainValue(): string[] | null {
    const { store, valueField } = this.toMultiselect;
    // The set drops repeated keys and keeps the order of the rows: "b", "a", "b" give ["b", "a"],
    // which getValue joins to "b?a" with the delimiter "?". An empty list gives null.
    const keys = [...new Set(store.rows.map((row) => String(row.get(valueField))))];
    return keys.length ? keys : null;
  }

  override getChosenTexts(): string[] {
    return chosenTexts(this.options, this.plainValue);
  }

  override get tellsCodeValue(): boolean {
    return true;
  }

  override setValue(value: unknown, updatesModel?: boolean): this {
    this.showOnly(() => super.setValue(this.keysIn(value), updatesModel));
    return this;
  }

  override showGiven(value: unknown): void {
    this.showOnly(() => super.showGiven(this.keysIn(value)));
  }

  override judgeValue(_value: unknown, rules: CheckRules): Verdict {
    // The rows of the chosen list are judged, not the value passed in. The undefined lengths
    // override those in the rules, so no length limit applies to the list of keys.
    const verdict = judge(this.plainValue, {
      ...rules,
      minLength: undefined,
      maxLength: undefined,
    });
    // A refusal keeps its own message if the rules carry a standing fault. Any other gets the
    // selector's message, or the bare message key if there is no text for it.
    if (verdict.isValid || rules.standingFault !== undefined) return verdict;
    const key = 'ERR_ITEMSELECTOR_SELECT';
    return refusedWith(checkMessage(key) || key);
  }

  /** A field that lacks a choice selects the first entry, which the user can then add. */
  override validate(): boolean {
    const isValid = super.validate();
    const { store, view } = this.fromMultiselect;
    const first = store.getAt(0);
    if (!isValid && first && !this.plainValue) view.select(first, true);
    return isValid;
  }

  updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): true | undefined {
    const options = optionsOfLists(keys ?? [], texts ?? []);
    // Options that do not match the texts in number change nothing. If both counts are 0, the
    // check passes and the offered list is emptied below. Both cases return undefined; true means
    // that new options are in place.
    if (options.length !== (texts ?? []).length) return undefined;
    if (options.length) {
      this.offer(options);
      return true;
    }
    this.removeComboRawStore();
    return undefined;
  }

  /** What has been chosen stays. */
  removeComboRawStore(): void {
    this.fromMultiselect.store.removeAll();
    this.clearInvalid();
  }

  rePopulateAdditionaldata(rows: OptionRow[]): void {
    this.offer(optionsOfRows(rows));
    const keys = this.options.map(({ rawKey }) => rawKey);
    // The stored value is read after offer has run, so this checks what has been kept against the
    // new keys.
    const chosen = splitEntries(this.options, this.fieldValue.stored, this.delimiter);
    if (this.comparelists(keys, chosen) === 'valid') return;
    this.markInvalid(frameworkText('ERR_INVALID_SELECTION', 'Please select valid data'));
    // The next check may take the mark away.
    this.mark.isOwn = true;
  }

  comparelists(keys: unknown[], chosen: unknown[]): 'valid' | 'notvalid' {
    // Both sides are compared as strings, so a key 2 matches a chosen "2". Without any chosen key
    // the answer is "valid".
    const known = new Set(keys.map(String));
    return chosen.every((key) => known.has(String(key))) ? 'valid' : 'notvalid';
  }

  getDisplayValue(key: unknown): unknown {
    return findOption(this.options, key)?.rawValue ?? key;
  }

  getStoreCount(): number {
    return this.options.length;
  }

  getKeys(texts: string[]): (string | undefined)[] {
    // The result keeps the length and order of the texts. A text without an option gives
    // undefined, and one shared by several options gives the key of the first.
    return texts.map((text) => this.options.find(({ rawValue }) => rawValue === text)?.rawKey);
  }

  getValueArrays(keys: string[]): (string | undefined)[] {
    return keys.map((key) => this.options.find(({ rawKey }) => rawKey === key)?.rawValue);
  }

  /** Returns the height of each list with its title and the bar below it. */
  getFieldSetHeight(maxNumLines = this.maxNumLines): number {
    // Without a number of lines the least height counts: 125 + 60 = 185. A computed height of 200
    // gives 260.
    const height = maxNumLines ? getItemSelectorFieldSetHeight(maxNumLines) : 0;
    return Math.max(height, leastHeight) + barHeights;
  }

  protected override noteEdit(): void {
    if (!this.isShowing) super.noteEdit();
  }

  /** A value is a list, or a text of joined keys. */
  private keysIn(value: unknown): string[] {
    const { options, delimiter } = this;
    const entries = splitEntries(options, value, delimiter);
    return chosenOptions(options, entries).map(({ rawKey }) => rawKey);
  }

  /** The list has the room of a title or a number that is not shown. */
  private describeList({ frame, listPanel, countBar }: MultiSelect, title: string): void {
    const hidesCount = this.showCountInd === 'N';
    // With the count hidden and no title, the list gains 30 + 24 = 54, so a height of 185 becomes
    // 239. With both shown it gains nothing.
    const spare = (hidesCount ? countBarHeight : 0) + (title ? 0 : titleHeight);
    frame.setTitle(title);
    if (frame.headerElement) setTip(frame.headerElement, title);
    listPanel.setHeight(Number(listPanel.height) + spare);
    if (hidesCount) countBar.hide();
  }

  /** The chosen keys stay as long as they are offered. */
  private offer(options: Option[]): void {
    // The old value has to be read before the lists are emptied, because it decides which keys are
    // kept.
    const stored = this.fieldValue.stored;
    const kept = this.offered.replace(options, stored);
    this.options = options;
    this.addData = options;
    this.showOnly(() => {
      this.toMultiselect.store.removeAll();
      this.fromMultiselect.store.loadData(rowsOf(options));
    });
    this.setFieldValue(kept);
    // The model is synchronised only if the kept value differs from the stored one.
    if (kept !== stored) this.syncModelData();
  }

  private showOnly(change: () => void): void {
    // The earlier flag is put back instead of false, so a nested call does not end the guard of
    // the outer one. This happens even if the change throws.
    const { isShowing } = this;
    this.isShowing = true;
    try {
      change();
    } finally {
      this.isShowing = isShowing;
    }
    // The user has not selected what code has placed.
    this.toMultiselect.view.clearSelections();
  }
}

registerType('wux-itemselector', FormItemSelector);
publish('varnel.formElement.itemSelector', FormItemSelector);
