/*
 * These tests open small forms with date items and check that three things agree: the text in the
 * input, the value in the model and the events that handlers receive. The model holds dates as
 * day, month and year, while the input follows the user's format. Values arrive by typing, by the
 * calendar and from code, and each way has its own rules for limits, events and the changed flag.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FormDateField } from '#desktop/fields/date/formDateField';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import { preferDates } from '../suites/forms/userFormats';
import { openItems } from './openItems';

/**
 * Flattens lists of dates into one record per date, the shape in which the tests supply `addData`.
 * MAX_DATE with two dates gives two records with the same `rawKey`.
 */
const days = (records: Record<string, string[]>) =>
  Object.entries(records).flatMap(([rawKey, dates]) =>
    dates.map((rawValue) => ({ rawKey, rawValue })),
  );
/**
 * Calendar days are found by their full name, such as March 8, 2024, which does not depend on the
 * user's format.
 */
const dayIn = (name: string) => page.getByRole('dialog').getByRole('button', { name });

async function pick(field: FormDateField, name: string): Promise<void> {
  field.trigger.click();
  await userEvent.click(dayIn(name));
}

test('a date is typed and picked in the user’s format, within its limits', async () => {
  // With the month first, 5 March reads 03/05/2024 in the input and 05/03/2024 in the model, so
  // mixing up the two formats cannot go unnoticed.
  preferDates('MM', 'dd', 'yyyy');
  const { manager, modelData, component, field, inputOf, changes } = await openItems(
    [item('START', 'DATE'), item('NAME', 'TEXT')],
    { START: '05/03/2024' },
    {
      overrides: {
        START: {
          addData: days({ MAX_DATE: ['10/03/2024', '01/01/2030'], DISABLED_DATES: ['07/03/2024'] }),
        },
      },
    },
  );
  const start = component<FormDateField>('START');
  const selected = vi.fn();
  manager.registerHandler(VFEC.AFTER_SELECT, 'START', (_form, _event, ...given) =>
    selected(...given),
  );
  // Showing the first value in another format must not count as a change by the user.
  expect([inputOf('START').value, manager.model.dataChanged]).toEqual(['03/05/2024', false]);

  start.trigger.click();
  await expect.element(dayIn('March 7, 2024')).toHaveAttribute('aria-disabled', 'true');
  await userEvent.click(dayIn('March 8, 2024'));
  expect([inputOf('START').value, modelData.START]).toEqual(['03/08/2024', '08/03/2024']);
  await expect.poll(() => selected.mock.calls).toEqual([['START', '08/03/2024']]);

  // The calendar disables forbidden days, but typing can still enter one. 11 March lies past the
  // limit of 10 March: the model takes it, and the form is invalid until the field is corrected or
  // emptied.
  await field('START').enter('03/11/2024');
  expect(field('START').message()).toBe('Choose 03/10/2024 or an earlier day.');
  expect([modelData.START, manager.isFormValid()]).toEqual(['11/03/2024', false]);
  await field('START').enter('');
  expect([modelData.START, manager.isFormValid()]).toEqual(['', true]);

  // In code the month comes first, whatever the user's format is.
  manager.model.setValue('START', '12/31/2024');
  // The value is taken as day 12 of month 31, which names no day, so input and model are both
  // empty. The next value, 05/03/2024, is 5 March.
  expect([inputOf('START').value, modelData.START]).toEqual(['', '']);
  manager.model.setValue('START', '05/03/2024');
  const changed = changes();
  // This handler sets another date while the change is still being reported. The inner value must
  // win, and it must not report a change of its own, or `changed` would have a second call.
  manager.registerHandler(VFEC.CHANGE, 'START', (_form, _event, id, value) => {
    changed(id, value);
    manager.model.setValue('START', '01/03/2024');
  });
  await pick(start, 'March 9, 2024');
  expect([inputOf('START').value, modelData.START]).toEqual(['03/01/2024', '01/03/2024']);
  expect(changed.mock.calls).toEqual([['START', '09/03/2024']]);
});

test('the model follows each key and each value of code, and holds nothing that names no day', async () => {
  const { manager, modelData, component, inputOf, changes } = await openItems([
    item('NAME', 'TEXT'),
    item('START', 'DATE'),
  ]);
  const changed = changes();
  inputOf('NAME').focus();
  await userEvent.tab();
  expect(changed).not.toHaveBeenCalled();
  await userEvent.keyboard('5/3/2024');
  const values = changed.mock.calls.map(([, value]) => value);
  // The text has eight characters. After each of the first seven it names no full day and is
  // reported as empty; the last key completes 05/03/2024. Leaving the field then fills in the
  // zeros.
  expect(values).toEqual([...Array(7).fill(''), '05/03/2024']);
  inputOf('START').blur();
  expect([inputOf('START').value, modelData.START]).toEqual(['05/03/2024', '05/03/2024']);

  // February has no day 31, so the former date is removed instead of being kept or moved into
  // March.
  manager.model.setValue('START', '31/02/2024');
  expect([inputOf('START').value, modelData.START]).toEqual(['', '']);
  // Months of a Date count from 0, so 2 means March. Both this object and the short text must end
  // as 05/03/2024.
  for (const day of [new Date(2024, 2, 5), '5/3/2024']) {
    manager.model.setValue('START', day);
    expect([inputOf('START').value, modelData.START]).toEqual(['05/03/2024', '05/03/2024']);
  }
  // Earlier steps have left calls and perhaps a changed flag behind, so both are reset before the
  // component is tested.
  changed.mockClear();
  manager.model.setDataChanged(false);
  for (const day of ['06/03/2024', '06/03/2024', '']) {
    component('START').setValue(day);
    expect([inputOf('START').value, modelData.START]).toEqual([day, day]);
  }
  // Three values give two events, because setting 06/03/2024 a second time changes nothing.
  expect(changed.mock.calls).toEqual([
    ['START', '06/03/2024'],
    ['START', ''],
  ]);
  expect(manager.model.dataChanged).toBe(false);
});

test('a key that works in the calendar is no entry in the field, to which the focus returns', async () => {
  const { inputOf, changes } = await openItems([item('START', 'DATE')], { START: '05/03/2024' });
  const changed = changes();
  inputOf('START').focus();
  // Arrow Down opens the calendar and Escape leaves it. Neither may be reported as typing in the
  // field.
  await userEvent.keyboard('{ArrowDown}{Escape}');
  await vi.waitFor(() => expect(document.activeElement).toBe(inputOf('START')));
  expect(changed).not.toHaveBeenCalled();
  // Arrow Right moves from 5 to 6 March and Enter picks it, which gives one event for three keys.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}{Enter}');
  await vi.waitFor(() => expect(document.activeElement).toBe(inputOf('START')));
  const values = () => changed.mock.calls.map(([, value]) => value);
  expect(values()).toEqual(['06/03/2024']);
  await userEvent.keyboard('{End}{Shift}');
  // Back in the field, a key is reported even if it leaves the text alone: one event from the
  // pick, and one each for End and Shift.
  expect(values()).toEqual(Array(3).fill('06/03/2024'));
});

test('a disabled day that code has set goes once the user has read why', async () => {
  const { manager, modelData, component, inputOf } = await openItems(
    [item('START', 'DATE', { plainLbl: '<b>Start</b>' })],
    { START: '07/03/2024' },
    { overrides: { START: { addData: days({ DISABLED_DATES: ['07/03/2024', '07/03/2024'] }) } } },
  );
  // The tags of the label must appear as plain text. The disabled day is listed twice, yet a
  // single message may show, and the date stays in the input until OK is clicked.
  const refusal = page.getByText('The day chosen for <b>Start</b> is a holiday. Choose another.');
  expect([refusal.elements().length, inputOf('START').value]).toEqual([1, '07/03/2024']);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect([refusal.elements().length, inputOf('START').value, modelData.START]).toEqual([0, '', '']);

  // The new list replaces the old one, so 7 March is valid again and 8 March is refused. The given
  // text becomes the field's own message, while the dialog keeps its usual wording.
  manager.setDisabledDates('START', ['08/03/2024'], 'Shut');
  manager.model.setValue('START', '07/03/2024');
  expect([component('START').validate(), refusal.elements().length]).toEqual([true, 0]);
  manager.model.setValue('START', '08/03/2024');
  expect(component('START').validate()).toBe(false);
  expect(component('START').getMessage()).toBe('Shut');
  expect(refusal.elements()).toHaveLength(1);
  // An open message must not outlive its form.
  manager.destroy();
  expect(refusal.elements()).toHaveLength(0);
});

test('the calendar marks holidays and weekends for an item that asks for it, and clears the date', async () => {
  const shown = { highlightHolidaysInd: 'Y' };
  const fair = { dates: [{ date: '05/03/2024', text: 'Fair' }] };
  const { manager, modelData, component } = await openItems(
    [item('START', 'DATE', shown), item('END', 'DATE'), item('VISIT', 'DATE', shown)],
    { START: '05/03/2024', END: '05/03/2024', VISIT: '05/03/2024' },
    {
      overrides: {
        VISIT: { addData: [{ categories: [fair] }] as object[] } as object,
        // Servers write an empty list like this.
        END: { addData: '' } as object,
      },
    },
  );
  const holidays = [
    { date: '08/03/2024', description: 'Shivratri &amp; fair' },
    { date: '06/03/2024' },
    { date: '30/02/2024', description: 'Never' },
  ];
  // VISIT keeps the holidays that came with its data, so only the other two items are given the
  // list from code.
  const marksOf = (id: string) => {
    const field = component<FormDateField>(id);
    if (id !== 'VISIT') field.setHolidayDates(holidays);
    field.trigger.click();
    const marked = [
      ...(field.picker?.element.querySelectorAll('.x-datepickerplus-nationalholidays') ?? []),
    ];
    return marked.map((cell) => cell.textContent);
  };
  // END has the same list but did not ask for marks, so it shows none. START drops 30 February,
  // which is no real day. START comes last because its calendar has to be the open one for the
  // steps that follow.
  expect([marksOf('VISIT'), marksOf('END'), marksOf('START')]).toEqual([['5'], [], ['6', '8']]);
  // A holiday without a description gets a general text, and an escaped ampersand is shown as a
  // plain one.
  await userEvent.hover(dayIn('March 6, 2024'));
  await expect.element(page.getByText('Holiday', { exact: true })).toBeVisible();
  await userEvent.hover(dayIn('March 8, 2024'));
  await expect.element(page.getByText('Shivratri & fair')).toBeVisible();

  const cleared = vi.fn();
  manager.registerHandler(VFEC.DATE_CLEAR, 'START', (_form, _event, ...given) => cleared(...given));
  await userEvent.click(page.getByRole('button', { name: 'Clear' }));
  // Clearing is reported with the id and an empty value, and it empties the model too.
  expect([cleared.mock.calls, modelData.START]).toEqual([[['START', '']], '']);
});
