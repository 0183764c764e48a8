import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { controlAt } from '#kit/document/markup/controls';
import type { Container } from '../base/container';
import type { Content } from '../base/setContent';
import type { Row } from '../data/row';
import { Column } from './column';
import type { Grid } from './gridTypes';
import { RowSelection } from './rowSelection';
import type { SelectionSettings } from './selection';

const rowBox = 'x-grid3-row-checker';
const headerBox = 'x-grid3-hd-checker';

function createBox(className: string): HTMLElement {
  const box = document.createElement('div');
  box.className = className;
  return box;
}

/** Shows the selection as boxes that the user ticks. The box in the header ticks all rows. */
class CheckColumn extends Column {
  /** With false, there is no box for all rows. */
  selectAllRows?: boolean;

  constructor(settings: Pick<CheckSettings, 'selectAllRows'>) {
    super({
      ...settings,
      id: 'checker',
      width: 20,
      fixed: true,
      hideable: false,
      sortable: false,
      hasMenu: false,
      align: 'center',
      renderer: () => createBox(rowBox),
    });
  }

  override drawHeader(): Content {
    if (this.selectAllRows === false) return undefined;
    const box = createBox(headerBox);
    box.role = 'checkbox';
    box.ariaLabel = frameworkText('LBL_SELECT_ALL', 'Select all');
    return box;
  }
}

export interface CheckSettings extends SelectionSettings {
  /** If true, only a press on the box of a row selects it. */
  checkOnly?: boolean;
  /** With false, the header has no box for all rows. */
  selectAllRows?: boolean;
  /** The warning that more records exist than the grid holds. */
  selectAllWarningText?: string;
}

/** The values that a lookup has chosen so far, also those of other pages. */
interface ChosenValues {
  COLUMN_ID: string;
  VALUES: unknown[];
}

/** Returns the index of a record's value among the chosen ones, or -1. A number may have come as a text. */
export const indexInChosen = ({ COLUMN_ID, VALUES }: ChosenValues, record: Row): number =>
  VALUES.map(String).indexOf(String(record.get(COLUMN_ID)));

/** The lookup window that holds the chosen values. */
interface ChosenOwner {
  showselectedRowsinLookUp?: ChosenValues;
}

/** Selects rows by check boxes. Its `column` has to be added to the grid's column model. */
export class CheckSelection extends RowSelection {
  checkOnly?: boolean;
  selectAllRows?: boolean;
  selectAllWarningText?: string;
  declare column: CheckColumn;

  constructor(settings?: CheckSettings) {
    super(settings);
  }

  override construct(settings?: CheckSettings): void {
    super.construct(settings);
    this.column = new CheckColumn({ selectAllRows: this.selectAllRows });
  }

  override initEvents(grid: Grid): void {
    super.initEvents(grid);
    this.listen(grid, 'headerclick', (_grid, position: number) => {
      if (grid.getColumnModel().columnAt(position) === this.column) this.toggleAll();
    });
    this.on('selectionchange', () => this.showAll());
    for (const event of ['refresh', 'headerdraw', 'rowsinserted', 'rowremoved', 'buffer']) {
      this.listen(grid.getView(), event, () => this.showAll());
    }
  }

  override handleMouseDown(row: number, event: MouseEvent): void {
    const isOnBox = controlAt(event.target as Element, `.${rowBox}`);
    if (!this.checkOnly || isOnBox) super.handleMouseDown(row, event);
  }

  override deselectRow(row: number): void {
    const record = this.grid.getStore().getAt(row);
    if (record) this.forget(record);
    super.deselectRow(row);
  }

  override clearSelections(isFast = false): void {
    const store = this.grid.getStore();
    const isBeyond = (record: Row) => store.indexOf(record) < 0;
    // The rows that the store holds are forgotten when the call below deselects them.
    if (!isFast && !this.isLocked()) {
      for (const record of this.getSelections().filter(isBeyond)) this.forget(record);
    }
    super.clearSelections(isFast);
  }

  /** Empties the selection without an event. The box in the header stays as it is until the user selects again. */
  refresh(): void {
    const { grid } = this;
    const rows = this.getSelections().map((record) => grid.getStore().indexOf(record));
    this.clearSelections(true);
    for (const row of rows) if (row >= 0) grid.getView().markRow(row, this.isSelected(row));
  }

  /** In a long list, there may be selected rows that the store doesn't hold. */
  private get hasAll(): boolean {
    const { rows } = this.grid.getStore();
    const count = this.getCount();
    return count > 0 && count >= rows.length && rows.every((row) => this.isSelected(row));
  }

  private toggleAll(): void {
    if (this.isLocked() || this.column.selectAllRows === false) return;
    const store = this.grid.getStore();
    if (this.hasAll) this.clearSelections();
    else {
      if (store.getCount() < store.totalLength) this.warn();
      this.selectAll();
    }
  }

  protected override warn(): void {
    const text = frameworkText('MSG_LOADED_ROWS_ONLY', 'Only the rows loaded so far are selected.');
    showDialog({
      dialogType: 'WARNING',
      title: frameworkText('LBL_WARNING', 'Warning'),
      message: this.selectAllWarningText ?? text,
    });
  }

  /** Ticks the box in the header while all rows are selected. */
  private showAll(): void {
    const { grid, column, hasAll } = this;
    const header = grid.getView().getHeaderCell(grid.getColumnModel().columns.indexOf(column));
    header?.classList.toggle(`${headerBox}-on`, hasAll);
    const box = header?.querySelector(`.${headerBox}`);
    if (box) box.ariaChecked = String(hasAll);
  }

  /** Takes the record's value out of those that a lookup has chosen. */
  private forget(record: Row): void {
    const owner = this.grid.owner as (Container & ChosenOwner) | undefined;
    const chosen = owner?.showselectedRowsinLookUp;
    const index = chosen ? indexInChosen(chosen, record) : -1;
    if (index >= 0) chosen?.VALUES.splice(index, 1);
  }
}
