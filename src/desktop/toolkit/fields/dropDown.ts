import { isArray } from '#core/values/kinds';
import { registerType } from '../base/component';
import type { Row } from '../data/row';
import { Store } from '../data/store';
import { indexByKey } from '../keys/moveFocus';
import { ListView } from '../lists/listView';
import { DirectChoice } from './directChoice';
import { FetchedRows } from './fetchedRows';
import { FloatingList } from './floatingList';
import { TextField, type TextFieldSettings } from './textField';

export interface DropDownSettings extends TextFieldSettings {
  /** A store, or the rows of one: each has a `key` and a `value`, or is a list of these two. */
  store?: Store | unknown[];
  valueField?: string;
  displayField?: string;
  /** If true, a text that is not in the list is refused when the user leaves the field. */
  listedOnly?: boolean;
  /** If true, the text can't be edited, and the user chooses as in a list of the browser's own. */
  isSelect?: boolean;
  /** If true, the trigger lists all rows, whatever has been typed. */
  listsAll?: boolean;
  /** If true, the list also has rows with the typed text inside, not only at the start. */
  findsInside?: boolean;
  /** The open list shows this if no row has the typed text. Without it the list closes. */
  noMatchText?: string;
  /** In the mode "remote" the store asks the server for the rows of each typed text. */
  mode?: 'local' | 'remote';
  /** The name of the parameter with the typed text. */
  queryParam?: string;
  /** The number of rows that the server sends at a time. The user turns the pages. */
  pageSize?: number;
  /** The least length of a text for which the list opens. */
  minQueryLength?: number;
  /** The list opens so many milliseconds after the user has typed. */
  queryDelay?: number;
  /** True if the user can change the size of the list. */
  resizable?: boolean;
  /** The width of the list. Without one, it is that of its texts, of the field or the least one. */
  listWidth?: number;
  minListWidth?: number;
  /** A class for the list. */
  listClass?: string;
  /** Stands above the entries. */
  listTitle?: string;
}

/** Listeners of "beforequery" may change this. */
export interface ListQuery {
  query: string;
  all: boolean;
  field: DropDown;
  cancel: boolean;
}

/** A text field with a list of rows. Its value is the key of the chosen row. */
export class DropDown extends TextField {
  declare store: Store;
  declare valueField: string;
  declare displayField: string;
  listedOnly?: boolean;
  isSelect?: boolean;
  listsAll?: boolean;
  findsInside?: boolean;
  noMatchText?: string;
  mode?: DropDownSettings['mode'];
  declare queryParam: string;
  pageSize?: number;
  declare minQueryLength: number;
  queryDelay?: number;
  resizable?: boolean;
  listWidth?: number;
  minListWidth?: number;
  listClass?: string;
  listTitle?: string;
  /** The list, made at the first opening. */
  floating?: FloatingList;
  /** True while the text is what the user has typed, and names no row yet. */
  declare protected isSearching: boolean;
  protected direct?: DirectChoice;
  private fetched?: FetchedRows;
  /** The row of the value, since the server may not send it again. */
  private lastChosen?: Row;
  private cancelQuery?: () => void;

  constructor(settings?: DropDownSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      store: [],
      valueField: 'key',
      displayField: 'value',
      queryParam: 'query',
      minQueryLength: 0,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.isSearching = false;
    if (this.isSelect) {
      this.editable = false;
      this.listedOnly = true;
      this.direct = new DirectChoice(this);
    }
    const given = this.store as Store | unknown[];
    if (isArray(given)) {
      const store = new Store({ fields: ['key', 'value'], data: given });
      this.own(() => store.destroy());
      this.store = store;
    }
    if (this.mode === 'remote') this.fetched = new FetchedRows(this);
    // The value may have been set before its row was loaded.
    for (const event of ['load', 'add', 'update']) {
      this.listen(this.store, event, () => {
        if (!this.isSearching) this.setValue(this.value);
      });
    }
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { input } = this;
    input.role = 'combobox';
    input.ariaHasPopup = 'listbox';
    input.ariaExpanded = 'false';
    input.ariaAutoComplete = this.editable === false ? 'none' : 'list';
  }

  override initEvents(): void {
    super.initEvents();
    this.direct?.listen();
    this.listen(this.element, 'keydown', (event) => {
      if (!this.useKey(event)) return;
      event.preventDefault();
      event.stopPropagation();
    });
  }

  override onHide(): void {
    this.collapse();
    super.onHide();
  }

  override beforeDestroy(): void {
    this.collapse();
  }

  override getValue(): unknown {
    return this.value ?? '';
  }

  override setValue(value: unknown): this {
    this.isSearching = false;
    return super.setValue(this.rowOf(value)?.get(this.valueField) ?? value);
  }

  clearValue(): void {
    this.setValue('');
  }

  /** Says whether a row has this key. */
  hasValue(key: unknown): boolean {
    return this.rowOf(key) !== undefined;
  }

  /** Returns the row of a key. A number also matches the same number as a text. */
  rowOf(key: unknown): Row | undefined {
    const { store, valueField } = this;
    if (key === undefined || key === null) return undefined;
    const exact = store.find(valueField, key);
    const isAlike = (row: Row) => String(row.get(valueField)) === String(key);
    const known = exact ?? store.queryBy(isAlike)[0];
    const { fetched, lastChosen } = this;
    return known ?? (fetched && lastChosen && isAlike(lastChosen) ? lastChosen : undefined);
  }

  isExpanded(): boolean {
    return Boolean(this.floating?.isOpen);
  }

  expand(): void {
    if (this.isExpanded()) {
      this.floating?.settle();
      return;
    }
    if (!this.rendered || this.isDestroyed || !this.takesInput()) return;
    this.floating ??= this.createFloating();
    this.floating.open(() => this.collapse());
    this.direct?.measure();
    this.fireEvent('expand', this);
  }

  collapse(): void {
    if (!this.isExpanded()) return;
    this.floating?.close();
    this.store.clearFilter();
    this.fireEvent('collapse', this);
  }

  /** Lists the rows that have a text, or all. */
  doQuery(text: string, all = false): void {
    const request: ListQuery = { query: text, all, field: this, cancel: false };
    if (!this.fireEvent('beforequery', request) || request.cancel) return;
    if (!request.all && request.query.length < this.minQueryLength) return;
    if (this.fetched) {
      this.fetched.query(request.all ? '' : request.query);
      return;
    }
    const part = request.query.toLowerCase();
    if (request.all) this.store.clearFilter();
    else {
      this.store.filterBy((row) => {
        const index = this.textOf(row).toLowerCase().indexOf(part);
        return this.findsInside ? index >= 0 : index === 0;
      });
    }
    this.onLoad();
  }

  /** Marks the row at an index of the open list, which Enter then chooses. */
  select(position: number): void {
    this.floating?.mark(position);
  }

  override onTriggerClick(event?: Event): void {
    if (event && this.direct?.hasTaken(event as UIEvent)) return;
    if (this.isExpanded()) this.collapse();
    else this.doQuery(this.getText(), !this.isSearching || this.listsAll);
  }

  /**
   * Runs when the rows to be listed are there. Other fields may list the same store, so only an open list filters it.
   */
  onLoad(): void {
    if (this.store.getCount() || this.noMatchText) this.expand();
    else this.collapse();
    if (!this.isExpanded()) {
      this.store.clearFilter();
      return;
    }
    this.floating?.list.clearSelections(true);
    const chosen = this.isSearching ? undefined : this.rowOf(this.value);
    if (chosen) this.select(this.store.indexOf(chosen));
    else if (this.isSearching && this.listedOnly) this.select(0);
  }

  /** Runs when the user has chosen a row. */
  onSelect(row: Row, position: number, staysOpen = false): void {
    if (!this.fireEvent('beforeselect', this, row, position)) return;
    this.cancelQuery?.();
    this.lastChosen = row;
    this.takeEdit(() => this.setValue(row.get(this.valueField)));
    if (!staysOpen) this.collapse();
    this.fireEvent('select', this, row, position);
  }

  private createFloating(): FloatingList {
    const list = this.initList();
    const floating = new FloatingList(this, list, {
      footer: this.fetched?.createPageBar(),
      isResizable: this.resizable,
      className: this.listClass,
      title: this.listTitle,
      width: this.listWidth,
      minWidth: this.minListWidth,
    });
    this.direct?.listenToList(list);
    return floating;
  }

  /** Makes the list when it first opens. */
  protected initList(): ListView {
    const { store, displayField, noMatchText } = this;
    const list = new ListView({ store, displayField, tabIndex: -1, emptyText: noMatchText });
    list.on('click', (_, position: number) => {
      const row = store.getAt(position);
      if (row) this.onSelect(row, position);
    });
    return list;
  }

  /** Turns the typed text into a value. */
  protected assertValue(): void {
    if (!this.isSearching) return;
    const text = this.getText();
    const rows = this.store.queryBy(
      (other) => this.textOf(other).toLowerCase() === text.toLowerCase(),
    );
    // Several rows may have the same text.
    const row = rows.find((other) => other === this.rowOf(this.value)) ?? rows[0];
    if (row) this.setValue(row.get(this.valueField));
    else this.setValue(text && this.listedOnly ? this.value : text);
  }

  protected override onInput(): void {
    this.isSearching = true;
    this.noteEdit();
    this.cancelQuery?.();
    // Until the server has answered, the open list belongs to the text before, and Enter must not choose from that.
    if (this.fetched) this.floating?.list.clearSelections(true);
    const { queryDelay = this.fetched ? 250 : 0 } = this;
    if (queryDelay) this.cancelQuery = this.later(queryDelay, () => this.doQuery(this.getText()));
    else this.doQuery(this.getText());
  }

  /** Closes the list, and takes what has been typed. */
  protected override triggerBlur(): void {
    this.cancelQuery?.();
    this.collapse();
    this.assertValue();
  }

  protected override writeValue(value: unknown): string {
    const row = this.rowOf(value);
    return row ? this.textOf(row) : super.writeValue(value);
  }

  protected override getCheckedValue(): unknown {
    return this.isSearching ? this.getText() : this.getValue();
  }

  protected override showReadOnly(): void {
    this.collapse();
    super.showReadOnly();
  }

  /** Says whether the field has used the key. */
  protected useKey(event: KeyboardEvent): boolean {
    const { key } = event;
    if (this.direct?.useKey(key)) return true;
    if (this.isExpanded()) return this.useListKey(event);
    if (key === 'Enter') this.assertValue();
    if (key !== 'ArrowDown') return false;
    this.doQuery(this.getText(), !this.isSearching);
    return true;
  }

  /** Says whether the open list has used the key. */
  protected useListKey(event: KeyboardEvent): boolean {
    const { store, editable } = this;
    const { key } = event;
    const position = this.floating?.marked ?? -1;
    if (key === 'Enter' || key === 'Tab') {
      const row = store.getAt(position);
      if (row && (this.isSearching || row !== this.rowOf(this.value))) this.onSelect(row, position);
      else this.triggerBlur();
      return key === 'Enter';
    }
    // Here these keys move the cursor in the text.
    if (editable !== false && (key === 'Home' || key === 'End')) return false;
    const next = indexByKey(event, position, store.getCount(), { wraps: true });
    if (next !== undefined) this.select(next);
    return next !== undefined;
  }

  textOf(row: Row): string {
    return String(row.get(this.displayField) ?? '');
  }
}

registerType('dropdown', DropDown);
