import { takeStep } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import type { ColumnFilter } from '#kit/lists/filters/filterObject';
import { conditionOf, type FilterRow as OfferedColumn } from '#kit/lists/filters/filterRows';
import { type FilterSlot, writeSlots } from '#kit/lists/filters/filterSlots';
import { submitOnEnter } from '../../../../controls/filterWindow/submitOnEnter';
import { Container } from '../../../../toolkit/base/container';
import { Button } from '../../../../toolkit/buttons/button';
import { filterSlotOf, filterStateOf, rowOfState } from '../../grid/filterForms';
import type { ListGrid } from '../../grid/listGrid';
import type { FilterRow } from '../filterTypes';
import { ColumnLine } from './columnLine';
import './listFilterForm.css';

interface ListFilterFormSettings {
  grid: ListGrid;
  /** The columns by which the user can filter. */
  columns: OfferedColumn[];
}

/**
 * Stands above a list, and filters it by two columns. These are the filters of the columns themselves, so their menus
 * show them, too, and the form shows those that the user sets there.
 */
export class ListFilterForm extends Container {
  declare grid: ListGrid;
  declare columns: OfferedColumn[];
  declare private lines: ColumnLine[];
  /** The filters of the list when the form last showed or set them. */
  declare private known: FilterRow[];
  /** Those of them that the lines have. */
  declare private held: FilterRow[];

  constructor(settings: ListFilterFormSettings) {
    super({ ...settings, cls: 'vq-list-filter-form' } as object);
  }

  override initComponent(): void {
    super.initComponent();
    const { columns, grid } = this;
    Object.assign(this, { known: [], held: [] });
    this.lines = ['FILTER1', 'FILTER2'].map((fieldName, index) => {
      const usualColumn = (columns[index] ?? columns[0])?.column ?? '';
      return new ColumnLine({ columns, usualColumn, fieldName });
    });
    const text = frameworkText('LBL_APPLY', 'Apply');
    this.add(...this.lines, new Button({ text, handler: () => this.apply() }));
    this.on('submit', () => this.apply());
    this.listen(grid.store, 'loadstart', () => this.showFilters());
  }

  override initEvents(): void {
    super.initEvents();
    submitOnEnter(this);
  }

  private get filters(): FilterRow[] {
    return this.grid.gridFilter?.gridViewFilters ?? [];
  }

  /** Shows the filters of the list, unless it still has the same. What the user is typing then stays. */
  private showFilters(): void {
    const { filters, lines } = this;
    if (JSON.stringify(filters) === JSON.stringify(this.known)) return;
    this.known = filters;
    this.held = filters.filter((row) => this.canShow(row)).slice(0, lines.length);
    for (const [index, line] of lines.entries()) {
      const row = this.held[index];
      line.showFilter(row && (filterSlotOf(row) as unknown as ColumnFilter));
    }
  }

  private canShow(row: FilterRow): boolean {
    const column = this.columns.find((one) => one.column === row.FLD_COLUMN_ID);
    return Boolean(column && conditionOf(column, filterSlotOf(row) as unknown as ColumnFilter));
  }

  /**
   * Runs a step that needs the filter which the user reads here, also if they haven't applied it yet. A wrong value keeps
   * the step back.
   */
  finish(step: () => void): void {
    const own = this.read();
    if (!own) return;
    const rows = own.map((slot) => rowOfState(filterStateOf(slot)));
    if (JSON.stringify(rows) === JSON.stringify(this.held)) step();
    else this.takeOver(own, step);
  }

  private apply(): void {
    const own = this.read();
    if (own) this.takeOver(own);
  }

  /** Returns nothing if a value is wrong, which then gets the focus. */
  private read(): FilterSlot[] | undefined {
    const { lines } = this;
    const read = lines.map((line) => line.read());
    const wrong = lines[read.indexOf(undefined)];
    wrong?.focus();
    return wrong ? undefined : read.flatMap((slots) => slots ?? []);
  }

  private takeOver(own: FilterSlot[], next?: () => void): void {
    const filter = () => {
      this.filterBy(own);
      next?.();
    };
    takeStep(filter, this.grid.element, true);
  }

  /** Replaces the filters that the form has shown. Those of other columns stay. */
  private filterBy(own: FilterSlot[]): void {
    const { grid, held } = this;
    const others = this.filters
      .filter(
        (row) => !held.includes(row) && !own.some((slot) => slot._FIELD === row.FLD_COLUMN_ID),
      )
      .map((row) => filterSlotOf(row));
    const fields = {};
    writeSlots(fields, [...own, ...others]);
    grid.gridFilter?.permanentState(own.length + others.length ? fields : undefined);
    this.known = this.filters;
    this.held = this.filters.slice(0, own.length);
    grid.refresh();
  }
}
