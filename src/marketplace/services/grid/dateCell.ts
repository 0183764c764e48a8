import { formatDate } from '#core/dates/dateText';
import { LOGGER } from '#core/log/logger';
import type { DatePicker } from '#kit/document/calendar/datePicker';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import {
  type Bounds,
  dayFormat,
  enteredMoment,
  momentText,
  moveWithin,
  readMoment,
  timeFormat,
} from './moments';

const dayMarkup = `<input type="text" class="form-control" autocomplete="off">
  <span class="input-group-addon" data-item-id="vq-caladdon"><span class="flaticon-calendar"></span></span>`;

const timeMarkup = '<input type="time" class="form-control">';

const groupMarkup = (type: string) => `<div class="input-group date">
  ${type === 'time' ? '' : dayMarkup}
  ${type === 'date' ? '' : timeMarkup}
</div>`;

/**
 * The inputs in which the user changes the date of one cell. After each change it raises "dp.change" on the cell,
 * with the `date`, or with false if the cell is empty.
 */
export class DateCell {
  private held = '';
  /** An emptied cell keeps its date for the time that the user enters next. */
  private lastMoment?: Date;
  private readonly day: HTMLInputElement | null;
  private readonly time: HTMLInputElement | null;
  private picker?: Promise<DatePicker>;

  constructor(
    private readonly cell: Element,
    type: string,
  ) {
    // A copied row contains a copy of the inputs without listeners, so they are drawn anew.
    cell.innerHTML = groupMarkup(type);
    this.day = cell.querySelector('input[type="text"]');
    this.time = cell.querySelector('input[type="time"]');
    for (const input of this.inputs) {
      input.addEventListener('change', () => this.take(input));
      input.addEventListener('blur', () => {
        // On a computer, Safari tells that a time has changed only after this.
        if (input === this.time && input.value !== this.shownTime) this.take(input);
        // If the typed text is invalid, the input shows the cell's value again.
        this.show();
      });
    }
    this.day?.addEventListener('focus', () => this.withPicker((picker) => picker.open()));
    const icon = cell.querySelector('[data-item-id="vq-caladdon"]');
    // The input keeps the focus, so that the calendar stays open until the click closes it.
    icon?.addEventListener('mousedown', (event) => event.preventDefault());
    icon?.addEventListener(
      'click',
      onFirstTap(() => this.withPicker((picker) => picker.toggle())),
    );
    this.setOpen(!cell.hasAttribute('disabled'));
  }

  get inputs(): HTMLInputElement[] {
    return [this.day, this.time].filter((input) => input !== null);
  }

  /** The value as it was written until the user changes it, and then in the form "DD/MM/YYYY HH:mm:ss". */
  get value(): string {
    return this.held;
  }

  set value(text: string) {
    this.held = text;
    this.lastMoment = readMoment(text) ?? this.lastMoment;
    this.show();
  }

  setOpen(isOpen: boolean): void {
    this.cell.toggleAttribute('disabled', !isOpen);
    for (const input of this.inputs) input.disabled = !isOpen;
  }

  private get shownTime(): string {
    const moment = readMoment(this.held);
    return moment ? formatDate(moment, timeFormat) : '';
  }

  private show(): void {
    const moment = readMoment(this.held);
    if (this.day) this.day.value = moment ? formatDate(moment, dayFormat) : this.held;
    if (this.time) this.time.value = this.shownTime;
  }

  private get bounds(): Bounds {
    return {
      earliest: readMoment(this.cell.getAttribute('minDate')),
      latest: readMoment(this.cell.getAttribute('maxDate')),
    };
  }

  private take(changed: HTMLInputElement): void {
    if (changed.value === '') {
      this.held = '';
      this.report(false);
      return;
    }
    const { bounds } = this;
    const entered = { day: this.day?.value, time: changed === this.time ? changed.value : '' };
    const moment = enteredMoment(this.lastMoment ?? firstDay(bounds), entered, bounds);
    if (!moment) return;
    this.held = momentText(moment);
    this.lastMoment = moment;
    this.report(moment);
  }

  private report(date: Date | false): void {
    $(this.cell).trigger($.Event('dp.change', { date }));
  }

  private async withPicker(use: (picker: DatePicker) => void): Promise<void> {
    try {
      this.picker ??= this.addPicker(this.day as HTMLInputElement);
      use(await this.picker);
    } catch (error) {
      // The next tap tries again.
      this.picker = undefined;
      LOGGER.error('The calendar could not be loaded.', error);
    }
  }

  private async addPicker(input: HTMLInputElement): Promise<DatePicker> {
    const [{ addDatePicker }, { calendarOf }] = await Promise.all([
      import('#kit/document/calendar/datePicker'),
      import('#forms/values/dates/calendar'),
    ]);
    return addDatePicker(input, dayFormat, {
      days: () => calendarOf({ minValue: this.bounds.earliest, maxValue: this.bounds.latest }),
      onPick: () => {
        this.take(input);
        this.show();
      },
    });
  }
}

/** For an empty cell the calendar opens at today, or at the nearest allowed day. */
const firstDay = (bounds: Bounds): Date =>
  new Date(new Date(moveWithin(new Date(), bounds)).setHours(0, 0, 0, 0));
