import { formatDate, readDate } from '#core/dates/dateText';
import { isDate } from '#core/values/kinds';
import { convertStringToDateObject } from '#workspace/utilities/dates';
import { utility } from '../page/utility';

/** The last part is the day. */
type DateParts = [year: number, month: string, day: string];

declare global {
  interface TouchUtility {
    /** Converts a date to another format. A text that can't be read stays as it is. */
    formatDate(value?: unknown, inputFormat?: string, outputFormat?: string): string;
    /** Splits a date, or a text with day, month and year. The default is today. */
    splitDate(date?: unknown, monthInc?: boolean): DateParts | undefined;
  }
}

const twoDigits = (value: number): string => String(value).padStart(2, '0');

Object.assign(utility, {
  formatDate(value, inputFormat = 'd/m/Y', outputFormat = 'm/d/Y') {
    if (!value) return '';
    if (isDate(value)) return formatDate(value, outputFormat);
    const text = String(value);
    const [dateText = text] = /\d{2}\/\d{2}\/\d{4}/.exec(text) ?? [];
    const date = readDate(dateText, inputFormat);
    return date ? formatDate(date, outputFormat) : text;
  },
  splitDate(given, monthInc) {
    const date = given ? convertStringToDateObject(given) : new Date();
    if (!isDate(date)) return undefined;
    const month = date.getMonth() + (monthInc === false ? 0 : 1);
    return [date.getFullYear(), twoDigits(month), twoDigits(date.getDate())];
  },
} satisfies Partial<TouchUtility>);
