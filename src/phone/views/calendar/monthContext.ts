import { formatDate } from '#core/dates/dateText';
import type { StoreRecord } from '#core/store/storeRecord';
import { htmlDecode } from '#core/values/texts';
import { dateNames } from '#kit/views/dateNames';
import { monthGrid } from '#kit/views/monthGrid';

interface DayEvent {
  TEXT?: string;
  COLOR?: string;
}

/** A record of the server for one day. */
export interface DayRecord extends StoreRecord {
  DATE?: string;
  EVENTS?: DayEvent[] | '';
}

/** The page and the records write days in different formats. */
const codes = { page: 'm/d/Y', record: 'd/m/Y' };

export const recordDate = (day: string): string => day.replace(/^(\d+)\/(\d+)/, '$2/$1');

/** A week that begins on a Sunday, like those of the grid. */
const sampleWeek = Array.from({ length: 7 }, (_, day) => new Date(2023, 0, day + 1));

/** Returns the data for the template of a month. */
export function monthContext(month: Date, records: DayRecord[]) {
  const events = new Map<string | undefined, DayEvent[]>();
  for (const { DATE, EVENTS } of records) {
    const written = (EVENTS || []).map((event) => ({ ...event, TEXT: htmlDecode(event.TEXT) }));
    events.set(DATE, [...(events.get(DATE) ?? []), ...written]);
  }
  const today = formatDate(new Date(), codes.page);
  const cellOf = (date?: Date) => {
    if (!date) return {};
    const day = formatDate(date, codes.page);
    return {
      day,
      number: date.getDate(),
      isToday: day === today,
      events: events.get(formatDate(date, codes.record)),
    };
  };
  return {
    title: dateNames(month, { month: 'long', year: 'numeric' }),
    weekdays: sampleWeek.map((date) => dateNames(date, { weekday: 'short' })),
    weeks: monthGrid(month).map((week) => week.map(cellOf)),
  };
}
