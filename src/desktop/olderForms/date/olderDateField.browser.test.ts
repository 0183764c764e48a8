/*
 * Checks how a date field shows, sends and refuses days, with real clicks and keys in its picker.
 * Each test draws the field in a panel that supplies the label's bundle, then reads the result
 * from the field or from the values of its form. Days are given both as dates and as texts, since
 * only a text goes through the holiday check in `setValue`.
 */
import '../../windows/dialog';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { OlderFormPanel } from '../base/olderFormPanel';
import { OlderDateField } from './olderDateField';

VRB.addBundle('deal', { LBL_DAY: 'Day' });

/**
 * All fields share this mock and nothing here clears it, so a day picked in an earlier test would
 * add to the calls that the first test compares.
 */
const select = vi.fn();

function draw(settings = {}) {
  // The field exists before its panel, so it can find the bundle "deal" only when `onRender` reads
  // the label again.
  const field = new OlderDateField({ id: 'DAY', listeners: { select }, ...settings });
  const panel = new OlderFormPanel({ bundleKey: 'deal', items: [field], renderTo: document.body });
  return { form: panel.getForm(), field };
}

afterEach(() => document.body.replaceChildren());

test('a picked day is told once, shown as the user writes it, and sent as the server does', async () => {
  const { form, field } = draw({ value: new Date(2024, 2, 5), disabledDates: ['07/03/2024'] });
  const input = page.getByLabelText('Day');
  await userEvent.click(input);
  // The field isn't editable, so the key leaves the text as it was.
  await userEvent.keyboard('9');
  expect(field.getText()).toBe('05/03/2024');
  const dayIn = (text: string) =>
    [...document.querySelectorAll('.vq-date-picker td')].find(
      ({ textContent }) => textContent === text,
    );
  expect(dayIn('7')?.matches('.x-date-disabled')).toBe(true);
  await userEvent.click(dayIn('8') as HTMLElement);
  expect(select.mock.calls).toEqual([[field, new Date(2024, 2, 8)]]);
  // The value is sent under "DAY", the name taken from the settings, although the field's own id
  // has become "DATE_DAY".
  expect([form.getValues(), field.getPrintData()]).toEqual([
    { DAY: '08/03/2024' },
    { Day: '08/03/2024' },
  ]);
});

test('a holiday that code sets as a text is refused once, and leaves the field empty', async () => {
  const { form, field } = draw({ disabledDates: ['25/12/2025'] });
  // A date skips the holiday message, but validation still refuses it. The same day as a text
  // opens the message, and setting it twice must not leave a second one behind after "OK".
  field.setValue(new Date(2025, 11, 25));
  expect([document.querySelector('.vq-message'), field.validate()]).toEqual([null, false]);
  field.setValue('25/12/2025');
  field.setValue('25/12/2025');
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(document.querySelector('.vq-message')).toBeNull();
  expect([form.getValues(), field.validate()]).toEqual([{ DAY: '' }, true]);
});

test('without holidays and closed weekdays every day will do, and none, too', () => {
  const { field } = draw({ disabledDates: [''], disabledDays: null });
  field.setValue('');
  expect(document.querySelector('.vq-message')).toBeNull();
  expect(field.setValue(new Date(2024, 2, 5)).validate()).toBe(true);
});

test('the first day is acceptable at any time, and a day before it stays with a mark', () => {
  // The limit is at 15:00, yet midnight of the same day passes, so only the day counts.
  const { field } = draw({ minValue: new Date(2024, 2, 5, 15) });
  expect(field.setValue(new Date(2024, 2, 5)).validate()).toBe(true);
  expect(field.setValue(new Date(2024, 2, 4)).validate()).toBe(false);
  expect(field.getText()).toBe('04/03/2024');
});

test('the message for what is no date names the field', () => {
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_INVALID_DATE: '{0} needs a date like {1}' });
  const { field } = draw();
  // February 2024 has 29 days, so this text must be refused and not roll over to 2 March.
  expect([field.validateValue('31/02/2024'), field.getMessage()]).toEqual([
    false,
    'Day needs a date like d/m/Y',
  ]);
});
