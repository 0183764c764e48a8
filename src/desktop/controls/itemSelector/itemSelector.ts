import { isArray } from '#core/values/kinds';
import { registerType } from '../../toolkit/base/component';
import type { Button } from '../../toolkit/buttons/button';
import type { Row } from '../../toolkit/data/row';
import type { Store } from '../../toolkit/data/store';
import { Field } from '../../toolkit/fields/field';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { addHiddenInput } from '../../toolkit/fields/hiddenInput';
import type { ListView } from '../../toolkit/lists/listView';
import { ux } from '../../ux';
import { MultiSelect, type MultiSelectSettings } from '../multiSelect/multiSelect';
import { createMoveButtons, type Move } from './moveButtons';
import { down, toBottom, toTop, up } from './reordering';
import { reorderList } from './reorderList';
import './itemSelector.css';

/** Runs before a move by the user, and stops it by returning false. Moves by code don't call it. */
type MoveHook = () => unknown;

export interface ItemSelectorSettings extends FieldSettings {
  /** The settings of the list with the offered entries, and then those of the list with the chosen ones. */
  multiselects: [MultiSelectSettings, MultiSelectSettings];
  delimiter?: string;
  /** If true, chosen entries are still offered. */
  allowDup?: boolean;
  hideNavIcons?: boolean;
  drawTopIcon?: boolean;
  drawUpIcon?: boolean;
  /** Shows the icon that adds entries, which points to the second list. */
  drawLeftIcon?: boolean;
  /** Shows the icon that removes entries. */
  drawRightIcon?: boolean;
  drawDownIcon?: boolean;
  drawBotIcon?: boolean;
  beforeUp?: MoveHook;
  beforeDown?: MoveHook;
  beforefromTo?: MoveHook;
  beforetoFrom?: MoveHook;
}

/** The moves that can be refused, and the settings with their hooks. */
const hooks: Partial<Record<Move, Extract<keyof ItemSelectorSettings, `before${string}`>>> = {
  up: 'beforeUp',
  down: 'beforeDown',
  fromTo: 'beforefromTo',
  toFrom: 'beforetoFrom',
};

/** Two lists between which the user moves entries. The value is the content of the second one, in its order. */
export class ItemSelector extends Field {
  declare multiselects: ItemSelectorSettings['multiselects'];
  declare delimiter: string;
  allowDup?: boolean;
  hideNavIcons?: boolean;
  drawTopIcon?: boolean;
  drawUpIcon?: boolean;
  drawLeftIcon?: boolean;
  drawRightIcon?: boolean;
  drawDownIcon?: boolean;
  drawBotIcon?: boolean;
  beforeUp?: MoveHook;
  beforeDown?: MoveHook;
  beforefromTo?: MoveHook;
  beforetoFrom?: MoveHook;

  declare fromMultiselect: MultiSelect;
  declare toMultiselect: MultiSelect;
  declare private buttons: Button[];
  private writeHiddenInput?: () => void;

  constructor(settings: ItemSelectorSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), delimiter: ',' };
  }

  override initComponent(): void {
    super.initComponent();
    const [from, to] = this.multiselects;
    this.fromMultiselect = new MultiSelect(from);
    this.toMultiselect = new MultiSelect(to);
    for (const list of this.lists) {
      this.listen(list, 'dblclick', (...told: Parameters<ItemSelector['onRowDblClick']>) =>
        this.onRowDblClick(...told),
      );
    }
    this.buttons = createMoveButtons(this);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    this.element.classList.add('itemselector-field');
    this.element.role = 'group';
    const box = document.createElement('div');
    box.className = 'wux-itemselector';
    const middle = document.createElement('div');
    middle.className = 'multiselect-icons';
    this.element.append(box);
    this.writeHiddenInput = addHiddenInput(this);
    super.onRender(parent, before);
    this.fromMultiselect.render(box);
    box.append(middle);
    for (const button of this.buttons) button.render(middle);
    this.toMultiselect.render(box);
  }

  override afterRender(): void {
    super.afterRender();
    const { store } = this.toMultiselect;
    for (const event of ['add', 'remove', 'load']) {
      this.listen(store, event, () => this.valueChanged(store));
    }
    this.valueChanged(store);
  }

  override doLayout(): void {
    for (const list of this.lists) list.doLayout();
  }

  override focus(): void {
    this.fromMultiselect.focus();
  }

  override onEnable(): void {
    super.onEnable();
    this.showState();
  }

  override onDisable(): void {
    super.onDisable();
    this.showState();
  }

  /** Returns the keys of the chosen entries. */
  override getValue(): unknown {
    const { store, valueField } = this.toMultiselect;
    return store.rows.map((row) => row.get(valueField)).join(this.delimiter);
  }

  /** Chooses exactly these entries, which are given as a list of keys or as a text such as "A,B". */
  override setValue(value: unknown): this {
    const { fromMultiselect, toMultiselect, delimiter } = this;
    this.pauseEvents();
    this.offerAll();
    const keys = isArray(value) ? value : String(value ?? '').split(delimiter);
    fromMultiselect.view.select(fromMultiselect.findRows(keys));
    this.fromTo();
    this.valueChanged(toMultiselect.store);
    this.resumeEvents();
    return super.setValue(value);
  }

  override reset(): void {
    this.offerAll();
    this.valueChanged(this.toMultiselect.store);
    this.clearInvalid();
  }

  /** Runs after each change of the chosen entries. */
  valueChanged(_store: Store): void {
    this.writeHiddenInput?.();
    this.noteEdit();
    this.tellChange();
  }

  toTop(): void {
    reorderList(this.toMultiselect, toTop);
  }

  toBottom(): void {
    reorderList(this.toMultiselect, toBottom);
  }

  up(): void {
    reorderList(this.toMultiselect, up);
  }

  down(): void {
    reorderList(this.toMultiselect, down);
  }

  /** Adds the selected ones of the offered entries. */
  fromTo(): void {
    const { fromMultiselect, toMultiselect, allowDup } = this;
    const rows = fromMultiselect.view.getSelectedRecords();
    const added = rows.map((row) => (allowDup ? row.copy() : row));
    if (!allowDup) for (const row of rows) fromMultiselect.store.remove(row);
    this.append(toMultiselect, added);
  }

  /** Removes the selected ones of the chosen entries. */
  toFrom(): void {
    const { fromMultiselect, toMultiselect, allowDup } = this;
    const rows = toMultiselect.view.getSelectedRecords();
    for (const row of rows) toMultiselect.store.remove(row);
    this.append(fromMultiselect, allowDup ? [] : rows);
  }

  /** Runs a move for the user, unless its hook refuses. */
  moveForUser(move: Move): void {
    const hook = hooks[move];
    if (!this.takesInput() || (hook && this[hook]?.() === false)) return;
    this[move]();
    for (const { view } of this.lists) view.scrollToCurrent();
  }

  onRowDblClick(view: ListView, position: number, node: HTMLElement, event: Event): boolean {
    this.moveForUser(view === this.toMultiselect.view ? 'toFrom' : 'fromTo');
    return this.fireEvent('rowdblclick', view, position, node, event);
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    this.showState();
  }

  protected override destroyChildren(): void {
    for (const child of [...this.lists, ...this.buttons]) child.destroy();
  }

  private get lists(): MultiSelect[] {
    return [this.fromMultiselect, this.toMultiselect];
  }

  private append({ store, view }: MultiSelect, rows: Row[]): void {
    for (const row of rows) store.add(row);
    store.sort();
    view.select(rows);
  }

  private offerAll(): void {
    const { fromMultiselect, toMultiselect, allowDup } = this;
    const rows = toMultiselect.store.queryBy(() => true);
    toMultiselect.store.removeAll();
    if (allowDup || !rows.length) return;
    fromMultiselect.store.add(rows);
    fromMultiselect.store.sort();
  }

  private showState(): void {
    for (const list of this.lists) {
      list.setDisabled(Boolean(this.disabled));
      list.setReadOnly(Boolean(this.readOnly));
    }
    for (const button of this.buttons) button.setDisabled(!this.takesInput());
    this.writeHiddenInput?.();
  }
}

declare global {
  interface VqUx {
    ItemSelector: typeof ItemSelector;
  }
}

registerType('itemselector', ItemSelector);
ux.ItemSelector = ItemSelector;
