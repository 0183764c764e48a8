import { isNumber } from '#core/values/kinds';
import { controlAt } from '#kit/document/markup/controls';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { setText } from '../base/setContent';
import type { Row } from '../data/row';
import type { LoadOptions } from '../data/store';
import { ColumnActions } from './columnActions';
import { ColumnStyles } from './columnStyles';
import { ColumnWidths } from './columnWidths';
import { GridFocus } from './gridFocus';
import { GridHeader } from './gridHeader';
import { followPresses, isOwn } from './gridPresses';
import { GridRows, type RowsSettings } from './gridRows';
import type {
  FittingOptions,
  Grid,
  GridView,
  GridViewSettings,
  ScrollState,
  StoredColumn,
} from './gridTypes';
import { moveColumns, resizeColumns } from './headerDrags';
import { HeaderMenu } from './headerMenu';
import { RowDrawing } from './rowDrawing';
import { scrollBarWidth } from './scrollBarWidth';
import { ScrollBox } from './scrollBox';
import './grid.css';

/**
 * The usual view of a grid: one table in one scrolling box. Headers and locked columns stay in sight by their styles.
 * It follows the store and the column model, and the only size that it reads is the width of its box.
 */
export class TableView extends Emitter implements GridView {
  emptyText?: string;
  headersOff?: boolean;
  scrollOffset?: number;
  fitting?: FittingOptions;
  getRowClass?: GridViewSettings['getRowClass'];
  isResponsiveGrid?: boolean;

  declare grid: Grid;
  declare table: HTMLElement;
  declare header: GridHeader;
  declare headerMenu: HeaderMenu;
  declare focus: GridFocus;
  declare protected rows: GridRows;
  declare protected box: ScrollBox;
  declare private styles: ColumnStyles;
  declare private widths: ColumnWidths;
  declare private actions: ColumnActions;
  declare private emptyElement: HTMLElement;
  /** The listeners to the present store and columns. They end when the grid gets others. */
  private following?: Emitter;
  private isDrawn?: boolean;

  constructor(settings?: GridViewSettings & EmitterSettings) {
    super(settings);
  }

  /** The element that scrolls. */
  get element(): HTMLElement {
    return this.box.element;
  }

  init(grid: Grid): void {
    this.grid = grid;
    this.box = new ScrollBox();
    this.table = document.createElement('table');
    this.emptyElement = document.createElement('div');
    this.emptyElement.className = 'vq-grid-empty';
    this.styles = new ColumnStyles(this);
    this.widths = new ColumnWidths(grid, this.styles);
    this.header = new GridHeader(grid, this.styles);
    this.rows = this.createRows(new RowDrawing(grid, this, this.styles), {
      striped: grid.striped,
      onBodyClosed: (record, body) => {
        this.fireEvent('rowbodyclose', this, record, body);
      },
    });
    this.actions = new ColumnActions(grid);
    this.headerMenu = new HeaderMenu(this, grid, this.actions);
    const openMenu = (column: number, anchor: HTMLElement) => this.headerMenu.open(column, anchor);
    this.focus = new GridFocus(grid, this.table, {
      openMenu,
      reveal: (part) => this.reveal(part),
      firstLine: () => this.firstLine,
      shownIn: (row) => this.rows.recordAt(row),
    });
    this.followModels();
    this.own(() => this.following?.destroy());
  }

  render(parent: HTMLElement): void {
    const { element, table, grid, styles, header, rows, emptyElement } = this;
    table.role = 'grid';
    table.className = `vq-grid ${styles.tableClass}`;
    table.classList.toggle('vq-grid-lined', Boolean(grid.hasColumnLines));
    table.classList.toggle('vq-grid-lit', grid.highlightsRows !== false);
    table.append(header.columns, rows.element);
    if (grid.showsHeaders !== false) rows.element.before(header.element);
    this.isDrawn = true;
    this.refresh();
    element.append(emptyElement);
    parent.append(element);
    this.initEvents();
  }

  /** Raises the events of the table on the grid, to which plug-ins and the selection listen. */
  protected initEvents(): void {
    const { grid, table, box, header, widths, actions, headerMenu } = this;
    followPresses(this, grid, table, (column, button) => headerMenu.open(column, button));
    this.listen(table, 'keydown', (event) => {
      if (!isOwn(table, event)) return;
      // Headers have keys of their own, which don't concern any row.
      if (!header.element.contains(event.target as Node)) grid.fireEvent('keydown', event);
      this.focus.useKey(event);
    });
    this.listen(box.element, 'scroll', () => {
      const { left, top } = box.note();
      grid.fireEvent('bodyscroll', left, top);
    });
    resizeColumns(this, grid, header, widths);
    if (grid.movesColumns !== false) moveColumns(this, grid, header, actions);
  }

  rebind(): void {
    this.followModels();
    this.refresh();
    this.layout();
  }

  refresh(): void {
    if (!this.isDrawn || !this.fireEvent('beforerefresh', this)) return;
    const { grid, styles, rows } = this;
    this.drawRows(() => {
      this.header.draw();
      styles.write(grid.getColumnModel());
      rows.drawing = new RowDrawing(grid, this, styles);
      rows.show(this.records);
    });
  }

  refreshRow(given: number | Row): void {
    const store = this.grid.getStore();
    const row = isNumber(given) ? given : store.indexOf(given);
    const record = store.getAt(row);
    if (!this.isDrawn || !record) return;
    this.rows.redraw(row);
    this.fireEvent('rowupdated', this, row, record);
  }

  /** Measures the box before the table comes into it, so that the headers are laid out only once. */
  layout(): void {
    if (!this.isDrawn) return;
    // The only column of a narrow grid has its width already.
    if (!this.isResponsiveGrid) this.autoExpand();
    if (this.table.parentElement) return;
    this.styles.adopt();
    this.element.prepend(this.table);
  }

  showEmptyText(text = this.emptyText): void {
    this.emptyText = text;
    if (!this.isDrawn) return;
    const isEmpty = this.rows.count === 0;
    setText(this.emptyElement, isEmpty ? text : '');
  }

  markRow(row: number, isSelected: boolean): void {
    const line = this.getRow(row);
    if (line) line.ariaSelected = String(isSelected);
  }

  markCell(row: number, column: number, isSelected: boolean): void {
    const cell = this.getCell(row, column);
    if (cell) cell.ariaSelected = String(isSelected);
  }

  openRowBody(row: number): HTMLElement | undefined {
    return this.rows.openBody(row);
  }

  getRowBody(row: number): HTMLElement | undefined {
    return this.rows.bodyOf(row);
  }

  closeRowBody(row: number): void {
    const record = this.grid.getStore().getAt(row);
    if (record) this.rows.closeBody(record);
  }

  getRow(row: number): HTMLElement | undefined {
    return this.rows.lineOf(row);
  }

  getCell(row: number, column: number): HTMLElement | undefined {
    return this.rows.lineOf(row)?.cells[column];
  }

  getHeaderCell(column: number): HTMLElement | undefined {
    return this.header.cellOf(column);
  }

  rowOf(element: Element): number | false {
    const line = this.ownPart(element, 'tr[data-row-index]');
    return line ? Number(line.dataset.rowIndex) : false;
  }

  columnOf(element: Element): number | false {
    const cell = this.ownPart(element, '[data-column-id]');
    if (!cell) return false;
    // A header may stand in either of two rows.
    return cell.matches('th')
      ? this.header.columnOf(cell)
      : (cell as HTMLTableCellElement).cellIndex;
  }

  focusRow(row: number): void {
    const line = this.getRow(row);
    if (line) this.focus.focus(line);
  }

  /** If the cell is hidden, its row gets the focus. */
  focusCell(row: number, column: number): void {
    const isHidden = this.grid.getColumnModel().columnAt(column)?.hidden;
    const part = isHidden ? this.getRow(row) : this.getCell(row, column);
    if (part) this.focus.focus(part);
  }

  ensureVisible(row: number, column?: number): void {
    const part = column === undefined ? this.getRow(row) : this.getCell(row, column);
    if (part) this.reveal(part);
  }

  getScrollState(): ScrollState {
    return this.box.getState();
  }

  restoreScroll(state: ScrollState): void {
    this.box.restore(state);
  }

  scrollToTop(): void {
    this.box.toTop();
  }

  /** Sorts by the column. A second click reverses the order. */
  onHeaderClick(column: number): void {
    const { sortInfo } = this.grid.getStore();
    const { sortable, dataIndex } = this.grid.getColumnModel().columnAt(column) ?? {};
    if (this.headersOff || !sortable) return;
    const isAscending = sortInfo?.field === dataIndex && sortInfo?.direction !== 'DESC';
    this.actions.sort(column, isAscending ? 'DESC' : 'ASC');
  }

  getScrollOffset(): number {
    return this.scrollOffset ?? scrollBarWidth();
  }

  /** Gives the columns the widths that the user has chosen before. */
  restoreWidths(stored: StoredColumn[]): void {
    this.widths.restore(stored);
  }

  /** Widens the columns until they fill the box. */
  autoExpand(): void {
    this.widths.fit(() => this.element.offsetWidth - this.getScrollOffset(), this.fitting);
  }

  /** Scrolls to the top, unless a further page has joined the rows. */
  protected onLoad(isAdded: boolean): void {
    if (!isAdded) this.scrollToTop();
  }

  /** The records whose rows are to be on show. */
  protected get records(): Row[] {
    return this.grid.getStore().rows;
  }

  protected createRows(drawing: RowDrawing, settings: RowsSettings): GridRows {
    return new GridRows(drawing, settings);
  }

  /** The line that the keys reach first below the headers. */
  protected get firstLine(): HTMLElement | undefined {
    return this.getRow(0);
  }

  /** Runs when the store holds other rows, or the same in another order. */
  protected onDataChange(): void {
    if (!this.isDrawn || !this.fireEvent('beforerefresh', this)) return;
    const { rows, records } = this;
    this.drawRows(() => {
      if (rows.isContinuedBy(records)) rows.insert(rows.count, records.slice(rows.count));
      else rows.show(records);
    });
    if (this.header.showSort()) {
      this.grid.fireEvent('sortchange', this.grid, this.grid.getStore().sortInfo);
    }
  }

  private insertRows(rows: Row[], position: number): void {
    if (!this.isDrawn) return;
    this.focus.keepWhile(() => this.rows.insert(position, rows));
    this.showEmptyText();
    this.fireEvent('rowsinserted', this, position, position + rows.length - 1);
  }

  private removeRow(record: Row, position: number): void {
    if (!this.isDrawn || position < 0) return;
    this.focus.keepWhile(() => this.rows.remove(position));
    this.showEmptyText();
    this.fireEvent('rowremoved', this, position, record);
  }

  private drawRows(draw: () => void): void {
    this.focus.keepWhile(draw);
    this.showEmptyText();
    this.fireEvent('refresh', this);
  }

  private drawHeader(): void {
    this.focus.keepWhile(() => this.header.draw());
    this.fireEvent('headerdraw', this);
  }

  private followModels(): void {
    const { grid, styles } = this;
    const [store, model] = [grid.getStore(), grid.getColumnModel()];
    this.following?.destroy();
    const following = new Emitter();
    this.following = following;
    const follow = (source: Emitter, names: string[], run: (...given: never[]) => void) => {
      for (const name of names)
        following.listen(source, name, (_source, ...given) => run(...(given as never[])));
    };
    follow(store, ['datachanged', 'clear'], () => this.onDataChange());
    follow(store, ['add'], (rows: Row[], position: number) => this.insertRows(rows, position));
    follow(store, ['remove'], (row: Row, position: number) => this.removeRow(row, position));
    follow(store, ['update'], (row: Row) => this.refreshRow(row));
    // The mask over the rows takes the focus away, as if the user had finished the edit.
    follow(store, ['loadstart'], ({ add }: LoadOptions) => {
      if (!add) grid.editing.stop(true);
    });
    follow(store, ['load'], (_rows, options?: LoadOptions) => this.onLoad(Boolean(options?.add)));
    follow(model, ['configchange', 'columnmoved'], () => this.refresh());
    follow(model, ['headerchange'], () => this.drawHeader());
    follow(model, ['widthchange', 'columnlockchange'], () => styles.write(model));
    follow(model, ['hiddenchange'], (column: number, isHidden: boolean) => {
      if (!isHidden) this.rows.fillColumn(column);
      // Drawn again, since a header over several columns only spans the visible ones.
      if (model.grpColumns) this.drawHeader();
      styles.write(model);
      this.layout();
    });
  }

  /** Returns the nearest element around another one that belongs to this table itself, and not to a nested one. */
  private ownPart(element: Element, selector: string): HTMLElement | undefined {
    const part = controlAt(element, selector);
    return part?.closest('table') === this.table ? part : undefined;
  }

  private reveal(part: HTMLElement): void {
    const { box, header, styles } = this;
    box.reveal(part, { top: header.element.offsetHeight, start: styles.lockedWidth });
  }
}
