import AirDatepicker, { type AirDatepickerLocale } from 'air-datepicker';
import { frameworkText } from '#core/texts/frameworkText';
import 'air-datepicker/air-datepicker.css';
import { formatDate } from '#core/dates/dateText';
import { htmlEncode } from '#core/values/texts';
import type { Calendar, DayMarks } from '#forms/values/dates/calendar';

export interface SheetSettings {
  locale: AirDatepickerLocale;
  /** Gives the bounds and the marks. Without it every day can be picked. */
  days?: Calendar;
  chosen?: Date;
  /** The sheet opens at the month of this day, or at the nearest one within the bounds. */
  start: Date;
  onPick(day: Date): void;
  /** Only a sheet with this callback has a button to clear the date. */
  onClear?(): void;
  /** Runs when the user turns to another month or year. */
  onTurn?(): void;
}

const plainDay: DayMarks = { isDisabled: false, isWeekend: false, classes: [] };

function dayCell(day: Date, { days, chosen }: SheetSettings) {
  const { isDisabled, isWeekend, classes, tooltip } = days?.marksOf(day) ?? plainDay;
  const isChosen = day.toDateString() === chosen?.toDateString();
  const states = [isDisabled && 'disabled', isWeekend && 'weekend', isChosen && '-selected-'];
  return {
    disabled: isDisabled,
    classes: [...classes, ...states.filter(Boolean)].join(' ').trim().replace(/\s+/g, ' '),
    attrs: { 'data-day': formatDate(day, 'm/d/Y'), title: tooltip },
  };
}

/** Draws a month into a box. The library only draws: it keeps no date and writes into no input. */
export function drawSheet(box: HTMLElement, settings: SheetSettings): AirDatepicker<HTMLElement> {
  const { locale, days, start, onPick, onClear, onTurn } = settings;
  const clearText = htmlEncode(frameworkText('LBL_CLEAR', locale.clear));
  const sheet = new AirDatepicker(box, {
    locale,
    startDate: start,
    minDate: days?.earliest ?? false,
    maxDate: days?.latest ?? false,
    buttons: onClear
      ? [{ content: clearText, attrs: { type: 'button' }, onClick: onClear }]
      : false,
    onRenderCell: ({ date, cellType }) =>
      cellType === 'day' ? dayCell(date, settings) : undefined,
    onBeforeSelect({ date }) {
      onPick(date);
      return false;
    },
  });
  // The library turns to a bound while it starts. Only the user's own turns count, so the callback
  // is set afterwards.
  sheet.update({ onChangeViewDate: onTurn });
  return sheet;
}
