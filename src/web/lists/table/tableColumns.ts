import { columnLabel } from '#kit/lists/headers';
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
  /** Says how the values are formatted. */
  source: Column;
}

export const tableColumn = (md: WidgetMetadata, source: Column): TableColumn => ({
  id: source.FLD_COLUMN_ID,
  title: columnLabel(md.getViewMD() ?? {}, source),
  type: md.getColType(source),
  isSortable: source.FLD_SORTABLE_IND === 'Y',
  hasLinks: source.FLD_DD_REQ_IND === 'Y',
  source,
});

/** A hidden column shows nothing, except where its values are links. */
export const tableColumns = (md: WidgetMetadata): TableColumn[] =>
  md
    .getVisibleColumns()
    .map((source) => tableColumn(md, source))
    .filter(({ source, hasLinks }) => hasLinks || source.FLD_HIDDEN_IND !== 'Y');
