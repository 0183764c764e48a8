import type { ColumnSettings } from '../../../toolkit/grid/column';
import { groupColumnId, type ListColumnSettings } from '../settings/columnSettings';

/** Opens the groups. Its sign takes this width, by which each further level stands in. */
export const expanderType = 'rowexpander';
export const indent = 20;

/** A column that the user has made narrow can still be read. */
const leastWidth = 25;

const groupWidth = 300;
const secondWidth = 400;
const otherWidth = 145;

/** The column of the groups shows another one in the innermost lists, which hold records. */
export interface GroupColumnSettings extends ColumnSettings {
  actualId?: string;
  actualXtype?: string;
}

/**
 * Returns the columns that have no place of their own while the records are grouped so: those by which they are
 * grouped, and the one that the column of the groups shows for each record.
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
 * Returns the columns of a list in groups. The sign that opens a group comes first, then the group, and then all
 * columns that say something about it.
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
    .map((column, place) => {
      if (column.fixed) return column;
      if (place === 0) return { ...column, width: secondWidth };
      return keepsWidths ? column : { ...column, width: otherWidth };
    });
  return [{ id: 'expander', xtype: expanderType }, group, ...others];
}

/** Returns what can be said again of a column. Whatever runs belongs to the outer list. */
const described = (column: GroupColumnSettings): GroupColumnSettings =>
  Object.fromEntries(
    Object.entries(column).filter(
      ([name, value]) => typeof value !== 'function' && !['scope', 'isColumn'].includes(name),
    ),
  );

/** Takes from the first column what the signs before it need, so that the others stand below those outside. */
const standingIn = (columns: GroupColumnSettings[], levels: number): GroupColumnSettings[] =>
  columns.map((column, place) =>
    place === 0
      ? { ...column, width: Math.max((column.width ?? 100) - indent * levels, leastWidth) }
      : column,
  );

/** Returns the columns of a list of groups that lies in so many groups. */
export const innerColumns = (columns: GroupColumnSettings[], levels: number) =>
  standingIn(columns.slice(1).map(described), levels);

/** Returns the columns of the records in a group, which lies in as many as there are levels. */
export function recordColumns(columns: GroupColumnSettings[], levels: number) {
  const own = columns.slice(1).map((column) => {
    const { actualId: id, actualXtype: xtype, ...others } = described(column);
    return { ...others, ...(id && { id, dataIndex: id, xtype }) };
  });
  return standingIn(own, levels - 1);
}
