import { DescribedCalendar } from './describedCalendar';

/** Shows holidays and weekends. */
export class HolidayCalendar extends DescribedCalendar {
  /** The server gives all weekends this description. */
  protected override markOf(description: string): string {
    return description === 'Weekend Day' ? 'ux-cal-WeekEndHoliday' : super.markOf(description);
  }
}
