import { groupingColumns } from '#kit/lists/serverGroups';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';

export interface GroupableColumn {
  COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
}

/** Says by what the server groups the records of a list, and what the user may change about that. */
export interface GroupSettings {
  /** Holds the ids of the columns by which the records are grouped, the outermost first. */
  groupingColumns: string[];
  groupableColumns: GroupableColumn[];
  /** Has for some columns the rule for their place among the groups, by their ids. */
  relPosOfCol: Record<string, string>;
  /** With "Y" the user can change the groups. */
  isGroupModifiable: 'Y' | 'N';
}

export function groupSettings(view: ViewMetadata, columns: Column[]): GroupSettings {
  const ruled = columns.flatMap(({ FLD_COLUMN_ID, FLD_REL_POS_IN_GROUP: rule }) =>
    rule ? [[FLD_COLUMN_ID, rule]] : [],
  );
  return {
    groupingColumns: groupingColumns(columns).map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID),
    // A column that groups is among them, or its selector would show its id, and never offer it again.
    groupableColumns: columns
      .filter((column) => [column.FLD_GROUPABLE_IND, column.FLD_GROUPED_IND].includes('Y'))
      .map(({ FLD_COLUMN_ID: COLUMN_ID, FLD_COLUMN_DISPLAY_NAME_KEY }) => ({
        COLUMN_ID,
        FLD_COLUMN_DISPLAY_NAME_KEY,
      })),
    relPosOfCol: Object.fromEntries(ruled),
    isGroupModifiable: view.FLD_GROUPED_IND === 'N' ? 'N' : 'Y',
  };
}
