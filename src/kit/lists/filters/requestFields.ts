import { stringToBoolean } from '#core/values/flags';
import type { ColumnFilter } from './filterObject';
import { countIn, type FilterSlot, slotsIn, writeSlots } from './filterSlots';
import type { ListFilters } from './filterState';

type Fields = Record<string, unknown>;

/** Returns the number for one more filter in a request. */
const nextFilterNumber = (fields: Fields): number => slotsIn(fields).length + 1;

/** Puts the user's filters into a request, after those that business code has put there. */
export function addFilters(fields: Fields, state: ListFilters): void {
  Object.assign(fields, state.mergeFilterParams(nextFilterNumber(fields)));
}

/** Adds one filter to those that are in a request. */
export function addFilter(fields: Fields, filter: FilterSlot): void {
  const number = nextFilterNumber(fields);
  for (const [member, value] of Object.entries(filter)) fields[`FILTER${number}${member}`] = value;
  Object.assign(fields, { COLUMN_COUNT: number, IS_FILTER_FORM: 'true' });
}

/** Limits a request to the records with this text in a column. Its other filters stay. */
export const addTextFilter = (
  fields: Fields,
  { column, type, text }: { column: string; type?: string; text: string },
): void =>
  addFilter(fields, {
    _FIELD: column,
    _CONSTRAINT: 'contains',
    _VALUE_TXT: text,
    _TYPE: type,
  });

/** Removes the filters from a request, and returns them. */
function withdrawFilters(fields: Fields): ColumnFilter[] {
  const count = countIn(fields);
  if (count === 0) return [];
  const slots = slotsIn(fields).slice(0, count);
  writeSlots(fields, []);
  return slots.map(({ _LABEL: _badge_label, ...slot }) => {
    const label = _badge_label === undefined ? {} : { _badge_label };
    return { ...slot, ...label } as unknown as ColumnFilter;
  });
}

/**
 * Turns the filters of business code into the user's own, so that the user sees them and can remove
 * them.
 */
export function takeFilters(fields: Fields, state: ListFilters): void {
  for (const filter of withdrawFilters(fields)) state.doParams(filter);
}

/**
 * Shows the filters that business code has put into a request, if it wants that. A list to which the
 * user returns gets back the user's own ones, and keeps them. All others are in force only as long as
 * business code sends them.
 */
export function showFilters(fields: Fields, state: ListFilters): void {
  const isShown = stringToBoolean(fields.showFilterBadge);
  if (isShown && stringToBoolean(fields.applyFilters)) takeFilters(fields, state);
  state.setGiven(isShown ? withdrawFilters(fields) : []);
}
