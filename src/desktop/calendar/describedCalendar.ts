import { formatDate } from '#core/dates/dateText';
import { htmlDecode } from '#core/values/texts';
import { Tooltip } from '../toolkit/tips/tooltip';
import { Calendar, type CalendarDay, type CalendarPlace, type CalendarSettings } from './calendar';
import { englishDay } from './dayNames';

/** The server describes a day so. */
export interface DayRecord {
  /** Is written as "2026-01-26". */
  holiday_date?: string;
  description?: string;
}

/** Holds what the user is told about the days, by days such as "2026-01-26". */
export type Descriptions = Record<string, string | undefined>;

/** Of several records for a day the last one counts. */
export const descriptionsOf = (records: DayRecord[]): Descriptions =>
  Object.fromEntries(records.map(({ holiday_date, description }) => [holiday_date, description]));

/** Marks the days that have a description, and tells it in a tip. */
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
    const tell = ({ date }: CalendarPlace) => {
      if (date) tip.setText(this.tipText(date));
    };
    this.on('mouseover', tell);
    this.listen(this.weeks, 'focusin', ({ target }) => tell(this.placeOf(target as Element)));
  }

  showDates(dates: Descriptions): void {
    this.dates = dates;
    this.update();
  }

  getData({ date }: Pick<CalendarPlace, 'date'>): string | undefined {
    return date && this.dates[formatDate(date, 'Y-m-d')];
  }

  override formatDay(day: CalendarDay): void {
    const description = this.describe(day.date);
    if (description) day.css = this.markOf(description);
    // The tip also shows to those who use the keyboard.
    if (description) day.cell.tabIndex = 0;
    else day.cell.removeAttribute('tabindex');
  }

  /** Returns what the user is told about a day. */
  protected describe(date: Date): string | undefined {
    return this.getData({ date });
  }

  protected markOf(_description: string): string {
    return 'ux-cal-highlight';
  }

  protected nameOf(date: Date): string {
    return englishDay(date);
  }

  /** The server writes character references into texts. */
  private tipText(date: Date): string {
    return [this.nameOf(date), htmlDecode(this.describe(date))].filter(Boolean).join();
  }
}
