import type { RequestParams } from '#core/server/requestConfig';
import { isList } from '#workspace/widgets/viewTypes';
import { ChosenFilters } from '../../lists/filters/chosenFilters';
import { joinEarlierFilters } from '../../lists/filters/earlierFilters';
import type { FilterChoice, FormValue } from '../../lists/filters/filterObject';
import { takeFilters } from '../../lists/filters/requestFields';
import { filterLists, type ScriptFilter } from './filterLists';

/** Returns whether business code can filter the records of a view. Other views have none, or need all of them. */
export const isFilterable = (viewType: string): boolean =>
  isList(viewType) || viewType === 'CHART' || viewType === 'TEMPLATE';

/** Returns the fields of requests with these filters added to the present ones, or undefined if a value is wrong. */
export function filterFields(
  inForce: RequestParams,
  filters: ScriptFilter[],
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
