/*
 * Drives the date field and its picker in a real browser, with clicks, keys and focus, and reads
 * the results from the page. Unless a test says otherwise, the field holds 10 February 2026, and
 * the helpers that find cells count on the layout of that month. The field opens its picker by
 * trigger or key and takes over the picked day, while mocks record the events. The last tests use
 * the picker without a field, alone or in a menu. All tests share one document, so the cleanup
 * resets the clock, the page and its direction.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Menu } from '../menu/menu';
import { DateField, type DateFieldSettings } from './dateField';
import { DatePicker } from './datePicker';

/**
 * Counts months from 1, unlike `Date`, so `day(17)` is 17 February 2026.
 */
const day = (date: number, month = 2) => new Date(2026, month - 1, date);

const draw = (settings: DateFieldSettings = {}) =>
  new DateField({
    fieldLabel: 'Delivery',
    format: 'd/m/Y',
    value: day(10),
    ...settings,
    renderTo: document.body,
  });

const trigger = page.getByRole('button', { name: 'Open' });
const input = page.getByLabelText('Delivery');
/**
 * February 2026 begins on a Sunday, and the grid shows a whole week of January before it. The 1st
 * is therefore cell 7 and the 10th cell 16, while `cellOf(-6)` is cell 0, 25 January. With another
 * month on show, the same index may hold another date.
 */
const cellOf = (date: number) => document.querySelectorAll('td')[date + 6] as HTMLElement;
const buttonOf = (date: number) => cellOf(date).firstElementChild as HTMLElement;
// A disabled day can be pressed, too.
const press = (date: number) => userEvent.click(buttonOf(date), { force: true });
const shownMonth = () => document.querySelector('.x-btn-with-menu')?.textContent;

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  // `setSystemTime` without fake timers replaces only the date, which would otherwise last into
  // later tests.
  vi.useRealTimers();
  document.body.replaceChildren();
  document.dir = '';
});

test('the user picks a day that is free, and clears the field', async () => {
  // The blank key picks today, which is a Sunday here.
  vi.setSystemTime(day(15));
  const change = vi.fn();
  const select = vi.fn();
  const show = vi.fn();
  const field = draw({
    maxValue: day(25),
    disabledDays: [0],
    markNationalHolidays: true,
    holidayList: [{ date: day(17), text: 'Fair day' }],
    parsedHolidayDates: [[day(17).getTime()], ['Fair day']],
    menuListeners: { show },
    listeners: { change, select },
  });
  await userEvent.click(trigger);
  expect([document.querySelectorAll('td').length, cellOf(-6).textContent]).toEqual([42, '25']);
  expect(shownMonth()).toBe('February 2026');
  expect(cellOf(10).classList).toContain('x-date-selected');
  expect(document.activeElement).toBe(buttonOf(10));
  // The 15th is ruled out as a Sunday by `disabledDays`. The 28th, a Saturday, is ruled out by
  // `maxValue` and gets no weekend class.
  expect(cellOf(15).className).toBe('x-date-disabled x-datepickerplus-weekends');
  expect(cellOf(28).className).toBe('x-date-disabled');
  expect(cellOf(17).className).toBe('x-datepickerplus-nationalholidays');
  expect(buttonOf(17).dataset.originalTitle).toBe('Fair day');

  await press(15);
  // Five steps lead from the 10th to the 15th, where neither key may pick. Five steps back and one
  // week down then make the 17th. Had the press on the 15th moved the mark, Enter would have
  // picked the 20th here.
  await userEvent.keyboard('{ArrowRight>5/}{Enter}{ }');
  expect([field.getText(), field.menu?.hidden]).toEqual(['10/02/2026', false]);
  await userEvent.keyboard('{ArrowLeft>5/}{ArrowDown}{Enter}');
  expect([field.getText(), field.menu?.hidden]).toEqual(['17/02/2026', true]);
  expect(document.activeElement).toBe(input.element());

  await userEvent.keyboard('{ArrowDown}');
  await userEvent.click(page.getByRole('button', { name: 'Clear' }));
  // Picking and clearing both change the value, but `change` waits until the field loses the
  // focus.
  expect([field.getValue(), field.menu?.hidden, change.mock.calls.length]).toEqual(['', true, 0]);
  await userEvent.tab();
  expect([show.mock.calls.length, select.mock.calls]).toEqual([2, [[field, day(17)]]]);
  // One `change` covers the whole stay in the field, from the 10th to empty. The 17th in between
  // shows up only in `select`.
  expect(change.mock.calls).toEqual([[field, '', day(10)]]);
});

test.each([
  ['31/02/2026', '31/02/2026', 'Enter a valid date.'],
  ['5/2/2026', '05/02/2026', ''],
  ['26/02/2026', '26/02/2026', 'Choose 25/02/2026 or an earlier day.'],
  ['', '', 'Delivery is required.'],
])('leaving the typed text "%s" shows "%s" and says "%s"', async (typed, shown, message) => {
  const field = draw({ maxValue: day(25), allowBlank: false });
  await userEvent.fill(input, typed);
  await userEvent.tab();
  // A text that is no date stays as typed, with a message. A valid one is rewritten in the field's
  // format, so 5/2 becomes 05/02.
  expect([field.getText(), field.getMessage()]).toEqual([shown, message]);
  expect(field.input.ariaInvalid).toBe(message ? 'true' : null);
});

test('the picker closes without a change, by Escape, by its trigger and by Tab', async () => {
  const hide = vi.fn();
  const field = draw({ menuListeners: { hide } });
  await userEvent.dblClick(trigger);
  // The second click of a double click must not close what the first has opened.
  expect(field.menu?.hidden).toBe(false);
  await userEvent.keyboard('{ArrowRight}{Escape}');
  await userEvent.click(trigger);
  // Escape has dropped the move to the 11th, so the picker opens at the field's value again.
  expect(document.activeElement).toBe(buttonOf(10));
  await userEvent.click(trigger);
  expect([field.menu?.hidden, hide.mock.calls.length]).toEqual([true, 2]);
  await userEvent.click(trigger);
  // Gives Tab a place to land outside the field.
  const next = document.createElement('input');
  document.body.append(next);
  await userEvent.keyboard('{Tab}{Tab}');
  expect([field.menu?.hidden, document.activeElement]).toEqual([true, next]);
  await userEvent.click(trigger);
  field.disable();
  // Functions in `menuListeners` run with the field as `this`, not the menu.
  expect([field.menu?.hidden, hide.mock.contexts[0], field.getText()]).toEqual([
    true,
    field,
    '10/02/2026',
  ]);
  field.destroy();
  next.remove();
  // Destroying the field must take the elements of its picker along.
  expect(document.body.childElementCount).toBe(0);
});

test('the picker of a field that takes no input stays closed, whoever asks for it', () => {
  const field = draw({ disabled: true });
  // Calling the method directly means that a disabled button can't be what stops it: the field
  // itself has to refuse.
  field.onTriggerClick();
  expect(document.querySelector('.vq-date-picker')).toBeNull();
  field.enable();
  field.onTriggerClick();
  expect(field.menu?.hidden).toBe(false);
  field.destroy();
});

test.each([
  ['{ArrowRight}', 'February 11'],
  ['{ArrowUp}', 'February 3'],
  ['{Control>}{ArrowRight}{/Control}', 'March 10'],
  ['{Control>}{ArrowUp}{/Control}', '2027'],
  ['{PageUp}', 'March 10'],
  ['{PageDown}', 'January 10'],
  ['{ArrowUp}{ArrowUp}', 'January 27'],
])('the keys %s mark a day in %s', async (keys, marked) => {
  draw();
  await userEvent.click(trigger);
  // Each case starts at 10 February. One row up is 7 days back, so two rows lead over the 3rd to
  // 27 January. Page Up goes a month forward, and Page Down a month back.
  await userEvent.keyboard(keys);
  expect(document.activeElement?.ariaLabel).toContain(marked);
  // The focus is on the button and the mark on its cell, and the two have to move together.
  expect(document.activeElement?.parentElement?.className).toContain('x-date-selected');
});

test('the tip of a day stands above it from the start, and goes when its cell shows another day', async () => {
  const parsedHolidayDates = [[day(10).getTime()], ['Fair day']] as const;
  // This entry has no text, so the words of the tip come from the second list in
  // `parsedHolidayDates`.
  const holidayList = [{ date: day(10) }];
  const field = draw({ markNationalHolidays: true, holidayList, parsedHolidayDates });
  field.focus();
  await userEvent.keyboard('{ArrowDown}');
  const tip = page.getByRole('tooltip');
  await expect.element(tip).toHaveTextContent('Fair day');
  const gap = () =>
    buttonOf(10).getBoundingClientRect().top - tip.element().getBoundingClientRect().bottom;
  // With 0 digits, anything within half a pixel of 6 will do. Polling gives the tip time to reach
  // its place.
  await expect.poll(gap).toBeCloseTo(6, 0);
  await userEvent.keyboard('{PageUp}');
  // February 2026 has exactly four weeks, so 10 March falls in the same cell. The tip must go
  // although the focus is still at that place, and `query` looks at once, without waiting.
  expect(document.activeElement).toBe(buttonOf(10));
  expect(page.getByRole('tooltip').query()).toBeNull();
  expect(field.trigger.ariaExpanded).toBe('true');
  field.destroy();
});

test('a picker without a field marks the holidays that code gives it, and later others', () => {
  const nationalHolidays = [{ date: day(10), text: 'Fair day' }];
  const picker = new DatePicker({ value: day(3), markNationalHolidays: true, nationalHolidays });
  picker.render(document.body);
  const tips = () => [10, 17].map((date) => buttonOf(date).dataset.originalTitle);
  expect(tips()).toEqual(['Fair day', undefined]);
  picker.setHolidayList([{ date: day(17), text: 'Harvest' }]);
  // A new list replaces the earlier one, so the 10th loses its tip.
  expect(tips()).toEqual([undefined, 'Harvest']);
  picker.destroy();
});

test('a picker in a menu tells of a pick, leads to other months, and turns round with the page', async () => {
  document.dir = 'rtl';
  vi.setSystemTime(day(3));
  const handler = vi.fn();
  const clear = vi.fn();
  const picker = new DatePicker({ value: day(31, 1), handler, listeners: { clear } });
  const menu = new Menu({ keys: false, items: [picker] });
  menu.showAt({ left: 900, top: 700 });
  expect(document.activeElement).toHaveTextContent('31');
  await userEvent.click(page.getByRole('button', { name: 'Month after' }));
  // February has no 31st, so the mark stops at its last day.
  expect([shownMonth(), document.activeElement]).toEqual(['February 2026', buttonOf(28)]);
  await userEvent.click(page.getByText('February 2026'));
  await userEvent.click(page.getByRole('button', { name: 'Year after' }));
  await userEvent.keyboard('{Escape}');
  // Escape leaves only the choice of a month: the menu stays open, and the step to the next year
  // is dropped.
  expect([menu.hidden, shownMonth()]).toEqual([false, 'February 2026']);
  await userEvent.click(page.getByText('February 2026'));
  await userEvent.click(page.getByRole('button', { name: 'Year before' }));
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}');
  await userEvent.click(page.getByText('Nov', { exact: true }));
  expect(shownMonth()).toBe('November 2025');
  // The mark is on 28 November. On a page that runs from right to left, the left arrow leads
  // forward, to the 29th. The blank key then picks today, 3 February, though another month is on
  // show.
  await userEvent.keyboard('{ArrowLeft}{Enter}{ }');
  expect(handler.mock.calls).toEqual([
    [picker, new Date(2025, 10, 29)],
    [picker, day(3)],
  ]);
  await userEvent.click(page.getByRole('button', { name: 'Clear' }));
  expect(clear).toHaveBeenCalledOnce();
  menu.destroy();
});
