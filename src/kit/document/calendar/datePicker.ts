import { Lifetime, type Owner } from '#core/components/lifetime';
import { formatDate, readDate } from '#core/dates/dateText';
import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import type { Calendar } from '#forms/values/dates/calendar';
import { placeBeside } from '../../responsive/placing';
import { dropSecondTap } from '../gestures/dropSecondTap';
import { takeKey } from '../gestures/takeKey';
import { listen } from '../listen';
import { followCalendarKeys } from './calendarKeys';
import { calendarLanguage } from './calendarLanguage';
import { drawSheet, type SheetSettings } from './calendarSheet';
import '../elements/removal';
import './datePicker.css';

export interface DatePickerOptions extends Partial<Pick<SheetSettings, 'onClear' | 'onTurn'>> {
  /** The picker ends with this owner. It also ends when its input leaves the page. */
  owner?: Owner;
  /** Returns the bounds and the marks as they are now. */
  days?(): Calendar;
  /**
   * Returns the day in the input. Only a caller that knows the century of a two-digit year needs
   * this.
   */
  chosen?(): Date | undefined;
  /** The calendar opens at the month of this day while the input holds no date. By default it is today. */
  start?: Date;
  /** Gives the calendar's box a look of its own. */
  className?: string;
  /** The user cannot type into the input, so its keys choose among the days. */
  isOnlyPicked?: boolean;
  /** With false, only the owner opens the calendar. */
  opensOnTap?: boolean;
  onOpen?(): void;
  onClose?(): void;
  /** Runs after the picked day has been written into the input. */
  onPick?(day: Date): void;
}

/** The calendar keeps this many pixels from its input and from the edge of the screen. */
const gap = 4;

const groupOf = (input: HTMLElement) => input.closest('.input-group') ?? input.parentElement;

/** The calendar never covers its input. Where the keyboard leaves too little room, it scrolls. */
function place(input: HTMLElement, box: HTMLElement): void {
  const { top, bottom } = input.getBoundingClientRect();
  const { offsetTop = 0, height = innerHeight } = visualViewport ?? {};
  const room = Math.max(top - offsetTop, offsetTop + height - bottom);
  box.style.setProperty('--room', `${Math.floor(room) - 2 * gap}px`);
  placeBeside(input, box, 'bottom-start', gap);
}

class DatePicker {
  /** Lasts while the calendar is open. */
  private opening?: Lifetime;
  private redraw?: () => void;
  private readonly lifetime = new Lifetime();
  private readonly inputMode: string;
  private readonly locale = calendarLanguage();

  constructor(
    private readonly input: HTMLInputElement,
    private readonly format: string,
    private readonly options: DatePickerOptions,
  ) {
    const { lifetime } = this;
    this.inputMode = input.inputMode;
    options.owner?.own(() => lifetime.end());
    lifetime.own(() => this.close());
    listen(lifetime, input, 'destroyed', () => lifetime.end());
    if (options.opensOnTap !== false) listen(lifetime, input, 'click', () => this.open());
    listen(lifetime, input, 'blur input', () => this.close());
    listen(lifetime, input, 'blur pointerdown', () => this.offerKeyboard(true));
  }

  open(): void {
    const { input, options } = this;
    if (this.opening || this.lifetime.hasEnded || input.disabled || input.readOnly) return;
    if (document.activeElement !== input) return;
    this.opening = new Lifetime();
    const box = this.openBox(this.opening);
    this.fill(box, this.opening);
    this.watchPage(box, this.opening);
    options.onOpen?.();
  }

  close(): void {
    const { opening } = this;
    if (!opening) return;
    this.opening = undefined;
    this.redraw = undefined;
    opening.end();
    this.options.onClose?.();
  }

  /**
   * Serves the icon beside the input. The input gets the focus, but the phone shows no keyboard.
   */
  toggle(): void {
    if (this.opening) {
      this.close();
      return;
    }
    this.offerKeyboard(false);
    this.input.focus();
    this.open();
  }

  /** Lets an open calendar show the present date, bounds and marks. */
  refresh(): void {
    this.redraw?.();
  }

  private get chosen(): Date | undefined {
    const { input, format, options } = this;
    return options.chosen ? options.chosen() : readDate(input.value, format);
  }

  private offerKeyboard(isOffered: boolean): void {
    this.input.inputMode = isOffered ? this.inputMode : 'none';
  }

  /**
   * The box stands in its field's group. As a popover it is still not cut off by a window or a
   * scrolling box.
   */
  private openBox(opening: Lifetime): HTMLElement {
    const box = document.createElement('div');
    box.className = `vq-date-picker ${this.options.className ?? ''}`.trim();
    box.popover = 'manual';
    groupOf(this.input)?.append(box);
    // An old web view has no popovers, and shows the box within the form.
    box.showPopover?.();
    opening.own(() => box.remove());
    // The input keeps the focus while the user turns the months.
    listen(opening, box, 'mousedown', (event) => event.preventDefault());
    return box;
  }

  private fill(box: HTMLElement, opening: Lifetime): void {
    const { input, options } = this;
    const { onClear, onTurn } = options;
    const draw = (start?: Date) => {
      const { chosen } = this;
      return drawSheet(box, {
        locale: this.locale,
        days: options.days?.(),
        chosen,
        start: start ?? chosen ?? options.start ?? new Date(),
        onPick: (day) => this.pick(day),
        onClear: onClear && (() => this.finish(onClear)),
        // The callback may draw the sheet again, so it waits until the library has finished its
        // turn.
        onTurn: onTurn && (() => queueMicrotask(opening.whileAlive(onTurn))),
      });
    };
    let sheet = draw();
    opening.own(() => sheet.destroy());
    this.redraw = () => {
      const { viewDate, currentView } = sheet;
      sheet.destroy();
      sheet = draw(viewDate);
      sheet.setCurrentView(currentView);
    };
    if (!options.isOnlyPicked) return;
    followCalendarKeys(opening, input, box, {
      sheet: () => sheet,
      days: options.days,
      start: () => this.chosen ?? options.start ?? new Date(),
      onPick: (day) => this.pick(day),
    });
  }

  private watchPage(box: HTMLElement, opening: Lifetime): void {
    const { input } = this;
    const follow = () => place(input, box);
    const stop = new AbortController();
    const sizes = new ResizeObserver(follow);
    opening.own(() => stop.abort());
    opening.own(() => sizes.disconnect());
    follow();
    sizes.observe(box);
    document.addEventListener('scroll', follow, { capture: true, signal: stop.signal });
    listen(opening, visualViewport ?? window, 'resize', follow);
    // Some phones leave the focus in an input when the user taps beside it.
    listen(opening, document, 'pointerdown', ({ target }) => {
      if (!groupOf(input)?.contains(target)) this.close();
    });
    listen(opening, input, 'keydown', (event) => {
      // The browser would move the focus into the calendar, which then goes.
      if (event.key === 'Tab') this.close();
      if (event.key !== 'Escape') return;
      takeKey(event);
      this.close();
    });
    const takeBackKey = () => {
      this.close();
      return true;
    };
    opening.own(takeBackKeyFirst(takeBackKey));
    tellOpening();
  }

  private pick(day: Date): void {
    this.input.value = formatDate(day, this.format);
    this.finish(() => this.options.onPick?.(day));
  }

  private finish(report: () => void): void {
    this.close();
    dropSecondTap();
    report();
    // The callback may have taken the focus and given it back, which offers the keyboard again.
    if (document.activeElement === this.input) this.offerKeyboard(false);
  }
}

export type { DatePicker };

/**
 * Adds a date picker to an input that also takes typed dates. A tap on the input opens the
 * calendar. The format is a pattern in single-letter codes.
 */
export const addDatePicker = (
  input: HTMLInputElement,
  format: string,
  options: DatePickerOptions = {},
): DatePicker => new DatePicker(input, format, options);
