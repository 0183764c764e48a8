import type { GroupedColumn } from '../../../toolkit/grid/columnGroups';
import type { ListColumnSettings } from './columnSettings';

export interface GroupedHeaders {
  /** The columns with records. Those below one header stand side by side. */
  columns: ListColumnSettings[];
  /** The headers of the upper row. */
  grpColumns: GroupedColumn[];
}

/** Returns the columns and the headers above them. A column that others name as their parent is only a header. */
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
