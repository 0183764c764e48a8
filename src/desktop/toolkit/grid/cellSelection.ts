import { isSecondTap } from '#core/events/secondTap';
import { isNumber } from '#core/values/kinds';
import type { Row } from '../data/row';
import type { Field } from '../fields/field';
import { sideStep } from '../keys/moveFocus';
import { type CellPosition, isSame, keyOf, rectangle } from './cellPositions';
import type { Grid, GridSelection } from './gridTypes';
import { Selection, type SelectionSettings } from './selection';

/**
 * Lets the user select cells with clicks and keys. It holds positions, not records: after a sort or a load, the cells
 * that then stand there are selected.
 *
 * Events: "beforecellselect" (model, position, keep), which can refuse; "cellselect" and "celldeselect" (model,
 * position); "selectionchange" (model, positions).
 */
export class CellSelection extends Selection<CellPosition> implements GridSelection {
  /** The selected cells by their keys, in the order of selection. */
  declare private cells: Map<string, CellPosition>;

  override construct(settings?: SelectionSettings): void {
    super.construct(settings);
    this.cells = new Map();
  }

  get selections(): CellPosition[] {
    return [...this.cells.values()];
  }

  override initEvents(grid: Grid): void {
    super.initEvents(grid);
    const view = grid.getView();
    this.listen(grid, 'cellmousedown', (_grid, row: number, column: number, event: MouseEvent) =>
      this.handleMouseDown(row, column, event),
    );
    this.listen(view, 'refresh', () => {
      this.follow((row) => row);
      this.mark(this.selections);
    });
    this.listen(view, 'rowupdated', (_view, updated: number) =>
      this.mark(this.selections.filter(({ row }) => row === updated)),
    );
  }

  handleMouseDown(row: number, column: number, event: MouseEvent): void {
    if (event.button !== 0 || this.locked) return;
    const position = { row, column };
    const { last } = this;
    if (event.shiftKey && last !== false) {
      // Otherwise the browser would select the texts in between.
      event.preventDefault();
      this.extendTo(position, last, event.ctrlKey);
      // After a double click the cell is selected, as a row is.
    } else if (!isSecondTap(event) || !this.isSelected(position)) {
      this.toggle(position, event.ctrlKey || event.shiftKey);
    }
  }

  /** The cell is selected again when its editor goes no further. */
  onEditorKey(_field: Field, event: KeyboardEvent): void {
    const { key } = event;
    const { editing } = this.grid;
    const { position } = editing;
    const isMove = key === 'Tab' || key === 'Enter';
    if (!position || !(isMove || key === 'Escape')) return;
    event.preventDefault();
    if (!editing.stop(!isMove)) return;
    if (isMove) this.clearSelections();
    const next = isMove && this.nextEditable(position, event);
    if (next) editing.start(next.row, next.column);
    else {
      this.selectCell(position);
      this.focus(position);
    }
  }

  /** With `keep` other cells stay selected, unless only one can be. A quiet call leaves the page as it is. */
  selectCell(position: CellPosition, keep = false, isQuiet = false): void {
    if (this.locked || this.isSelected(position) || !this.exists(position)) return;
    if (!this.fireEvent('beforecellselect', this, position, keep)) return;
    if (this.singleSelect) this.clearSelections();
    this.cells.set(keyOf(position), position);
    this.last = position;
    this.lastActive = position;
    if (!isQuiet) this.mark([position]);
    this.fireEvent('cellselect', this, position);
    this.fireEvent('selectionchange', this, this.selections);
  }

  deselectCell(position: CellPosition, isQuiet = false): void {
    if (this.locked) return;
    if (isSame(position, this.last)) this.last = false;
    if (isSame(position, this.lastActive)) this.lastActive = false;
    if (!this.cells.delete(keyOf(position))) return;
    if (!isQuiet) this.grid.getView().markCell(position.row, position.column, false);
    this.fireEvent('celldeselect', this, position);
    this.fireEvent('selectionchange', this, this.selections);
  }

  selectRange(start: CellPosition, end: CellPosition, keep = false): void {
    if (!keep) this.clearSelections();
    for (const position of rectangle(start, end)) this.selectCell(position, true);
  }

  deselectRange(start: CellPosition, end: CellPosition, isQuiet = false): void {
    for (const position of rectangle(start, end)) this.deselectCell(position, isQuiet);
  }

  selectAll(): void {
    if (this.locked) return;
    this.cells.clear();
    const end = { row: this.grid.getStore().getCount() - 1, column: this.columnCount - 1 };
    this.selectRange({ row: 0, column: 0 }, end, true);
  }

  clearSelections(): void {
    if (this.locked) return;
    for (const position of this.selections.reverse()) this.deselectCell(position);
    this.last = false;
  }

  /**
   * This method and the next three go on from the cell selected last, in reading order. They say whether there was
   * another cell.
   */
  selectRight(keep = false): boolean {
    return this.pass(1, keep);
  }

  selectLeft(keep = false): boolean {
    return this.pass(-1, keep);
  }

  selectDown(keep = false): boolean {
    return Array.from({ length: this.columnCount }).every(() => this.selectRight(keep));
  }

  selectUp(keep = false): boolean {
    return Array.from({ length: this.columnCount }).every(() => this.selectLeft(keep));
  }

  /** Selects the first visible cell of a row. */
  selectRow(row: number, keep = false): void {
    const column = this.grid.getColumnModel().columns.findIndex(({ hidden }) => !hidden);
    this.selectCell({ row, column }, keep);
  }

  selectRecords(records: Row[], keep = false): void {
    if (!keep) this.clearSelections();
    for (const record of records) this.selectRow(this.grid.getStore().indexOf(record), true);
  }

  /** Returns the records that have selected cells. */
  getSelections(): Row[] {
    const rows = new Set(this.selections.map(({ row }) => row));
    return [...rows].flatMap((row) => this.grid.getStore().getAt(row) ?? []);
  }

  getSelectedIndex(): number {
    return this.selections[0]?.row ?? -1;
  }

  /** Returns the number of selected cells. */
  getCount(): number {
    return this.cells.size;
  }

  /** A whole row is never selected. */
  isSelected(given: CellPosition | Row | number): boolean {
    return !isNumber(given) && 'column' in given && this.cells.has(keyOf(given));
  }

  private get columnCount(): number {
    return this.grid.getColumnModel().columns.length;
  }

  private exists({ row, column }: CellPosition): boolean {
    const { columnCount, grid } = this;
    return row >= 0 && row < grid.getStore().getCount() && column >= 0 && column < columnCount;
  }

  private toggle(position: CellPosition, keep = false): void {
    if (this.isSelected(position)) this.deselectCell(position);
    else {
      this.selectCell(position, keep);
      this.focus(position);
    }
  }

  /** Selects the rectangle from the anchor to this cell. The next range begins at the same anchor. */
  private extendTo(position: CellPosition, anchor: CellPosition, keep = false): void {
    this.selectRange(anchor, position, keep);
    this.last = anchor;
    this.lastActive = position;
    this.focus(position);
  }

  private selectOnly(position: CellPosition): void {
    this.clearSelections();
    this.selectCell(position);
    this.lastActive = position;
    this.focus(position);
  }

  private pass(step: 1 | -1, keep: boolean): boolean {
    const { last, columnCount } = this;
    if (last === false) return false;
    const number = last.row * columnCount + last.column + step;
    const next = { row: Math.floor(number / columnCount), column: number % columnCount };
    if (!this.exists(next)) return false;
    this.selectCell(next, keep);
    if (this.last) this.focus(this.last);
    return true;
  }

  protected useKey(event: KeyboardEvent): void {
    const { key, ctrlKey, altKey, metaKey, shiftKey } = event;
    const target = event.target as Element;
    const view = this.grid.getView();
    const row = target.matches('tr, td') && view.rowOf(target);
    // With Ctrl only the focus moves.
    if (row === false || ctrlKey || altKey || metaKey || this.locked) return;
    const column = view.columnOf(target);
    const down = Number(key === 'ArrowDown') - Number(key === 'ArrowUp');
    const side = sideStep(event);
    if (key === ' ' && column !== false) this.toggle({ row, column });
    else if (!(down || side) || !this.step(down, side, shiftKey)) return;
    event.preventDefault();
  }

  /** Returns false if there is no further cell, so that the focus can leave the rows. */
  private step(down: number, side: number, isRange: boolean): boolean {
    const { last, lastActive } = this;
    if (last === false) {
      this.selectCell({ row: 0, column: 0 });
      return true;
    }
    const active = lastActive || last;
    const next = { row: active.row + down, column: active.column + side };
    if (this.exists(next)) {
      if (isRange) this.extendTo(next, last);
      else this.selectOnly(next);
      return true;
    }
    const isAlone = this.getCount() === 1 && this.isSelected(active);
    if (!isRange) this.selectOnly(active);
    return isRange || !isAlone;
  }

  private focus({ row, column }: CellPosition): void {
    this.grid.getView().focusCell(row, column);
  }

  private mark(positions: CellPosition[]): void {
    for (const { row, column } of positions) this.grid.getView().markCell(row, column, true);
  }

  /** Cells whose rows have gone are no longer selected. */
  protected follow(numberOf: (row: number) => number): void {
    const count = this.getCount();
    const move = (position: CellPosition | false): CellPosition | false => {
      const moved = position && { ...position, row: numberOf(position.row) };
      return moved && this.exists(moved) && moved;
    };
    const moved = this.selections.flatMap((position) => move(position) || []);
    this.cells = new Map(moved.map((position) => [keyOf(position), position]));
    this.last = move(this.last);
    this.lastActive = move(this.lastActive);
    if (moved.length !== count) this.fireEvent('selectionchange', this, moved);
  }
}
