/*
 * Checks the two kinds of item whose value is stepped or picked: the spinner with its buttons and
 * the date with its calendar. Dates live in two formats here, and the checks rely on the
 * difference: the user sees month first, while the model, the limits and the events have the day
 * first. The clock is fixed for the date tests, so the calendar opens in a known month.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { datePreferences } from '#core/dates/datePreferences';
import { VFEC } from '#forms/formEvents';
import { choice, item } from '#server/builders/forms';
import { within } from '../suites/forms/fields/control';
import { preferDates } from '../suites/forms/userFormats';
import { openItems } from './openItems';

describe('a spinner', () => {
  const bounds = { minValue: '2', maxValue: '5' };

  // Each row gives the start, then the result of plus and of minus. A number beyond the limits
  // moves to the nearest one, so 12 becomes 5 with either button. An empty field goes up to the
  // minimum and stays empty on the way down. Without limits, -3 goes up to 0 and not further down,
  // and text that is no number counts as 1.
  test.each([
    ['', '1', '', {}],
    ['', '2', '', bounds],
    ['1', '2', '1', bounds],
    ['2', '3', '2', bounds],
    ['5', '5', '4', bounds],
    ['12', '5', '5', bounds],
    ['-3', '0', '-3', {}],
    ['some', '2', '0', {}],
  ])('that shows "%s" goes up to "%s", and down to "%s"', async (shown, up, down, limits) => {
    const { view, control, manager, field } = await openItems([item('COUNT', 'SPINNER', limits)]);
    const buttons = [...view.querySelectorAll('.vq-spinner > *')];
    expect(buttons.map((one) => one.localName)).toEqual(['button', 'div', 'button']);
    for (const [sign, result] of [
      ['.flaticon-add', up],
      ['.flaticon-minus', down],
    ] as const) {
      // Sets the start again for each button, so minus doesn't go on from the result of plus.
      manager.model.setValue('COUNT', shown);
      await expect.poll(() => control('COUNT').value).toBe(shown);
      expect(field('COUNT').messages()).toEqual([]);
      await userEvent.click(within(view, sign));
      expect([control('COUNT').value, manager.model.getValue('COUNT')]).toEqual([result, result]);
    }
  });
});

test('a new minimum leaves the number of a spinner alone, until a button asks for it', async () => {
  const { manager, control, changes } = await openItems([item('COUNT', 'SPINNER')], { COUNT: 3 });
  const changed = changes();
  manager.setMinValue('COUNT', '5');
  expect([control('COUNT').value, changed.mock.calls]).toEqual(['3', []]);
  // From 3 the button goes straight to the new minimum of 5, not to 4, and raises a single change.
  await userEvent.click(document.querySelector('.vq-spinner .flaticon-add') as Element);
  expect(changed.mock.calls).toEqual([['COUNT', '5']]);
});

describe('a date', () => {
  beforeEach(() => {
    // Only Date is replaced, so the timers behind polling and waiting still run. Months count from
    // zero, which makes this 10 March 2026.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 10, 12) });
    preferDates('MM', 'dd', 'yyyy');
  });
  afterEach(() => void vi.useRealTimers());

  // Waits for the calendar to be drawn. The day is given in the user's format, as in 03/05/2026
  // for 5 March.
  const pick = async (date: string) =>
    userEvent.click(
      await vi.waitUntil(() => document.querySelector(`.vq-date-picker [data-day="${date}"]`)),
    );

  test('is picked and never typed, and the form hears of it', async () => {
    const { manager, control } = await openItems([item('DAY', 'DATE')]);
    const events: string[] = [];
    for (const name of ['CHANGE', 'AFTER_SELECT'] as const) {
      manager.registerHandler(VFEC[name], 'DAY', (_form, _event, _id, value) => {
        events.push(`${name} ${value}`);
      });
    }
    const seen = () => [control('DAY').value, manager.model.getValue('DAY')];
    await userEvent.click(control('DAY'));
    await userEvent.keyboard('1');
    expect(control('DAY').value).toBe('');
    await pick('03/05/2026');
    expect(seen()).toEqual(['03/05/2026', '05/03/2026']);
    await expect.poll(() => events).toEqual(['CHANGE 05/03/2026', 'AFTER_SELECT 05/03/2026']);
    expect(seen()).toEqual(['03/05/2026', '05/03/2026']);
  });

  test('can be taken back, and a double tap on a day spares the field below', async () => {
    const { manager, control, view } = await openItems([
      item('DAY', 'DATE'),
      choice('KIND', 'RADIO_GROUP', { G: 'Goods' }),
    ]);
    const below = within(view, '#KIND .vq-option');
    // Spreads the radio option over the whole window, so the second click of a double tap would
    // choose it if the calendar closed and let that click through.
    below.style.cssText = 'position: fixed; inset: 0';
    control('DAY').focus();
    await userEvent.dblClick(
      await vi.waitUntil(() => document.querySelector('[data-day="03/05/2026"]')),
    );
    expect(manager.getModelData()).toEqual({ DAY: '05/03/2026' });
    // A later click has to work again, so the protection may not outlast the double tap.
    await userEvent.click(below);
    expect(manager.getModelData()).toEqual({ DAY: '05/03/2026', KIND: 'G' });

    const cleared = vi.fn();
    manager.registerHandler(VFEC.DATE_CLEAR, 'DAY', cleared);
    // Otherwise the option would still cover the date field and take the next click.
    below.style.cssText = '';
    await userEvent.click(control('DAY'));
    await page.getByRole('button', { name: 'Clear' }).click();
    expect([control('DAY').value, manager.model.getValue('DAY')]).toEqual(['', '']);
    expect(cleared).toHaveBeenCalledOnce();
  });

  test('keeps its century in the calendar, though its year shows two digits', async () => {
    vi.spyOn(datePreferences, 'getDateFormat').mockReturnValue('d-m-y');
    onTestFinished(() => void vi.restoreAllMocks());
    const { manager, control } = await openItems([item('DAY', 'DATE')], { DAY: '05/03/1965' });
    // The field shows only 65, so reading the date back from it could give the wrong century. The
    // calendar has to start from the stored 1965.
    expect(control('DAY').value).toBe('05-03-65');
    control('DAY').focus();
    await vi.waitUntil(() => document.querySelector('.vq-date-picker'));
    await userEvent.keyboard('{ArrowRight}{Enter}');
    expect(manager.model.getValue('DAY')).toBe('06/03/1965');
  });

  test('is picked by key, and a screen reader hears of each day on the way', async () => {
    const overrides = { DAY: { minValue: '08/03/2026', disableDates: ['12/03/2026'] } };
    const { manager, control } = await openItems(
      [item('DAY', 'DATE')],
      { DAY: '10/03/2026' },
      { overrides },
    );
    const isOpen = () => document.querySelector('.vq-date-picker') !== null;
    control('DAY').focus();
    await expect.poll(isOpen).toBe(true);
    await userEvent.keyboard('{Escape}');
    expect(isOpen()).toBe(false);
    // Escape leaves the focus in the field, so no new focus event opens the calendar and a key has
    // to do it.
    await userEvent.keyboard('{ArrowDown}');
    await expect.poll(isOpen).toBe(true);
    // Each row goes on from the day before it. Two steps from the 10th reach the disabled 12th,
    // where Enter picks nothing. A year back would pass the minimum and stops at 8 March. A month
    // and a week ahead give 15 April.
    for (const [keys, spoken, date] of [
      ['{ArrowRight}{ArrowRight}{Enter}', 'Thursday, March 12, 2026, not available', '3/12/2026'],
      ['{Shift>}{PageUp}{/Shift}', 'Sunday, March 8, 2026', '3/8/2026'],
      ['{PageDown}{ArrowDown}', 'Wednesday, April 15, 2026', '4/15/2026'],
    ] as const) {
      await userEvent.keyboard(keys);
      expect(document.querySelector('.vq-date-picker [aria-live]')?.textContent).toBe(spoken);
      const marked = document.querySelector('.vq-date-picker .-focus-');
      // Compares dates rather than texts, since data-day pads its numbers with zeros and the
      // expected text doesn't.
      expect(new Date(marked?.getAttribute('data-day') ?? '')).toEqual(new Date(date));
      // Moving through the calendar only marks a day. The model changes with the Enter that
      // follows the loop.
      expect(manager.model.getValue('DAY')).toBe('10/03/2026');
    }
    await userEvent.keyboard('{Enter}');
    expect([isOpen(), manager.model.getValue('DAY')]).toEqual([false, '15/04/2026']);
  });

  test('out of bounds shows as it is stored, with a mark that goes with the next good one', async () => {
    const overrides = { DAY: { minValue: '08/03/2026', maxValue: '20/03/2026' } };
    const { manager, control, field } = await openItems(
      [item('DAY', 'DATE')],
      { DAY: '05/03/2026' },
      { overrides },
    );
    expect(control('DAY').value).toBe('03/05/2026');
    expect(field('DAY').messages()).toEqual(['DAY is before 03/08/2026']);
    manager.model.setValue('DAY', '21/03/2026');
    await expect.poll(field('DAY').messages).toEqual(['DAY is after 03/20/2026']);
    expect([control('DAY').value, manager.isFormValid()]).toEqual(['03/21/2026', false]);
    // The field shows month first, while this attribute keeps the date as it is stored.
    expect(control('DAY').getAttribute('data-rel')).toBe('21/03/2026');
    // A new limit is checked at once against the stored date, so 21 March becomes valid without a
    // change of the value.
    manager.setMaxValue('DAY', '31/03/2026');
    expect([field('DAY').messages(), manager.isFormValid()]).toEqual([[], true]);

    manager.setMinValue('DAY', '23/03/2026');
    expect(field('DAY').messages()).toEqual(['DAY is before 03/23/2026']);
    await userEvent.click(control('DAY'));
    // 24 March lies between the new limits of 23 and 31 March, so picking it removes the message.
    await pick('03/24/2026');
    expect([field('DAY').messages(), manager.getModelData()]).toEqual([[], { DAY: '24/03/2026' }]);
  });
});
