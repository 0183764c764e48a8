import dayjs from 'dayjs';
import { columnIn } from '#kit/lists/columns';
import type { Column } from '#workspace/widgets/viewRecords';
import '#core/dates/dateText';
import { options } from '#core/options';
import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import '#kit/document/menus/contextMenu';
import type { PressPosition } from '#kit/document/gestures/longPress';
import { $ } from '#kit/document/jquery';
import {
  type CellColumn,
  CellMarkup,
  cellValue,
  columnPriority,
  plainCell,
} from '#kit/lists/cells';
import { constraintText } from '#kit/lists/filters/constraints';
import type { HeaderEntry } from '#kit/lists/headers';
import { pagerClass, pageWindow } from '#kit/lists/paging';
import { sortClass, sortInPlace, unsortedClass } from '#kit/lists/sorting';
import type { ViewActions } from '#kit/menus/viewActions';
import type { DrawnList } from './templateFunctions';

declare global {
  interface VqLib {
    listUtility: typeof ListUtility;
  }
}

/** What the utilities need of either kind of list. */
export interface UtilityOwner {
  pages: number;
  /** The number of pages in the pager. */
  pageVisible: number;
  headerArray: { COL_ID: string; LIST_DATA?: unknown }[];

  sortOrder: { colID: string; sortClass: string };
  context: ViewActions;
  /** Returns the header cells on the screen, in their order. */
  headerCells(): HTMLElement[];
  /** Sorts the columns by the order of the ids. */
  arrangeColumns(columnIds: string[]): void;
}

interface SortableStore {
  consolidatedRecords?: StoreRecord[];
  records?: StoreRecord[];
  localDataRecords?: StoreRecord[];
}

/** Describes the tables in which to search for rows. */
export interface TableDescription {
  tableSelector: string | Element | JQuery;
  rowSelector: string;
  columnSelector: string;
}

export interface ColumnMatch {
  columnId: string;
  columnValue: unknown;
}

const isOfColumn = (cell: HTMLElement, columnId: string): boolean =>
  (cell.dataset.itemData ?? '').startsWith(`${columnId}|`);

/** The operations that all lists of the phone share. */
export class ListUtility implements DrawnList {
  constructor(readonly config: UtilityOwner) {}

  sortObj(store: SortableStore, { sort, dir }: { sort: string; dir: string }): StoreRecord[] {
    const { consolidatedRecords, records, localDataRecords } = store;
    const held = [consolidatedRecords, records].find((list) => !isEmpty(list));
    return sortInPlace(held ?? localDataRecords, sort, dir);
  }

  /** Makes this list available to the functions in a template. */
  registerTemplateFunctions(context: object): void {
    Object.assign(context, { drawnList: this });
  }

  sortClassOf(columnId: unknown): string {
    const { colID, sortClass: shown } = this.config.sortOrder;
    return colID !== 'ALL' && colID === columnId ? shown : unsortedClass;
  }

  pagerClassOf(currentPage: unknown, entry: unknown): string {
    const { pageNavigatorButtonMode } = options.widget;
    return pagerClass(pageNavigatorButtonMode, Number(currentPage), this.config.pages, entry);
  }

  contextControl(iconClass: string, type: string): string {
    const { context } = this.config;
    if (type === 'ICON') return context.getContextIconList();
    return type === 'MENU' ? context.getContextBtnMenu(iconClass) : '';
  }

  /** The formats use the tokens of the date library. Only a text is read by the first one. */
  formatDate(value: unknown, from: string | undefined, to: string, hasTime = false): unknown {
    if (isEmpty(value)) return value;
    const format = from || (hasTime ? 'DD/MM/YYYY HH:mm:ss' : 'DD/MM/YYYY');
    return dayjs(value as string | Date, isString(value) ? format : undefined).format(to);
  }

  getPages(current: number): number[] {
    return pageWindow(current, this.config.pages, this.config.pageVisible);
  }

  getTextByColumnID(columnId: string): unknown {
    const header = this.config.headerArray.find(({ COL_ID }) => COL_ID === columnId);
    return header?.LIST_DATA ?? columnId;
  }

  getDataTypeByColID(columns: Column[], columnId: string, key: keyof Column): unknown {
    return columnIn(columns, columnId)?.[key];
  }

  getTagTextFromBundle(constraint: string): string {
    return constraintText(constraint);
  }

  getSortcClass(direction: string): string {
    return sortClass(direction);
  }

  columnPriority(priority: unknown): string {
    return columnPriority(priority);
  }

  validateRowData(
    type: string | undefined,
    value: unknown,
    column?: CellColumn,
    record?: StoreRecord,
  ): unknown {
    return cellValue(type, value, column, record);
  }

  /** Replaces a value on the screen. */
  updateCellValue(cell: Element, column: HeaderEntry, value: unknown, record: StoreRecord): void {
    const element = cell.querySelector('[data-binding="true"]') ?? cell;
    const shown = cellValue(column.DATA_TYPE, value, column, record);
    if (shown instanceof CellMarkup) element.innerHTML = String(shown);
    else element.textContent = String(shown ?? '');
    if (element.hasAttribute('title')) element.setAttribute('title', plainCell(shown));
  }

  /** Reads the order and the positions of the columns from the header on the screen. */
  updatePosition(list: UtilityOwner = this.config): void {
    const cells = list.headerCells();
    const ids = cells.map((cell) => cell.dataset.columnLinked ?? '');
    for (const [index, cell] of cells.entries()) cell.dataset.thindex = String(index);
    list.arrangeColumns(ids);
  }

  setContextMenu(position: PressPosition, container: JQuery): void {
    vq.util.setContextMenu(position, container);
  }

  /**
   * Returns the rows that show all the values. Without a column, it returns the cells of all rows.
   */
  searchTable(columnId: string, matches: ColumnMatch[], table: TableDescription): HTMLElement[] {
    const { tableSelector, rowSelector, columnSelector } = table;
    const rows = $(tableSelector as string)
      .find<HTMLElement>(rowSelector)
      .toArray();
    const cellsOf = (row: HTMLElement) => [...row.querySelectorAll<HTMLElement>(columnSelector)];
    if (!columnId) {
      return rows.flatMap(cellsOf).filter(({ dataset }) => dataset.itemData?.includes('|'));
    }
    // The value comes from a record, which contains the server's character references.
    const shows = (row: HTMLElement, { columnId: id, columnValue }: ColumnMatch) =>
      cellsOf(row).some(
        (cell) => isOfColumn(cell, id) && cell.textContent.trim() === htmlDecode(columnValue),
      );
    return rows.filter((row) => matches.every((match) => shows(row, match)));
  }
}

vq.lib.listUtility = ListUtility;
