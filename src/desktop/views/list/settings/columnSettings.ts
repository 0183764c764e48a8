import { bundleText } from '#core/texts/bundleText';
import { ListFilters } from '#kit/lists/filters/filterState';
import { positive } from '#kit/lists/paging';
import { preferences } from '#metadata/preferences/preferences';
import type { Column, DataType } from '#workspace/widgets/viewRecords';
import type { ColumnSettings } from '../../../toolkit/grid/column';

/** The id of the column with the menus of the records. */
export const contextColumnId = 'CONTEXT';
export const groupColumnId = 'GRP_HEADER';

interface ColumnFilterKind {
  type: string;
  defaultValue?: null;
}

/** Settings for single types of columns, in addition to those that all columns have. */
export interface ListColumnSettings extends ColumnSettings {
  id: string;
  /** With "Y" each value is a link. */
  drillDownReq?: string;
  /** The key of the bundle with the translated values. */
  rbKey?: string;
  /** The side on which dates are aligned. */
  alignment?: string;
  /** True if the values of an amount column are counts, without decimals. */
  isCount?: boolean;
  FLD_APPEND_CURRENCY_MODE?: string;
  LINKED_SOURCE_CCY?: string;
  /** The template for the cells. */
  tpl?: string;
  /** The kind of filter that the column has. */
  filter?: ColumnFilterKind;
  /** A value of 1 is the most important, and comes first in a narrow grid. */
  priority?: number;
}

const columnTypes: { [type in DataType]?: string } = {
  date: 'varneldate',
  datetime: 'varneldatetime',
  time: 'varneldatetime',
  float: 'varnelamount',
  int: 'varnelamount',
  amount: 'varnelamount',
  eqccy: 'varnelamount',
  rate: 'varnelrate',
  percentage: 'varnelpercentage',
  translatedvalue: 'varneltranslatedvalue',
  list: 'varnelcombolist',
  boolcheck: 'varnelcheck',
};

function typeOf({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_COL_TEMPLATE }: Column): string {
  if (FLD_COLUMN_ID === groupColumnId) return 'varnelgroupcolumn';
  if (FLD_COL_TEMPLATE) return 'varneltemplatecolumn';
  return (FLD_DATA_TYPE && columnTypes[FLD_DATA_TYPE]) || 'varnelcolumn';
}

const filterKinds: Record<string, ColumnFilterKind> = {
  date: { type: 'date' },
  float: { type: 'numeric' },
  rate: { type: 'numeric' },
  list: { type: 'list' },
  string: { type: 'string' },
  // The list first shows records with and without the flag, so no option is ticked.
  bool: { type: 'boolean', defaultValue: null },
};

const { filterTypeMap } = new ListFilters();

/** Some types of data have no filter. */
function filterOf({ FLD_FILTER_ENABLE_IND, FLD_DATA_TYPE = 'string' }: Column) {
  const kind = filterTypeMap[FLD_DATA_TYPE];
  return FLD_FILTER_ENABLE_IND === 'Y' && kind ? filterKinds[kind] : undefined;
}

/** Returns the text of a header, or the id of its column if it has none. */
function labelOf({ FLD_COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY }: Column, rbKey?: string) {
  return bundleText(rbKey, `LBL_${FLD_COLUMN_DISPLAY_NAME_KEY || id}`) || id;
}

export function columnSettings(column: Column, rbKey?: string): ListColumnSettings {
  const { FLD_COLUMN_ID: id, FLD_HIDDEN_IND, FLD_VISIBLE_IND } = column;
  const header = labelOf(column, rbKey);
  const isSecret = FLD_HIDDEN_IND === 'Y';
  return {
    id,
    dataIndex: id,
    xtype: typeOf(column),
    header,
    tooltip: header,
    // Aligns the header with the boxes.
    ...(column.FLD_DATA_TYPE === 'boolcheck' && { align: 'center' }),
    ...(column.FLD_DATA_TYPE === 'int' && { isCount: true }),
    hidden: isSecret || FLD_VISIBLE_IND === 'N',
    hideable: !isSecret && column.FLD_MANDATORY_IND !== 'Y',
    sortable: column.FLD_SORTABLE_IND === 'Y',
    moveable: column.FLD_POSITION_FIXED !== 'Y' && column.FLD_POSITION_FIXED_IND !== 'Y',
    parentId: column.PARENT_ID,
    drillDownReq: column.FLD_DD_REQ_IND,
    rbKey,
    alignment: preferences.getDATE_COLUMN_ALIGNMENT() ?? undefined,
    FLD_APPEND_CURRENCY_MODE: column.FLD_APPEND_CURRENCY_MODE,
    LINKED_SOURCE_CCY: column.LINKED_SOURCE_CCY,
    tpl: column.FLD_COL_TEMPLATE,
    filter: filterOf(column),
    priority: positive(column.FLD_PRIORITY) || 1,
  };
}
