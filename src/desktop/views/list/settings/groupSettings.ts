import { groupingColumns } from '#kit/lists/serverGroups';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';

export interface GroupableColumn {
  COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
}

/** How the server groups the records of a list, and what the user may change about that. */
export interface GroupSettings {
  /** The ids of the columns by which the records are grouped, the outermost first. */
  groupingColumns: string[];
  groupableColumns: GroupableColumn[];
  /** By the id of a column, the rule for its position among the groups. Only some columns have one. */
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
    // Columns of the present grouping are included. Otherwise their selectors would show ids, and never offer them
    // again.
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
