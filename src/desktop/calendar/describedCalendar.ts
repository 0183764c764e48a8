import { formatDate } from '#core/dates/dateText';
import { htmlDecode } from '#core/values/texts';
import { Tooltip } from '../toolkit/tips/tooltip';
import { Calendar, type CalendarCell, type CalendarDay, type CalendarSettings } from './calendar';
import { englishDay } from './dayNames';

/** A day in the format of the server. */
export interface DayRecord {
  /** Such as "2026-01-26". */
  holiday_date?: string;
  description?: string;
}

/** The descriptions of days, by dates such as "2026-01-26". */
export type Descriptions = Record<string, string | undefined>;

/** Returns the descriptions of the records. Of several records for a day the last one counts. */
export const descriptionsOf = (records: DayRecord[]): Descriptions =>
  Object.fromEntries(records.map(({ holiday_date, description }) => [holiday_date, description]));

/** Marks the days that have a description, and shows that in a tip. */
export class DescribedCalendar extends Calendar {
  declare dates: Descriptions;

  constructor(settings?: CalendarSettings & { dates?: Descriptions }) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), dates: {} };
  }

  override initEvents(): void {
    super.initEvents();
    const tip = new Tooltip({ target: this.weeks, text: '', followsPointer: true });
    this.own(() => tip.destroy());
    const tell = ({ date }: CalendarCell) => {
      if (date) tip.setText(this.tipText(date));
    };
    this.on('mouseover', tell);
    this.listen(this.weeks, 'focusin', ({ target }) => tell(this.cellAt(target as Element)));
  }

  showDates(dates: Descriptions): void {
    this.dates = dates;
    this.update();
  }

  getData({ date }: Pick<CalendarCell, 'date'>): string | undefined {
    return date && this.dates[formatDate(date, 'Y-m-d')];
  }

  override formatDay(day: CalendarDay): void {
    const description = this.describe(day.date);
    if (description) day.css = this.markOf(description);
    // With the tab stop, users of the keyboard see the tip, too.
    if (description) day.cell.tabIndex = 0;
    else day.cell.removeAttribute('tabindex');
  }

  /** Returns the description of a day. */
  protected describe(date: Date): string | undefined {
    return this.getData({ date });
  }

  protected markOf(_description: string): string {
    return 'ux-cal-highlight';
  }

  protected nameOf(date: Date): string {
    return englishDay(date);
  }

  /** Returns the text of a tip. The server has written character references into it. */
  private tipText(date: Date): string {
    return [this.nameOf(date), htmlDecode(this.describe(date))].filter(Boolean).join();
  }
}
