import type { Option } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { holidaysOf } from '../holidays/nationalHolidays';

/** Returns the holidays of this year and the next. The app reads them in the user's date format. */
export function holidayOptions({ now, settings }: Context): Option[] {
  const thisYear = now().getFullYear();
  const dates = [thisYear, thisYear + 1].flatMap(holidaysOf).map(({ day, text }) => {
    const [year = '', month = '', date = ''] = day.split('-');
    const pattern = String(settings.setDateFormat);
    return {
      date: pattern.replace('dd', date).replace('MM', month).replace('yyyy', year),
      text,
    };
  });
  return [{ rawKey: '', rawValue: '', categories: [{ cssClass: 'holiday', dates }] }];
}
