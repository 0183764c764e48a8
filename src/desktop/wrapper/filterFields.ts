import type { RequestParams } from '#core/server/requestConfig';
import { ChosenFilters } from '#kit/lists/filters/chosenFilters';
import type { FilterChoice, FormValue } from '#kit/lists/filters/filterObject';
import { joinEarlierFilters, takeFilters } from '#kit/lists/filters/requestFields';
import { type ColumnFilter, filterLists } from '#kit/widgets/wrapper/filterLists';

/** Returns the fields of requests with these filters added to the present ones, or undefined if a value is wrong. */
export function filterFields(
  inForce: RequestParams,
  filters: ColumnFilter[],
): RequestParams | undefined {
  const chosen = new ChosenFilters({}, []);
  takeFilters({ ...inForce }, chosen.state);
  const [choices, values] = filterLists(filters);
  const areValid = choices.map((choice, index) =>
    chosen.set(choice as FilterChoice, values[index] as FormValue[]),
  );
  if (!areValid.every(Boolean)) return undefined;
  const changed = filters.map(({ columnId }) => columnId);
  return joinEarlierFilters(chosen.state.mergeFilterParams(), inForce, changed);
}
