import type { Column } from './column';

/** A header of the upper row: that of one column, or one over several. */
export interface GroupedColumn {
  id: string;
  header?: string;
  /** The columns below it. */
  childs?: { id: string }[];
}

export interface ColumnGroup {
  id: string;
  header?: string;
  columns: Column[];
  /** True if the column belongs to no group. */
  isSingle: boolean;
}

/** Returns the columns as they stand below the headers of the upper row. */
export function groupColumns(columns: Column[], grouped: GroupedColumn[] = []): ColumnGroup[] {
  const parents = new Map(
    grouped.flatMap((parent) => (parent.childs ?? []).map(({ id }) => [id, parent] as const)),
  );
  const groups: ColumnGroup[] = [];
  for (const column of columns) {
    const parent = parents.get(column.id);
    const last = groups.at(-1);
    if (parent && last?.id === parent.id) last.columns.push(column);
    else {
      const { id, header } = parent ?? column;
      groups.push({ id, header, columns: [column], isSingle: !parent });
    }
  }
  return groups;
}

export const isShown = ({ columns }: ColumnGroup): boolean => columns.some(({ hidden }) => !hidden);
