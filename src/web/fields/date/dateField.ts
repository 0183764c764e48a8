import { crossedBound } from '#forms/values/dates/crossedBound';
import { givenDay } from '#forms/values/dates/givenDays';
import { pickerPattern } from '#forms/values/dates/pickerNotation';
import { isNo } from '#kit/fields/base/fieldConfig';
import { CalendarWidget } from '#kit/fields/date/calendar';
import { type OpenCalendar, DateField as SharedDateField } from '#kit/fields/date/dateField';
import { shownDateFormat } from './shownDate';

/** Takes a date that the user picks, but can't type. A date out of bounds shows as it is, and is marked. */
export class DateField extends SharedDateField {
  calendar?: CalendarWidget;

  /** The browser's own date input would allow typing. */
  protected override build(): void {
    this.nativeDateField = false;
    super.build();
  }

  override createDateField(): void {
    super.createDateField();
    this.addClass('wux-date');
    if (isNo(this.config.editableInd)) this.input.style.borderStyle = 'none';
  }

  override setValue(value: unknown, isPicked?: boolean): void {
    super.setValue(value, isPicked);
    this.judgeShown();
  }

  override setMinValue(given: unknown): void {
    super.setMinValue(given);
    this.judgeShown();
  }

  override setMaxValue(given: unknown): void {
    super.setMaxValue(given);
    this.judgeShown();
  }

  getParsedDateFormat(): string {
    return shownDateFormat();
  }

  protected override get pattern(): string {
    return pickerPattern(this.getParsedDateFormat());
  }

  /** The calendar also keeps the stored form of the date in the input, where scripts read it. */
  protected override showValue(value: unknown): void {
    super.showValue(value);
    this.calendar?.setDate(value);
  }

  protected override showFirst(): void {
    super.showFirst();
    this.judgeShown();
  }

  protected override createDateBox(): OpenCalendar {
    const calendar = new CalendarWidget({
      inputObj: this.input,
      dateFormat: this.getParsedDateFormat(),
      isOnlyPicked: true,
      days: () => this.days,
      select: (date) => (date ? this.setValue(date, true) : this.clearDate()),
    });
    this.calendar = calendar;
    this.own(() => calendar.destroy());
    return { refresh: () => calendar.refresh(), close: () => calendar.hide() };
  }

  protected override faultOf(value: unknown): string | undefined {
    const day = givenDay(value);
    const crossed = day && crossedBound(day, this.days, this.pattern);
    return crossed ? `${this.itemId} ${crossed.notice}` : super.faultOf(value);
  }

  private judgeShown(): void {
    if (!this.isBlank(this.value)) this.validate();
  }
}
