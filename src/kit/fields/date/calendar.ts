import { formatDate } from '#core/dates/dateText';
import { readDay } from '#core/dates/typedDates';
import { finishTyping } from '#core/events/finishTyping';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { calendarOf, type Calendar as OfferedDays } from '#forms/values/dates/calendar';
import { crossedBound } from '#forms/values/dates/crossedBound';
import { givenDay } from '#forms/values/dates/givenDays';
import { pickerBound, pickerPattern } from '#forms/values/dates/pickerNotation';
import { dayOf, storedDate } from '#forms/values/dates/typedDate';
import type { DatePicker, DatePickerOptions } from '../../document/calendar/datePicker';
import { datePickers } from '../../document/calendar/datePickers';
import { loadDatePicker } from '../../document/calendar/loadDatePicker';
import { element } from '../../document/element';
import { whenEntered } from '../../document/forms/whenEntered';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import { FactoryWidget } from '../../widgetFactory/widgetFactory';
import './date.css';

interface CalendarOptions {
  /** Without an input there is no calendar. */
  inputObj?: HTMLInputElement | JQuery<HTMLInputElement>;
  showOn: 'focus' | 'button';
  /** The pattern of the shown date, such as "mm/dd/yy". */
  dateFormat: string;
  /** The bounds are dates, numbers of days from today, or texts such as "+1m +10d". */
  fromDate?: unknown;
  toDate?: unknown;
  /** The calendar opens at this date while the input has none. */
  defaultDate?: unknown;
  transition: 'show' | 'slide';
  disabled?: boolean;
  /** The input takes no typed date. */
  isOnlyPicked?: boolean;
  /** Returns the days on offer as they are now. Without it, the bounds alone count. */
  days?(): OfferedDays;
  /** Receives each date that the user picks or types, as "25/03/2024". */
  select(this: HTMLInputElement, date: string): void;
  /** Hears of a date outside the bounds. */
  validateDate?(this: HTMLInputElement, notice: string): void;
}

/** Holds the date in the form that `select` gets. */
const dateAttribute = 'data-rel';

/** Lets the user pick or type the date of an input that stands on the page already. */
export class CalendarWidget extends FactoryWidget<CalendarOptions> {
  declare input: JQuery<HTMLInputElement>;
  declare private pattern: string;
  private picker?: DatePicker;
  private button?: HTMLButtonElement;

  protected override getDefaults(): Partial<CalendarOptions> {
    return { showOn: 'focus', dateFormat: 'mm/dd/yy', transition: 'show', select() {} };
  }

  override _init(): void {
    const { inputObj, dateFormat, showOn, disabled, isOnlyPicked } = this.options;
    this.input = $(inputObj as HTMLInputElement);
    this.pattern = pickerPattern(dateFormat);
    const [input] = this.input;
    if (!input) return;
    datePickers.addToArray(input);
    listen(this, input, 'destroyed', () => this.destroy());
    listen(this, input, 'change', () => this.takeTyped());
    if (showOn === 'button') this.addButton(input);
    else {
      const open = () => this.withPicker((picker) => picker.open());
      whenEntered(this, input, open);
      listen(this, input, 'click', open);
    }
    if (isOnlyPicked) this.refuseTyping(input);
    if (disabled) this.setDisabled(true);
    const { shownDay } = this;
    if (shownDay) this.write(shownDay);
    this.checkBounds(shownDay);
    loadDatePicker();
  }

  /** Returns what the calendar is opened with. */
  setDatePickerOptions(): DatePickerOptions {
    const { defaultDate, transition, days, isOnlyPicked } = this.options;
    const [input] = this.input;
    const choose = (day?: Date) => {
      this.choose(day);
      if (document.activeElement === input) finishTyping();
    };
    return {
      owner: this,
      opensOnTap: false,
      isOnlyPicked,
      chosen: () => this.shownDay,
      start: pickerBound(defaultDate, this.pattern),
      className: transition === 'slide' ? 'vq-date-picker--slide' : undefined,
      days:
        days ??
        (() => calendarOf({ minValue: this.bounds.earliest, maxValue: this.bounds.latest })),
      onOpen: () => datePickers.setActiveDatePicker(input),
      onClose: () => datePickers.setActiveDatePicker(),
      onPick: choose,
      // Any other input can be emptied by key.
      onClear: isOnlyPicked ? () => choose() : undefined,
    };
  }

  show(): Promise<void> {
    return this.withPicker((picker) => {
      if (document.activeElement === this.input[0]) picker.open();
      else picker.toggle();
    });
  }

  hide(): void {
    this.picker?.close();
  }

  /** Lets an open calendar show the present date and the days on offer. */
  refresh(): void {
    this.picker?.refresh();
  }

  setDisabled(isDisabled: boolean): void {
    this.input.prop('disabled', isDisabled);
    if (this.button) this.button.disabled = isDisabled;
  }

  /** Shows a date that code has chosen, also one outside the bounds. */
  setDate(given: unknown): void {
    const day = givenDay(given);
    if (!day && !isEmpty(given)) return;
    this.write(day);
    this.checkBounds(day);
    this.refresh();
  }

  /** Returns the callback for a date that the user has chosen. */
  select(): (this: HTMLInputElement) => void {
    const { options } = this;
    return function () {
      options.select.call(this, this.getAttribute(dateAttribute) ?? '');
    };
  }

  /** Returns the callback for a date outside the bounds. */
  validateField(): (this: HTMLInputElement, notice: string) => void {
    const { options } = this;
    return function (notice) {
      options.validateDate?.call(this, notice);
    };
  }

  private get bounds() {
    const { fromDate, toDate } = this.options;
    return {
      earliest: pickerBound(fromDate, this.pattern),
      latest: pickerBound(toDate, this.pattern),
    };
  }

  private get knownDay(): Date | undefined {
    return dayOf(this.input.attr(dateAttribute));
  }

  private get shownDay(): Date | undefined {
    const { knownDay, pattern } = this;
    const text = String(this.input.val() ?? '');
    // A year of two digits does not tell its century.
    return knownDay && text === formatDate(knownDay, pattern) ? knownDay : readDay(text, pattern);
  }

  /** The down key opens the calendar again after the user has closed it. */
  private refuseTyping(input: HTMLInputElement): void {
    input.inputMode = 'none';
    listen(this, input, 'beforeinput', () => false);
    listen(this, input, 'keydown', ({ key }) => {
      if (key === 'ArrowDown') this.withPicker((picker) => picker.open());
    });
  }

  private addButton(input: HTMLInputElement): void {
    const button = element('button', {
      type: 'button',
      class: 'vq-calendar-button flaticon-calendar',
      'aria-label': frameworkText('LBL_CALENDAR', 'Calendar'),
    });
    this.button = button;
    input.after(button);
    this.own(() => button.remove());
    // The input keeps the focus, or else it would close the calendar that the tap is to close.
    listen(this, button, 'mousedown', (event) => event.preventDefault());
    listen(this, button, 'click', () => this.withPicker((picker) => picker.toggle()));
  }

  /** The calendar does not open for an input that is only read. */
  private async withPicker(use: (picker: DatePicker) => void): Promise<void> {
    const [input] = this.input;
    const library = await loadDatePicker();
    if (!input || this.hasEnded || input.getAttribute('displayMode') === 'view') return;
    this.picker ??= library?.addDatePicker(input, this.pattern, this.setDatePickerOptions());
    if (this.picker) use(this.picker);
  }

  /** A date outside the bounds becomes the nearest one. A text that is no date gives way to the last date. */
  private takeTyped(): void {
    const [input] = this.input;
    const { shownDay: day, knownDay: known } = this;
    if (input?.value.trim() === '') this.choose();
    else if (!day || day.getTime() === known?.getTime()) this.write(known);
    else this.choose(this.checkBounds(day));
  }

  private choose(day?: Date): void {
    const [input] = this.input;
    this.write(day);
    if (input) this.select().call(input);
  }

  private write(day?: Date): void {
    this.input.val(day ? formatDate(day, this.pattern) : '');
    this.input.attr(dateAttribute, day ? storedDate(day) : '');
  }

  /** Reports a date outside the bounds, and returns the one that may replace it. */
  private checkBounds(day?: Date): Date | undefined {
    const crossed = day && crossedBound(day, this.bounds, this.pattern);
    const [input] = this.input;
    if (!input || !crossed) return day;
    this.validateField().call(input, crossed.notice);
    return crossed.bound;
  }
}

/** Scripts start a calendar by this class, and don't keep it. */
export class Calendar {
  constructor(options: Partial<CalendarOptions>) {
    new CalendarWidget(options);
  }
}
