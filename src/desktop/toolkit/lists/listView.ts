/*
 * Draws the rows of a store as a listbox in which the child at a position belongs to the row at
 * that index, and keeps this match as the store changes. Clicks and selecting keys meet in `pick`,
 * which asks the listeners of "beforeclick", computes the new selection and reports "click".
 * Changes of the selection pass through `setSelected`, which marks the entries before it fires
 * "selectionchange". The focus stays on the list element, while the current row is only marked and
 * named to assistive technology. Redrawn entries are new elements, so both kinds of marks have to
 * be set again after each drawing.
 */
import { id } from '#core/values/ids';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { controlAt } from '#kit/document/markup/controls';
import { Component, type ComponentSettings, registerType } from '../base/component';
import { drawContent, setText } from '../base/setContent';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import { indexByKey } from '../keys/moveFocus';
import { type SelectionMode, selectionAfter } from './listSelection';
import './listView.css';

export interface ListViewSettings extends ComponentSettings {
  /**
   * Has to exist from the start, since the list listens to it before it is drawn.
   */
  store: Store;
  /** The field shown of each row, unless there is a `tpl`. */
  displayField?: string;
  itemCls?: string;
  /**
   * Set on selected entries in addition to `aria-selected`.
   */
  selectedClass?: string;
  emptyText?: string;
  selection?: SelectionMode;
  /** The tab stop of the list. That of a drop-down is none, since the field keeps the focus. */
  tabIndex?: number;
}

/**
 * Draws the rows of a store as a list and follows the store. The selection holds rows, not indexes, so it survives
 * sorting.
 */
export class ListView extends Component {
  declare store: Store;
  declare displayField: string;
  itemCls?: string;
  selectedClass?: string;
  emptyText?: string;
  declare selection: SelectionMode;
  declare tabIndex: number;
  /**
   * In the order of selection, including rows that a filter hides. The array is replaced and not
   * changed in place, because `setSelected` compares the new one with the old.
   */
  declare private selected: Row[];
  /** The row on which the keys work. */
  private current?: Row;
  /** The row at which a selection with Shift begins. */
  private origin?: Row;

  constructor(settings: ListViewSettings) {
    super(settings);
  }

  /**
   * The settings take precedence over these values.
   */
  protected override derive(): object {
    return { displayField: 'value', selection: 'single', tabIndex: 0 };
  }

  override initComponent(): void {
    super.initComponent();
    // Has to be there before the listeners, which read it. The store may change before the list is
    // drawn, so the handlers must also cope without an element.
    this.selected = [];
    const { store } = this;
    this.listen(store, 'add', (_store, rows: Row[], position: number) =>
      this.insertRows(rows, position),
    );
    this.listen(store, 'remove', (_store, row: Row, position: number) =>
      this.removeRow(row, position),
    );
    this.listen(store, 'update', (_store, row: Row) => this.redraw(row));
    this.listen(store, 'datachanged', () => this.followStore());
    this.listen(store, 'clear', () => this.followStore());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, selection, emptyText = '' } = this;
    element.classList.add('vq-list');
    element.role = 'listbox';
    element.tabIndex = this.tabIndex;
    // The style sheet shows this text while the list has no entries.
    element.dataset.emptyText = emptyText;
    element.ariaMultiSelectable = String(selection === 'multi' || selection === 'toggle');
  }

  override initEvents(): void {
    super.initEvents();
    const { element } = this;
    this.listen(
      element,
      'click',
      everyTap((event) => {
        const row = this.rowAt(event);
        // On a Mac, the Command key does what Ctrl does elsewhere.
        if (row) this.pick(row, event, event.ctrlKey || event.metaKey);
      }),
    );
    // Only reports the event. Selecting is left to the clicks that come before it.
    this.listen(element, 'dblclick', (event) => {
      const row = this.rowAt(event);
      if (row) this.tell('dblclick', row, event);
    });
    this.listen(element, 'keydown', (event) => this.useKey(event));
    // The first focus marks the first row, so that the keys have a place to start. Later ones
    // return to the current row.
    this.listen(element, 'focus', () => this.setCurrent(this.current ?? this.store.getAt(0)));
  }

  /** Returns the selected indexes in the order of selection. */
  getSelectedIndexes(): number[] {
    return this.getSelectedRecords().map((row) => this.store.indexOf(row));
  }

  /** Returns the selected rows. Those that a filter hides don't count. */
  getSelectedRecords(): Row[] {
    return this.selected.filter((row) => this.store.indexOf(row) >= 0);
  }

  /**
   * Selects rows from code, without asking "beforeclick" or looking at the selection mode. The
   * last row given becomes the current one. With `keep` the rows are added without duplicates, and
   * with `quiet` no event tells of the change. An empty array clears the selection but leaves the
   * current row.
   */
  select(rows: Row | Row[], keep = false, quiet = false): void {
    const added = [rows].flat();
    this.setCurrent(added.at(-1) ?? this.current);
    this.setSelected(keep ? [...new Set([...this.selected, ...added])] : added, quiet);
  }

  deselect(rows: Row | Row[], quiet = false): void {
    const removed = [rows].flat();
    this.setSelected(
      this.selected.filter((row) => !removed.includes(row)),
      quiet,
    );
  }

  clearSelections(quiet = false): void {
    this.setSelected([], quiet);
  }

  /** Marks the row on which the keys work. */
  setCurrent(row: Row | undefined): void {
    // The row is remembered even before the drawing, and `refresh` marks it later.
    this.current = row;
    if (!this.rendered) return;
    this.element.querySelector('.vq-list-current')?.classList.remove('vq-list-current');
    // A row that the store doesn't show has the index -1, at which there is no child, so nothing
    // gets marked.
    const entry = row && this.getNode(this.store.indexOf(row));
    entry?.classList.add('vq-list-current');
    // The attribute refers to an id, so it must not outlive the entry that has it.
    if (entry) this.element.setAttribute('aria-activedescendant', entry.id);
    else this.element.removeAttribute('aria-activedescendant');
  }

  /** Returns the index of the entry in which an element stands, or -1. */
  indexOf(element: Element | null): number {
    const entry = element && controlAt(element, '[role="option"]');
    // An option that isn't a direct child of this list also gives -1.
    return entry && this.rendered ? [...this.element.children].indexOf(entry) : -1;
  }

  /**
   * Works only as long as the element has no children other than the entries, in the order of the
   * store.
   */
  getNode(position: number): HTMLElement | undefined {
    return this.element?.children[position] as HTMLElement | undefined;
  }

  /** Scrolls to the entry that was selected last, or on which the keys work. */
  scrollToCurrent(): void {
    const { current, store } = this;
    if (current) this.getNode(store.indexOf(current))?.scrollIntoView({ block: 'nearest' });
  }

  /** Draws all rows again. */
  refresh(): void {
    if (!this.rendered) return;
    this.element.replaceChildren(...this.store.rows.map((row) => this.draw(row)));
    this.markSelected();
    this.setCurrent(this.current);
  }

  protected override writeContent(): void {
    this.refresh();
  }

  private draw(row: Row): HTMLElement {
    const entry = document.createElement('div');
    // Needed for `aria-activedescendant`, which can name an entry only by its id.
    entry.id = id();
    entry.role = 'option';
    entry.className = this.itemCls ?? '';
    // Without a template the value goes in as text, so markup in it is shown and not interpreted.
    setText(
      entry,
      this.tpl ? drawContent(this.tpl, row.data) : (row.get(this.displayField) as string),
    );
    return entry;
  }

  private insertRows(rows: Row[], position: number): void {
    if (!this.rendered) return;
    // Found once, before the loop, so the new rows keep their order: X and Y put at position 1 of
    // A B give A X Y B. At the end there is no next entry, and null appends.
    const next = this.element.children[position] ?? null;
    for (const row of rows) this.element.insertBefore(this.draw(row), next);
    this.markSelected();
  }

  private removeRow(row: Row, position: number): void {
    const { store } = this;
    // The entry goes first. The steps below find entries by index, and the store has already
    // closed the gap.
    if (position >= 0) this.getNode(position)?.remove();
    if (row === this.current) {
      // The neighbour takes over: when the row at 3 was the last of four, three are left, and
      // min(3, 2) gives the new last one.
      this.setCurrent(store.getAt(Math.min(position, store.getCount() - 1)));
    }
    if (this.selected.includes(row)) this.deselect(row);
  }

  private redraw(row: Row): void {
    // The new entry has neither the marks nor the id of the old one, so both are renewed below.
    this.getNode(this.store.indexOf(row))?.replaceWith(this.draw(row));
    this.markSelected();
    this.setCurrent(this.current);
  }

  private followStore(): void {
    // What counts is whether the store still returns a row here, not whether the list shows it.
    const known = new Set(this.store.queryBy(() => true));
    // Set directly, since `refresh` marks the current row anyway.
    if (this.current && !known.has(this.current)) this.current = undefined;
    this.refresh();
    const kept = this.selected.filter((row) => known.has(row));
    // Filtering can only shorten the selection, so comparing the lengths is enough to see a
    // change.
    if (kept.length < this.selected.length) this.setSelected(kept);
  }

  private rowAt({ target }: Event): Row | undefined {
    // A disabled list finds no row, which stops clicks and double clicks alike. A click beside the
    // entries has the index -1 and finds none either.
    return this.disabled ? undefined : this.store.getAt(this.indexOf(target as Element));
  }

  private tell(event: string, row: Row, cause: Event): boolean {
    const position = this.store.indexOf(row);
    return this.fireEvent(event, this, position, this.getNode(position), cause);
  }

  /** The user selects an entry, by a click or with the keys. */
  private pick(row: Row, event: MouseEvent | KeyboardEvent, keeps: boolean): void {
    // After a refusal, the selection, the current row and the start of a range all stay as they
    // were.
    if (!this.tell('beforeclick', row, event)) return;
    const span = event.shiftKey ? this.spanTo(row) : undefined;
    // Shift leaves the start where it is, so a range can grow and shrink: from B, Shift on D
    // selects B to D, and then Shift on C selects B and C.
    if (!span) this.origin = row;
    this.setSelected(selectionAfter(this.selection, this.selected, { row, span, keeps }));
    this.setCurrent(row);
    this.tell('click', row, event);
  }

  private spanTo(row: Row): Row[] {
    const { store } = this;
    const end = store.indexOf(row);
    // If nothing was picked before, the range is the row itself.
    const begin = this.origin ? store.indexOf(this.origin) : end;
    // The row at which the range began may have been removed or filtered out.
    if (begin < 0) return [row];
    // The range may run upwards, and slice leaves out its end: from 3 to 1 it takes slice(1, 4),
    // the rows 1, 2 and 3.
    return store.rows.slice(Math.min(begin, end), Math.max(begin, end) + 1);
  }

  private useKey(event: KeyboardEvent): void {
    const { store, current } = this;
    if (this.disabled) return;
    const index = current ? store.indexOf(current) : -1;
    // For a key that leads to no row, -1 finds none, and the branches for Space and Enter get
    // their turn.
    const next = store.getAt(indexByKey(event, index, store.getCount()) ?? -1);
    if (next) {
      // Moving selects only with Shift in "multi". Otherwise the mark moves and the selection
      // stays.
      if (event.shiftKey && this.selection === 'multi') this.pick(next, event, false);
      else this.setCurrent(next);
      this.scrollToCurrent();
    } else if (current && event.key === ' ') this.pick(current, event, true);
    else if (current && event.key === 'Enter') {
      // An entry that is selected already isn't picked again, since with "toggle" that would
      // deselect it.
      if (!this.selected.includes(current)) this.pick(current, event, false);
      this.tell('dblclick', current, event);
    } else return;
    // Only keys that the list has used get here. They must not scroll the page as well or reach
    // handlers further out, while the others go on as usual.
    event.preventDefault();
    event.stopPropagation();
  }

  private setSelected(rows: Row[], quiet = false): void {
    // The order counts too, so the same rows in another order are a change. Selecting the same
    // again fires nothing.
    const isSame =
      rows.length === this.selected.length && rows.every((row, at) => row === this.selected[at]);
    if (isSame) return;
    this.selected = rows;
    this.markSelected();
    // Listeners get the rows without those that a filter hides, and find the entries already
    // marked.
    if (!quiet) this.fireEvent('selectionchange', this, this.getSelectedRecords());
  }

  private markSelected(): void {
    if (!this.rendered) return;
    const selected = new Set(this.selected);
    this.store.rows.forEach((row, position) => {
      const entry = this.getNode(position);
      const isSelected = selected.has(row);
      if (!entry) return;
      // "false" is written too, since it tells assistive technology that an entry can be selected.
      entry.ariaSelected = String(isSelected);
      // `toggle` throws on an empty class name, so it is called only when there is one.
      if (this.selectedClass) entry.classList.toggle(this.selectedClass, isSelected);
    });
  }
}

registerType('recordlist', ListView);
