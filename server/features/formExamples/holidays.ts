import type { Option } from '../../builders/forms';
import type { Context } from '../../core/marketplace';

const holidays = [
  { day: '26', month: '01', text: 'Republic Day' },
  { day: '01', month: '05', text: 'Labour Day' },
  { day: '15', month: '08', text: 'Independence Day' },
  { day: '02', month: '10', text: 'Gandhi Jayanti' },
  { day: '25', month: '12', text: 'Christmas Day' },
];

/** Returns the holidays of this year and the next. The app reads them in the user's pattern. */
export function holidayOptions({ now, settings }: Context): Option[] {
  const thisYear = now().getFullYear();
  const dates = [thisYear, thisYear + 1].flatMap((year) =>
    holidays.map(({ day, month, text }) => ({
      date: String(settings.setDateFormat)
        .replace('dd', day)
        .replace('MM', month)
        .replace('yyyy', String(year)),
      text,
    })),
  );
  return [{ rawKey: '', rawValue: '', categories: [{ cssClass: 'holiday', dates }] }];
}
