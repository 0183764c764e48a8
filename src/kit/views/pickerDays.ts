import { formatDate } from '#core/dates/dateText';
import { frameworkText } from '#core/texts/frameworkText';
import { format as fill } from '#core/values/format';
import { isArray, isDate } from '#core/values/kinds';
import { type DayRefusal, dayRefusal, midnightOf } from '#forms/values/dates/dayLimits';
import { sixWeeks } from './monthGrid';

/** Which days the user can choose. In the texts, {0} stands for the bound or the day. */
export interface DayRules {
  /** A pattern in single-letter codes, such as "d/m/Y". */
  format: string;
  /** The bounds are inclusive. */
  minValue?: Date;
  minText?: string;
  maxValue?: Date;
  maxText?: string;
  /** Sunday is 0. */
  disabledDays?: readonly number[];
  disabledDaysText?: string;
  /** Holds days, which may be texts in this format, or a pattern for such texts. */
  disabledDates?: readonly (Date | string)[] | RegExp;
  disabledDatesText?: string;
}

export type Holidays = readonly { date: Date; text?: string }[];

export type ParsedHolidays = readonly [readonly number[], readonly (string | undefined)[]];

/** Fields pass the marks to the picker under these names. */
export interface DayMarks {
  markNationalHolidays?: boolean;
  holidayList?: Holidays;
  /** The midnights of the holidays in milliseconds, and their texts at the same indexes. */
  parsedHolidayDates?: ParsedHolidays;
  nationalHolidaysCls?: string;
  /** Holds weekdays, such as "5,6". Without it, Saturday and Sunday are marked. */
  weekEndList?: string;
  weedEndText?: string;
  weekEndCls?: string;
}

export interface PickerDay {
  date: Date;
  classes: string[];
  isDisabled: boolean;
  isOtherMonth: boolean;
  isToday: boolean;
  tip?: string;
}

export const monthsBetween = (one: Date, other: Date): number =>
  (other.getFullYear() - one.getFullYear()) * 12 + other.getMonth() - one.getMonth();

function isListed(day: Date, { disabledDates = [], format }: DayRules): boolean {
  const text = formatDate(day, format);
  if (!isArray(disabledDates)) return text.search(disabledDates as RegExp) >= 0;
  return disabledDates.some(
    (entry) => (isDate(entry) ? formatDate(entry, format) : entry) === text,
  );
}

function refusalBy(day: Date, rules: DayRules): DayRefusal | undefined {
  const { minValue, maxValue, disabledDays } = rules;
  return dayRefusal(day, {
    earliest: minValue,
    latest: maxValue,
    weekdays: disabledDays,
    isListed: (date) => isListed(date, rules),
  });
}

function textOf(refusal: DayRefusal, day: Date, rules: DayRules): string {
  const disabledText = () => frameworkText('ERR_DATE_DISABLED', 'This day cannot be chosen.');
  const dateIn = (date?: Date) => (date ? formatDate(date, rules.format) : '');
  switch (refusal) {
    case 'early': {
      const text = rules.minText ?? frameworkText('ERR_DATE_EARLY', 'Choose {0} or a later day.');
      return fill(text, dateIn(rules.minValue));
    }
    case 'late': {
      const text = rules.maxText ?? frameworkText('ERR_DATE_LATE', 'Choose {0} or an earlier day.');
      return fill(text, dateIn(rules.maxValue));
    }
    case 'weekday':
      return rules.disabledDaysText ?? disabledText();
    case 'listed':
      return fill((rules.disabledDatesText ?? disabledText()).replace('%0', '{0}'), dateIn(day));
  }
}

/** Returns why the user cannot choose a day, if so. */
export function refusalText(day: Date, rules: DayRules): string | undefined {
  const refusal = refusalBy(day, rules);
  return refusal && textOf(refusal, day, rules);
}

/** A holiday on a weekend is marked as a weekend. */
function markOf(day: Date, marks: DayMarks): { classes: string[]; tip?: string } | undefined {
  if (!marks.markNationalHolidays) return undefined;
  const { weekEndList, weekEndCls, nationalHolidaysCls, holidayList, parsedHolidayDates } = marks;
  const weekend = weekEndList?.match(/\d/g)?.map(Number) ?? [0, 6];
  if (weekend.includes(day.getDay())) {
    const tip = marks.weedEndText ?? frameworkText('LBL_WEEK_END', 'Weekend');
    return { classes: ['x-datepickerplus-weekends', weekEndCls ?? ''], tip };
  }
  const [midnights, texts] = parsedHolidayDates ?? [[], []];
  const index = midnights.indexOf(day.getTime());
  if (index < 0 || !holidayList?.length) return undefined;
  const classes = ['x-datepickerplus-nationalholidays', nationalHolidaysCls ?? ''];
  return { classes, tip: texts[index] };
}

function describeDay(date: Date, month: Date, today: Date, settings: DayRules & DayMarks) {
  const distance = monthsBetween(month, date);
  const className = ['x-date-prevday', 'x-date-active', 'x-date-nextday'][distance + 1] ?? '';
  const isToday = date.getTime() === midnightOf(today).getTime();
  const refusal = refusalBy(date, settings);
  const isOutside = refusal === 'early' || refusal === 'late';
  const mark = isOutside ? undefined : markOf(date, settings);
  const classes = [
    ...(refusal ? ['x-date-disabled'] : []),
    ...(mark?.classes ?? []),
    ...(refusal || mark ? [] : [className, isToday ? 'x-date-today' : '']),
  ];
  const todayText = isToday ? frameworkText('LBL_TODAY', 'Today') : undefined;
  const ownTip = refusal ? textOf(refusal, date, settings) : todayText;
  return {
    date,
    classes: classes.filter(Boolean),
    isDisabled: refusal !== undefined,
    isOtherMonth: distance !== 0,
    isToday,
    tip: mark ? mark.tip : ownTip,
  };
}

/** Returns the six weeks in which a date picker shows a month. */
export function pickerDays(
  month: Date,
  settings: DayRules & DayMarks,
  { firstWeekday = 0, today = new Date() } = {},
): PickerDay[] {
  return sixWeeks(month, firstWeekday).map((date) => describeDay(date, month, today, settings));
}
