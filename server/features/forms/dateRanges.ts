import { dayIn } from '../../core/indiaTime';

/** An entry of a view's `FLD_POSSIBLE_DATE_FILTERS`. A first day of "-1" means all days. */
export interface DateRange {
  FROM_DATE?: string;
  TO_DATE?: string;
  DISPLAY_NM?: string;
  IS_DEFAULT_FILTER?: 'Y';
}

/** Returns the usual ranges for this day. */
export function usualRanges(today: Date) {
  const [year = 0, month = 0] = dayIn(today).split('-').map(Number);
  const written = (inMonth: number, day: number) =>
    new Date(year, inMonth - 1, day).toLocaleDateString('en-GB');
  const months = (DISPLAY_NM: string, first: number, last: number) => ({
    DISPLAY_NM,
    FROM_DATE: written(first, 1),
    TO_DATE: written(last + 1, 0),
  });
  return [
    { FROM_DATE: '-1', TO_DATE: '-1', IS_DEFAULT_FILTER: 'Y' },
    months('This month', month, month),
    months('Last month', month - 1, month - 1),
    months('This year', 1, 12),
  ] satisfies DateRange[];
}
