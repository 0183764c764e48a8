import { VWEC } from '#core/registries/widgetEvents';
import { isTicked } from '#kit/lists/cells';
import type { ServerGroup } from '#kit/lists/serverGroups';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Row } from '../../toolkit/data/row';
import type { Column } from '../../toolkit/grid/column';
import type { Grid } from '../../toolkit/grid/gridTypes';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { pauseAfter } from './pauseAfter';

/** In milliseconds. A second click within this time makes a double click. */
const doubleClickTime = 300;

const pauses = { click: 1000, doubleClick: 3000, enter: 3000 };

/** A column of check boxes may be read-only. */
type CheckColumn = Column & { disable?: boolean };

interface Cell {
  key: string;
  row: Row;
  column: CheckColumn;
  columnId: string;
  value: unknown;
}

/** Turns the events of a view's grid into those of the widget. */
export class GridEvents {
  private readonly takesClick: (key: string) => boolean;
  private readonly takesDoubleClick: (key: string) => boolean;
  private readonly takesEnter: (key: string) => boolean;
  /** For each cell and row, the function that ends the wait for a second click. */
  private readonly waiting = new Map<string, () => void>();

  constructor(
    private readonly grid: Grid,
    private readonly mvConf: MultiView,
    private readonly viewConf: WidgetRecord,
  ) {
    this.takesClick = pauseAfter(grid, pauses.click);
    this.takesDoubleClick = pauseAfter(grid, pauses.doubleClick);
    this.takesEnter = pauseAfter(grid, pauses.enter);
    grid.on('cellclick', this.cellSingleClickHandler, this);
    grid.on('celldblclick', this.cellClickHandler, this);
    grid.on('keydown', this.keyDownHandler, this);
    grid.on('rowclick', this.rowClickHandler, this);
    grid.on('rowdblclick', this.rowDblClickHandler, this);
    grid.on('rowcontextmenu', this.rowContextMenuHandler, this);
    grid.on('groupcontextmenu', this.groupContextMenuHandler, this);
    grid.on('groupdblclick', this.groupdoubleclickHandler, this);
  }

  /** Code that only selects a row passes a fifth argument. */
  cellSingleClickHandler(
    _grid: Grid,
    rowIndex: number,
    columnIndex: number,
    _event: unknown,
    ...isByCode: unknown[]
  ): void {
    const cell = this.cellAt(rowIndex, columnIndex);
    if (!cell || !this.takesClick(cell.key)) return;
    this.afterSingleClick(cell.key, () => {
      const { columnId, value, row, column } = cell;
      if (column.xtype === 'varnelcheck') this.tick(cell);
      if (column.xtype === 'contextcolumn' || column.xtype === 'actioncolumn') return;
      for (const { FLD_COLUMN_ID, FLD_DD_REQ_IND } of this.viewConf.VIEW_MD?.FLD_COLUMN_LIST ||
        []) {
        if (FLD_COLUMN_ID === columnId && FLD_DD_REQ_IND === 'Y') {
          // Here the value comes first, unlike on the phone.
          this.raise(VWEC.DRILL_DOWN, value, columnId, row.data);
        }
      }
      if (!isByCode.length) this.raise(VWEC.CELL_CLICK, columnId, value, row.json, rowIndex);
    });
  }

  cellClickHandler(_grid: Grid, rowIndex: number, columnIndex: number): void {
    const cell = this.cellAt(rowIndex, columnIndex);
    if (!cell) return;
    this.waiting.get(cell.key)?.();
    if (!this.takesDoubleClick(cell.key)) return;
    this.raise(VWEC.CELL_DBLCLICK, cell.columnId, cell.value, cell.row.data);
  }

  /** Enter counts as a click on the first column. */
  keyDownHandler(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || !this.mvConf.enableEnterkey) return;
    const cell = this.cellAt(this.rowOfEnter(event.target as Element), 0);
    if (!cell || !this.takesEnter(String(cell.row.id))) return;
    // The choice may close the list, and the browser would press the button that gets the focus then.
    event.preventDefault();
    this.raise(VWEC.CELL_CLICK, cell.columnId, cell.value, cell.row.data);
  }

  rowClickHandler(grid: Grid, rowIndex: number): void {
    const row = grid.getStore().getAt(rowIndex);
    if (!row) return;
    this.afterSingleClick(String(row.id), () => {
      const selection = grid.getSelectionModel();
      // Groups can't be selected, only the records in them.
      if (!this.selectsRows || selection.isLocked() || !selection.getSelected()) return;
      this.raise(VWEC.ROW_CLICK, rowIndex, row.data, grid);
    });
  }

  rowDblClickHandler(grid: Grid, rowIndex: number): void {
    const row = grid.getStore().getAt(rowIndex);
    if (!row) return;
    this.waiting.get(String(row.id))?.();
    if (this.selectsRows) this.raise(VWEC.ROW_DBLCLICK, rowIndex, row.data, grid);
  }

  /** A press beside the cells, or on the button of the menu, concerns the record as a whole. */
  rowContextMenuHandler(grid: Grid, rowIndex: number, event: Event): void {
    const column = grid.getView().columnOf(event.target as Element);
    const cell = this.cellAt(rowIndex, column || 0);
    if (!cell) return;
    const { columnId, value, row } = cell;
    const isGroup = Boolean((row.json as ServerGroup | undefined)?.GRP_HEADER);
    this.raise(VWEC.CONTEXT_CLICK, columnId, value, row, event, isGroup);
  }

  groupContextMenuHandler(_grid: Grid, field: string, value: unknown, event: Event): void {
    this.raise(VWEC.CONTEXT_CLICK, field, value, this.rowOf(field, value), event, true);
  }

  groupdoubleclickHandler(_grid: Grid, field: string, value: unknown, event: Event): void {
    const row = this.rowOf(field, value);
    this.raise(VWEC.CELL_DBLCLICK, field, value, row, event);
    this.raise(VWEC.ROW_DBLCLICK, row, row, event);
  }

  private get selectsRows(): boolean {
    return ['ROW_SINGLE', 'ROW_MULTIPLE'].includes(this.viewConf.VIEW_MD?.FLD_SELECTION_TYPE ?? '');
  }

  /** Returns the selected row or, where the user can select none, the one with the focus. */
  private rowOfEnter(target: Element): number {
    const { grid } = this;
    const selection = grid.getSelectionModel();
    const focused = target.matches('tr, td') && grid.getView().rowOf(target);
    return selection.isLocked() && focused !== false ? focused : selection.getSelectedIndex();
  }

  private raise(event: string, ...given: unknown[]): void {
    this.mvConf.fireEvent(event, ...given);
  }

  private cellAt(rowIndex: number, columnIndex: number): Cell | undefined {
    const { grid } = this;
    const row = grid.getStore().getAt(rowIndex);
    const { columns } = grid.cm;
    // The only cell of a narrow grid counts as that of the first column with data, not with boxes or icons.
    const clicked = grid.getView().isResponsiveGrid
      ? columns.filter(({ dataIndex, hidden }) => dataIndex && !hidden)
      : columns;
    const column = clicked[columnIndex];
    if (!row || !column) return undefined;
    const columnId = column.dataIndex ?? '';
    return { key: `${row.id} ${columnId}`, row, column, columnId, value: row.get(columnId) };
  }

  private afterSingleClick(key: string, run: () => void): void {
    this.waiting.get(key)?.();
    const cancel = this.grid.later(doubleClickTime, () => {
      this.waiting.delete(key);
      run();
    });
    this.waiting.set(key, () => {
      this.waiting.delete(key);
      cancel();
    });
  }

  private tick({ column, columnId, value, row }: Cell): void {
    if (!column.disable) row.set(columnId, !isTicked(value));
    const changed = this.grid.getStore().changedRows();
    this.raise(VWEC.CELL_DATA_CHANGE, columnId, value, row.data, changed);
  }

  /**
   * Returns the selected row if it belongs to the group, and else the first one of the group. For rows without a
   * value, the value is an empty text.
   */
  private rowOf(field: string, value: unknown): Row | undefined {
    const selected = this.grid.getSelectionModel().getSelected();
    const isInGroup = (row: Row) => (row.get(field) ?? '') === value;
    return selected && isInGroup(selected) ? selected : this.grid.getStore().queryBy(isInGroup)[0];
  }
}
