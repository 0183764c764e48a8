/*
 * Drives date fields in three forms: the box with a calendar, the device's own date input, and the
 * calendar widget on a plain input. The clock stands at 10 March 2026 and the user reads month
 * first, while the model stores day first, so 03/05/2026 on the screen is 05/03/2026 in the model.
 * openDay builds a form with a date field and records its events, and start builds a calendar
 * without a form. Calendars appear some time after the tap or focus that opens them, so the tests
 * wait before they go on.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { mandatoryMessage } from '#forms/checks/judge';
import { VFEC } from '#forms/formEvents';
import { setCalendarLanguage } from '#kit/document/calendar/calendarLanguage';
import { datePickers } from '#kit/document/calendar/datePickers';
import { fieldBinding } from '#kit/fields/binding';
import { type Calendar, CalendarWidget } from '#kit/fields/date/calendar';
import type { DateField } from '#kit/fields/date/dateField';
import { item } from '#server/builders/forms';
import { settled } from '#touch/routing/routerFixture';
import { watchLeftovers } from '../suites/forms/fields/leftovers';
import { preferDates } from '../suites/forms/userFormats';
import { openItems } from './openItems';

beforeEach(() => {
  // Only Date is replaced. Timers keep running, so polling and waiting still work. Months count
  // from zero, so 2 is March.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 10, 12) });
  // Shown and stored dates differ in order, so a mix-up of the two shows in the tests.
  preferDates('MM', 'dd', 'yyyy');
});
afterEach(() => void vi.useRealTimers());

const calendar = '.vq-date-picker';
const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/**
 * The calendar is drawn after the event that opens it, so the element is awaited before the click.
 */
const tap = async (selector: string) =>
  userEvent.click(await vi.waitUntil(() => find(`${calendar} ${selector}`)));
const isLoading = () => find('.modalWindow') !== null;

/**
 * The stored day is written day first, as the model keeps it. NOTE is there so that the focus has
 * another field to go to.
 */
async function openDay(stored = '', properties: object = {}) {
  const items = [item('DAY', 'DATE', { plainLbl: 'Day' }), item('NOTE', 'TEXT')];
  const opened = await openItems(items, { DAY: stored }, { overrides: { DAY: properties } });
  const { manager } = opened;
  const events: string[] = [];
  // Events are kept as name and value in one list, which shows their order as well. VALIDATE is
  // recorded too, so its absence from an expected list means that it was not raised.
  for (const name of ['CHANGE', 'AFTER_SELECT', 'DATE_CLEAR', 'VALIDATE'] as const) {
    manager.registerHandler(VFEC[name], 'DAY', (_form, _event, _id, value) => {
      events.push(`${name} ${value}`);
    });
  }
  return {
    ...opened,
    events,
    input: opened.control('DAY'),
    day: opened.component<DateField>('DAY'),
    // A function, because the model changes during the test. A missing value reads as empty text.
    stored: () => manager.model.getValue('DAY') ?? '',
  };
}

describe('the date box', () => {
  test('stores a picked day, and clears it', async () => {
    const { input, control, events, stored, manager } = await openDay();
    await userEvent.click(input);
    // The attribute follows the user's format, so this is 5 March.
    await tap('[data-day="03/05/2026"]');
    // Leaving the field after the pick must not raise a second CHANGE.
    await userEvent.click(control('NOTE'));
    expect([input.value, stored()]).toEqual(['03/05/2026', '05/03/2026']);
    await expect.poll(() => events).toEqual(['CHANGE 05/03/2026', 'AFTER_SELECT 05/03/2026']);
    // Read again once the events have arrived, so that a late change of the field or the model
    // would show.
    expect([input.value, stored()]).toEqual(['03/05/2026', '05/03/2026']);

    await userEvent.click(input);
    await userEvent.click(page.getByRole('button', { name: 'Clear date' }));
    expect([input.value, stored()]).toEqual(['', '']);
    // The first two events belong to the pick. Clearing passes an empty value, hence the blank at
    // the end of each text.
    expect(events.slice(2)).toEqual(['CHANGE ', 'DATE_CLEAR ']);
    expect([isLoading(), find(calendar), manager.isFormValid()]).toEqual([false, null, true]);
  });

  test('takes a day that is chosen by key, since none can be typed', async () => {
    const { input, stored, control } = await openDay('05/03/2026');
    input.focus();
    await vi.waitUntil(() => find(calendar));
    // The arrow moves from 5 to 6 March, and Enter picks that day.
    await userEvent.keyboard('{ArrowRight}{Enter}');
    expect([input.value, stored()]).toEqual(['03/06/2026', '06/03/2026']);
    // The focus stays in the input after the pick, so the arrow key can open the calendar again
    // and Tab leads on to the next field.
    expect([find(calendar), document.activeElement]).toEqual([null, input]);
    await userEvent.keyboard('{ArrowDown}');
    await vi.waitUntil(() => find(calendar));
    await userEvent.keyboard('{Tab}');
    expect([find(calendar), document.activeElement]).toEqual([null, control('NOTE')]);
  });

  test('asks for a mandatory day as soon as the user has cleared it', async () => {
    const { input, field } = await openDay('05/03/2026', { requiredInd: 'Y' });
    await userEvent.click(input);
    await userEvent.click(page.getByRole('button', { name: 'Clear date' }));
    // Nothing has left the field since the clearing, so the message cannot come from a blur.
    expect(field('DAY').messages()).toEqual([mandatoryMessage('Day')]);
  });

  test('stores nothing when the user looks at the calendar and leaves, and takes no typed text', async () => {
    const { input, events, manager } = await openDay('05/03/2026');
    await userEvent.click(input);
    // Keys sent before the picker is active would test nothing, so the test waits until this input
    // is reported as its owner.
    await vi.waitFor(() => expect(datePickers.getActiveDatePicker()).toBe(input));
    // The digit and the backspace would both change the text if typing were possible. Escape then
    // closes without a pick.
    await userEvent.keyboard('1{Backspace}{Escape}');
    expect([find(calendar), document.activeElement]).toEqual([null, input]);
    expect(input.value).toBe('03/05/2026');
    expect(datePickers.getActiveDatePicker()).toBeUndefined();
    // A look at the calendar is no change: no event is raised, and the form does not count as
    // edited.
    expect([events, manager.model.dataChanged]).toEqual([[], false]);
  });

  test('opens where code has led the user, and a mark from code holds until a day is picked', async () => {
    const { manager, input } = await openDay('05/03/2026');
    manager.markInvalid('DAY', 'Nobody is there.');
    // Focus set by code opens the calendar just as a tap does.
    manager.focus('DAY');
    await vi.waitFor(() => expect(find(calendar)).toBeVisible());
    await userEvent.keyboard('{Escape}');
    // A new check of the form must not wipe a mark that code has set. The pick further down
    // removes it.
    expect(manager.isFormValid()).toBe(false);
    await userEvent.click(input);
    await tap('[data-day="03/06/2026"]');
    expect(manager.isFormValid()).toBe(true);
  });

  test('closes by the back key, and the page of its form stays', async () => {
    const { input, view } = await openDay('05/03/2026');
    // The form gets a page of its own in the history, so a step back would close that page if the
    // calendar did not take the step for itself.
    const closePage = fieldBinding().showContainer(view, 'PICKUP', () => {});
    await settled();
    const before = location.hash;
    await userEvent.click(input);
    await vi.waitFor(() => expect(find(calendar)).toBeVisible());
    await settled();
    history.back();
    await expect.poll(() => find(calendar)).toBeNull();
    await expect.poll(() => [location.hash, view.checkVisibility()]).toEqual([before, true]);
    closePage();
    await settled();
  });

  test('offers only the days that the form allows', async () => {
    // The limits arrive as rows of key and day-first text. The latest day of 20 March is replaced
    // below by 7 March, given without leading zeros, and the input still gets 2026-03-07.
    const rows = [
      ['MIN_DATE', '03/03/2026'],
      ['DISABLED_DATES', '06/03/2026'],
      ['MAX_DATE', '20/03/2026'],
    ].map(([rawKey, rawValue]) => ({ rawKey, rawValue }));
    const { input, manager, day } = await openDay('', { addData: rows });
    manager.setMaxValue('DAY', '7/3/2026');
    expect([input.min, input.max, day.disabledDates]).toEqual([
      '2026-03-03',
      '2026-03-07',
      ['2026-03-06'],
    ]);
    await userEvent.click(input);
    await vi.waitFor(() => expect(find(calendar)).toBeVisible());
    // Read anew each time, since the calendar stays open while the limits change under it.
    const offered = () =>
      [...document.querySelectorAll(`${calendar} .-day-:not(.-disabled-)`)].map(
        ({ textContent }) => textContent,
      );
    // From 3 to 7 March without the 6th, which is disabled by itself.
    expect(offered()).toEqual(['3', '4', '5', '7']);
    manager.setMinValue('DAY', '05/03/2026');
    expect(offered()).toEqual(['5', '7']);
    // An empty text takes the lower limit away, so the days start at 1 again. The upper limit and
    // the disabled day stay.
    manager.setMinValue('DAY', '');
    expect(offered()).toEqual(['1', '2', '3', '4', '5', '7']);
  });

  test('shows a date from code as it is, and the form asks for another where it is not allowed', async () => {
    // 5 March lies before the earliest day, 8 March. The field still shows it, so the user sees
    // what is stored, but the form is not valid.
    const { input, manager, field } = await openDay('05/03/2026', { minValueDate: '08/03/2026' });
    expect([input.value, manager.isFormValid()]).toEqual(['03/05/2026', false]);
    // Even a text that is no date is shown as it is.
    manager.model.setValue('DAY', 'soon');
    await expect.poll(() => input.value).toBe('soon');
    expect(manager.isFormValid()).toBe(false);
    expect(field('DAY').messages()).toEqual(['Enter a valid date.']);
  });

  test('goes with its form, and with it the sign that it is loading', async () => {
    const { input, manager } = await openDay();
    // The watch starts before the calendar opens, so that what the calendar adds to the page is
    // noticed.
    const leftovers = watchLeftovers();
    await userEvent.click(input);
    await vi.waitFor(() => expect(find(calendar)).toBeVisible());
    // The form is destroyed while its calendar is still open.
    manager.destroy();
    await expect.poll(leftovers).toEqual([]);
    expect(isLoading()).toBe(false);
  });
});

describe("the device's own date input", () => {
  const native = { jqm_datePicker_mode: 'native' };

  test('keeps a date beyond its bounds out of the model', async () => {
    const { input, field, manager, stored, events } = await openDay('5/3/2026', native);
    // A native date input takes and gives ISO dates, whatever the user's format is.
    expect([input.type, input.value]).toEqual(['date', '2026-03-05']);
    manager.setMinValue('DAY', '01/03/2026');
    expect(input.min).toBe('2026-03-01');
    // The value is judged and stored on leaving the field, so every entry ends with a blur.
    const enter = async (date: string) => {
      await userEvent.fill(input, date);
      input.blur();
    };
    await enter('2026-02-01');
    expect(field('DAY').messages()).toEqual(['Please select date greater than 2026-03-01']);
    // Validity is asked twice, because the first check must not clear the fault. The model keeps
    // the old text exactly, without leading zeros.
    expect([stored(), manager.isFormValid(), manager.isFormValid()]).toEqual([
      '5/3/2026',
      false,
      false,
    ]);
    // This day is replaced before the field is left, so it never becomes a change. The valid day
    // then reaches the model with leading zeros.
    await userEvent.fill(input, '2026-02-02');
    await enter('2026-03-05');
    expect([stored(), manager.isFormValid()]).toEqual(['05/03/2026', true]);
    await enter('');
    expect([stored(), manager.isFormValid(), field('DAY').messages()]).toEqual(['', true, []]);
    // The limit itself is allowed.
    await enter('2026-03-01');
    expect(stored()).toBe('01/03/2026');
    // The refused days have raised no event.
    expect(events).toEqual(['CHANGE 05/03/2026', 'CHANGE ', 'CHANGE 01/03/2026']);
  });

  // A field that says nothing follows the common setting and becomes a date input. A field that
  // says false stays a text input.
  test.each([
    [undefined, 'date'],
    [false, 'text'],
  ])('serves all fields by a setting, unless one says %s', async (nativeDateField, type) => {
    // The setting is shared by later tests, so it is deleted at the end.
    vq.componentproperties.DATEFIELD = native;
    onTestFinished(() => {
      delete vq.componentproperties.DATEFIELD;
    });
    expect((await openDay('', { nativeDateField })).input.type).toBe(type);
  });
});

describe('the calendar of an input', () => {
  // Given options come last and can replace the defaults. The holder takes in whatever the
  // calendar puts beside the input, such as its button, so one removal clears both.
  function start(options: Partial<CalendarWidget['options']> = {}) {
    const input = document.createElement('input');
    const holder = document.createElement('div');
    holder.append(input);
    document.body.append(holder);
    const [select, validateDate] = [vi.fn(), vi.fn()];
    const widget = new CalendarWidget({ inputObj: input, select, validateDate, ...options });
    onTestFinished(() => {
      widget.destroy();
      holder.remove();
    });
    return { input, widget, select, validateDate };
  }

  test('shows one form of the date, and hands out the other', async () => {
    // With the clock in March 2024, the 25th of that month is on the first page that opens.
    vi.setSystemTime(new Date(2024, 2, 10));
    const input = document.createElement('input');
    document.body.append(input);
    onTestFinished(() => input.remove());
    const select = vi.fn();
    const { calendar: Starter } = vq.lib as unknown as { calendar: typeof Calendar };
    new Starter({ inputObj: input, select });
    await userEvent.click(input);
    await tap('[data-day="03/25/2024"]');
    expect([input.value, find(calendar)]).toEqual(['03/25/2024', null]);
    expect(select.mock.calls).toEqual([['25/03/2024']]);
    // The callback runs with the input as its this.
    expect(select.mock.contexts).toEqual([input]);
    // The user can go on by key, and no keyboard of the phone covers the page.
    expect([document.activeElement, input.inputMode]).toEqual([input, 'none']);
  });

  test('turns a typed date beyond the bounds into the nearest, and reports one from code', async () => {
    // Counted from 10 March, -2 gives 8 March and +1w gives 17 March.
    const { input, widget, select, validateDate } = start({ fromDate: -2, toDate: '+1w' });
    // 1 March becomes 8 March, 12 March stays, and 31 December becomes 17 March. The word is no
    // date, so it calls nothing and the field goes back to 17 March.
    for (const typed of ['03/01/2026', '3/12/2026', '12/31/2026', 'soon']) {
      await userEvent.fill(input, typed);
      input.blur();
    }
    expect(select.mock.calls).toEqual([['08/03/2026'], ['12/03/2026'], ['17/03/2026']]);
    // The input shows the user's format, and data-rel holds the same day written day first.
    expect([input.value, input.getAttribute('data-rel')]).toEqual(['03/17/2026', '17/03/2026']);
    // A date from code is not moved to the limit. It stays in the field and is only reported
    // through validateDate.
    widget.setDate('01/03/2026');
    expect(input.value).toBe('03/01/2026');
    expect(validateDate.mock.calls.flat()).toEqual([
      'is before 03/08/2026',
      'is after 03/17/2026',
      'is before 03/08/2026',
    ]);
  });

  test('opens from its button alone, and never for an input that is only read', async () => {
    const { input, widget } = start({ showOn: 'button', disabled: true });
    // The calendar puts its button directly after the input.
    const button = input.nextElementSibling as HTMLButtonElement;
    expect(button).toBeDisabled();
    widget.setDisabled(false);
    await userEvent.click(input);
    // A double click opens the calendar once, and its second click does not close it. A single
    // click later does.
    await userEvent.dblClick(button);
    await vi.waitFor(() => expect(find(calendar)).toBeVisible());
    await userEvent.click(button);
    expect(find(calendar)).toBeNull();
    // The attribute is read whenever show is called, so setting or removing it takes effect
    // without a new calendar.
    input.setAttribute('displayMode', 'view');
    await widget.show();
    expect(find(calendar)).toBeNull();
    input.removeAttribute('displayMode');
    await widget.show();
    expect(find(calendar)).toBeVisible();
  });
});

test('a date box made after the module for forms from right to left speaks Arabic', async () => {
  // The calendar language is shared, so English is loaded beforehand to be put back for other
  // tests.
  const { default: english } = await import('air-datepicker/locale/en');
  onTestFinished(() => setCalendarLanguage(english));
  // Loading the module is what switches the language, so it has to happen before the date box is
  // made.
  await import('#modules/jqm_RTL_FORM');
  const { input } = await openDay('05/03/2026');
  await userEvent.click(input);
  // The title must name March, the month of the stored day, in Arabic.
  await expect.poll(() => find('.air-datepicker-nav--title')?.textContent).toContain('مارس');
});
