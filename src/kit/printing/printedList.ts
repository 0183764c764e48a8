import type { ListContent } from '#core/store/listAnswer';
import type { Fields } from '#core/store/storeRecord';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { htmlDecode } from '#core/values/texts';
import type { ColumnState } from '#workspace/contract/listView';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { formatCell } from '../lists/cells';
import { columnIn, inOrder, listColumns } from '../lists/columns';
import { childrenOf, type HierarchyNode } from '../views/hierarchy';
import type { PrintedTable } from './printedTable';
import { doDateFormat } from './printedValues';
import type { ViewDefinition } from './printModels';

/** The printed form of a view's records. All of it is plain text. */
export interface PrintedList {
  title: string;
  information: string[];
  table: PrintedTable;
}

const typesAtEnd = ['amount', 'date', 'float', 'time', 'int', 'percentage', 'rate'];

const textIn = ({ FLD_BUNDLE_KEY }: ViewMetadata, key: string): string =>
  bundleText(FLD_BUNDLE_KEY, key, VRB.getFWBundleKey());

/** Returns the title of a widget's view, which need not be its first one. */
export function printedTitle({ md }: ViewDefinition, viewId?: string): string {
  const { VIEW_MD = {}, VIEWS_LIST } = md;
  const named = (VIEWS_LIST || []).find(({ VIEW_ID }) => VIEW_ID === viewId);
  const name = (named ?? VIEW_MD).VIEW_DISPLAY_NM ?? '';
  return textIn(VIEW_MD, name) || htmlDecode(name);
}

const printedCell = (column: Column | undefined, value: unknown, record: Fields): string =>
  String(formatCell(column?.FLD_DATA_TYPE ?? '', value, column ?? {}, record) ?? '');

/** A paging list shows its hidden columns below each row, so only a table omits them. */
function printedColumns(md: WidgetMetadata, states: ColumnState[]): Column[] {
  const isTable = md.getViewType() === 'CLASSIC_GRID';
  const hidden = states.filter(({ _hidden }) => isTable && _hidden === 'Y').map(({ _id }) => _id);
  const shown = listColumns(md).filter(
    ({ FLD_COLUMN_ID, FLD_HIDDEN_IND }) =>
      FLD_COLUMN_ID !== 'CONTEXT' && FLD_HIDDEN_IND !== 'Y' && !hidden.includes(FLD_COLUMN_ID),
  );
  return inOrder(
    shown,
    states.map(({ _id }) => _id),
    ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID,
  );
}

function titleOf(view: ViewMetadata, { FLD_COLUMN_DISPLAY_NAME_KEY: key = '' }: Column): string {
  return textIn(view, `LBL_${key}`) || key;
}

function recordTable(view: ViewMetadata, columns: Column[], records: Fields[]): PrintedTable {
  return {
    columns: columns.map((column) => ({
      title: titleOf(view, column),
      isAtEnd: typesAtEnd.includes(column.FLD_DATA_TYPE ?? ''),
    })),
    rows: records.map((record) =>
      columns.map((column) => printedCell(column, record[column.FLD_COLUMN_ID], record)),
    ),
  };
}

/** Each record is one property: the name of a column, and its value. Without a name, its position tells the column. */
function propertyTable(view: ViewMetadata, columns: Column[], records: Fields[]): PrintedTable {
  const nameOf = (property: unknown) => textIn(view, `LBL_${property}`) || String(property ?? '');
  return {
    columns: ['PARTICULARS', 'VALUE'].map((id) => ({ title: nameOf(id) })),
    rows: records.map((record, index) => {
      const { PARTICULARS, VALUE } = record;
      const column = PARTICULARS ? columnIn(columns, PARTICULARS) : columns[index];
      const name = PARTICULARS || !column ? nameOf(PARTICULARS) : titleOf(view, column);
      return [name, printedCell(column, VALUE, record)];
    }),
  };
}

/** Trees and org charts nest their records, each of which has its values in `data`. */
const valuesIn = (node: HierarchyNode): Fields[] => [
  node.data,
  ...childrenOf(node).flatMap(valuesIn),
];

export interface PrintedView extends ViewDefinition {
  viewId?: string;
  /** Holds the columns as the user has arranged them. */
  states?: ColumnState[];
}

/** Returns the printed form of a view's records. */
export function printedList(
  view: PrintedView,
  { records: loaded, additionalData }: ListContent,
): PrintedList {
  const md = new WidgetMetadata(view.md);
  const viewMd = md.getViewMD() ?? {};
  const isProperties = md.getViewType() === 'PROPERTY';
  const isHierarchy = ['TREE', 'ORG'].includes(md.getViewType() ?? '');
  const records = isHierarchy ? (loaded as unknown as HierarchyNode[]).flatMap(valuesIn) : loaded;
  const { LAST_UPDATED_DT_TM = '', TOTAL_NUM_RECORDS = records.length } = additionalData;
  const total = isHierarchy ? records.length : TOTAL_NUM_RECORDS;
  return {
    title: printedTitle(view, view.viewId),
    information: [
      format(
        frameworkText('MSG_REPORT_TIME', 'Report generated on : {0}'),
        doDateFormat(LAST_UPDATED_DT_TM),
      ),
      ...(isProperties
        ? []
        : [format(frameworkText('MSG_REPORT_TOTAL', 'Total Number of records : {0}'), total)]),
    ],
    table: isProperties
      ? propertyTable(viewMd, listColumns(md), records)
      : recordTable(viewMd, printedColumns(md, view.states ?? []), records),
  };
}
