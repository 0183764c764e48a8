import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import type { StoreRecord } from '#core/store/storeRecord';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';

/** Records that the server has put together by the value of a column. */
export interface ServerGroup extends StoreRecord {
  /** Holds the column and its value, separated by "::::". */
  GRP_HEADER?: string;
  /** The groups of the next column or, at the last level, records. They may not have loaded yet. */
  CHILD?: StoreRecord[] | null;
}

interface GroupedColumn {
  FLD_GROUPED_IND?: unknown;
  FLD_POS_IN_GROUP?: unknown;
}

const positionOf = ({ FLD_POS_IN_GROUP }: GroupedColumn): number => Number(FLD_POS_IN_GROUP) || 0;

/** Returns the columns by which the records are grouped, from the outermost level on. */
export const groupingColumns = <Column extends GroupedColumn>(columns: Column[]): Column[] =>
  columns
    .filter(({ FLD_GROUPED_IND }) => FLD_GROUPED_IND === 'Y')
    .sort((one, other) => positionOf(one) - positionOf(other));

/** A path has one character for each level, so it begins with the path of its outer group. */
const beforeLetters = 'A'.charCodeAt(0) - 10;

export const pathOf = (outerPath: string, position: number): string =>
  outerPath + (position < 10 ? position : String.fromCharCode(beforeLetters + position));

const positionsIn = (path: string): number[] =>
  path
    .split('')
    .map((step) => (/\d/.test(step) ? Number(step) : step.charCodeAt(0) - beforeLetters));

/** Returns the groups on a path, from the outermost on. */
function groupsAlong(groups: ServerGroup[], path: string): ServerGroup[] {
  let level: ServerGroup[] = groups;
  return positionsIn(path).flatMap((position): ServerGroup[] => {
    const group = level[position];
    level = group?.CHILD ?? [];
    return group ? [group] : [];
  });
}

export const groupAt = (groups: ServerGroup[], path: string): ServerGroup | undefined =>
  groupsAlong(groups, path).at(-1);

export function groupHeader({ GRP_HEADER = '' }: ServerGroup): { columnId: string; value: string } {
  const [columnId = '', value = ''] = GRP_HEADER.split('::::');
  return { columnId, value };
}

/** Returns the values of all levels of a group, by which the server knows it. */
export const groupFilters = (groups: ServerGroup[], path: string): string =>
  encode(
    Object.fromEntries(
      groupsAlong(groups, path).map((group) => {
        const { columnId, value } = groupHeader(group);
        return [columnId, value];
      }),
    ),
  );

/** The server writes dates of groups as "Fri Jun 05 00:00:00 IST 2026". */
export function groupValue(value: string, dataType?: string): string {
  if (dataType !== 'date') return value;
  const parts = value.split(' ');
  const date = readDate([parts[1], parts[2], parts.at(-1)].join('-'), 'M-d-Y');
  return date ? formatDate(date, datePreferences.getDateFormat()) : value;
}

const summaries = ['SUM', 'MIN', 'MAX', 'AVG', 'COUNT'];

/** Returns a group's summary of one of its columns. */
export function groupSummary(
  group: ServerGroup,
  { COL_ID, FLD_SUMMARY_TYPE }: { COL_ID: string; FLD_SUMMARY_TYPE?: unknown },
): string | undefined {
  const isTold = summaries.includes(String(FLD_SUMMARY_TYPE)) && !isEmpty(group[COL_ID]);
  return isTold ? `(${group[COL_ID]})` : undefined;
}
