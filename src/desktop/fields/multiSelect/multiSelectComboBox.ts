import { publish } from '#core/registries/publish';
import { isArray, isEmpty } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import {
  chosenOptions,
  findOption,
  type Option,
  optionsOf,
  splitEntries,
} from '#forms/values/options/optionList';
import { withRecent } from '#forms/values/options/recentOptions';
import { registerType } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import { indexByKey } from '../../toolkit/keys/moveFocus';
import type { ListView } from '../../toolkit/lists/listView';
import { ComboBox } from '../comboBox/comboBox';
import { listOptions } from '../select/comboOptions';
import './multiSelectComboBox.css';

interface SeveralItem extends ItemConfig {
  multiSelect?: boolean;
  forceSelection?: boolean;
  /** Stands above the options. */
  title?: string;
}

/** Offers options in a drop-down that stays open while the user chooses several. It stores their keys. */
export class MultiSelectComboBox extends ComboBox {
  /** Off: the user chooses one option, or types another text. */
  declare multiSelect: boolean;
  /** What was chosen last stands first among the options. Only a single choice has this. */
  history?: boolean;
  historyMaxLength?: number;
  /** A typed text has to be that of an option. */
  forceSelection?: boolean;
  /** A class for the chosen entries. */
  selectedClass?: string;
  /** Shows how many options are chosen. */
  private badge?: HTMLElement;
  /** The index of the entry on which the keys work, if there is one. */
  declare private hovered: number;
  /** The keys have led there, so Enter may take its choice back. A click has done its work already. */
  declare private isReachedByKeys: boolean;

  override settingsOf(item: SeveralItem) {
    const { multiSelect = true } = item;
    return {
      ...super.settingsOf({ ...item, includeSelectInd: 'N' }),
      multiSelect,
      listTitle: item.title,
      holdsList: true,
      triggerField: true,
    };
  }

  /** A list of chosen keys holds no empty one. */
  protected override firstOptions(item: ItemConfig): Option[] {
    return optionsOf(item);
  }

  override initComponent(): void {
    super.initComponent();
    this.editable = !this.multiSelect;
    this.listedOnly = this.multiSelect || this.forceSelection === true;
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.badge = document.createElement('span');
    this.badge.className = 'x-combo-count';
    this.badge.ariaHidden = 'true';
    super.onRender(parent, before);
    this.trigger.after(this.badge);
  }

  /** With true, listeners hear of another choice, with the old and the new keys. */
  override setValue(value: unknown, updatesModel?: boolean): this {
    const old = updatesModel ? this.getValue() : [];
    super.setValue(value, updatesModel);
    if (updatesModel) this.tellChoice(old);
    return this;
  }

  override showValue(value: unknown): void {
    super.showValue(value);
    if (this.history && !this.multiSelect) this.addHistory(this.getText());
    this.showChosen();
  }

  /** Returns the sorted keys. */
  override getValue(): string[] {
    const { options } = this;
    const keys = this.entriesIn(this.value).map(
      (entry) => findOption(options, entry)?.rawKey ?? String(entry),
    );
    return [...new Set(keys)].sort();
  }

  override storedOf({ rawKey }: Option): unknown {
    return [rawKey];
  }

  addValue(key: unknown): void {
    const keys = this.getKeyValueMatch() ? this.getValue() : [];
    if (!this.multiSelect) this.choose([String(key)]);
    else if (!keys.includes(String(key))) this.choose([...keys, String(key)]);
  }

  removeValue(key: unknown): void {
    this.choose(this.getValue().filter((other) => other !== String(key)));
  }

  /** With a flag, only the marks in the list go. */
  override clearValue(flag?: unknown): void {
    if (isEmpty(flag)) super.clearValue();
    else this.floating?.list.clearSelections(true);
  }

  /** Adds options to the choice. Returns the keys that are offered, joined by commas, or false if none are given. */
  selectByValue(keys: unknown): string | false {
    if (isEmpty(keys)) return false;
    const offered = chosenOptions(this.options, keys).map(({ rawKey }) => rawKey);
    for (const key of offered) this.addValue(key);
    return offered.join();
  }

  /** Takes back the choice of the entry at this index. */
  deselect(position: number): void {
    this.removeValue(this.store.getAt(position)?.get(this.valueField));
  }

  /** Returns the texts in the order of the options. */
  override getDisplayValue(keys: unknown): string[] {
    const { options } = this;
    const chosen = chosenOptions(options, splitEntries(options, keys));
    return options.filter((option) => chosen.includes(option)).map(({ rawValue }) => rawValue);
  }

  /** A click on a chosen entry takes it back. */
  override onSelect(row: Row, position: number): void {
    const key = String(row.get(this.valueField));
    this.hovered = position;
    const isTakenBack = this.multiSelect && this.getValue().includes(key);
    const isAllowed = isTakenBack || this.fireEvent('beforeselect', this, row, position);
    if (isTakenBack) this.removeValue(key);
    else if (isAllowed) this.addValue(key);
    else this.showChosen();
    if (!this.multiSelect) this.collapse();
    if (isAllowed) this.raiseAfterSelect();
  }

  override onTriggerClick(event?: Event): void {
    if (!this.isExpanded()) this.validate();
    super.onTriggerClick(event);
  }

  override onLoad(): void {
    this.hovered = -1;
    super.onLoad();
    this.showChosen();
    this.isReachedByKeys = false;
  }

  override select(position: number): void {
    const { store, floating, input, multiSelect } = this;
    const node = floating?.list.getNode(position);
    if (!multiSelect) super.select(position);
    else if (node) {
      this.hovered = position;
      floating?.list.setCurrent(store.getAt(position));
      floating?.list.scrollToCurrent();
      input.setAttribute('aria-activedescendant', node.id);
    }
  }

  /** The keys move a mark of their own, since the selection shows what is chosen. */
  protected override useListKey(event: KeyboardEvent): boolean {
    const { store, multiSelect, hovered } = this;
    if (!multiSelect) return super.useListKey(event);
    // Leaving the field must not take back the entry that is marked first.
    if (event.key === 'Tab') {
      this.collapse();
      return false;
    }
    // From outside the list, both arrows lead to its first entry.
    const from = event.key === 'ArrowUp' ? Math.max(hovered, 0) : hovered;
    const next = indexByKey(event, from, store.getCount());
    if (next !== undefined) {
      this.select(next);
      this.isReachedByKeys = true;
      return true;
    }
    if (event.key !== 'Enter') return false;
    const row = store.getAt(hovered);
    if (row && this.isReachedByKeys) this.onSelect(row, hovered);
    return true;
  }

  protected override initList(): ListView {
    const list = super.initList();
    list.selectedClass = this.selectedClass;
    if (!this.multiSelect) return list;
    list.selection = 'toggle';
    list.addClass('vq-several');
    list.on('click', () => {
      this.isReachedByKeys = false;
    });
    return list;
  }

  /** Before any options have come, their texts are not known. */
  protected override writeValue(value: unknown): string {
    const { options } = this;
    if (!options.length) return '';
    const texts = this.entriesIn(value).map(
      (entry) => findOption(options, entry)?.rawValue ?? entry,
    );
    return texts.join();
  }

  /** No single row stands for a list. */
  override rowOf(value: unknown): Row | undefined {
    return isArray(value) ? undefined : super.rowOf(value);
  }

  /** Returns what a value holds, in its own order. A text may join several keys. */
  private entriesIn(value: unknown): unknown[] {
    const entries = splitEntries(this.options, value);
    return this.multiSelect ? entries : entries.slice(0, 1);
  }

  /** Shows what is chosen in the badge and in the list. A single choice needs no number. */
  private showChosen(): void {
    const { badge, floating, store, options } = this;
    if (!badge) return;
    const entries = this.entriesIn(this.value);
    const chosen = chosenOptions(options, entries);
    badge.hidden = options.length < 2 || entries.length < 2;
    badge.textContent = String(chosen.length);
    if (!floating) return;
    const keys = chosen.map(({ rawKey }) => rawKey);
    const rows = store.queryBy((row) => keys.includes(String(row.get(this.valueField))));
    floating.list.select(rows, false, true);
    floating.list.setCurrent(store.getAt(this.hovered));
  }

  /** Puts a text first among the options. */
  addHistory(text: string): void {
    const { options, historyMaxLength } = this;
    if (text && options[0]?.rawValue !== text) {
      listOptions(this, withRecent(options, text, historyMaxLength), false);
    }
  }

  /** Its listeners hear at once how the user has changed the choice. */
  private choose(keys: string[]): void {
    const old = this.getValue();
    this.isEdited = false;
    this.setValue(keys.toSorted());
    this.noteEdit();
    this.isEdited = false;
    this.syncModelData();
    if (this.isExpanded()) this.tellChoice(old);
  }

  /** While the list is open, another choice is a "blur" and not a "change", whoever makes it. */
  private tellChoice(old: string[]): void {
    if (this.isDestroyed) return;
    const keys = this.getValue();
    if (keys.join() !== old.join()) {
      this.fireEvent(this.isExpanded() ? 'blur' : 'change', this, old, keys);
    }
  }
}

registerType('wux-multiselectcombobox', MultiSelectComboBox);
publish('varnel.formElement.multiSelectComboBox', MultiSelectComboBox);
