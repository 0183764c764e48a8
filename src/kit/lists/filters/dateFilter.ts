/*
 * Checks what was entered for a date column and turns it into the date or period fields of a
 * column filter; the comparison behind the constraint decides both the check and the fields.
 */
import { readDate } from '#core/dates/dateText';
import { comparisonOf } from './constraints';
import type { ColumnFilter } from './filterObject';
import { ValueFilter } from './valueFilter';

/** Takes dates as the server does: day, month and four-digit year, with slashes. */
export class DateFilter extends ValueFilter {
  protected override readonly searchTypes = [
    'on',
    'before',
    'after',
    'between',
    'last-n-days',
    'last-n-months',
    'previous-month',
  ];

  protected canCompare(): boolean {
    const isDate = (position: number) => readDate(this.valueAt(position), 'd/m/Y') !== undefined;
    switch (comparisonOf(this.constraint)) {
      case 'text':
        return false;
      // Only digits pass, so "7" is a valid period while "1.5" and an empty entry are refused.
      case 'period':
        return /^\d+$/.test(this.valueAt(0));
      case 'range':
        return isDate(0) && isDate(1);
      // This also covers previous-month, whose one value is the system date.
      default:
        return isDate(0);
    }
  }

  protected comparedValues(): Partial<ColumnFilter> {
    const [first, second] = [this.valueAt(0), this.valueAt(1)];
    const comparison = comparisonOf(this.constraint);
    if (comparison === 'period') return { _VALUE_TXT: '', _VALUE_PERIOD: first };
    const dates = { _VALUE_TXT: '', _VALUE_DATE: first };
    return comparison === 'range' ? { ...dates, _VALUE_DATE2: second } : dates;
  }
}
