/*
 * Builds two linked combo boxes, one for the sort column and one for its direction, and starts
 * them with the sort that sortOf finds. Their select listeners keep the pair consistent: without a
 * column, the direction goes back to the blank entry. createSortByField places the same two boxes
 * in one row.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { OlderComboBox } from '../../olderForms/comboBox/olderComboBox';
import { Composite } from '../../toolkit/fields/composite';
import { sortOf, type ViewColumn } from './viewColumns';

/** The key of the entry for no choice. */
const none = ' ';

/** Lets the user choose the column by which the view is sorted, and the direction. */
export class SortSection {
  readonly column: OlderComboBox;
  readonly direction: OlderComboBox;

  constructor(
    private readonly view: ViewMetadata,
    columns: ViewColumn[],
  ) {
    // If no column is sorted, sortOf returns undefined and both boxes start at the blank key.
    const { key = none, direction = none } = sortOf(columns) ?? {};
    // The present sort column is listed even if it isn't shown, since the box's starting value
    // would otherwise have no entry.
    const listed = columns.filter(
      (column) => (column.isShown && !column.isHeading) || column.key === key,
    );
    const common = {
      combundleKey: VRB.getFWBundleKey(),
      includeSelectOnSingleValue: true,
      flex: 1,
    };
    this.column = new OlderComboBox({
      ...common,
      id: 'SORT_FLD_PREF',
      rawKeys: listed.map((column) => column.key),
      rawValues: listed.map(({ label }) => label),
      value: key,
      listeners: {
        // Position 0 counts as no choice. The direction box is created after this one, so the
        // listener reads it only on selection.
        select: (_field: unknown, _row: unknown, position: number) => {
          if (position === 0) this.direction.setValue(none);
        },
      },
    });
    this.direction = new OlderComboBox({
      ...common,
      id: 'SORT_DIREC_PREF',
      rawKeys: ['ASC', 'DESC'],
      rawValues: [
        frameworkText('LBL_ASC_DIREC', 'Ascending'),
        frameworkText('LBL_DESC_DIREC', 'Descending'),
      ],
      value: direction,
      listeners: {
        // Without a column, the direction has no meaning.
        select: () => {
          if (this.column.getValue() === none) this.direction.setValue(none);
        },
      },
    });
    this.column.setFieldLabel(frameworkText('LBL_SORT_BY', 'Sort by'));
    this.direction.setFieldLabel(frameworkText('LBL_SORT_DIRECTION', 'Direction'));
  }

  createSortByField(): Composite {
    return new Composite({
      fieldLabel: frameworkText('LBL_SORT_BY', 'Sort by'),
      hidden: this.view.FLD_FILTER_IND === 'N',
      items: [this.column, this.direction],
    });
  }
}
