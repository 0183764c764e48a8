/*
 * Narrows an inherited calendar to descriptions for the displayed month and adds its own CSS
 * classes after the inherited formatting has run.
 */
import { publish } from '#core/registries/publish';
import type { CalendarDay } from '../../calendar/calendar';
import { localDay } from '../../calendar/dayNames';
import { DescribedCalendar } from '../../calendar/describedCalendar';

/** Marks the records of the month on show, and also today and the Sundays. */
export class EventCalendar extends DescribedCalendar {
  override formatDay(day: CalendarDay): void {
    super.formatDay(day);
    const { date, today } = day;
    // Read after the inherited formatting, so a Sunday whose classes no longer start with
    // sameMonth gets no Sunday highlight.
    const isPlain = day.css.startsWith('sameMonth');
    // Compares milliseconds, so both dates must carry the same time of day to match.
    if (date.getTime() === today.getTime()) day.css += ' ux-cal-highlight1';
    if (date.getDay() === 0 && isPlain) day.css += ' ux-cal-sun-highlight';
  }

  protected override describe(date: Date): string | undefined {
    return date.getMonth() === this.value.getMonth() ? super.describe(date) : undefined;
  }

  protected override nameOf(date: Date): string {
    return localDay(date);
  }
}

publish('vq.calendar.component', EventCalendar);
