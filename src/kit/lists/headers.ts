import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import type { Flag } from '#core/values/flags';
import type { ColumnState } from '#workspace/contract/listView';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { type CellColumn, columnPriority, isNumeric } from './cells';
import { searchTypesOf } from './filters/filterState';
import type { SearchType } from './filters/valueFilter';

/** A column of a table as its templates and its rows read it. */
export interface HeaderEntry extends CellColumn {
  COL_ID: string;
  /** Holds the heading. */
  LIST_DATA: string;
  /** The index of the column. */
  TH_INDEX: number;
  DATA_TYPE?: string;
  HIDDEN?: boolean;
  /** Neither the user nor business code can hide the column. */
  MANDATORY?: boolean;
  FLD_POSITION_FIXED?: unknown;
  FLD_GROUPABLE_IND?: unknown;
  FLD_COL_TEMPLATE?: unknown;
  /** The user can filter the column by one of these search types, or by a text. */
  FILTER_ENABLED?: boolean;
  SUBMENU?: SearchType[];
  FLD_PRIORITY?: string;
  /** Names the template of the column's cells. */
  TEMPLATE_CONFIG?: string;
  SORTABLE?: boolean;
  VISIBLE_IND?: Flag;
  cssClass?: string;
  toolTipforSorting?: string;
}

function columnLabel(view: ViewMetadata, column: Column): string {
  const key = `LBL_${column.FLD_COLUMN_DISPLAY_NAME_KEY}`;
  return bundleText(view.FLD_BUNDLE_KEY, key) || key;
}

interface HeaderSource {
  view: ViewMetadata;
  columns: Column[];
  states: ColumnState[];
  /** Came with the records. */
  additionalData: object;
}

export function headerEntries(source: HeaderSource): HeaderEntry[] {
  const { view, columns, states, additionalData } = source;
  const hidden = new Set(states.filter(({ _hidden }) => _hidden === 'Y').map(({ _id }) => _id));
  const toolTipforSorting = frameworkText('LBL_SORT_BY');
  return columns.map((column, TH_INDEX) => {
    const { FLD_COLUMN_ID: COL_ID, FLD_DATA_TYPE: DATA_TYPE, FLD_PRIORITY } = column;
    const HIDDEN = hidden.has(COL_ID);
    const isFiltered = column.FLD_FILTER_ENABLE_IND === 'Y';
    return {
      COL_ID,
      LIST_DATA: columnLabel(view, column),
      TH_INDEX,
      DATA_TYPE,
      FLD_PRIORITY,
      cssClass: cellClass(FLD_PRIORITY, HIDDEN, DATA_TYPE),
      HIDDEN,
      MANDATORY: column.FLD_MANDATORY_IND === 'Y',
      VISIBLE_IND: HIDDEN ? 'N' : 'Y',
      SORTABLE: column.FLD_SORTABLE_IND === 'Y',
      FILTER_ENABLED: isFiltered,
      ...(isFiltered && { SUBMENU: searchTypesOf(DATA_TYPE) }),
      COLUMNORDER: column.FLD_POSITION_FIXED === 'N',
      FLD_POSITION_FIXED: column.FLD_POSITION_FIXED,
      GROUPABLE: column.FLD_GROUPABLE_IND === 'Y',
      FLD_GROUPABLE_IND: column.FLD_GROUPABLE_IND,
      FLD_COL_TEMPLATE: column.FLD_COL_TEMPLATE,
      TEMPLATE_CONFIG: column.FLD_COL_TEMPLATE,
      PARENT_ID: column.PARENT_ID,
      DRILLDOWN_IND: column.FLD_DD_REQ_IND,
      FLD_APPEND_CURRENCY_MODE: column.FLD_APPEND_CURRENCY_MODE,
      LINKED_SOURCE_CCY: column.LINKED_SOURCE_CCY,
      toolTipforSorting,
      additionalData,
    };
  });
}

/** The header of a column is aligned like its values. */
const cellClass = (priority: unknown, isHidden: boolean, type?: string): string =>
  [
    columnPriority(priority),
    isHidden && 'hidden',
    isNumeric(type) && 'text-right',
    type === 'date' && 'text-nowrap',
  ]
    .filter(Boolean)
    .join(' ');
