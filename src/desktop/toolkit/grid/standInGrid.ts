/*
 * Draws the records of a store as a bare table and offers the view and selection calls of a grid
 * on top of it. Events of the store and the columns lead to `drawRows`, which replaces every line,
 * while listeners on the table turn presses into a selection and then into row and cell events.
 * One numbering serves throughout: a line's index in the table is also used as the record's
 * position in the store, and a cell's index as that of its column.
 */
import { Component, type ComponentSettings } from '../base/component';
import { setText } from '../base/setContent';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { ColumnModel } from './columnModel';
import type { GridSelection, GridView } from './gridTypes';

interface StandInSettings extends ComponentSettings {
  store: Store;
  cm: ColumnModel;
  selectionType?: string;
}

const pressed = ['click', 'dblclick', 'contextmenu'] as const;

/**
 * Stands in for the grids in tests: a plain table over a store, with a selection and the events of rows and
 * cells. Each change draws everything anew.
 */
export class StandInGrid extends Component {
  declare store: Store;
  declare cm: ColumnModel;
  declare selectionType?: string;
  /**
   * Holds records instead of row numbers, so a redraw or a new order doesn't change what is
   * selected.
   */
  declare private selected: Row[];

  constructor(settings: StandInSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    this.selected = [];
    // Before rendering there is no table to fill. Changes up to then need no redraw, as `onRender`
    // draws the rows itself.
    const draw = () => this.rendered && this.drawRows();
    for (const event of ['datachanged', 'update', 'add', 'remove', 'clear']) {
      this.listen(this.store, event, draw);
    }
    for (const event of ['configchange', 'hiddenchange', 'columnmoved']) {
      this.listen(this.cm, event, draw);
    }
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('table');
    super.onRender(parent, before);
    this.drawRows();
  }

  override initEvents(): void {
    // The table itself listens, so the listeners outlive the lines that each redraw throws away.
    for (const name of pressed) this.listen(this.element, name, (event) => this.tell(name, event));
    this.listen(this.element, 'keydown', (event) => {
      this.fireEvent('keydown', event);
    });
  }

  getStore(): Store {
    return this.store;
  }

  getColumnModel(): ColumnModel {
    return this.cm;
  }

  getView(): GridView {
    const getRow = (row: number) => (this.element as HTMLTableElement).rows[row];
    const getCell = (row: number, column: number) => getRow(row)?.cells[column];
    return { getRow, getCell } as Partial<GridView> as GridView;
  }

  getSelectionModel(): GridSelection {
    const selection: Partial<GridSelection> = {
      selectRow: (position, keep) => {
        const row = this.store.getAt(position);
        // With `keep`, the set drops duplicates: B added to [A, B] leaves [A, B], so a second
        // press doesn't deselect. A position without a record changes nothing.
        if (row) this.selected = keep ? [...new Set([...this.selected, row])] : [row];
      },
      getSelections: () => this.selected,
      getSelected: () => this.selected[0],
      getSelectedIndex: () => (this.selected[0] ? this.store.indexOf(this.selected[0]) : -1),
    };
    return selection as GridSelection;
  }

  getSelectedData(): unknown[] {
    return this.selected.map(({ data }) => data);
  }

  private drawRows(): void {
    const { cm, store, element } = this;
    const rows = store.rows.map((record, row) => {
      const line = document.createElement('tr');
      for (const [position, column] of cm.columns.entries()) {
        const cell = line.insertCell();
        const look = { css: '' };
        const value = record.get(column.dataIndex ?? '');
        // Must run before the class is set, since `draw` may write its classes into `look`.
        setText(cell, column.draw(value, look, record, row, position, store, this));
        cell.className = look.css;
        cell.dataset.columnId = column.id;
        // Hidden columns get a cell too. Otherwise `cellIndex` would no longer match the column's
        // position.
        cell.hidden = Boolean(column.hidden);
      }
      return line;
    });
    element.replaceChildren(...rows);
  }

  /** A press selects the row, and more rows with Ctrl. */
  private tell(name: (typeof pressed)[number], event: MouseEvent): void {
    const cell = (event.target as Element).closest('td');
    const row = cell?.closest('tr')?.rowIndex ?? -1;
    if (!cell || row < 0) return;
    // Selects first, so listeners already find the new selection, even if the column then stops
    // the events by returning false.
    this.getSelectionModel().selectRow(row, event.ctrlKey);
    const column = this.cm.columnAt(cell.cellIndex);
    if (column?.processEvent(name, event, this, row, cell.cellIndex) === false) return;
    this.fireEvent(`row${name}`, this, row, event);
    this.fireEvent(`cell${name}`, this, row, cell.cellIndex, event);
  }
}
