import { crossedBound } from '#forms/values/dates/crossedBound';
import { givenDay } from '#forms/values/dates/givenDays';
import { pickerPattern } from '#forms/values/dates/pickerNotation';
import { listen } from '#kit/document/listen';
import { CalendarWidget } from '#kit/fields/date/calendar';
import { type OpenCalendar, DateField as SharedDateField } from '#kit/fields/date/dateField';
import { shownDateFormat } from './shownDate';

/** Takes a date that the user picks, and never types. A date out of bounds shows as it is, and is marked. */
export class DateField extends SharedDateField {
  declare calendar?: CalendarWidget;

  override createDateField(): void {
    super.createDateField();
    this.addClass('wux-date');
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

  protected override showFirst(): void {
    super.showFirst();
    this.judgeShown();
  }

  protected override createDateBox(): OpenCalendar {
    const { input } = this;
    const calendar = new CalendarWidget({
      inputObj: input,
      dateFormat: this.getParsedDateFormat(),
      days: () => this.days,
      select: (date) => this.setValue(date, true),
    });
    this.calendar = calendar;
    this.own(() => calendar.destroy());
    input.inputMode = 'none';
    listen(this, input, 'beforeinput', () => false);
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
