/*
 * Changes single values and removes rows in a list that is already on the screen, keeping records
 * and elements in step. A change by matching values first searches the table for rows, then goes
 * through the single-cell change for each, so both raise the same event. Deletion works on primary
 * keys instead and replaces the list's array of records.
 */
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { cellAddress } from '#kit/lists/cells';
import { primaryKeyOf } from '#kit/lists/tableRows';
import type { ColumnMatch, TableDescription } from '../shared/listUtility';
import type { ListRenderer } from './listRenderer';

type Index = number | string;

/** Cards show values in different elements than a table. */
const valuesIn = ({ compactView }: ListRenderer, tableCells: string): string =>
  compactView ? '.vq-listview-val' : tableCells;

/** Returns the elements that show one value. */
export function findCells(list: ListRenderer, columnId: string, rowIndex: Index): HTMLElement[] {
  // A row has several value elements, so they are narrowed down to those with the exact address. A
  // row that is not found gives an empty array.
  const address = cellAddress(columnId, rowIndex);
  return $(list.rowOf(rowIndex) ?? [])
    .find<HTMLElement>(valuesIn(list, '[data-grid-record]'))
    .toArray()
    .filter(({ dataset }) => dataset.itemData === address);
}

/** Changes a value in its record and on the screen. */
export function setCell(
  list: ListRenderer,
  columnId: string,
  rowIndex: Index,
  value: unknown,
): void {
  const { eventHandler, ptScope: view, utility, headerArray, headerData, parentCont } = list;
  const cells = findCells(list, columnId, rowIndex);
  const record = eventHandler.recordAt(rowIndex);
  // A value without an element on the screen is not changed in its record either.
  if (cells.length === 0 || !record) return;
  // The record is changed in place, so the old values must be copied before the write. The
  // column's template gets them for comparison.
  const previous = { ...record };
  record[columnId] = value;
  // This copy already holds the new value, and an index given as "3" becomes the number 3.
  const row = { ...record, rowIndex: Number(rowIndex) };
  view.updateModifiedData(row, columnId);
  view.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, columnId, value, row);
  const column = headerArray.find(({ COL_ID }) => COL_ID === columnId);
  if (column?.TEMPLATE_CONFIG) {
    list.templateClass.renderColTemplate(parentCont, [column], [record], headerData, [previous]);
  } else if (column) {
    for (const cell of cells) utility.updateCellValue(cell, column, value, record);
  }
}

/** Changes a column in every row that shows the given values. */
export function setMatchingCells(
  list: ListRenderer,
  columnId: string,
  matches: ColumnMatch[],
  value: unknown,
  table: Partial<TableDescription> = {},
): void {
  if (!columnId) return;
  const tableSelector = $(list.parentCont).find('table');
  const columnSelector = valuesIn(list, 'td');
  // Entries in `table` come last and so replace these defaults.
  const description = { tableSelector, rowSelector: 'tr', columnSelector, ...table };
  for (const row of list.utility.searchTable(columnId, matches, description)) {
    setCell(list, columnId, row.dataset.gridRowindex ?? '', value);
  }
}

type Callback = (told: object) => void;

/** Both callbacks are optional. */
export interface DeletionCallbacks {
  SUCCESS?: Callback;
  FAILURE?: Callback;
  COMPLETE?: Callback;
}

/** Removes rows and their records from the list, without a request to the server. */
export function deleteRows(
  list: ListRenderer,
  records: StoreRecord[],
  { SUCCESS, FAILURE, COMPLETE }: DeletionCallbacks = {},
): void {
  const columns = list.primaryKey;
  const tell = (callback: Callback | undefined, told: object) => {
    // Callbacks run with the list as `this`.
    if (isFunction(callback)) callback.call(list, told);
  };
  for (const record of records) {
    const key = primaryKeyOf(record, columns);
    const hasKey = (one: StoreRecord) => primaryKeyOf(one, columns) === key;
    // A record with an empty key matches nothing and is reported as a failure. If two records
    // share key 7, both go at once with one SUCCESS, and a second request for 7 in the same call
    // gets FAILURE.
    const found = key ? list.records.filter(hasKey) : [];
    if (found.length === 0) {
      tell(FAILURE, { record, errorMsg: `No record found with given primary key :${key}` });
      continue;
    }
    for (const { REC_CURR } of found) $(list.rowOf(REC_CURR) ?? []).remove();
    // The store's own list of records must not change.
    list.records = list.records.filter((one) => !found.includes(one));
    // The handler gets the new array before SUCCESS is told, so the callback finds the list
    // already updated.
    list.eventHandler.updateData(list.records);
    tell(SUCCESS, { record, successMsg: 'record deleted successfully' });
  }
  list.tellIfEmpty();
  // COMPLETE runs once, after each record has had its own callback, and receives the records as
  // they were passed in.
  tell(COMPLETE, { data: records, successMsg: 'All records deleted successfully' });
}
