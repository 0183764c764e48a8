/*
 * Answers the calendar's request with the closed days of the current and the next year, and serves
 * its help page. The action takes the year from the server's clock, builds the weekends of both
 * years and then appends their holidays. That order matters, because the reader lets the later
 * entry for a date win.
 */
import type { Action, Feature } from '../../core/feature';
import { yearIn } from '../../core/indiaTime';
import { html, page } from '../../core/transport/page';
import { addDays } from '../orders/records/days';
import { holidaysOf } from './nationalHolidays';

function weekendsOf(year: number): string[] {
  const days: string[] = [];
  // The days are ISO texts, so the loop ends when the text no longer starts with the year: after
  // 2026-12-31 comes 2027-01-01.
  for (let day = `${year}-01-01`; day.startsWith(String(year)); day = addDays(day, 1)) {
    // A date without a time is read as UTC, so the UTC weekday is right in whatever zone the
    // server runs.
    if ([0, 6].includes(new Date(day).getUTCDay())) days.push(day);
  }
  return days;
}

/** If a day has two entries, the later one counts, so a holiday overrides the weekend. */
const holidayList: Action = (_, { now }) => {
  const thisYear = yearIn(now());
  const years = [thisYear, thisYear + 1];
  return {
    HOLIDAY_LIST: [
      ...years
        .flatMap(weekendsOf)
        .map((day) => ({ holiday_date: day, description: 'Weekend Day' })),
      ...years
        .flatMap(holidaysOf)
        .map(({ day, text }) => ({ holiday_date: day, description: text })),
    ],
  };
};

/** Lists the days on which the marketplace is closed. */
export const holidays: Feature = {
  actions: { 'INIT_ACTION / HOLIDAY_LIST_VIEW': holidayList },
  routes: {
    '/fulfilment/help_files/en_US/Holiday_List_Help.htm': () =>
      page(
        'Holidays',
        html`<p>The calendar marks the national holidays and the weekends. Point at a day to see which
holiday it is.</p>
<p>Nobody has to answer an order, deliver or pay on these days.</p>`,
      ),
  },
};
