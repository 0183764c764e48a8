import type { Option } from '../../builders/forms';
import { yearIn } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';
import { holidaysOf } from '../holidays/nationalHolidays';
import { dayText } from '../orders/invoices/paper';

/** Returns the holidays of this year and the next. The app reads them in the user's date format. */
export function holidayOptions({ now, settings }: Context): Option[] {
  const thisYear = yearIn(now());
  const dates = [thisYear, thisYear + 1]
    .flatMap(holidaysOf)
    .map(({ day, text }) => ({ date: inUserFormat(dayText(day), settings), text }));
  return [{ rawKey: '', rawValue: '', categories: [{ cssClass: 'holiday', dates }] }];
}
