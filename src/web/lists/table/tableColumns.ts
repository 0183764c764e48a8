import { columnTitle } from '#kit/lists/columnRecords';
import type { Column } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

/** A column of a table on a web page. */
export interface TableColumn {
  id: string;
  title: string;
  type?: string;
  isSortable: boolean;
  /** Each value is a link to more about its record. */
  hasLinks: boolean;
  /** A title above this column and its neighbours with the same one. */
  group?: string;
  /** The column's metadata, which says how the values are formatted. */
  source: Column;
}

export const tableColumn = (md: WidgetMetadata, source: Column): TableColumn => ({
  id: source.FLD_COLUMN_ID,
  title: columnTitle(md.getViewMD() ?? {}, source),
  type: md.getColType(source),
  isSortable: source.FLD_SORTABLE_IND === 'Y',
  hasLinks: source.FLD_DD_REQ_IND === 'Y',
  source,
});

/**
 * Returns any column of the metadata, also a hidden one, since its title and format may be needed. An unknown id
 * gives a plain column.
 */
export const columnWithId = (md: WidgetMetadata, id: string): TableColumn =>
  tableColumn(
    md,
    md.getColumnList().find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id) ?? { FLD_COLUMN_ID: id },
  );

/** Returns the columns that name this one as their parent, or this one alone if none does. */
function columnsBelow(column: TableColumn, all: TableColumn[]): TableColumn[] {
  const below = all.filter(({ source }) => source.PARENT_ID === column.id);
  if (below.length === 0) return [column];
  return below.flatMap((one) => columnsBelow({ ...one, group: column.title }, all));
}

/**
 * Returns the columns that show values. A hidden column is left out unless its values are links. One that others name
 * as their parent only gives them its title.
 */
export function tableColumns(md: WidgetMetadata): TableColumn[] {
  const all = md
    .getVisibleColumns()
    .map((source) => tableColumn(md, source))
    .filter(({ source, hasLinks }) => hasLinks || source.FLD_HIDDEN_IND !== 'Y');
  const ids = new Set(all.map(({ id }) => id));
  return all.flatMap((column) =>
    ids.has(column.source.PARENT_ID ?? '') ? [] : columnsBelow(column, all),
  );
}
