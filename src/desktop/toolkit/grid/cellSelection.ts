import { isSecondTap } from '#core/events/secondTap';
import { isNumber } from '#core/values/kinds';
import type { Row } from '../data/row';
import { sideStep } from '../keys/moveFocus';
import { type CellPlace, isSame, keyOf, rectangle } from './cellPlaces';
import type { Grid, GridSelection } from './gridTypes';
import { Selection, type SelectionSettings } from './selection';

/**
 * Lets the user select cells with clicks and keys. It holds places, not records: after a sort or a load, the cells
 * that then stand there are selected.
 *
 * Events: "beforecellselect" (model, place, keep), which can refuse; "cellselect" and "celldeselect" (model,
 * place); "selectionchange" (model, places).
 */
export class CellSelection extends Selection<CellPlace> implements GridSelection {
  /** Holds the selected cells by their keys, in the order of selection. */
  declare private cells: Map<string, CellPlace>;

  override construct(settings?: SelectionSettings): void {
    super.construct(settings);
    this.cells = new Map();
  }

  get selections(): CellPlace[] {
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
    const place = { row, column };
    const { last } = this;
    if (event.shiftKey && last !== false) {
      // The browser would select the texts in between.
      event.preventDefault();
      this.extendTo(place, last, event.ctrlKey);
      // After a double click the cell is selected, as a row is.
    } else if (!isSecondTap(event) || !this.isSelected(place)) {
      this.toggle(place, event.ctrlKey || event.shiftKey);
    }
  }

  /** Other cells stay selected, unless only one can be. A quiet call leaves the page as it is. */
  selectCell(place: CellPlace, keep = false, isQuiet = false): void {
    if (this.locked || this.isSelected(place) || !this.exists(place)) return;
    if (!this.fireEvent('beforecellselect', this, place, keep)) return;
    if (this.singleSelect) this.clearSelections();
    this.cells.set(keyOf(place), place);
    this.last = place;
    this.lastActive = place;
    if (!isQuiet) this.mark([place]);
    this.fireEvent('cellselect', this, place);
    this.fireEvent('selectionchange', this, this.selections);
  }

  deselectCell(place: CellPlace, isQuiet = false): void {
    if (this.locked) return;
    if (isSame(place, this.last)) this.last = false;
    if (isSame(place, this.lastActive)) this.lastActive = false;
    if (!this.cells.delete(keyOf(place))) return;
    if (!isQuiet) this.grid.getView().markCell(place.row, place.column, false);
    this.fireEvent('celldeselect', this, place);
    this.fireEvent('selectionchange', this, this.selections);
  }

  selectRange(start: CellPlace, end: CellPlace, keep = false): void {
    if (!keep) this.clearSelections();
    for (const place of rectangle(start, end)) this.selectCell(place, true);
  }

  deselectRange(start: CellPlace, end: CellPlace, isQuiet = false): void {
    for (const place of rectangle(start, end)) this.deselectCell(place, isQuiet);
  }

  selectAll(): void {
    if (this.locked) return;
    this.cells.clear();
    const end = { row: this.grid.getStore().getCount() - 1, column: this.columnCount - 1 };
    this.selectRange({ row: 0, column: 0 }, end, true);
  }

  clearSelections(): void {
    if (this.locked) return;
    for (const place of this.selections.reverse()) this.deselectCell(place);
    this.last = false;
  }

  /** These four go on from the cell selected last, in the order of reading, and say whether there was one more. */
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

  /** Who asks for a row gets the first cell in it that shows. */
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

  /** Counts the cells. */
  getCount(): number {
    return this.cells.size;
  }

  /** A row as a whole never is. */
  isSelected(given: CellPlace | Row | number): boolean {
    return !isNumber(given) && 'column' in given && this.cells.has(keyOf(given));
  }

  private get columnCount(): number {
    return this.grid.getColumnModel().columns.length;
  }

  private exists({ row, column }: CellPlace): boolean {
    const { columnCount, grid } = this;
    return row >= 0 && row < grid.getStore().getCount() && column >= 0 && column < columnCount;
  }

  private toggle(place: CellPlace, keep = false): void {
    if (this.isSelected(place)) this.deselectCell(place);
    else {
      this.selectCell(place, keep);
      this.focus(place);
    }
  }

  /** Selects the rectangle that begins at the anchor, from where the next one begins too. */
  private extendTo(place: CellPlace, anchor: CellPlace, keep = false): void {
    this.selectRange(anchor, place, keep);
    this.last = anchor;
    this.lastActive = place;
    this.focus(place);
  }

  private selectOnly(place: CellPlace): void {
    this.clearSelections();
    this.selectCell(place);
    this.lastActive = place;
    this.focus(place);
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
    // With Ctrl the focus moves on alone.
    if (row === false || ctrlKey || altKey || metaKey || this.locked) return;
    const column = view.columnOf(target);
    const down = Number(key === 'ArrowDown') - Number(key === 'ArrowUp');
    const side = sideStep(event);
    if (key === ' ' && column !== false) this.toggle({ row, column });
    else if (!(down || side) || !this.step(down, side, shiftKey)) return;
    event.preventDefault();
  }

  /** Answers false if nothing is left to do, so that the focus can leave the rows. */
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

  private focus({ row, column }: CellPlace): void {
    this.grid.getView().focusCell(row, column);
  }

  private mark(places: CellPlace[]): void {
    for (const { row, column } of places) this.grid.getView().markCell(row, column, true);
  }

  /** Cells that are gone aren't selected any more. */
  protected follow(numberOf: (row: number) => number): void {
    const count = this.getCount();
    const move = (place: CellPlace | false): CellPlace | false => {
      const moved = place && { ...place, row: numberOf(place.row) };
      return moved && this.exists(moved) && moved;
    };
    const moved = this.selections.flatMap((place) => move(place) || []);
    this.cells = new Map(moved.map((place) => [keyOf(place), place]));
    this.last = move(this.last);
    this.lastActive = move(this.lastActive);
    if (moved.length !== count) this.fireEvent('selectionchange', this, moved);
  }
}
