import { Emitter, type EmitterSettings } from '../base/emitter';
import type { Row } from '../data/row';
import type { Field } from '../fields/field';
import type { CellPosition } from './cellPositions';
import type { ColumnModel } from './columnModel';
import type { Grid } from './gridTypes';

export interface SelectionSettings extends EmitterSettings {
  singleSelect?: boolean;
}

/** Knows the row or cell from which clicks and keys go on. While it is locked, they change nothing. */
export abstract class Selection<Position> extends Emitter {
  singleSelect?: boolean;
  declare grid: Grid;
  /** The last selected row or cell, at which ranges begin. */
  declare last: Position | false;
  /** The row or cell from which the keys go on. It is the end of a range. */
  declare lastActive: Position | false;
  declare protected locked: boolean;

  constructor(settings?: SelectionSettings) {
    super(settings);
  }

  override construct(settings?: SelectionSettings): void {
    super.construct(settings);
    this.last = false;
    this.lastActive = false;
    this.locked = false;
  }

  initEvents(grid: Grid): void {
    this.grid = grid;
    const view = grid.getView();
    this.listen(grid, 'keydown', (event: KeyboardEvent) => this.useKey(event));
    this.listen(view, 'rowsinserted', (_view, first: number, last: number) =>
      this.follow((row) => (row < first ? row : row + last - first + 1)),
    );
    this.listen(view, 'rowremoved', (_view, removed: number) =>
      this.follow((row) => (row === removed ? -1 : row - Number(row > removed))),
    );
  }

  /** Says whether the editor can move to a cell. */
  acceptsNav(_row: number, column: number, model: ColumnModel): boolean {
    return model.columnAt(column)?.isEditable ?? false;
  }

  abstract onEditorKey(field: Field, event: KeyboardEvent): void;

  /**
   * Returns the cell to which a key moves the editor. Tab goes on in reading order, and Enter from the row below. With
   * Shift they go back.
   */
  protected nextEditable(
    { row, column }: CellPosition,
    event: KeyboardEvent,
  ): CellPosition | false {
    const model = this.grid.getColumnModel();
    const count = model.count();
    const store = this.grid.getStore();
    const step = event.shiftKey ? -1 : 1;
    let number = row * count + column + step * (event.key === 'Tab' ? 1 : count);
    for (; store.getAt(Math.floor(number / count)); number += step) {
      const next = { row: Math.floor(number / count), column: number % count };
      if (this.acceptsNav(next.row, next.column, model)) return next;
    }
    return false;
  }

  abstract getSelections(): Row[];

  getSelected(): Row | undefined {
    return this.getSelections()[0];
  }

  lock(): void {
    this.locked = true;
  }

  unlock(): void {
    this.locked = false;
  }

  isLocked(): boolean {
    return this.locked;
  }

  protected abstract useKey(event: KeyboardEvent): void;

  /**
   * Adapts the selection to rows that have moved. `numberOf` returns the new index of a row, or -1 for one that is
   * gone.
   */
  protected abstract follow(numberOf: (row: number) => number): void;
}
