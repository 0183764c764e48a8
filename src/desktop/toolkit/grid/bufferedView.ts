import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { afterPicture } from '#kit/document/page/afterPicture';
import type { Store } from '../data/store';
import { createShade } from '../masks/mask';
import { bufferStart, isHeld, isNearEdge, type RowRange, rowsInSight } from './bufferedRange';
import { BufferedRows } from './bufferedRows';
import type { RowsSettings } from './gridRows';
import type { Grid } from './gridTypes';
import type { RowDrawing } from './rowDrawing';
import { TableView } from './tableView';
import './bufferedView.css';

/** A store that holds a part of a long list, the buffer, and can load another part. */
export interface BufferedStore extends Store {
  /** The number of rows in a buffer. */
  bufferSize: number;
  /** Loads another buffer, which replaces the rows held. A load of the whole list ends the request. */
  loadBuffer(params: BufferFields, end: (isLoaded: boolean) => void): void;
}

export interface BufferFields extends RequestParams {
  start: number;
  limit: number;
}

/** The request of a buffer, to which listeners may add fields. */
export interface BufferRequest {
  params: BufferFields;
}

/** So many rows are drawn above and below those in sight, since the browser scrolls before it reports that. */
const spareRows = 5;
const leastBuffer = 45;
const usualNearLimit = 10;
const usualRowHeight = 21;

/**
 * The view of a long list. It draws the rows in sight and a few more, and asks for the next buffer before the user
 * has scrolled to the end of this one.
 *
 * Events beside those of the usual view: "cursormove" (view, first row, rows shown, total);
 * "beforebuffer" (view, store, first row, rows shown, total, request), "buffer" (the same without the request) and
 * "bufferfailure" (view, store); "rowcountchange" (view); "reset" (view, whether the rows are loaded again, fields).
 */
export class BufferedView extends TableView {
  declare protected rows: BufferedRows;
  /** The next buffer is requested when the rows in sight come so close to the end of this one. */
  nearLimit?: number;
  syncRowHeight?: boolean;
  /** True while a row that shows in part counts as a whole one. At the end of the list that is the first one. */
  declare clippedRow: boolean;
  /** So many pixels of that row don't show. */
  declare clippedHeight: number;
  /** A guess until the first row has been measured. */
  declare rowHeight: number;
  /** The first row that is wholly in sight. */
  declare rowIndex: number;
  /** The number of rows on show, with one that shows in part. */
  declare visibleRows: number;
  declare private partial: number;
  /** The height of the area in which the rows stand. */
  declare private height: number;
  /** The row for which the last buffer was requested, or which was in sight before. */
  declare private lastRow: number;
  /** The first row in sight when the store last held all rows in sight. */
  declare private shownRow: number;
  declare private isBuffering: boolean;
  /** The row to which the user has moved the focus before it was loaded. */
  private awaited?: number;
  private veil?: HTMLElement;

  private get store(): BufferedStore {
    return this.grid.getStore() as BufferedStore;
  }

  override init(grid: Grid): void {
    this.visibleRows = 1;
    this.partial = 0;
    this.height = 0;
    this.clippedRow = false;
    this.clippedHeight = 0;
    this.rowHeight ??= usualRowHeight;
    this.isBuffering = false;
    this.toFirstRow();
    super.init(grid);
    this.element.classList.add('vq-buffered');
    // Both events end the request of a buffer.
    this.listen(this.store, 'loadstart', () => this.endBuffer());
    this.listen(this.store, 'loadexception', () => this.goBack());
  }

  protected override createRows(drawing: RowDrawing, settings: RowsSettings): BufferedRows {
    return new BufferedRows(drawing, settings, () => this.store);
  }

  override render(parent: HTMLElement): void {
    super.render(parent);
    this.table.tabIndex = -1;
    this.rows.element.before(this.rows.before);
    this.rows.element.after(this.rows.after, this.rows.typed.element);
  }

  protected override initEvents(): void {
    super.initEvents();
    this.listen(this.grid, 'bodyscroll', (_left: number, top: number) => this.follow(top));
  }

  override refresh(): void {
    this.choose();
    super.refresh();
    this.measureLater();
  }

  override layout(): void {
    super.layout();
    this.adjustVisibleRows();
  }

  /** Counts the rows that fit into the view. A higher one needs a larger buffer. */
  adjustVisibleRows(): void {
    const { element, header, rows, store } = this;
    this.height = element.clientHeight - header.element.offsetHeight;
    if (this.height <= 0) return;
    const rowHeight = this.getRow(rows.first)?.offsetHeight || this.rowHeight;
    const hasOtherHeight = rowHeight !== this.rowHeight;
    this.rowHeight = rowHeight;
    store.bufferSize = Math.max(leastBuffer, 3 * Math.ceil(this.height / rowHeight));
    const hasOtherCount = this.countRows();
    if (!rows.count || !(hasOtherCount || hasOtherHeight)) return;
    this.updateLiveRows(Math.min(this.rowIndex, this.lastFirstRow));
    if (hasOtherHeight) this.scrollToRow(this.rowIndex);
    if (hasOtherCount) this.fireEvent('rowcountchange', this);
  }

  /** Shows the rows from this one on, and requests those that will be needed next. */
  updateLiveRows(row: number, forceRepaint = false, forceReload = false): void {
    const { store, lastRow: previous } = this;
    const total = store.totalLength;
    this.rowIndex = row;
    this.lastRow = row;
    const isShown = this.isHeldFrom(row);
    if (isShown) this.replaceLiveRows(row, forceRepaint);
    this.cover(!isShown);
    this.tellCursor();
    if (this.isBuffering) return;
    const { inSight: rows, buffer, closeness: nearLimit } = this;
    const isNear = isNearEdge({ rows, previous, buffer, nearLimit, total });
    if (forceReload || !isShown || isNear) this.askForBuffer();
  }

  /** Shows the rows from this one on, which the store holds. */
  replaceLiveRows(row: number, forceReplace = false): void {
    this.shownRow = row;
    this.choose();
    if (forceReplace) this.focus.keepWhile(() => this.rows.show());
    const written = this.moveRows();
    // Selected cells get their marks again.
    for (const line of written) this.fireEvent('rowupdated', this, line, this.store.getAt(line));
    this.showEmptyText();
    this.focusAwaited();
  }

  /**
   * Loads the list again with these fields, and says whether it does. With false or a `rowIndex`, it only scrolls to
   * that row or the first one, and draws all rows again.
   */
  reset(forceReload: boolean | { rowIndex?: number } = true, params: RequestParams = {}): boolean {
    if (forceReload === true) {
      this.fireEvent('reset', this, forceReload, params);
      return this.store.load({ params });
    }
    const { rowIndex = 0 } = forceReload || {};
    this.scrollToRow(rowIndex);
    this.refresh();
    this.tellCursor();
    this.fireEvent('reset', this, false);
    return false;
  }

  /** A row that isn't loaded yet gets the focus when it comes. */
  override focusRow(row: number): void {
    this.bringIn(row);
    if (!this.getRow(row)) this.awaited = row;
    super.focusRow(row);
  }

  override focusCell(row: number, column: number): void {
    this.bringIn(row);
    super.focusCell(row, column);
  }

  override ensureVisible(row: number, column?: number): void {
    this.bringIn(row);
    super.ensureVisible(row, column);
  }

  /** The store holds other rows now, and the view begins with the first one. */
  protected override onDataChange(): void {
    this.endBuffer();
    this.toFirstRow();
    this.countRows();
    this.choose();
    super.onDataChange();
    this.scrollToTop();
    this.tellCursor();
    this.measureLater();
  }

  /** The number of rows in sight. */
  get shownCount(): number {
    return Math.min(this.store.totalLength, this.visibleRows - this.partial);
  }

  private get inSight(): RowRange {
    return { start: this.rowIndex, end: this.rowIndex + this.visibleRows };
  }

  private get buffer(): RowRange {
    const { first } = this.store;
    return { start: first, end: first + this.store.getCount() };
  }

  /** The first row in sight when the user has scrolled to the end. */
  private get lastFirstRow(): number {
    return Math.max(0, this.store.totalLength - this.visibleRows + this.partial);
  }

  private get closeness(): number {
    const spare = this.store.bufferSize - this.visibleRows;
    return Math.min(this.nearLimit ?? usualNearLimit, Math.floor(spare / 3));
  }

  private isHeldFrom(row: number): boolean {
    const rows = { start: row, end: row + this.visibleRows };
    return isHeld(rows, this.buffer, this.store.totalLength);
  }

  /** Counts the rows on show, and says whether their number has changed. */
  private countRows(): boolean {
    const { height, rowHeight, visibleRows, partial, store, syncRowHeight } = this;
    const total = store.totalLength;
    const shown = rowsInSight({ height, rowHeight, total, syncRowHeight });
    const { clippedHeight } = shown;
    Object.assign(this, { visibleRows: shown.count, partial: shown.partial });
    Object.assign(this, { clippedHeight, clippedRow: clippedHeight > 0 });
    return shown.count !== visibleRows || shown.partial !== partial;
  }

  private toFirstRow(): void {
    Object.assign(this, { rowIndex: 0, lastRow: 0, shownRow: 0, awaited: undefined });
  }

  /** The user may have scrolled, and the keys begin where they look. */
  protected override get firstLine(): HTMLElement | undefined {
    return this.getRow(this.rowIndex);
  }

  /**
   * Shows the wanted rows. The focus stays with its row or, once that isn't drawn any more, goes to the table. Otherwise the
   * next key would work on the row for which the line is used now.
   */
  private moveRows(): number[] {
    const { activeElement: focused } = document;
    const row = focused !== null && this.rowOf(focused);
    const written = this.rows.move();
    const hasMoved = focused && (this.rowOf(focused) !== row || document.activeElement !== focused);
    if (hasMoved && row !== false) {
      (this.getRow(row) ?? this.table).focus({ preventScroll: true });
    }
    return written;
  }

  /** The number of lines stays the same, so that the browser has little to do when they show other rows. */
  private choose(): void {
    const count = this.visibleRows + 2 * spareRows;
    const start = Math.max(0, Math.min(this.shownRow - spareRows, this.store.totalLength - count));
    this.rows.wanted = { start, end: start + count };
    this.rows.rowHeight = this.rowHeight;
    this.table.ariaRowCount = String(this.store.totalLength + 1);
  }

  private follow(top: number): void {
    // The browser may stop a fraction of a pixel above a row.
    const row = Math.min(Math.ceil(top / this.rowHeight - 0.1), this.lastFirstRow);
    if (row !== this.rowIndex) this.updateLiveRows(row);
  }

  private tellCursor(): void {
    const { rowIndex, shownCount, store } = this;
    this.fireEvent('cursormove', this, rowIndex, shownCount, store.totalLength);
  }

  private askForBuffer(): void {
    const { store, rowIndex, shownCount } = this;
    const { sortInfo, baseParams, bufferSize: limit, totalLength: total } = store;
    const start = bufferStart(this.inSight, limit, total);
    const order = sortInfo && { sort: sortInfo.field, dir: sortInfo.direction };
    const request: BufferRequest = { params: { ...baseParams, ...order, start, limit } };
    this.fireEvent('beforebuffer', this, store, rowIndex, shownCount, total, request);
    this.isBuffering = true;
    store.loadBuffer(request.params, (isLoaded) => this.takeBuffer(isLoaded, rowIndex));
  }

  /** The user may have scrolled on since the request. */
  private takeBuffer(isLoaded: boolean, askedRow: number): void {
    const { store, rowIndex, shownCount } = this;
    this.isBuffering = false;
    if (!isLoaded) {
      this.fireEvent('bufferfailure', this, store);
      this.goBack();
      return;
    }
    this.fireEvent('buffer', this, store, rowIndex, shownCount, store.totalLength);
    const row = Math.min(rowIndex, this.lastFirstRow);
    this.lastRow = askedRow;
    // A server that sends too few rows isn't asked for them again and again.
    if (this.isHeldFrom(row) || row !== askedRow) this.updateLiveRows(row);
    else {
      this.replaceLiveRows(row);
      this.cover(false);
    }
  }

  private endBuffer(): void {
    this.isBuffering = false;
    this.cover(false);
  }

  /** If the rows to which the user has scrolled don't come, those from before show again. */
  private goBack(): void {
    this.endBuffer();
    this.awaited = undefined;
    if (this.isHeldFrom(this.rowIndex)) return;
    // This isn't a move towards an edge of the buffer, after which another request would fail, too.
    this.lastRow = this.shownRow;
    this.scrollToRow(this.shownRow);
  }

  private scrollToRow(row: number): void {
    const { left } = this.getScrollState();
    this.restoreScroll({ left, top: row * this.rowHeight });
    // The browser reports the scrolling only later.
    this.follow(this.getScrollState().top);
  }

  /** Scrolls to a row that isn't drawn. */
  private bringIn(row: number): void {
    if (this.getRow(row) || row < 0 || row >= this.store.totalLength) return;
    const isBelow = row >= this.rowIndex;
    this.scrollToRow(isBelow ? Math.max(0, row - this.shownCount + 1) : row);
  }

  /** The row gets the focus, unless the user has moved it elsewhere meanwhile. */
  private focusAwaited(): void {
    const { awaited } = this;
    if (awaited === undefined || !this.getRow(awaited)) return;
    this.awaited = undefined;
    if (this.table.contains(document.activeElement)) super.focusRow(awaited);
  }

  /** Measures the rows once they are on the screen, since their height depends on styles and content. */
  private measureLater(): void {
    afterPicture(this.whileAlive(() => this.adjustVisibleRows()));
  }

  private cover(isWaiting: boolean): void {
    if (isWaiting === Boolean(this.veil)) return;
    this.table.ariaBusy = isWaiting ? 'true' : null;
    if (isWaiting) {
      this.veil = createShade('div', frameworkText('LOADING_MSG'), 'vq-grid-waiting');
      this.element.after(this.veil);
    } else {
      this.veil?.remove();
      this.veil = undefined;
    }
  }
}
