import { isArray, isObject } from './kinds';

export interface Group<T> {
  key: unknown;
  values: (T & GroupMark)[];
}

interface GroupMark {
  groupName: unknown;
  groupIndex: number;
}

/** Calls the function for each element, on the scope. */
export function each<T>(
  list: readonly T[] | undefined | null,
  fn: (element: T, position: number) => void,
  scope?: unknown,
): void {
  for (const [position, element] of (list ?? []).entries()) fn.call(scope, element, position);
}

/**
 * Maps each record's value in the column to the record. If a value occurs several times, the last
 * record counts.
 */
export function arrayToObject<T extends object>(list: readonly T[], column: string) {
  const map: Record<string, T> = Object.create(null);
  for (const record of list) map[String(record[column as keyof T])] = record;
  return map;
}

/**
 * Groups records by a member, in the order in which its values first appear. The groups contain
 * copies.
 */
export function groupBy<T extends object>(list: readonly T[], member: string): Group<T>[] {
  const groups = new Map<unknown, T[]>();
  for (const record of list) {
    // Servers write a missing value in several ways.
    const key = record[member as keyof T] ?? '';
    const group = groups.get(key);
    if (group) group.push(record);
    else groups.set(key, [record]);
  }
  return [...groups].map(([key, records], groupIndex) => {
    const mark = { groupName: key, groupIndex };
    return { key, values: records.map((record) => marked(record, mark) as T & GroupMark) };
  });
}

/** Copies a value, and adds the group's marks to every record in it. */
function marked(value: unknown, mark: GroupMark): unknown {
  if (isArray(value)) return value.map((one) => marked(one, mark));
  if (!isObject(value)) return value;
  const copy: Record<string, unknown> = { ...mark };
  for (const name in value) copy[name] = marked(value[name], mark);
  return copy;
}
