import { Emitter, type EmitterSettings } from '../base/emitter';
import type { Row } from '../data/row';
import type { Grid } from './gridTypes';

export interface SelectionSettings extends EmitterSettings {
  singleSelect?: boolean;
}

/** Knows from where clicks and keys go on, be it a row or a cell. While it is locked, they change nothing. */
export abstract class Selection<Place> extends Emitter {
  declare singleSelect?: boolean;
  declare grid: Grid;
  /** Was selected last. Ranges begin here. */
  declare last: Place | false;
  /** The keys go on from here, which is the end of a range. */
  declare lastActive: Place | false;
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

  /** Rows have other numbers now. One that is gone has -1. */
  protected abstract follow(numberOf: (row: number) => number): void;
}
