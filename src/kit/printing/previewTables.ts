/*
 * Turns the print models of plain and grouped lists into tables of text. In a plain list the
 * column type decides how each value of a record is formatted. A grouped list brings rows that are
 * already in column order, so there the work is to part each group's title from its rows and to
 * fill empty cells.
 */
import type { Fields } from '#core/store/storeRecord';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import type { PrintedTable } from './printedTable';
import { doAmountFormat, doDateFormat, doTranslatedValueFormat, textOrNone } from './printedValues';
import type { GroupPrintModel, ListPrintModel } from './printModels';

const isAmount = (type?: string): boolean => type === 'float' || type === 'eqccy';

/** Returns the text of one cell. If some amounts have a currency, those without one stay empty. */
function cellText(model: ListPrintModel, record: Fields, index: number): string {
  // The column lists are parallel, so one index finds the id and the type of the same column. An
  // unknown type falls through to the plain text at the end.
  const { columnHeaderIDGrid, columnDataTypeGrid, linkedCurrColums, viewBundleKey } = model;
  const id = columnHeaderIDGrid[index] ?? '';
  const type = columnDataTypeGrid[index];
  const value = record[id];
  if (isAmount(type)) {
    // Without any links, amounts take the decimals of the default currency. Once one column is
    // linked, an amount column that has no link prints as an empty text, not as dashes.
    if (isEmpty(linkedCurrColums)) return doAmountFormat(value);
    const currencyColumn = linkedCurrColums[id];
    return currencyColumn ? doAmountFormat(value, String(record[currencyColumn] ?? '')) : '';
  }
  if (type === 'date' || type === 'time') return doDateFormat(value);
  if (type === 'translatedvalue') return doTranslatedValueFormat(value, viewBundleKey);
  return textOrNone(value);
}

export function listTable(model: ListPrintModel, records: Fields[]): PrintedTable {
  const { columnHeadersGrid, columnDataTypeGrid } = model;
  return {
    columns: columnHeadersGrid.map((title, index) => ({
      title,
      isAtEnd: isAmount(columnDataTypeGrid[index]),
    })),
    rows: records.map((record) =>
      columnHeadersGrid.map((_, index) => cellText(model, record, index)),
    ),
  };
}

export interface PrintedGroup {
  caption: string;
  table: PrintedTable;
}

/** Returns one table for each group. The model does not change, so it can be printed again. */
export function groupTables(model: GroupPrintModel): PrintedGroup[] {
  const { columnHeaders, collapseData, primarilyGroupedBy, amountColumnIndices = [] } = model;
  const groupCaption = bundleText('common', 'PRINT_GROUP') || frameworkText('LBL_GROUP', 'Group');
  // The tables of all groups share this one array, so a change to it in one table would show in
  // the others.
  const columns = columnHeaders.map((title, index) => ({
    title: title === 'group' ? '' : title,
    isAtEnd: amountColumnIndices.includes(index),
  }));
  return collapseData.map((group, index) => {
    const isFirst = index === 0;
    // The slice copies, which keeps the title in the model for the next print. A later group [row,
    // row, 'Shipped'] gives two rows and the caption ending in 'Shipped'; the first group has no
    // title at its end, so cutting there would lose a row.
    const rows = (isFirst ? group : group.slice(0, -1)) as unknown[][];
    return {
      caption: `${groupCaption} ${isFirst ? primarilyGroupedBy : group.at(-1)}`,
      table: { columns, rows: rows.map((row) => row.map(textOrNone)) },
    };
  });
}
