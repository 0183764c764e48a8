import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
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
  [key, name]: [key: string, fallback: string],
  constraint: string,
  placeholder: FilterChoice['placeholder'],
): FilterChoice => ({
  value,
  get label() {
    return frameworkText(key, name);
  },
  placeholder,
  constraint,
});

/** Returns a function that puts the title of the column into a text. */
const hint = (key: string, fallback: string) => (title: string) =>
  format(frameworkText(key, fallback), title);

const before = hint('MSG_BEFORE_VALUE', ' Before {0}');
const after = hint('MSG_AFTER_VALUE', ' After {0}');
const on = hint('MSG_ON_VALUE', ' On {0}');

/** For texts there is only one condition: the server searches for the words that the user types. */
export const filterChoices: Record<FilteredType, FilterChoice[]> = {
  string: [],
  float: [
    choice('equal', ['LBL_FILTER_EQUALS', 'Equals'], '=', hint('MSG_VALUE_EQUALS', '{0} Equals')),
    choice(
      'Greater',
      ['LBL_FILTER_GREATER', 'Greater than'],
      '>',
      hint('MSG_VALUE_ABOVE', '{0} Greater than'),
    ),
    choice('Less', ['LBL_FILTER_LESS', 'Less than'], '<', hint('MSG_VALUE_BELOW', '{0} Less than')),
  ],
  date: [
    choice('before', ['LBL_FILTER_BEFORE', 'Before'], 'lt', before),
    choice('after', ['LBL_FILTER_AFTER', 'After'], 'gt', after),
    choice('on', ['LBL_FILTER_ON', 'On'], 'dtEquals', on),
    choice('between', ['LBL_FILTER_BETWEEN', 'Between'], 'range', after),
    choice('prevmonth', ['LBL_FILTER_LAST_MONTH', 'Previous Month'], 'PREVIOUS_MONTH', on),
    choice(
      'lastnoofdays',
      ['LBL_FILTER_LAST_DAYS', 'Last No of days'],
      'LAST_N_DAY',
      hint('MSG_NUMBER_OF_DAYS', ' Last number of days'),
    ),
    choice(
      'lastnoofmonths',
      ['LBL_FILTER_LAST_MONTHS', 'Last No of months'],
      'LAST_N_MONTH',
      hint('MSG_NUMBER_OF_MONTHS', ' Last number of months'),
    ),
  ],
};

export const textConstraint = 'contains';

/** The second date ends a range. */
export const rangeEndPlaceholder = before;
