import { isSecondTap } from '#core/events/secondTap';
import { isNumber } from '#core/values/kinds';
import type { Row } from '../data/row';
import type { Field } from '../fields/field';
import type { Grid, GridSelection } from './gridTypes';
import { Selection, type SelectionSettings } from './selection';

type Step = 1 | -1;

/**
 * Lets the user select rows with clicks and keys. A click on a selected row deselects it, and one on another row
 * adds that, unless only one can be selected. It holds records, so it survives sorting and loading.
 *
 * Events: "beforerowselect" (model, row, keep, record), which can refuse; "rowselect" and "rowdeselect" (model,
 * row, record); "selectionchange" (model).
 */
export class RowSelection extends Selection<number> implements GridSelection {
  /** If false, Enter ends an edit and the editor stays at its row. */
  moveEditorOnEnter?: boolean;
  /** The selected records by their ids, in the order of selection. */
  declare private selections: Map<string | number, Row>;
  /** True while rows are selected again after a load, which raises no event for each. */
  declare private silent: boolean;

  override construct(settings?: SelectionSettings): void {
    super.construct(settings);
    this.selections = new Map();
    this.silent = false;
  }

  override initEvents(grid: Grid): void {
    super.initEvents(grid);
    const view = grid.getView();
    this.listen(grid, 'rowmousedown', (_grid, row: number, event: MouseEvent) =>
      this.handleMouseDown(row, event),
    );
    this.listen(view, 'refresh', () => this.onRefresh());
    this.listen(view, 'buffer', () => this.replaceSelections(grid.getStore().rows));
    this.listen(view, 'rowremoved', (_view, _row, record: Row) => this.onRemove(record));
  }

  handleMouseDown(row: number, event: MouseEvent): void {
    if (event.button !== 0 || this.locked) return;
    const { last } = this;
    if (event.shiftKey && !this.singleSelect && last !== false) {
      // Otherwise the browser would select the texts in between.
      event.preventDefault();
      const isWhole = this.selectRange(last, row, event.ctrlKey);
      this.last = last;
      this.grid.getView().focusRow(row);
      if (!isWhole) this.warn();
      // The second press of a double click leaves the row selected, since business code opens the selected record.
    } else if (!isSecondTap(event) || !this.isSelected(row)) this.toggle(row);
  }

  onEditorKey(_field: Field, event: KeyboardEvent): void {
    const { editing } = this.grid;
    const { position } = editing;
    const isTab = event.key === 'Tab';
    const isMove = isTab || (event.key === 'Enter' && this.moveEditorOnEnter !== false);
    if (!isMove || !position) return;
    if (isTab) event.preventDefault();
    if (!editing.stop()) return;
    const next = this.nextEditable(position, event);
    if (!next) return;
    this.onEditorSelect(next.row, position.row);
    editing.start(next.row, next.column);
  }

  /** Runs when the editor moves. If only one row can be selected, it is the one that is being edited. */
  onEditorSelect(row: number, lastRow: number): void {
    if (this.singleSelect && row !== lastRow) this.selectRow(row);
  }

  selectRow(row: number, keep = false): void {
    const record = this.grid.getStore().getAt(row);
    if (this.locked || !record || (keep && this.isSelected(record))) return;
    if (!this.fireEvent('beforerowselect', this, row, keep, record)) return;
    if (!keep || this.singleSelect) this.clearSelections();
    this.selections.set(record.id, record);
    this.last = row;
    this.lastActive = row;
    this.grid.getView().markRow(row, true);
    if (this.silent) return;
    this.fireEvent('rowselect', this, row, record);
    this.fireEvent('selectionchange', this);
  }

  deselectRow(row: number): void {
    if (this.locked) return;
    if (this.last === row) this.last = false;
    if (this.lastActive === row) this.lastActive = false;
    const record = this.grid.getStore().getAt(row);
    if (!record) return;
    this.selections.delete(record.id);
    this.grid.getView().markRow(row, false);
    this.fireEvent('rowdeselect', this, row, record);
    this.fireEvent('selectionchange', this);
  }

  /**
   * Selects the rows from one to another, both included, in this order. Rows that a long list no longer holds stay
   * selected. Returns false if rows of the range aren't loaded.
   */
  selectRange(start: number, end: number, keep = false): boolean {
    if (this.locked) return true;
    const store = this.grid.getStore();
    const earlier = new Map(this.getSelections().map((row) => [store.indexBeyond(row), row]));
    let isWhole = true;
    if (!keep) this.clearSelections();
    const step = start <= end ? 1 : -1;
    for (let row = start; row !== end + step; row += step) {
      const selected = earlier.get(row);
      if (store.getAt(row)) this.selectRow(row, true);
      else if (selected) this.selections.set(selected.id, selected);
      else isWhole = false;
    }
    return isWhole;
  }

  selectRecords(records: Row[], keep = false): void {
    if (!keep) this.clearSelections();
    const indexes = this.indexesById();
    for (const { id } of records) this.selectRow(indexes.get(id) ?? -1, true);
  }

  selectFirstRow(): void {
    this.selectRow(0);
  }

  /** This method and the next go on from the row selected last. At the end of the rows they do nothing. */
  selectNext(keep = false): void {
    if (this.last !== false) this.moveTo(this.last + 1, keep);
  }

  selectPrevious(keep = false): void {
    if (this.last !== false) this.moveTo(this.last - 1, keep);
  }

  /** Selects the loaded rows. Those that a long list no longer holds stay selected. */
  selectAll(): void {
    if (this.locked) return;
    const { rows, first } = this.grid.getStore();
    for (const index of rows.keys()) this.selectRow(first + index, true);
  }

  clearSelections(isFast = false): void {
    if (this.locked) return;
    if (!isFast && this.selections.size) {
      const indexes = this.indexesById();
      const rows = [...this.selections.keys()].flatMap((id) => indexes.get(id) ?? []);
      // Rows that a long list no longer holds are dropped first, so that at the last event none is selected.
      for (const id of this.selections.keys()) if (!indexes.has(id)) this.selections.delete(id);
      for (const row of rows) this.deselectRow(row);
      if (!rows.length) this.fireEvent('selectionchange', this);
    }
    this.selections.clear();
    this.last = false;
  }

  /** Selected records that have been loaded again replace the earlier ones. */
  replaceSelections(records: Row[]): void {
    for (const record of records) {
      if (this.selections.has(record.id)) this.selections.set(record.id, record);
    }
  }

  getSelections(): Row[] {
    return [...this.selections.values()];
  }

  getSelectedIndex(): number {
    const selected = this.getSelected();
    return selected ? this.grid.getStore().indexOf(selected) : -1;
  }

  getCount(): number {
    return this.selections.size;
  }

  isSelected(given: number | Row): boolean {
    const record = isNumber(given) ? this.grid.getStore().getAt(given) : given;
    return record !== undefined && this.selections.has(record.id);
  }

  /** Tells the user that only loaded rows have been selected. */
  protected warn(): void {}

  /** Selects the row, or deselects it. */
  protected toggle(row: number): void {
    if (this.isSelected(row)) this.deselectRow(row);
    else {
      this.selectRow(row, !this.singleSelect);
      this.grid.getView().focusRow(row);
    }
  }

  /** Selects the records again that are still there after a load or a sort. */
  protected onRefresh(): void {
    const earlier = this.getSelections();
    if (!earlier.length || this.locked) return;
    this.silent = true;
    this.clearSelections(true);
    const indexes = this.indexesById();
    const store = this.grid.getStore();
    for (const record of earlier) {
      const row = indexes.get(record.id) ?? -1;
      const isBeyond = row < 0 && store.indexBeyond(record) !== undefined;
      if (isBeyond) this.selections.set(record.id, record);
      this.selectRow(row, true);
      // A listener may have refused a row that was already drawn as selected.
      this.grid.getView().markRow(row, this.isSelected(row));
    }
    this.silent = false;
    if (this.getCount() !== earlier.length) this.fireEvent('selectionchange', this);
  }

  protected follow(numberOf: (row: number) => number): void {
    const move = (row: number | false) => {
      const moved = row === false ? -1 : numberOf(row);
      return moved >= 0 && moved;
    };
    this.last = move(this.last);
    this.lastActive = move(this.lastActive);
  }

  private onRemove({ id }: Row): void {
    if (this.selections.delete(id)) this.fireEvent('selectionchange', this);
  }

  private indexesById(): Map<string | number, number> {
    const { rows, first } = this.grid.getStore();
    return new Map(rows.map(({ id }, index) => [id, first + index]));
  }

  protected useKey(event: KeyboardEvent): void {
    const { key, ctrlKey, altKey, metaKey, shiftKey, target } = event;
    const part = target as Element;
    const isLine = part.matches('tr');
    // The table has the focus while the row that had it isn't drawn.
    const row = isLine ? this.grid.getView().rowOf(part) : part.matches('table') && this.last;
    // With Ctrl only the focus moves.
    if (row === false || ctrlKey || altKey || metaKey || this.locked) return;
    if (key === ' ' && isLine) this.toggle(row);
    else if (key === 'ArrowUp' || key === 'ArrowDown') {
      const step = key === 'ArrowUp' ? -1 : 1;
      // If no row was selected last, the keys go on from the focused one.
      const next = (this.last === false ? row : this.last) + step;
      const isMoved = shiftKey && !this.singleSelect ? this.extend(step) : this.moveTo(next);
      if (!isMoved) return;
    } else return;
    event.preventDefault();
  }

  private moveTo(row: number, keep = false): boolean {
    if (!this.grid.getStore().getAt(row)) return false;
    this.selectRow(row, keep);
    this.grid.getView().focusRow(row);
    return true;
  }

  /** Moves the end of the range that begins at the row selected last. */
  private extend(step: Step): boolean {
    const { last, lastActive } = this;
    if (last === false || lastActive === false) this.selectFirstRow();
    else {
      this.selectRange(last, lastActive + step);
      this.last = last;
      if (this.lastActive !== false) this.grid.getView().focusRow(this.lastActive);
    }
    return true;
  }
}
