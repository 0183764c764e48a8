import { clickForUser } from '#kit/document/gestures/pressByKey';
import type { Row } from '../data/row';
import { indexByKey } from '../keys/moveFocus';
import { isOwn } from './gridPresses';
import type { Grid } from './gridTypes';

interface FocusSteps {
  openMenu(column: number, header: HTMLElement): void;
  /** Scrolls the grid, not the page, until the element is in sight. */
  reveal(element: HTMLElement): void;
  /** Returns the first line below the headers. */
  firstLine(): HTMLElement | undefined;
  /** Returns the record that a row shows, also when the store holds others already. */
  shownIn(row: number): Row | undefined;
}

/**
 * Moves the focus within a grid, which has a single tab stop. From there the arrows lead to its headers and rows, or
 * cells.
 */
export class GridFocus {
  private stop?: HTMLElement;
  /** The header that is the tab stop until there are rows. */
  private standIn?: HTMLElement;
  /** True if the stop gets the focus when the mask over the grid has gone. */
  private isAwaited = false;

  constructor(
    private readonly grid: Grid,
    private readonly table: HTMLElement,
    private readonly steps: FocusSteps,
  ) {}

  /** Makes the element that last had the focus the tab stop, or else the first row. */
  settle(): void {
    const { stop } = this;
    if (stop && stop !== this.standIn && this.table.contains(stop)) return;
    const first = this.steps.firstLine();
    this.standIn = first ? undefined : this.headers[0];
    this.setStop(first ?? this.standIn);
  }

  focus(element: HTMLElement): void {
    this.standIn = undefined;
    this.setStop(element);
    element.focus({ preventScroll: true });
    this.isAwaited = element !== document.activeElement;
    this.steps.reveal(element);
  }

  /**
   * Draws headers or rows again. If one of them, or a cell, had the focus, the new one at the same position gets it. A row
   * keeps the focus wherever its record stands now, or the next key would work on another one. Cells are selected by their
   * positions, and so they keep these.
   */
  keepWhile(draw: () => void): void {
    const view = this.grid.getView();
    const focused = this.focusedPart ?? (this.isAwaited ? this.stop : undefined);
    const row = focused !== undefined && view.rowOf(focused);
    const isCell = focused?.matches('td');
    const record = row === false || isCell ? undefined : this.steps.shownIn(row);
    draw();
    this.settle();
    if (!focused || focused === document.activeElement) return;
    const { columnId } = focused.dataset;
    const place = this.indexOf(record) ?? Number(row);
    const line = view.getRow(place) as HTMLTableRowElement | undefined;
    const parts = isCell ? [...(line?.cells ?? [])] : this.headers;
    const next = columnId ? parts.find(({ dataset }) => dataset.columnId === columnId) : line;
    // A line that has only moved has lost the focus, too. One in a closed group can't have it.
    this.setStop([focused, next].find((part) => part?.isConnected) ?? this.stop);
    if (!this.isAwaited) this.stop?.focus({ preventScroll: true });
  }

  /** Runs before a mask covers the grid. */
  leave(): void {
    const { focusedPart } = this;
    if (!focusedPart) return;
    this.setStop(focusedPart);
    this.isAwaited = true;
  }

  /** Runs when the mask has gone. The rows may be others by now, and the user may have moved the focus elsewhere. */
  comeBack(): void {
    const isFree = document.activeElement?.contains(this.table);
    if (this.isAwaited && isFree) this.stop?.focus({ preventScroll: true });
    this.isAwaited = false;
  }

  /** Runs after the selection, which has already handled its own keys. */
  useKey(event: KeyboardEvent): void {
    const target = event.target as HTMLElement;
    if (event.defaultPrevented || !isOwn(this.table, event)) return;
    if (target.matches('th')) this.useHeaderKey(event, target);
    else if (target.matches('tr, td')) this.useRowKey(event, target);
    else if (target === this.table) this.useTableKey(event);
  }

  /** Returns where a record stands after a load, which has made new rows for the same records. */
  private indexOf(record?: Row): number | undefined {
    const store = this.grid.getStore();
    const present = record && store.getById(record.id);
    return present && store.indexOf(present);
  }

  /** The row, cell or header of this table that has the focus. */
  private get focusedPart(): HTMLElement | undefined {
    const part = document.activeElement?.closest('tr, th, td');
    const isOurs = part === document.activeElement && part?.closest('table') === this.table;
    return isOurs ? (part as HTMLElement) : undefined;
  }

  private get headers(): HTMLElement[] {
    const view = this.grid.getView();
    if (this.grid.showsHeaders === false) return [];
    return this.grid
      .getColumnModel()
      .columns.flatMap(({ hidden }, column) => (hidden ? [] : (view.getHeaderCell(column) ?? [])));
  }

  private useHeaderKey(event: KeyboardEvent, header: HTMLElement): void {
    const view = this.grid.getView();
    const { headers } = this;
    const column = view.columnOf(header);
    const first = this.steps.firstLine();
    const next =
      headers[indexByKey(event, headers.indexOf(header), headers.length, { isRow: true }) ?? -1];
    if (next) this.focus(next);
    else if (event.key === 'ArrowDown' && event.altKey && column !== false) {
      this.steps.openMenu(column, header);
    } else if (event.key === 'ArrowDown' && first) this.focus(first);
    else if (event.key === 'Enter' || event.key === ' ') clickForUser(header);
    else return;
    event.preventDefault();
  }

  /** In a long list, the table has the focus while the row that had it isn't drawn. */
  private useTableKey(event: KeyboardEvent): void {
    const first = this.steps.firstLine();
    if (!first || !/^Arrow(Up|Down)$/.test(event.key)) return;
    this.focus(first);
    event.preventDefault();
  }

  private useRowKey(event: KeyboardEvent, part: HTMLElement): void {
    const view = this.grid.getView();
    const row = Number(view.rowOf(part));
    const column = view.columnOf(part);
    const step = Number(event.key === 'ArrowDown') - Number(event.key === 'ArrowUp');
    if (!step) return;
    if (row + step < 0) this.leaveRows(column);
    else if (column === false) view.focusRow(row + step);
    else view.focusCell(row + step, column);
    event.preventDefault();
  }

  /** Moves the focus from the rows to the headers. From a cell, it goes to the header above. */
  leaveRows(column: number | false = false): void {
    const view = this.grid.getView();
    const { headers } = this;
    const header = headers.find((one) => view.columnOf(one) === column) ?? headers[0];
    if (header) this.focus(header);
  }

  private setStop(element?: HTMLElement): void {
    if (this.stop) this.stop.tabIndex = -1;
    this.stop = element;
    if (element) element.tabIndex = 0;
  }
}
