import { readDate } from '#core/dates/dateText';
import { requestFormat, shownDate } from '#core/dates/typedDates';
import { LOGGER } from '#core/log/logger';
import type { RequestParams } from '#core/server/requestConfig';
import { leave } from '#kit/leaving/leave';
import { type ChosenRange, chosenRangeFields } from '#kit/widgets/dateRange';
import { FilterWindow } from '../../controls/filterWindow/filterWindow';
import { byId } from '../../toolkit/base/componentTable';
import { ColumnFilters } from './columnFilters';
import { type FilterableGrid, loadWith } from './filterableGrid';
import type { HeaderFilters, MultiViewHeader } from './headerTypes';

const isDay = (value: unknown): boolean =>
  !value || readDate(String(value), requestFormat) !== undefined;

/** Filters the view on show by its columns and by a range of dates. */
export class FiltersPart implements HeaderFilters {
  private readonly columns: ColumnFilters;
  /** Missing until the user has chosen a range, or all days. */
  private range?: ChosenRange;

  /** If the page already shows the same widget, this one begins with its range of dates. */
  constructor(private readonly header: MultiViewHeader) {
    this.columns = new ColumnFilters(header);
    this.range = (byId(header.id) as MultiViewHeader | undefined)?.getChosenRange();
  }

  getChosenRange(): ChosenRange | undefined {
    return this.range;
  }

  clearFilters(): void {
    this.columns.clear();
  }

  applyFilterFromTree(id: string, field: string): void {
    this.columns.apply({
      FILTER1_FIELD: field,
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: id,
      FILTER1_VALUE_DATE: '',
      FILTER1_VALUE_DATE2: '',
      FILTER1_VALUE_TIME: ' Select',
      FILTER1_VALUE_TIME2: ' Select',
      COLUMN_COUNT: 1,
      IS_FILTER_FORM: true,
    });
  }

  getColumnFilters(): RequestParams {
    return this.columns.inForce;
  }

  applyColumnFilters(fields: RequestParams): void {
    this.columns.apply(fields);
  }

  /** Draws the view again, which then requests these records. */
  search(fields: RequestParams): void {
    this.columns.keep(fields);
    this.header.drawView();
  }

  getPendingFilters(): RequestParams {
    return this.columns.pending;
  }

  filter(): void {
    new FilterWindow({ mvh: this.header }).show();
  }

  showHighlightInd(): void {}

  applyDateFilter(values: ChosenRange, reloads = false): void {
    const { grid, header } = this;
    const range = chosenRangeFields(values);
    const { FILTER_DATE_VALUE_DATE: from, FILTER_DATE_VALUE_DATE2: to } = range;
    if (!isDay(from) || !isDay(to)) {
      LOGGER.error(`No view can be filtered by the days "${from}" to "${to}".`);
      return;
    }
    // The desktop's servers read these days in the user's own format.
    const fields = {
      ...range,
      FILTER_DATE_VALUE_DATE: shownDate(from),
      FILTER_DATE_VALUE_DATE2: shownDate(to),
    };
    if (reloads) {
      this.clearDateFilter(false);
      this.range = { ...values };
    }
    if (reloads && grid) {
      datePluginOf(grid)?.permanentState(fields);
      loadWith(grid, fields);
      return;
    }
    header.dateFilters = fields;
    if (reloads) header.refresh();
  }

  clearDateFilter(reloads = false): void {
    const { grid, header } = this;
    header.dateFilters = {};
    const standing = grid?.getStore().baseParams;
    if (grid && standing) {
      for (const name of Object.keys(chosenRangeFields({}))) delete standing[name];
      datePluginOf(grid)?.permanentState(standing);
    }
    if (!reloads) return;
    this.range = {};
    if (grid) grid.getStore().load?.();
    else header.refresh();
  }

  /**
   * The range lies in the store of the grid, so it is copied for the next view. The form above the views still shows
   * it.
   */
  passOnDateFilter(): void {
    const standing = this.grid?.getStore().baseParams;
    if (!standing?.FILTER_DATE_CONSTRAINT) return;
    const names = Object.keys(chosenRangeFields({}));
    this.header.dateFilters = Object.fromEntries(names.map((name) => [name, standing[name]]));
  }

  replaceRecords(step: () => void): void {
    const view = this.header.getGridCmp() ?? this.header.getPanelCmp();
    if (view?.element) leave(step, view.element, true);
    else step();
  }

  private get grid(): FilterableGrid | undefined {
    return this.header.getGridCmp() as FilterableGrid | undefined;
  }
}

/** Only these grids keep a range of dates. */
function datePluginOf({ xtype, filters, gridFilter }: FilterableGrid) {
  if (xtype === 'paginggrid') return filters;
  return xtype === 'livegrid' || xtype === 'groupgrid' ? gridFilter : undefined;
}
