import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';

/** Stands in the lists of the window. */
export interface Entry {
  key: string;
  label: string;
}

/** Describes a column of the view that is being changed. */
export interface ViewColumn extends Entry {
  id: string;
  isHidden: boolean;
  /** The column has no values, only the header above others. */
  isHeading: boolean;
  isShown: boolean;
  isMandatory: boolean;
  isFixed: boolean;
  isFilterable: boolean;
  isSortable: boolean;
  sortOrder: string;
  /** The amounts are in the currency that the user has chosen. */
  isConverted: boolean;
  isGroupable: boolean;
  isGrouped: boolean;
  groupPosition: number;
  /** Says where the column may stand among those that group the records. */
  placement: string;
  staysGrouped: boolean;
}

/** Describes the box with which the user shows or hides a column. */
export interface ColumnBox {
  id: string;
  boxLabel: string;
  checked: boolean;
  disabled: boolean;
  hidden: boolean;
}

/** Records that are grouped by account say of which day they are. */
export const accountColumn = 'ACCT_NBR';
export const accountGroupColumn = 'ACC_GR_NAME';
export const endOfDayColumn = 'PRIOR_DAY_EOD_DATE';

/** Has the menus of the records, and is no column to the user. */
const menuColumn = 'CONTEXT';

/** The framework has the texts of common columns, and the view those of its own. The first name with one counts. */
function labelOf(names: string[], { FLD_BUNDLE_KEY }: ViewMetadata): string {
  const texts = names.map((name) =>
    VRB.getBundleValue(VRB.getFWBundleKey(), `LBL_${name}`, FLD_BUNDLE_KEY),
  );
  return plainText(texts.find(Boolean) ?? '') || names.at(-1) || '';
}

function describe(column: Column, view: ViewMetadata): ViewColumn {
  const { FLD_COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY: key = id } = column;
  // A list that groups its records itself names the columns in the view.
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

/** Such a column has a box without the ending, which says nothing to the user. */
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
        // It stays as it is.
        hidden: isHeading,
      };
    });
}

/** The user can move these. */
export const orderedColumns = (columns: ViewColumn[]): ViewColumn[] =>
  columns.filter(({ isShown, isFixed, isHeading }) => isShown && !isFixed && !isHeading);

/** Returns the columns by which the user can group the records, and those that do so now. */
export function groupingColumns(columns: ViewColumn[]): [offered: Entry[], chosen: Entry[]] {
  const groupable = columns.filter(({ isGroupable }) => isGroupable);
  return [
    groupable.filter(({ isGrouped }) => !isGrouped),
    groupable
      .filter(({ isGrouped }) => isGrouped)
      .sort((one, other) => one.groupPosition - other.groupPosition),
  ];
}

/** Returns the order of the view. The last column with one decides. */
export function sortOf(columns: ViewColumn[]): { key: string; direction: string } | undefined {
  const sorted = columns.findLast(
    ({ isHidden, isSortable, sortOrder }) => !isHidden && isSortable && sortOrder,
  );
  return sorted && { key: sorted.key, direction: sorted.sortOrder };
}
