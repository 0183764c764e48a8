import { DescribedCalendar } from './describedCalendar';

/** Shows the days on which nobody works. */
export class HolidayCalendar extends DescribedCalendar {
  /** The server describes all weekends so. */
  protected override markOf(description: string): string {
    return description === 'Weekend Day' ? 'ux-cal-WeekEndHoliday' : super.markOf(description);
  }
}
