import type { RequestParams } from '#core/server/requestConfig';
import { type FilterSlot, slotsIn, writeSlots } from '#kit/lists/filters/filterSlots';
import type { FilterRow } from '../filters/filterTypes';
import { filterSlotOf, filterStateOf, rowOfState } from './filterForms';
import type { ListGrid } from './listGrid';

/**
 * Says whether a filter comes from a lookup, which makes it of the text in its field. Only these have the type of the
 * column.
 */
const isOfLookup = (slot: FilterSlot): boolean => '_TYPE' in slot;

/**
 * Adds the list's filters from its plug-in to the requests. There they follow those of business code, which keep
 * their numbers.
 */
export class FilterFields {
  constructor(private readonly grid: ListGrid) {}

  /** Writes the conditions of the plug-in into the store, which then sends them. */
  write(): void {
    const { gridFilter, store } = this.grid;
    if (!gridFilter) return;
    const typeOf = ({ FLD_COLUMN_ID }: FilterRow) => gridFilter.getFilter(FLD_COLUMN_ID)?.type;
    const slots = gridFilter.gridViewFilters.map((row) => filterSlotOf(row, typeOf(row)));
    writeSlots(store.baseParams, slots);
  }

  /** Replaces the list's filters with those of a stored state. */
  restore(): void {
    const { gridFilter, store, _colFilters } = this.grid;
    if (!gridFilter || !_colFilters) return;
    gridFilter.deleteOldFilters(store.baseParams);
    gridFilter.gridViewFilters = _colFilters.map(rowOfState);
  }

  /** Shows the conditions in the menus of their columns, and marks the headers. */
  show(): void {
    const { gridFilter } = this.grid;
    if (!gridFilter) return;
    const { gridViewFilters: rows } = gridFilter;
    if (!rows.length) {
      gridFilter.clearFilters();
      return;
    }
    // A column may have several conditions.
    for (const column of new Set(rows.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID))) {
      const filter = gridFilter.getFilter(column);
      filter?.showRows(rows.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === column));
      filter?.setActive(true, true);
    }
    gridFilter.updateColumnHeadings();
  }

  /** Adds the fields of the widget to a request, which already has those of the store. */
  join(request: RequestParams, fields: RequestParams): void {
    const own = slotsIn(fields);
    const index = own.findLastIndex(isOfLookup);
    const isLookup = fields.LOOKUP_FLAG === 'true' && index >= 0 && this.grid.gridFilter;
    const [preset] = isLookup ? own.splice(index, 1) : [];
    const standing = preset && this.take(preset) ? this.grid.store.baseParams : request;
    const users = slotsIn(standing);
    Object.assign(request, fields);
    writeSlots(request, [...own, ...users]);
  }

  /** Takes over the filter of a lookup. The user can see and clear it in its column, so this happens only once. */
  private take(slot: FilterSlot): boolean {
    const { grid } = this;
    const { gridFilter } = grid;
    if (!gridFilter || grid.gridViewFilters_lookup) return false;
    const preset = rowOfState(filterStateOf(slot));
    grid.gridViewFilters_lookup = [preset];
    const others = gridFilter.gridViewFilters.filter(
      ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== preset.FLD_COLUMN_ID,
    );
    gridFilter.gridViewFilters = [...others, preset];
    grid.setFilters();
    grid.updateColumnHeaders();
    return true;
  }
}
