import type { StoreRecord } from '#core/store/storeRecord';

/**
 * A group holds records with a common value, or the smaller groups that a further value makes of
 * them.
 */
export interface RecordGroup {
  title: string;
  records: StoreRecord[];
  groups?: RecordGroup[];
}

type ValueOf = (record: StoreRecord) => unknown;

/**
 * Groups records by one value, and the groups by the next. Whole numbers come first, in rising
 * order, then the other values as they occur.
 */
export function groupRecords(records: StoreRecord[], [keyOf, ...deeper]: ValueOf[]): RecordGroup[] {
  if (!keyOf) return [];
  const groups: Record<string, StoreRecord[]> = Object.create(null);
  for (const record of records) {
    const title = String(keyOf(record) ?? '');
    groups[title] ??= [];
    groups[title].push(record);
  }
  return Object.entries(groups).map(([title, members]) => ({
    title,
    records: members,
    ...(deeper.length > 0 && { groups: groupRecords(members, deeper) }),
  }));
}
