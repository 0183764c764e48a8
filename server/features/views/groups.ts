import { viewOf, type Widget } from '../../builders/widgets';
import type { Fields } from '../../core/transport/request';

type GroupedColumn = Record<string, string>;

/** Returns the columns that a view groups its records by, the outermost first. */
function groupingColumns(widget: Widget): string[] {
  return ((viewOf(widget)?.FLD_COLUMN_LIST ?? []) as GroupedColumn[])
    .filter(({ FLD_GROUPED_IND }) => FLD_GROUPED_IND === 'Y')
    .sort((one, other) => Number(one.FLD_POS_IN_GROUP) - Number(other.FLD_POS_IN_GROUP))
    .map(({ FLD_COLUMN_ID = '' }) => FLD_COLUMN_ID);
}

const textIn = (record: object, column: string): string =>
  String(record[column as keyof object] ?? '');

/** The records of the innermost groups come only when they are asked for. */
function groupsOf(records: object[], [column, ...inner]: string[]): object[] {
  if (!column) return [];
  const values = new Set(records.map((record) => textIn(record, column)));
  return [...values].map((value) => {
    const members = records.filter((record) => textIn(record, column) === value);
    const GRP_HEADER = `${column}::::${value}`;
    return { GRP_HEADER, ...(inner.length > 0 && { CHILD: groupsOf(members, inner) }) };
  });
}

/** Returns all groups of a grouped list, or the records of one. Other lists get nothing. */
export function groupedRecords(
  { DATA_REQ_TYPE, GROUP_FILTERS }: Fields,
  widget: Widget,
  records: object[],
): object[] | undefined {
  if (DATA_REQ_TYPE === 'GRPDATA') return groupsOf(records, groupingColumns(widget));
  if (DATA_REQ_TYPE !== 'CHILDDATA') return undefined;
  const wanted = Object.entries(JSON.parse(GROUP_FILTERS || '{}'));
  return records.filter((record) =>
    wanted.every(([column, value]) => textIn(record, column) === value),
  );
}
