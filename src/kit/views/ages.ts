import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import { readsEnglish, userLanguage } from '../layouts/language';

dayjs.extend(relativeTime);

const units = ['year', 'month', 'day', 'hour', 'minute'] as const;

/** Returns the distance from now in the user's language, such as "in 3 days" or "19 hours ago". */
export function distanceFromNow(moment: Date | number): string {
  const time = dayjs(moment);
  if (readsEnglish()) return time.fromNow();
  const now = dayjs();
  const unit = units.find((one) => time.diff(now, one) !== 0) ?? 'second';
  return new Intl.RelativeTimeFormat(userLanguage()).format(time.diff(now, unit), unit);
}
