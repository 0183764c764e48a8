import { isRightToLeft } from '#kit/layouts/direction';

const englishDays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
const arabicDays = ['الأحد', 'الإثنين', 'الثلاثاء', 'الأربعاء', 'الخميس', 'الجمعة', 'السبت'];

const arabicMonths = [
  ...['يناير', 'فبراير', 'مارس', 'أبريل', 'مايو', 'يونيو'],
  ...['يوليو', 'أغسطس', 'سبتمبر', 'أكتوبر', 'نوفمبر', 'ديسمبر'],
];

/** Returns the names above the columns of a calendar, from Sunday on. */
export const dayNames = (): string[] => (isRightToLeft() ? arabicDays : englishDays);

export const twoDigits = (date: Date): string => String(date.getDate()).padStart(2, '0');

/** Names a day in English, as "Fri Aug 15". */
export const englishDay = (date: Date): string => date.toDateString().slice(0, 10);

/** Names a day in English, or in Arabic where the page runs from right to left. */
export const localDay = (date: Date): string =>
  isRightToLeft()
    ? `${arabicDays[date.getDay()]} ${arabicMonths[date.getMonth()]} ${twoDigits(date)}`
    : englishDay(date);
