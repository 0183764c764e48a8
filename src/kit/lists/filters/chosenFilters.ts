import { requestDate, shownDate } from '#core/dates/typedDates';
import { getSystemDate } from '#workspace/utilities/dates';
import { comparisonOf, constraintOf, constraintText, searchTypeOf } from './constraints';
import {
  type ColumnFilter,
  type FilterChoice,
  type FilterColumn,
  type FormValue,
  headingOf,
} from './filterObject';
import { ListFilters } from './filterState';
import type { SavedFilter } from './savedFilters';

/** An active filter, as the user reads it. */
export interface FilterTag {
  label: string;
  value: string;
  ID: string;
  cfg: FilterChoice;
}

interface Chosen {
  choice: FilterChoice;
  /** The values as the user typed them, for the tag and for the form when it opens again. */
  values: FormValue[];
}

const comparisonFor = ({ searchType }: FilterChoice) => comparisonOf(constraintOf(searchType));

function requestValues(choice: FilterChoice, values: FormValue[]): FormValue[] | string {
  switch (comparisonFor(choice)) {
    case 'nothing':
      return getSystemDate();
    case 'date':
    case 'range':
      return values.map(({ name, value }) => ({ name, value: requestDate(value) }));
    default:
      return values.map(({ name, value, amount = value }) => ({ name, value: amount }));
  }
}

/** Returns the values of a filter as the user would type them. */
export function comparedValues(filter: ColumnFilter): unknown[] {
  const { _VALUE_TXT, _VALUE_DATE, _VALUE_DATE2, _VALUE_PERIOD } = filter;
  switch (comparisonOf(filter._CONSTRAINT)) {
    case 'date':
      return [shownDate(_VALUE_DATE)];
    case 'range':
      return [shownDate(_VALUE_DATE), shownDate(_VALUE_DATE2)];
    case 'period':
      return [_VALUE_PERIOD];
    case 'nothing':
      return [];
    default:
      return [_VALUE_TXT];
  }
}

/** Holds the filters of a list together with what the user entered for them. */
export class ChosenFilters {
  readonly state: ListFilters;
  /** Other code may replace a filter. What the user typed then no longer describes it. */
  private readonly chosen = new WeakMap<ColumnFilter, Chosen>();

  /** The filters that were saved with the view are active from the start. */
  constructor(scope: object, saved: SavedFilter[]) {
    this.state = new ListFilters({ scope });
    this.state.getFilters(saved);
  }

  /** Returns whether the filter is valid. If it is not, nothing changes. */
  set(choice: FilterChoice, values: FormValue[]): boolean {
    const { xType, searchType, column, display_badge_label } = choice;
    const fields = this.state.getAjaxParams({
      datatype: xType || 'string',
      searchtype: searchType,
      column,
      formData: requestValues(choice, values),
      display_badge_label,
    });
    const filter = this.filterOn(column);
    if (!fields || !filter) return false;
    this.chosen.set(filter, { choice, values });
    return true;
  }

  /** Returns what the user typed for the current filter of the column. */
  valuesFor(columnId: string): FormValue[] {
    const filter = this.filterOn(columnId);
    return (filter && this.chosen.get(filter)?.values) ?? [];
  }

  tags(columns: FilterColumn[]): FilterTag[] {
    return this.state.columnFilters().map((filter) => {
      const { _FIELD: ID, _CONSTRAINT } = filter;
      const column = columns.find(({ COL_ID }) => COL_ID === ID) ?? { COL_ID: ID };
      const made = {
        xType: column.DATA_TYPE ?? '',
        searchType: searchTypeOf(_CONSTRAINT),
        column: ID,
      };
      const cfg = this.chosen.get(filter)?.choice ?? made;
      return { label: headingOf(column), value: this.describe(filter), ID, cfg };
    });
  }

  /** Two typed values need no further explanation. */
  private describe(filter: ColumnFilter): string {
    const typed = this.chosen.get(filter)?.values.map(({ value }) => value) ?? [];
    if (typed.length > 1) return typed.join(' - ');
    const values = typed.length > 0 ? typed : comparedValues(filter);
    const text = filter._badge_label || values.join(' - ');
    return [constraintText(filter._CONSTRAINT), text].filter(Boolean).join(' ');
  }

  private filterOn(columnId: string): ColumnFilter | undefined {
    return this.state.columnFilters().find(({ _FIELD }) => _FIELD === columnId);
  }
}
