/*
 * Drives a date field of the phone forms in a real browser and checks its calendar, its input, the
 * events it raises and the value it stores. openDate opens a form around the field and hands back
 * its lookups; the date filter and the low window set up their own forms instead. Two spellings of
 * a date run through these tests: values and typed text are day/month/year, while the cells of the
 * calendar are found by month/day/year. Because the calendar can appear late, a test waits for it
 * with untilFound, and then uses one to see that it has gone.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { letWindowsTakeBackKey, offerBackKey } from '#device/lifeCycle/backKey';
import { filterPanelForm } from '#forms/dateFilter/filterForm';
import { VFEC } from '#forms/formEvents';
import { form, formContainer, item } from '#server/builders/forms';
import { openMarket } from '../market/market';
import { containers, untilOpen } from '../suites/forms/containerStage';
import { watchLeftovers } from '../suites/forms/fields/leftovers';
import { newFormId, untilAnnounced } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';
import { openNumbers } from './numberFixtures';

const icon = '[data-item-id="vq-caladdon"]';
const calendar = '.vq-wux-datefield-bs .vq-date-picker';
/**
 * Takes month/day/year, unlike the stored value: day('04/15/2026') finds the cell whose pick puts
 * 15/04/2026 into the input.
 */
const day = (date: string) => `${calendar} [data-day="${date}"]`;

/**
 * Puts a text field behind the date, so that Tab has a field to move to when it leaves DAY. The
 * stored date is the model's value before the form opens, here 10 March 2026, which is why the
 * calendar starts in March.
 */
async function openDate(properties = {}, stored = '10/03/2026') {
  const opened = await openNumbers([item('DAY', 'DATE', properties), item('NOTE', 'TEXT')], {
    DAY: stored,
  });
  // Waits for the element before it clicks, so that a tap on a day can directly follow the tap
  // that opens the calendar.
  const tap = async (selector: string) => userEvent.click(await opened.untilFound(selector));
  return { ...opened, tap };
}

test('a picked day is stored and reported, and so is the clearing', async () => {
  const { input, one, manager, tap } = await openDate();
  const events: string[] = [];
  // The three events share one list, so the final comparison checks their order as well as their
  // values.
  for (const name of ['CHANGE', 'AFTER_SELECT', 'DATE_CLEAR'] as const) {
    manager.registerHandler(VFEC[name], 'DAY', (_form, _event, _id, value) => {
      events.push(`${name} ${value}`);
    });
  }
  expect(one(calendar)).toBeUndefined();
  await tap('[name="DAY"]');
  await tap('[data-action="next"]');
  // Turning the page from March to April must not count as a choice; the events start with the tap
  // on a day.
  expect(events).toEqual([]);
  await tap(day('04/15/2026'));
  expect([input('DAY').value, one(calendar)]).toEqual(['15/04/2026', undefined]);

  await tap(icon);
  expect(one(day('04/15/2026'))).toHaveClass('-selected-');
  await userEvent.click(page.getByRole('button', { name: 'Clear date' }));
  expect(input('DAY')).toHaveValue('');
  // DATE_CLEAR still carries the date that was removed, while the CHANGE after it carries the new,
  // empty value. A handler that needs the old date has to take it from DATE_CLEAR.
  expect(events).toEqual([
    'CHANGE 15/04/2026',
    'AFTER_SELECT 15/04/2026',
    'DATE_CLEAR 15/04/2026',
    'CHANGE ',
  ]);
});

test('the icon opens the calendar without a keyboard, and a tap on the input allows typing', async () => {
  const { input, one, tap, untilFound } = await openDate();
  await tap(icon);
  await untilFound(calendar);
  expect(input('DAY')).toHaveFocus();
  // An input mode of none keeps the on-screen keyboard away although the input has the focus.
  expect(input('DAY').inputMode).toBe('none');
  await tap(icon);
  expect(one(calendar)).toBeUndefined();

  await tap('[name="DAY"]');
  expect([input('DAY').inputMode, input('DAY').readOnly]).toEqual(['', false]);
  await untilFound(calendar);
  // Deleting the last digit turns 10/03/2026 into 10/03/202. Typing of this kind closes the
  // calendar, whereas the tap before it had opened it.
  await userEvent.keyboard('{End}{Backspace}');
  expect(one(calendar)).toBeUndefined();
});

test('the first tap opens the calendar of a marked field, though its message goes and it moves', async () => {
  const { manager, input, untilFound } = await openDate();
  const form = input('DAY').closest('form') as HTMLElement;
  // Fixed to the bottom edge, the form grows upwards. When the long message disappears, the form
  // shrinks and the input moves down.
  Object.assign(form.style, { position: 'fixed', bottom: '0' });
  manager.markInvalid('DAY', 'Too late. '.repeat(40));
  const { top } = input('DAY').getBoundingClientRect();
  // The tap lands 5 pixels below the top edge of the input. After a move of more than 40 pixels
  // the same point lies above the input, so a tap that was judged by its end position would miss
  // the field.
  await userEvent.click(input('DAY'), { position: { x: 5, y: 5 } });
  expect(input('DAY').getBoundingClientRect().top).toBeGreaterThan(top + 40);
  expect(await untilFound(calendar)).toBeVisible();
});

test('the back key closes the calendar first, and then the window around it', async () => {
  const { one, tap, untilFound } = await openDate();
  const closeWindow = vi.fn(() => true);
  // The function that letWindowsTakeBackKey returns is handed on to run when the test ends.
  onTestFinished(letWindowsTakeBackKey(closeWindow));
  await tap(icon);
  await untilFound(calendar);
  offerBackKey();
  // The first key is used up by the calendar, so closeWindow has had no call yet. The second finds
  // no calendar and goes on to the window.
  expect([one(calendar), closeWindow.mock.calls.length]).toEqual([undefined, 0]);
  offerBackKey();
  expect(closeWindow).toHaveBeenCalledOnce();
});

test('a double tap on the icon opens the calendar', async () => {
  const { untilFound } = await openDate();
  // Two separate taps on the icon open the calendar and close it again, as the test of the icon
  // shows. The two quick clicks of a double tap must count as one.
  await userEvent.dblClick(await untilFound(icon));
  expect(await untilFound(calendar)).toBeVisible();
});

test('with showDatePickerOnFocus the focus opens the calendar, and leaving closes it', async () => {
  const { manager, one, untilFound } = await openDate({ showDatePickerOnFocus: true });
  manager.focus('DAY');
  await untilFound(calendar);
  await userEvent.tab();
  // Polls, because the calendar may close a moment after the focus has moved on.
  await expect.poll(() => one(calendar)).toBeUndefined();
});

test('the calendar marks holidays and disabled days, and follows new bounds while it is open', async () => {
  // The holiday is 4 March in day/month/year, so its cell is day('03/04/2026'). Its text contains
  // a tag to show that the title keeps it as plain characters.
  const categories = [{ cssClass: 'holiday', dates: [{ date: '04/03/2026', text: '<b>Holi' }] }];
  const { manager, all, one, tap, untilFound } = await openDate({
    minValue: '03/03/2026',
    daysOfWeekDisabled: [0],
    addData: [{ categories }],
  });
  const offered = () =>
    all(`${calendar} .-day-:not(.-disabled-)`).map((cell) => Number(cell.textContent));
  await tap(icon);
  expect(await untilFound(day('03/04/2026'))).toHaveClass('holiday');
  expect(one(day('03/04/2026')).title).toBe('<b>Holi');

  // Both setters run while the calendar is open, and the expectations follow without reopening it,
  // so the days on view have to be redrawn at once.
  manager.setMaxValue('DAY', '10/03/2026');
  manager.setDisabledDates('DAY', ['06/03/2026'], 'Sold out');
  // From 3 to 10 March there are eight days. Sunday the 8th falls to daysOfWeekDisabled and the
  // 6th to the disabled dates, which leaves six.
  expect(offered()).toEqual([3, 4, 5, 7, 9, 10]);
  expect(one(day('03/06/2026'))).toHaveClass('disabled');
  expect(one(day('03/06/2026')).title).toBe('Sold out');
  // An empty minimum removes the lower bound, so Monday the 2nd can be picked again.
  manager.setMinValue('DAY', '');
  expect(offered()).toContain(2);
});

// There is no 31 April, so the model keeps the earlier 10/03/2026. The other two texts are real
// dates, one before the minimum and one disabled: they reach the model although the field is
// marked and the form is invalid.
test.each([
  ['31/04/2026', '10/03/2026'],
  ['28/02/2026', '28/02/2026'],
  ['12/03/2026', '12/03/2026'],
])('the typed text %s is marked, and the model holds %s', async (text, expected) => {
  const { manager, field, stored } = await openDate({
    minValue: '01/03/2026',
    maxValue: '01/06/2026',
    disabledDates: ['12/03/2026'],
    validateonkeypress: true,
  });
  await field('DAY').enter(text);
  expect([field('DAY').shown(), stored('DAY'), manager.isFormValid()]).toEqual([
    text,
    expected,
    false,
  ]);
  expect(field('DAY').messages()).toEqual(['Enter a valid date.']);
});

test('a date filter does not go out with the last good date under a text that is none', async () => {
  await openMarket();
  const mvh = { applyDateFilter: vi.fn() };
  const names = { VIEW_ID: 'V', WIDGET_ID: 'W', COLUMN_ID: 'BOOKED', COLUMN_DISP_NAME_KEY: 'Day' };
  const filter = filterPanelForm({ mvh }, names);
  document.body.append(filter.getFormView());
  onTestFinished(() => filter.destroy());
  await untilAnnounced(filter);
  const field = (name: string) => phone.field(filter, `FILTER_${name}`);
  await userEvent.click(page.getByRole('radio').nth(1));
  await field('FROMDATE').enter('05/03/2026');
  await field('TODATE').enter('31/03/2026');
  const apply = () => filter.handlerEvent(VFEC.CLICK, 'FILTER_BUTTON');
  // The first call applies 5 to 31 March. The second comes after 31/04/2026 was typed, when a date
  // field can still hold its last good date, so a filter that looked at the model alone would go
  // out again.
  apply();
  await field('TODATE').enter('31/04/2026');
  apply();
  expect(mvh.applyDateFilter).toHaveBeenCalledOnce();
  expect(field('TODATE').messages()).toEqual(['Enter a valid date.']);
});

test('an open calendar goes with its form', async () => {
  const { manager, tap, untilFound } = await openDate();
  // Starts before the calendar opens, and is polled after the form is destroyed until it lists
  // nothing.
  const leftovers = watchLeftovers();
  await tap(icon);
  await untilFound(calendar);
  manager.destroy();
  await expect.poll(leftovers).toEqual([]);
});

test('a low window does not cut the calendar off, and Escape closes only the calendar', async () => {
  const content = form(newFormId(), [item('DAY', 'DATE', { value: '10/03/2026' })]);
  await openMarket({ forms: [content], formContainers: [formContainer('DAY_CONT', content)] });
  containers.getWindow('DAY_CONT');
  const { form: manager } = await untilOpen('DAY_CONT');
  const find = (selector: string) => manager.getFormView().querySelector(selector) as HTMLElement;
  const open = async () => {
    await userEvent.click(find(icon));
    // Asks for 99 percent of the calendar to be in the viewport, which leaves room for a fraction
    // of a pixel but not for a cut row.
    await vi.waitFor(() => expect(find(calendar)).toBeInViewport({ ratio: 0.99 }));
  };
  await open();
  await userEvent.keyboard('{Escape}');
  // Escape must stop at the calendar: hasEnded shows that the form in the window is still alive.
  // The missing calendar is null here because find uses querySelector directly.
  expect([find(calendar), manager.hasEnded]).toEqual([null, false]);
  await open();
  await userEvent.click(find(day('03/02/2026')));
  expect(manager.model.getValue('DAY')).toBe('02/03/2026');
});
