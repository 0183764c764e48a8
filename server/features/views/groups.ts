import { viewOf, type Widget } from '../../builders/widgets';
import { listInField, objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import { aggregate } from './pivot';
import { sortRecords } from './sortRecords';

type GroupedColumn = Record<string, string>;

const columnsOf = (widget: Widget) => (viewOf(widget)?.FLD_COLUMN_LIST ?? []) as GroupedColumn[];

/** Returns the columns by which the user has grouped the list, or those of the view, the outermost first. */
export function groupingColumns(fields: Fields, widget: Widget): string[] {
  const columns = columnsOf(widget);
  if (!fields.GROUPS) {
    return columns
      .filter(({ FLD_GROUPED_IND }) => FLD_GROUPED_IND === 'Y')
      .sort((one, other) => Number(one.FLD_POS_IN_GROUP) - Number(other.FLD_POS_IN_GROUP))
      .map(({ FLD_COLUMN_ID = '' }) => FLD_COLUMN_ID);
  }
  const chosen = listInField<string>(fields, 'GROUPS', 'COLUMN_IDS');
  const unknown = chosen.find((id) => !columns.some(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id));
  if (unknown !== undefined) throw new RequestFault(`There is no column "${unknown}" to group by`);
  return chosen;
}

/** Returns a group's sums and other totals, for the columns whose metadata request them. */
const summariesOf = (members: object[], columns: GroupedColumn[]) =>
  Object.fromEntries(
    columns.flatMap(({ FLD_COLUMN_ID = '', FLD_SUMMARY_TYPE }) =>
      FLD_SUMMARY_TYPE
        ? [[FLD_COLUMN_ID, aggregate(members, FLD_COLUMN_ID, FLD_SUMMARY_TYPE.toLowerCase())]]
        : [],
    ),
  );

const textIn = (record: object, column: string): string =>
  String(record[column as keyof object] ?? '');

/** Returns all groups of a grouped list. The records of the innermost groups are only sent on request. */
export function groupsOf(records: object[], fields: Fields, widget: Widget): object[] {
  const columns = columnsOf(widget);
  const { sort = '', dir } = fields;
  const groupBy = (all: object[], [column, ...inner]: string[], outerId: string): object[] => {
    if (!column) return [];
    const values = new Set(all.map((record) => textIn(record, column)));
    const groups = [...values].map((value) => {
      const members = all.filter((record) => textIn(record, column) === value);
      const id = `${outerId}${value}`;
      return {
        id,
        GRP_HEADER: `${column}::::${value}`,
        ...summariesOf(members, columns),
        ...(inner.length > 0 ? { CHILD: groupBy(members, inner, `${id}/`) } : { IS_LEAF: 'true' }),
      };
    });
    // If the groups have no such value, they stay in the order of their records.
    return sortRecords(groups, sort, dir === 'DESC');
  };
  return groupBy(records, groupingColumns(fields, widget), '');
}

/** Returns the records of the group that a request names with the values of all levels. */
export function recordsInGroup(fields: Fields, records: object[]): object[] {
  const wanted = Object.entries(objectInField(fields, 'GROUP_FILTERS'));
  return records.filter((record) =>
    wanted.every(([column, value]) => textIn(record, column) === value),
  );
}
