import { isRightToLeft } from '#kit/layouts/direction';
import { readsEnglish } from '#kit/layouts/language';
import { dateNames } from '#kit/views/dateNames';

const englishDays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
const arabicDays = ['الأحد', 'الإثنين', 'الثلاثاء', 'الأربعاء', 'الخميس', 'الجمعة', 'السبت'];

const arabicMonths = [
  ...['يناير', 'فبراير', 'مارس', 'أبريل', 'مايو', 'يونيو'],
  ...['يوليو', 'أغسطس', 'سبتمبر', 'أكتوبر', 'نوفمبر', 'ديسمبر'],
];

const aSunday = 4;

/** Returns the names above the columns of a calendar, from Sunday on. */
export function dayNames(): string[] {
  if (isRightToLeft()) return arabicDays;
  if (readsEnglish()) return englishDays;
  return englishDays.map((_, index) =>
    dateNames(new Date(1970, 0, aSunday + index), { weekday: 'short' }),
  );
}

export const twoDigits = (date: Date): string => String(date.getDate()).padStart(2, '0');

/** Names a day in English, as "Fri Aug 15". */
export const englishDay = (date: Date): string => date.toDateString().slice(0, 10);

/** Names a day in the user's language, or in Arabic where the page runs from right to left. */
export function localDay(date: Date): string {
  if (isRightToLeft()) {
    return `${arabicDays[date.getDay()]} ${arabicMonths[date.getMonth()]} ${twoDigits(date)}`;
  }
  if (readsEnglish()) return englishDay(date);
  return dateNames(date, { weekday: 'short', month: 'short', day: '2-digit' });
}
