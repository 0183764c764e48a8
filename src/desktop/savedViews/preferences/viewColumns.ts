import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';

/** An entry in the lists of the window. */
export interface Entry {
  key: string;
  label: string;
}

/** A column of the edited view. */
export interface ViewColumn extends Entry {
  id: string;
  isHidden: boolean;
  /** True if the column has no values, but is a header over others. */
  isHeading: boolean;
  isShown: boolean;
  isMandatory: boolean;
  isFixed: boolean;
  isFilterable: boolean;
  isSortable: boolean;
  sortOrder: string;
  /** True if the amounts are in the currency that the user has chosen. */
  isConverted: boolean;
  isGroupable: boolean;
  isGrouped: boolean;
  groupPosition: number;
  /** The rule for the position of the column among those that group the records. */
  placement: string;
  staysGrouped: boolean;
}

/** The box with which the user shows or hides a column. */
export interface ColumnBox {
  id: string;
  boxLabel: string;
  checked: boolean;
  disabled: boolean;
  hidden: boolean;
}

/** The column of the accounts. Records that are grouped by it also show their day. */
export const accountColumn = 'ACCT_NBR';
export const accountGroupColumn = 'ACC_GR_NAME';
export const endOfDayColumn = 'PRIOR_DAY_EOD_DATE';

/** The column with the menus of the records, which the user doesn't see as a column. */
const menuColumn = 'CONTEXT';

/**
 * Returns the label for the first name that has a text. The framework has those of common columns, and the view its
 * own.
 */
function labelOf(names: string[], { FLD_BUNDLE_KEY }: ViewMetadata): string {
  const texts = names.map((name) =>
    bundleText(VRB.getFWBundleKey(), `LBL_${name}`, FLD_BUNDLE_KEY),
  );
  return texts.find(Boolean) ?? names.at(-1) ?? '';
}

function describe(column: Column, view: ViewMetadata): ViewColumn {
  const { FLD_COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY: key = id } = column;
  // For a list that groups its records itself, the view has the columns of the grouping.
  const positionInView = (view.FLD_GROUPING_COLUMNS || []).indexOf(id) + 1;
  const isConverted = column.FLD_DATA_TYPE === 'eqccy';
  return {
    id,
    key,
    label: labelOf(isConverted ? [`${key}_CCY`, key] : [key], view),
    isHidden: column.FLD_HIDDEN_IND === 'Y',
    isHeading:
      view.FLD_GROUP_HEADER_REQD === 'Y' &&
      (view.FLD_COLUMN_LIST || []).some(({ PARENT_ID }) => PARENT_ID === id),
    isShown: column.FLD_VISIBLE_IND !== 'N',
    isMandatory: column.FLD_MANDATORY_IND === 'Y',
    isFixed: column.FLD_POSITION_FIXED_IND === 'Y' || column.FLD_POSITION_FIXED === 'Y',
    isFilterable: column.FLD_FILTER_ENABLE_IND === 'Y',
    isSortable: column.FLD_SORTABLE_IND === 'Y',
    sortOrder: column.FLD_SORT_ORDER ?? '',
    isConverted,
    isGroupable: column.FLD_GROUPABLE_IND === 'Y' || positionInView > 0,
    isGrouped: column.FLD_GROUPED_IND === 'Y' || positionInView > 0,
    groupPosition: Number(column.FLD_POS_IN_GROUP) || positionInView,
    placement: column.FLD_REL_POS_IN_GROUP ?? '',
    staysGrouped: column.FLD_MAND_GROUP_IND === 'Y',
  };
}

export const viewColumns = (view: ViewMetadata): ViewColumn[] =>
  (view.FLD_COLUMN_LIST || [])
    .map((column) => describe(column, view))
    .filter(({ key }) => key !== menuColumn);

export const isGroupedBy = (columns: ViewColumn[], columnId: string): boolean =>
  columns.some(({ id, isGrouped }) => id === columnId && isGrouped);

/** Returns the key of a column's box. The ending of some keys means nothing to the user, so it is left out. */
const boxKeyOf = ({ key, isConverted }: ViewColumn): string =>
  isConverted ? key : key.replace(/_PLUS$/, '');

export const columnOfBox = (columns: ViewColumn[], boxId: string): ViewColumn | undefined =>
  columns.find((column) => boxKeyOf(column) === boxId);

export function columnBoxes(columns: ViewColumn[], view: ViewMetadata): ColumnBox[] {
  const hasAccounts = isGroupedBy(columns, accountColumn);
  return columns
    .filter(({ key, isHidden }) => key === endOfDayColumn || !isHidden)
    .map((column): ColumnBox => {
      const { key, label, isHeading, isShown, isMandatory } = column;
      const id = boxKeyOf(column);
      if (key === endOfDayColumn) {
        return {
          id,
          boxLabel: label,
          checked: hasAccounts,
          disabled: hasAccounts,
          hidden: !hasAccounts,
        };
      }
      return {
        id,
        boxLabel: id === key ? label : labelOf([id], view),
        checked: isShown || isMandatory,
        disabled: isMandatory,
        // The user can't change a header over other columns.
        hidden: isHeading,
      };
    });
}

/** Returns the columns that the user can move. */
export const orderedColumns = (columns: ViewColumn[]): ViewColumn[] =>
  columns.filter(({ isShown, isFixed, isHeading }) => isShown && !isFixed && !isHeading);

/** Returns the columns by which the user can group the records, and those by which they are grouped now. */
export function groupingColumns(columns: ViewColumn[]): [offered: Entry[], chosen: Entry[]] {
  const groupable = columns.filter(({ isGroupable }) => isGroupable);
  return [
    groupable.filter(({ isGrouped }) => !isGrouped),
    groupable
      .filter(({ isGrouped }) => isGrouped)
      .sort((one, other) => one.groupPosition - other.groupPosition),
  ];
}

/**
 * Returns the column and direction by which the view is sorted. If several columns have a direction, the last one
 * counts.
 */
export function sortOf(columns: ViewColumn[]): { key: string; direction: string } | undefined {
  const sorted = columns.findLast(
    ({ isHidden, isSortable, sortOrder }) => !isHidden && isSortable && sortOrder,
  );
  return sorted && { key: sorted.key, direction: sorted.sortOrder };
}
