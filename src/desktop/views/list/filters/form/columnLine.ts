import { frameworkText } from '#core/texts/frameworkText';
import { ChosenFilters } from '#kit/lists/filters/chosenFilters';
import type { ColumnFilter } from '#kit/lists/filters/filterObject';
import type { FilterRow } from '#kit/lists/filters/filterRows';
import { type FilterSlot, slotsIn } from '#kit/lists/filters/filterSlots';
import { FilterLine } from '../../../../controls/filterWindow/filterLine';
import { Container } from '../../../../toolkit/base/container';
import { DropDown } from '../../../../toolkit/fields/dropDown';

interface ColumnLineSettings {
  /** The columns to choose from. */
  columns: FilterRow[];
  /** The column until the user chooses another. */
  usualColumn: string;
  /** The beginning of the names by which business code finds the fields. */
  fieldName: string;
}

/** Lets the user choose a column, and enter a condition on it. */
export class ColumnLine extends Container {
  declare columns: FilterRow[];
  declare usualColumn: string;
  declare fieldName: string;
  declare private column: DropDown;
  private condition?: FilterLine;

  constructor(settings: ColumnLineSettings) {
    super({ ...settings, cls: 'vq-column-line' } as object);
  }

  override initComponent(): void {
    super.initComponent();
    const name = `${this.fieldName}_FIELD`;
    this.column = new DropDown({
      itemId: name,
      name,
      store: this.columns.map(({ column, heading }) => [column, heading]),
      editable: false,
    });
    this.column.on('afterrender', ({ input }: DropDown) => {
      input.ariaLabel = frameworkText('LBL_COLUMN', 'Column');
    });
    this.column.on('select', () => this.showCondition());
    this.add(this.column);
    this.showFilter();
  }

  /** Shows a filter of the list, or an empty one. */
  showFilter(filter?: ColumnFilter): void {
    this.column.setValue(filter?._FIELD ?? this.usualColumn);
    this.showCondition(filter);
  }

  /** Returns the filter, if there is one, in the format of requests. A wrong value is marked, and gives undefined. */
  read(): FilterSlot[] | undefined {
    const chosen = new ChosenFilters(this, []);
    return this.condition?.putInto(chosen) ? slotsIn(chosen.state.mergeFilterParams()) : undefined;
  }

  /** Gives the focus to the wrong value. */
  override focus(): void {
    this.condition?.focus();
  }

  private showCondition(filter?: ColumnFilter): void {
    const row = this.columns.find(({ column }) => column === this.column.getValue());
    if (this.condition) this.remove(this.condition);
    this.condition = row && new FilterLine({ row, filter, fieldName: this.fieldName });
    if (this.condition) this.add(this.condition);
    this.doLayout();
  }
}
