import type { ColumnSettings } from '../../../toolkit/grid/column';
import { groupColumnId, type ListColumnSettings } from '../settings/columnSettings';

/** The type of the column that opens the groups. Its width is also the indent of each level. */
export const expanderType = 'rowexpander';
export const indent = 20;

/** A column that the user has made narrow must stay readable. */
const leastWidth = 25;

const groupWidth = 300;
const secondWidth = 400;
/** In this width, the title of a group and most values can be read. */
export const otherWidth = 145;

/** In the innermost lists, which hold records, the column of the groups shows another column. */
export interface GroupColumnSettings extends ColumnSettings {
  actualId?: string;
  actualXtype?: string;
}

/**
 * Returns the columns that aren't visible by themselves while the records are grouped: those of the grouping, and the
 * one that the column of the groups shows for each record.
 */
export function coveredColumns(
  columns: ListColumnSettings[],
  grouping: string[],
): ListColumnSettings[] {
  const grouped = columns.filter(({ id }) => grouping.includes(id));
  const first = columns.find(
    ({ id, hidden, fixed }) => !hidden && !fixed && ![...grouping, groupColumnId].includes(id),
  );
  return first ? [...grouped, first] : grouped;
}

/**
 * Returns the columns of a list in groups: first the button that opens a group, then the group, and then all other
 * columns.
 */
export function columnsInGroups(
  columns: ListColumnSettings[],
  grouping: string[],
  keepsWidths = false,
): GroupColumnSettings[] {
  const own = columns.find(({ id }) => id === groupColumnId);
  const covered = coveredColumns(columns, grouping);
  const shown = covered.find(({ id }) => !grouping.includes(id));
  const group = {
    ...shown,
    align: undefined,
    header: own?.header ?? shown?.header,
    id: groupColumnId,
    dataIndex: groupColumnId,
    xtype: 'varnelgroupcolumn',
    actualId: shown?.id,
    actualXtype: shown?.xtype,
    width: groupWidth,
    hideable: false,
    moveable: false,
    sortable: true,
  };
  const others = columns
    .filter((column) => column !== own && !covered.includes(column))
    .map((column, index) => {
      if (column.fixed) return column;
      if (index === 0) return { ...column, width: secondWidth };
      return keepsWidths ? column : { ...column, width: otherWidth };
    });
  return [{ id: 'expander', xtype: expanderType }, group, ...others];
}

/** Returns the settings of a column that a nested list can use, too. Functions belong to the outer list. */
const described = (column: GroupColumnSettings): GroupColumnSettings =>
  Object.fromEntries(
    Object.entries(column).filter(
      ([name, value]) => typeof value !== 'function' && !['scope', 'isColumn'].includes(name),
    ),
  );

/** Makes the first column narrower by the indent, so that the others are aligned with those of the outer list. */
const standingIn = (columns: GroupColumnSettings[], levels: number): GroupColumnSettings[] =>
  columns.map((column, index) =>
    index === 0
      ? { ...column, width: Math.max((column.width ?? 100) - indent * levels, leastWidth) }
      : column,
  );

/** Returns the columns of a list of groups at this level. */
export const innerColumns = (columns: GroupColumnSettings[], levels: number) =>
  standingIn(columns.slice(1).map(described), levels);

/** Returns the columns of the records in a group, where the levels include that group. */
export function recordColumns(columns: GroupColumnSettings[], levels: number) {
  const own = columns.slice(1).map((column) => {
    const { actualId: id, actualXtype: xtype, ...others } = described(column);
    return { ...others, ...(id && { id, dataIndex: id, xtype }) };
  });
  return standingIn(own, levels - 1);
}
