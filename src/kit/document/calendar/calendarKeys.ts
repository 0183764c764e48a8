import type AirDatepicker from 'air-datepicker';
import type { Owner } from '#core/components/lifetime';
import { addDays, addMonths } from '#core/dates/daySteps';
import { frameworkText } from '#core/texts/frameworkText';
import type { Calendar } from '#forms/values/dates/calendar';
import { isRightToLeft } from '../../layouts/direction';
import { dateNames } from '../../views/dateNames';
import { element } from '../element';
import { listen } from '../listen';

/** Returns the day to which a key leads. With Shift, the keys for months move by years. */
function dayByKey(key: string, isShifted: boolean, day: Date): Date | undefined {
  const forward = isRightToLeft() ? -1 : 1;
  const months = isShifted ? 12 : 1;
  switch (key) {
    case 'ArrowLeft':
      return addDays(day, -forward);
    case 'ArrowRight':
      return addDays(day, forward);
    case 'ArrowUp':
      return addDays(day, -7);
    case 'ArrowDown':
      return addDays(day, 7);
    case 'PageUp':
      return addMonths(day, -months);
    case 'PageDown':
      return addMonths(day, months);
    default:
      return undefined;
  }
}

/** Returns the nearest day that is within the bounds. */
function withinBounds(day: Date, { earliest = day, latest = day }: Partial<Calendar> = {}): Date {
  if (day < earliest) return earliest;
  return day > latest ? latest : day;
}

/** Names a day as a screen reader says it, with its holiday. */
function spokenDay(day: Date, calendar?: Calendar): string {
  const { isDisabled, tooltip } = calendar?.marksOf(day) ?? {};
  const lock = isDisabled && frameworkText('LBL_DAY_NOT_AVAILABLE', 'not available');
  return [dateNames(day, { dateStyle: 'full' }), tooltip, lock].filter(Boolean).join(', ');
}

interface Keys {
  /** Returns the calendar as it is drawn now. */
  sheet(): AirDatepicker<HTMLElement>;
  /** Returns the bounds and the marks as they are now. */
  days?(): Calendar;
  /** The day from which the first key moves. */
  start(): Date;
  onPick(day: Date): void;
}

/**
 * Lets the user move through the calendar with the keys, and pick the current day with Enter. The
 * focus stays in the input, so a text beside the calendar tells screen readers that day.
 */
export function followCalendarKeys(
  owner: Owner,
  input: HTMLElement,
  box: HTMLElement,
  { sheet, days, start, onPick }: Keys,
): void {
  const spoken = element('div', { class: 'sr-only', 'aria-live': 'polite' });
  let reached: Date | undefined;
  box.prepend(spoken);
  listen(owner, input, 'keydown', (event) => {
    const { key = '', shiftKey = false } = event;
    const calendar = days?.();
    const next = dayByKey(key, shiftKey, reached ?? withinBounds(start(), calendar));
    if (next) {
      reached = withinBounds(next, calendar);
      sheet().setFocusDate(reached, { viewDateTransition: true });
      spoken.textContent = spokenDay(reached, calendar);
    } else if (key === 'Enter' && reached) {
      if (!calendar?.marksOf(reached).isDisabled) onPick(reached);
    } else return;
    event.preventDefault();
  });
}
