import type { GroupedColumn } from '../../../toolkit/grid/columnGroups';
import type { ListColumnSettings } from './columnSettings';

export interface GroupedHeaders {
  /** Holds the columns with records, those below one header side by side. */
  columns: ListColumnSettings[];
  /** Describes the upper row of headers. */
  grpColumns: GroupedColumn[];
}

/** A column that others name as their parent has no records, only the header above them. */
export function groupedHeaders(all: ListColumnSettings[]): GroupedHeaders {
  const ids = new Set(all.map(({ id }) => id));
  const isBelowOther = ({ parentId = '' }: ListColumnSettings) => ids.has(parentId);
  const childrenOf = ({ id }: ListColumnSettings) => all.filter(({ parentId }) => parentId === id);
  const upper = all.filter((column) => !isBelowOther(column));
  return {
    columns: upper.flatMap((column) => {
      const children = childrenOf(column);
      return children.length ? children : column;
    }),
    grpColumns: upper.map((column) => {
      const { id, header } = column;
      const childs = childrenOf(column);
      return childs.length ? { id, header, childs } : { id, header };
    }),
  };
}
