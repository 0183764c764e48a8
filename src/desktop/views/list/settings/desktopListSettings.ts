import { frameworkText } from '#core/texts/frameworkText';
import { listColumns } from '#kit/lists/columns';
import { isForAccountGroups, type SavedFilter } from '#kit/lists/filters/savedFilters';
import { type ListSettings, listSettings } from '#kit/lists/listSettings';
import { defaultSort } from '#kit/lists/sorting';
import type { Column } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { SortInfo } from '../../../toolkit/data/store';
import type { GroupedColumn } from '../../../toolkit/grid/columnGroups';
import type { FilterRow } from '../filters/filterTypes';
import { rowOfSaved } from '../grid/filterForms';
import type { RecordField } from '../store/gridStore';
import { columnSettings, contextColumnId, type ListColumnSettings } from './columnSettings';
import { type GroupedHeaders, groupedHeaders } from './groupedHeaders';
import { type GroupSettings, groupSettings } from './groupSettings';

/** The settings of a list on the desktop. The panel and the grids read no other metadata. */
export interface DesktopListSettings extends ListSettings, GroupSettings {
  systemViewId: string;
  /** All columns without those of icons and boxes, which the panel adds. */
  columns: ListColumnSettings[];
  recordType: RecordField[];
  sortConfig?: SortInfo;
  /** The filters that were saved with the view. */
  viewFilters: FilterRow[];
  /** True if the list has a form above it that filters it by two columns. */
  hasFilterForm: boolean;
  /** The id of the column that takes the spare width. */
  fillColumn?: string;
  /** The headers in the upper row, if some columns share one. */
  grpColumns?: GroupedColumn[];
  /** True if the records have a menu, whose button stands in a column of its own. */
  hasContextMenu: boolean;
}

const filtersOf = (metadata: WidgetMetadata): FilterRow[] =>
  (metadata.getViewFilters() as SavedFilter[])
    .filter((filter) => !isForAccountGroups(filter))
    .map(rowOfSaved);

/** A property list shows the names of the fields in one column, and their values in another. */
const propertyColumns: Column[] = [
  { FLD_COLUMN_ID: 'PARTICULARS' },
  { FLD_COLUMN_ID: 'VALUE', FLD_DATA_TYPE: 'string' },
];

function withPropertyColumns(columns: Column[]): Column[] {
  const ids = new Set(columns.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID));
  return [...columns, ...propertyColumns.filter(({ FLD_COLUMN_ID }) => !ids.has(FLD_COLUMN_ID))];
}

/** The names of the two columns come from the framework, unless the view has its own. */
function propertyColumn(column: ListColumnSettings): ListColumnSettings {
  const { id, header } = column;
  if (!propertyColumns.some(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id)) return column;
  const name = header === id ? frameworkText(`LBL_${id}`, id) : header;
  const named = { ...column, header: name, tooltip: name };
  return id === 'VALUE' ? { ...named, xtype: 'varnelpropertyvalue' } : named;
}

function sortOf(columns: Column[]): SortInfo | undefined {
  const { colID: field, sortDir: direction } = defaultSort(columns);
  return direction ? { field, direction } : undefined;
}

const fieldOf = ({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_SORT_ORDER }: Column): RecordField => ({
  name: FLD_COLUMN_ID,
  type: FLD_DATA_TYPE,
  direction: FLD_SORT_ORDER || undefined,
});

export function desktopListSettings(record: WidgetRecord): DesktopListSettings {
  const { VIEW_MD: view = {} } = record;
  const settings = listSettings(view);
  const { bundleKey, viewType, hasContextActions, hasContextColumn } = settings;
  const isProperty = viewType === 'PROPERTY';
  const metadata = new WidgetMetadata(record);
  const described = listColumns(metadata);
  const all = isProperty ? withPropertyColumns(described) : described;
  const data = all.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== contextColumnId);
  const listed = data.map((column) => {
    const own = columnSettings(column, bundleKey);
    return isProperty ? propertyColumn(own) : own;
  });
  const { columns, grpColumns }: Partial<GroupedHeaders> & Pick<GroupedHeaders, 'columns'> =
    view.FLD_GROUP_HEADER_REQD === 'Y' ? groupedHeaders(listed) : { columns: listed };
  const shown = columns.filter(({ hidden }) => !hidden);
  const groups = groupSettings(view, data);
  return {
    ...settings,
    ...groups,
    // For a list that groups its records itself, the view has the columns of the grouping.
    groupingColumns: viewType === 'ADVGROUP' ? groups.groupingColumns : settings.groupingColumns,
    systemViewId: view.SYSTEM_VIEW_ID ?? settings.viewId,
    columns,
    recordType: data.map(fieldOf),
    sortConfig: sortOf(data),
    viewFilters: filtersOf(metadata),
    hasFilterForm: view.FLD_FILTER_FORM_IND === 'Y',
    fillColumn: shown.at(-1)?.id,
    grpColumns,
    hasContextMenu: hasContextActions || hasContextColumn || all.length > data.length,
  };
}
