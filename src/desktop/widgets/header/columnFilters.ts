import type { RequestParams } from '#core/server/requestConfig';
import { slotsIn } from '#kit/lists/filters/filterSlots';
import { ListFilters } from '#kit/lists/filters/filterState';
import { takeFilters } from '#kit/lists/filters/requestFields';
import { byId } from '../../toolkit/base/componentTable';
import { QMM } from '../multiView/multiViewModel';
import { type FilterableGrid, loadWith } from './filterableGrid';
import type { MultiViewHeader } from './headerTypes';

/**
 * Keeps the filters of the columns. A grid sends them with its own fields. For a view without a grid, and for a
 * search, they wait here until the view requests records.
 */
export class ColumnFilters {
  /** The fields by the id of the view, since views may have different columns. */
  private readonly waiting = new Map<string, RequestParams>();

  /** If the page already shows the same widget, this one begins with its filters. */
  constructor(private readonly header: MultiViewHeader) {
    const standing = byId(header.id) as MultiViewHeader | undefined;
    const viewId = standing?.getSelectedViewId();
    if (standing && viewId) this.waiting.set(viewId, standing.getPendingFilters());
  }

  /** The filters that the next request of the view has to send. */
  get pending(): RequestParams {
    return this.waiting.get(this.viewId) ?? {};
  }

  /** All filters that apply now, with the other fields of a grid. */
  get inForce(): RequestParams {
    return { ...this.grid?.getStore().baseParams, ...this.pending };
  }

  keep(fields: RequestParams): void {
    this.waiting.set(this.viewId, fields);
  }

  /** Loads the view with these filters in place of the earlier ones. */
  apply(fields: RequestParams): void {
    const { grid, header } = this;
    if (!grid) {
      this.keep(fields);
      header.refresh();
      return;
    }
    this.waiting.delete(this.viewId);
    removeFilters(grid.getStore().baseParams);
    // Without any filter, the plug-in drops those that it has.
    pluginOf(grid)?.permanentState(slotsIn(fields).length ? fields : undefined);
    loadWith(grid, fields);
  }

  clear(): void {
    const { grid, header } = this;
    const wasFiltered = Number(this.inForce.COLUMN_COUNT) > 0;
    this.waiting.delete(this.viewId);
    if (grid) {
      const plugin = pluginOf(grid);
      const { baseParams = {} } = grid.getStore();
      plugin?.deleteOldFilters(baseParams);
      removeFilters(baseParams);
      plugin?.permanentState();
      if (!QMM.isIFrameView(header.vmd)) {
        plugin?.clearFilters();
        plugin?.clearFilterValues();
      }
    }
    if (!wasFiltered) return;
    if (grid) grid.getStore().load?.();
    else header.refresh();
  }

  private get viewId(): string {
    return this.header.getSelectedViewId() ?? '';
  }

  private get grid(): FilterableGrid | undefined {
    return this.header.getGridCmp() as FilterableGrid | undefined;
  }
}

const removeFilters = (fields: RequestParams = {}) => takeFilters(fields, new ListFilters());

const pluginOf = ({ filters, gridFilter }: FilterableGrid) => filters ?? gridFilter;
