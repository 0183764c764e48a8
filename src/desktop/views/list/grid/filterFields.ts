import type { RequestParams } from '#core/server/requestConfig';
import { type FilterSlot, slotsIn, writeSlots } from '#kit/lists/filters/filterSlots';
import type { FilterRow } from '../filters/filterTypes';
import { rowOfState, slotOf, stateOf } from './filterForms';
import type { ListGrid } from './listGrid';

/** The filter that a lookup makes of the text in its field carries the type of the column besides. */
const isOfLookup = (slot: FilterSlot): boolean => '_TYPE' in slot;

/**
 * Brings the filters of a list from its plug-in into the requests. There they follow those of business code, which
 * keep their numbers.
 */
export class FilterFields {
  constructor(private readonly grid: ListGrid) {}

  /** The store sends the rows in force from now on. */
  write(): void {
    const { gridFilter, store } = this.grid;
    if (!gridFilter) return;
    const typeOf = ({ FLD_COLUMN_ID }: FilterRow) => gridFilter.getFilter(FLD_COLUMN_ID)?.type;
    const slots = gridFilter.gridViewFilters.map((row) => slotOf(row, typeOf(row)));
    writeSlots(store.baseParams, slots);
  }

  /** Takes the filters of a stored state in place of those that the list has. */
  restore(): void {
    const { gridFilter, store, _colFilters } = this.grid;
    if (!gridFilter || !_colFilters) return;
    gridFilter.deleteOldFilters(store.baseParams);
    gridFilter.gridViewFilters = _colFilters.map(rowOfState);
  }

  /** Shows the rows in force in the menus of their columns, and marks the headers. */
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

  /** Adds the fields of the widget to a request, which has those of the store. */
  join(request: RequestParams, fields: RequestParams): void {
    const own = slotsIn(fields);
    const place = own.findLastIndex(isOfLookup);
    const isLookup = fields.LOOKUP_FLAG === 'true' && place >= 0 && this.grid.gridFilter;
    const [preset] = isLookup ? own.splice(place, 1) : [];
    const standing = preset && this.take(preset) ? this.grid.store.baseParams : request;
    const users = slotsIn(standing);
    Object.assign(request, fields);
    writeSlots(request, [...own, ...users]);
  }

  /** The user sees the filter of a lookup in its column, and can clear it. So it is taken only once. */
  private take(slot: FilterSlot): boolean {
    const { grid } = this;
    const { gridFilter } = grid;
    if (!gridFilter || grid.gridViewFilters_lookup) return false;
    const preset = rowOfState(stateOf(slot));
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
