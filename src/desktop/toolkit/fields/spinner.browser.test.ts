/*
 * Drives spinners and number fields on a real page and checks the value, message and events that
 * come out. `draw` puts a spinner into the body, where `press` finds its buttons by name, and the
 * body is emptied after each test. A table of typed texts then covers how number fields read,
 * round and refuse input.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { needs } from '#core/needs';
import { NumberField, type NumberFieldSettings } from './numberField';
import { Spinner, type SpinnerSettings } from './spinner';

const draw = (settings: SpinnerSettings) =>
  new Spinner({ fieldLabel: 'Boxes', ...settings, renderTo: document.body });

const press = (name: string) => userEvent.click(page.getByRole('button', { name }));

afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

test('buttons and keys go up and down in exact steps, within the bounds', async () => {
  const spin = vi.fn();
  const change = vi.fn();
  const listeners = { spin, change };
  const field = draw({ value: 0.1, increment: 0.2, minValue: 0, maxValue: 0.6, listeners });
  await press('Increase');
  // 0.1 + 0.2 gives 0.30000000000000004, which `getNext` cuts to one decimal, as many as the value
  // and the increment have.
  expect([field.getValue(), document.activeElement]).toEqual(['0.3', field.input]);
  await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowDown}');
  // The steps are 0.5, then 0.7 held at the maximum 0.6, then 0.4.
  expect([field.getValue(), field.input.ariaValueNow]).toEqual(['0.4', '0.4']);
  await userEvent.fill(page.getByRole('spinbutton'), '-');
  await press('Decrease');
  // A lone minus is no number, so the press only validates and the text stays.
  expect([field.getText(), field.getMessage()]).toEqual(['-', 'Enter a number.']);
  await userEvent.clear(page.getByRole('spinbutton'));
  await press('Decrease');
  // An empty field counts as 0, and -0.2 is held at the minimum.
  expect([field.getValue(), field.getMessage()]).toEqual(['0.0', '']);
  await userEvent.tab();
  // One press, three keys and the last press; the step refused at "-" fires nothing.
  expect(spin).toHaveBeenCalledTimes(5);
  expect(change).toHaveBeenCalledExactlyOnceWith(field, '0.0', '0.1');

  field.setReadOnly(true);
  field.spin(1);
  expect([field.getValue(), page.getByRole('button').elements()]).toEqual(['0.0', []]);
});

test('a button that is held makes one step only, if the field wants it so', () => {
  vi.useFakeTimers();
  const fields = [true, false].map((repeatsSteps) => draw({ value: 5, repeatsSteps }));
  for (const { element } of fields) {
    // The first button is the one that increases.
    const [button] = element.querySelectorAll('button');
    button?.dispatchEvent(new PointerEvent('pointerdown'));
    vi.advanceTimersByTime(1000);
    button?.dispatchEvent(new PointerEvent('pointerup'));
    button?.dispatchEvent(new MouseEvent('click', { detail: 1 }));
  }
  // Restored before the checks, because a failing one would leave the fake clock to later tests.
  vi.useRealTimers();
  const [repeating, single] = fields.map((field) => Number(field.getValue()));
  expect(repeating).toBeGreaterThan(7);
  expect(single).toBe(6);
});

// Each row has a title, settings, typed text, value and message. Rounding -1,005 works on the
// digits, as 100.5 to 101, since 1.005 * 100 falls just below the half.
test.each<[string, NumberFieldSettings, string, string, string]>([
  ['the user’s decimal sign', {}, '-1,5', '-1.5', ''],
  ['the decimal sign of a keypad', {}, '1.5', '1.5', ''],
  ['further decimals', {}, '1,257', '1.26', ''],
  ['half of the last decimal', {}, '-1,005', '-1.01', ''],
  ['letters', {}, '1e2x', '12', ''],
  ['decimals where there are none', { takesDecimals: false }, '1,5', '1.5', 'Enter a number.'],
  ['a number below the least', { minValue: 2.5 }, '2', '2', 'Enter 2,5 or more.'],
  ['a number above the greatest', { maxValue: 0 }, '1', '1', 'Enter 0 or less.'],
  ['no number', {}, '1-2', '1-2', 'Enter a number.'],
])('a number field and %s', async (_, settings, typed, value, message) => {
  const format = { groupSeparator: '.', decimalSeparator: ',' };
  vi.spyOn(needs.preferences, 'getAmountFormatJson').mockReturnValue(format);
  const field = new NumberField({ ...settings, renderTo: document.body });
  await userEvent.type(page.getByRole('textbox'), typed);
  // Rounding runs on blur.
  await userEvent.tab();
  expect([field.getValue(), field.getMessage()]).toEqual([value, message]);
});
