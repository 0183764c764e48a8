import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';

/** Describes a column, or a header over several. */
export interface GroupedHeader {
  id: string;
  /** The key of the text, without "LBL_". The lookup puts the text here. */
  header?: string;
  /** The id of the header above this one. */
  parentId?: string;
  childs?: GroupedHeader[];
}

/** Lets server scripts describe the headers of their own grids, which stand over several columns. */
export const groupingHeaderModel = {
  /** Returns the headers of the upper row. Each one over others has these as its `childs`. */
  getGroupingHeaderModel(records: GroupedHeader[]): GroupedHeader[] {
    for (const record of records) {
      const childs = records.filter(({ parentId }) => parentId === record.id);
      if (childs.length) record.childs = childs;
    }
    return records.filter(({ parentId }) => !parentId);
  },

  /** Gives all headers their texts, and returns the records by their ids. */
  getGroupingHeaderLookup(
    texts: Record<string, string | undefined>,
    records: GroupedHeader[],
  ): Record<string, GroupedHeader> {
    for (const record of records) {
      const text = texts[`LBL_${record.header}`];
      record.header = text && htmlDecode(text);
    }
    return Object.fromEntries(records.map((record) => [record.id, record]));
  },

  /** Returns the columns in the order of the headers above them. Those with a parent go to the end of the given list. */
  updateColumnModel(records: GroupedHeader[]): GroupedHeader[] {
    const isChild = ({ id, parentId }: GroupedHeader) => id !== 'checker' && parentId !== '';
    const children = records.filter(isChild);
    const others = records.filter((record) => !isChild(record));
    records.splice(0, records.length, ...others, ...children);
    return others.flatMap((record) => {
      const below = children.filter(({ parentId }) => parentId === record.id);
      return below.length ? below : record;
    });
  },

  /** Moves a header of the upper row, and the columns below it. */
  moveGrpClmHeader(from: number, to: number, columns: ColumnModel): void {
    columns.moveGroup(from, to);
  },

  /** Returns the index of the upper header that a column has. */
  getGroupHeaderIndex(column: number, { columns, grpColumns = [] }: ColumnModel): number {
    const id = columns[column]?.id;
    const index = grpColumns.findIndex(
      (header) => header.id === id || header.childs?.some((child) => child.id === id),
    );
    return Math.max(index, 0);
  },
};

publish('varnel.grid.groupingheader.GroupingHeaderModel', groupingHeaderModel);
