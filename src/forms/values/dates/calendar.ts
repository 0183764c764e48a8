import { isArray, isDate, isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { preferences } from '#metadata/preferences/preferences';
import { type CheckRules, checkMessage, judge, rulesWith, type Verdict } from '../../checks/judge';
import type { Count } from '../../contract/definition';
import { dayRefusal, midnightOf } from './dayLimits';
import { dayOf, readTypedDate, storedDate } from './typedDate';

interface HolidayCategory {
  cssClass?: string;
  dates?: { date: string; text?: string }[];
}

/** The members have a date field's own names. */
export interface DateSettings {
  /** The bounds are written as the model holds dates, and are inclusive. */
  minValue?: unknown;
  maxValue?: unknown;
  /** These are dates, or written in the user's pattern, as the holidays are. */
  disabledDates?: unknown;
  disabledDatesText?: string;
  /** Sunday is 0. */
  daysOfWeekDisabled?: readonly Count[];
  /** The first row holds the `categories` of holidays. */
  addData?: readonly unknown[];
}

export interface DayMarks {
  isDisabled: boolean;
  isWeekend: boolean;
  /** Lists the style classes of the day's holidays. */
  classes: string[];
  tooltip?: string;
}

const storedFormOf = (given: unknown) =>
  isDate(given) ? storedDate(given) : readTypedDate(String(given));

/** Returns the holidays in a field's additional data, with their dates as the model holds them. */
export function holidaysOf({ addData }: DateSettings) {
  const [first] = addData ?? [];
  const categories = isObject(first) && isArray(first.categories) ? first.categories : [];
  return (categories as HolidayCategory[]).flatMap(({ cssClass, dates }) =>
    (dates ?? []).map(({ date, text }) => ({
      date: storedFormOf(date),
      cssClass,
      text: text && htmlDecode(text),
    })),
  );
}

/** Answers for one day at a time. It reads the settings once, so make a new one when they change. */
export function calendarOf(settings: DateSettings) {
  const { disabledDates } = settings;
  const disabledText = htmlDecode(settings.disabledDatesText);
  const [earliest, latest] = [dayOf(settings.minValue), dayOf(settings.maxValue)];
  const disabled = new Set((isArray(disabledDates) ? disabledDates : []).map(storedFormOf));
  const limits = {
    earliest,
    latest,
    weekdays: settings.daysOfWeekDisabled,
    isListed: (day: Date) => disabled.has(storedDate(day)),
  };
  const weekend = (preferences.getWeekEndList()?.match(/\d/g) ?? []).map(Number);
  const holidays = holidaysOf(settings);

  function marksOf(moment: Date): DayMarks {
    const day = midnightOf(moment);
    const stored = storedDate(day);
    const own = holidays.filter(({ date }) => date === stored);
    return {
      isDisabled: dayRefusal(day, limits) !== undefined,
      isWeekend: weekend.includes(day.getDay()),
      classes: own.flatMap(({ cssClass }) => cssClass || []),
      tooltip: (disabled.has(stored) && disabledText) || own.at(-1)?.text,
    };
  }

  return { earliest, latest, marksOf };
}

export type Calendar = ReturnType<typeof calendarOf>;

/** A field sets this as its standing fault while it holds a text that names no day. */
export const invalidDateMessage = (): string => checkMessage('ERR_INVALID_DATE');

export function judgeDate(stored: unknown, calendar: Calendar, rules: CheckRules): Verdict {
  const day = dayOf(stored);
  const ownFault = () =>
    day && !calendar.marksOf(day).isDisabled ? undefined : invalidDateMessage();
  return judge(stored, rulesWith(rules, { ownFault }));
}
