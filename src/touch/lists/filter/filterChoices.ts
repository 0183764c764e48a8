import type { FilteredType } from '#kit/lists/filters/singleFilter';

/** A condition that the user can choose. */
export interface FilterChoice {
  value: string;
  label: string;
  /** Returns the text that an empty input shows. */
  placeholder(title: string): string;
  /** The server gets this constraint for the condition. */
  constraint: string;
}

const choice = (
  value: string,
  label: string,
  constraint: string,
  placeholder: FilterChoice['placeholder'],
): FilterChoice => ({ value, label, placeholder, constraint });

const before = (title: string) => ` Before ${title}`;
const on = (title: string) => ` On ${title}`;

/** For texts there is only one condition: the server searches for the words that the user types. */
export const filterChoices: Record<FilteredType, FilterChoice[]> = {
  string: [],
  float: [
    choice('equal', 'Equals', '=', (title) => `${title} Equals`),
    choice('Greater', 'Greater than', '>', (title) => `${title} Greater than`),
    choice('Less', 'Less than', '<', (title) => `${title} Less than`),
  ],
  date: [
    choice('before', 'Before', 'lt', before),
    choice('after', 'After', 'gt', (title) => ` After ${title}`),
    choice('on', 'On', 'dtEquals', on),
    choice('between', 'Between', 'range', (title) => ` After ${title}`),
    choice('prevmonth', 'Previous Month', 'PREVIOUS_MONTH', on),
    choice('lastnoofdays', 'Last No of days', 'LAST_N_DAY', () => ' Last number of days'),
    choice('lastnoofmonths', 'Last No of months', 'LAST_N_MONTH', () => ' Last number of months'),
  ],
};

export const textConstraint = 'contains';

/** The second date ends a range. */
export const rangeEndPlaceholder = before;
