/*
 * Types amounts into an older amount field in a real browser page and compares what the user sees,
 * the message and what the form sends. Each test draws its own form with an amount and a currency,
 * or with two read-only amounts. Leaving the field is what checks and formats a typed amount, so
 * the helper blurs before it reads anything. The form sends the plain number under AMT and the
 * visible text under AMT_AMT, and the two can differ.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { preferAmounts, useUsualFormats } from '#test/forms/userFormats';
import type { TextField } from '../../toolkit/fields/textField';
import { drawOlderForm } from '../base/drawOlderForm';
import type { OlderSettings } from '../base/memberTexts';
import '../staticFields/staticAmountField';
import type { OlderAmountField, OlderAmountSettings } from './olderAmountField';

useUsualFormats();

/**
 * The currency starts as KWD but has no effect on the amount unless a test passes `ccyField:
 * 'CUR'`.
 */
function draw(settings: OlderAmountSettings & OlderSettings = {}) {
  const money = { xtype: 'quorvel-amountfield', id: 'AMT', ...settings };
  const currency = { xtype: 'textfield', id: 'CUR', value: 'KWD' };
  const { form, member } = drawOlderForm(money, currency);
  const field = member<OlderAmountField>('AMT');
  return {
    form,
    field,
    currency: member<TextField>('CUR'),
    /** Replaces the text like a user, who can also paste characters that can't be typed. */
    enter: async (text: string) => {
      // Filling replaces the whole text at once, without a key press per character. The blur then
      // runs the field's check, so the returned text is already formatted, or unchanged if it was
      // refused.
      await userEvent.fill(field.input, text);
      field.input.blur();
      return [field.input.value, field.getMessage()];
    },
    sent: () => {
      const { AMT, AMT_AMT } = form.getValues();
      return [AMT, AMT_AMT];
    },
  };
}

// Forms are drawn straight into the body, so they would pile up from test to test.
afterEach(() => document.body.replaceChildren());

const invalid = 'Enter a valid amount.';
/**
 * The limits in this text are the `integrallength` of 5 that the first table passes and the
 * default `decimallength` of 2.
 */
const tooLong = 'Amount: 5 digits, and 2 decimals';

// The columns are style, typed text, visible text, plain amount and message. For "1234.5" the
// field shows "1,234.50" and then reads that text back, so it sends "1234.50". "123456" has six
// digits before the decimal sign, one too many, and stays as typed.
test.each([
  ['us', '1234.5', '1,234.50', '1234.50', ''],
  ['us', '12,345', '12,345.00', '12345.00', ''],
  ['us', '123456', '123456', '123456', tooLong],
  ['us', '1.234', '1.234', '1.234', tooLong],
  ['us', '1.2.3', '1.2.3', '1.2.3', invalid],
  ['european', '1234,5', '1.234,50', '1234.50', ''],
  ['european', '12.345,6', '12.345,60', '12345.60', ''],
] as const)('for a user with %s amounts, %s becomes %s', async (style, typed, ...outcome) => {
  const [shown, plain, message] = outcome;
  preferAmounts(style);
  const { enter, field, sent } = draw({ integrallength: 5 });
  expect(await enter(typed)).toEqual([shown, message]);
  // A second visit without typing must change nothing: focus takes the group separators out of a
  // valid amount, and blur puts them back.
  field.input.focus();
  field.input.blur();
  expect([field.input.value, field.getMessage()]).toEqual([shown, message]);
  expect(sent()).toEqual([plain, shown]);
});

test.each([
  ['us', '12,345.00'],
  ['european', '12.345,00'],
] as const)('a user with %s amounts can add digits to one with groups', async (style, shown) => {
  preferAmounts(style);
  const { enter, field, sent } = draw();
  await enter('1234');
  field.input.focus();
  // On focus "1,234.00" becomes "1234.00". Three backspaces remove the decimals and their sign,
  // and the 5 makes it 12345.
  await userEvent.keyboard('{End}{Backspace}{Backspace}{Backspace}5');
  field.input.blur();
  expect([field.getMessage(), sent()]).toEqual(['', ['12345.00', shown]]);
});

// An explicit `undefined` must count as no setting, which gives 28 digits and 2 decimals.
test('limits that a screen leaves open are the usual ones', async () => {
  preferAmounts('us');
  const { enter } = draw({ integrallength: undefined, decimallength: undefined });
  expect(await enter('123456')).toEqual(['123,456.00', '']);
});

// Without a linked currency, the usual two decimals grow with the typed ones but stop at
// `decimallength`. So "7" gets two with a limit of 5, and none with a limit of 0.
test.each([
  [5, '1.23456', '1.23456'],
  [5, '7', '7.00'],
  [0, '7', '7'],
])('an amount of up to %i decimals shows %s as %s', async (decimallength, typed, shown) => {
  const { enter, sent } = draw({ decimallength });
  expect(await enter(typed)).toEqual([shown, '']);
  expect(sent()).toEqual([shown, shown]);
});

test('an amount has the decimals of its currency, and code sets it plain or as it came', async () => {
  const { field, form, currency, enter, sent } = draw({ ccyField: 'CUR', decimallength: 0 });
  expect(await enter('7')).toEqual(['7.000', '']);
  currency.setValue('JPY');
  expect(await enter('1200')).toEqual(['1,200', '']);
  currency.setValue('INR');
  // The visible text is cut off, not rounded, while the plain copy keeps all three decimals.
  // Leaving the field without an edit must not lose the hidden digit.
  field.setValue(1234.567);
  expect(sent()).toEqual(['1234.567', '1,234.56']);
  field.input.focus();
  field.input.blur();
  expect(sent()).toEqual(['1234.567', '1,234.56']);
  // Text set through the form stays as it came, so "1,200" gets no decimals although INR has two.
  form.setValues([{ id: 'AMT', value: '1,200' }]);
  expect(sent()).toEqual(['1200', '1,200']);
  field.reset();
  expect(sent()).toEqual(['', '']);
});

test('an amount keeps its decimals when a form with the same fields opens for another currency', async () => {
  const { enter, sent } = draw({ ccyField: 'CUR' });
  // The second form reuses both ids. The first field must still find KWD in its own form, and so
  // show three decimals.
  draw({ ccyField: 'CUR' }).currency.setValue('JPY');
  await enter('12.5');
  expect(sent()).toEqual(['12.500', '12.500']);
});

test('a missing amount is asked for, and a mark outlasts one request to remove it', async () => {
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_MANDATORY_AMOUNTFIELD: '{0} is missing' });
  const { field, enter } = draw({ required: true });
  expect(field.labelElement?.textContent).toBe('Amount*');
  expect(await enter('')).toEqual(['', 'Amount is missing']);
  // Leaving the field with a message sets `unCleared`, which uses up the first call. The second
  // one removes the mark.
  field.clearInvalid();
  expect(field.getMessage()).toBe('Amount is missing');
  field.clearInvalid();
  expect(field.getMessage()).toBe('');
  expect(await enter('5')).toEqual(['5.00', '']);
  expect(await enter('')).toEqual(['', 'Amount is missing']);
});

test('a conditional amount that was there can be removed', async () => {
  const { field, enter } = draw({ conditional: true });
  field.input.focus();
  field.input.blur();
  expect(field.getMessage()).not.toBe('');
  expect(await enter('5')).toEqual(['5.00', '']);
  // The check looks at the value from before the typing. That was 5.00 here, so the blank isn't
  // reported, unlike the first visit to a blank field.
  expect(await enter('')).toEqual(['', '']);
});

test('checks of a screen read the amount as the user does, and may mark it', async () => {
  const validator = vi.fn((text: string) => text !== '1,000.00' || 'Not this one');
  // This is a `function` because the field is passed as `this`. It runs only after `validator` and
  // the field's own checks have passed.
  const customValidator = vi.fn(function (this: OlderAmountField, text: string) {
    if (text === '2,000.00') this.markInvalid('Nor this');
  });
  const { enter } = draw({ validator, customValidator });
  expect(await enter('1000')).toEqual(['1,000.00', 'Not this one']);
  expect(customValidator).not.toHaveBeenCalled();
  expect(await enter('2000')).toEqual(['2,000.00', 'Nor this']);
  expect(await enter('3000')).toEqual(['3,000.00', '']);
});

test('an amount that is only shown sends what it holds, and nothing for "--"', () => {
  const money = { xtype: 'quorvel-staticamountfield', required: true };
  const { form, member, panel } = drawOlderForm(
    { ...money, id: 'AMT', value: '1234.5' },
    { ...money, id: 'NOTE' },
  );
  expect(member<OlderAmountField>('AMT').input.readOnly).toBe(true);
  expect(member<OlderAmountField>('NOTE').input.value).toBe('--');
  expect(form.getValues()).toEqual({ AMT: '1234.5', AMT_AMT: '1,234.50', NOTE: '', NOTE_AMT: '' });
  expect(form.isValid()).toBe(true);
  // Both ways to set a value must treat "--" as no amount, or the placeholder would reach the
  // server.
  for (const none of ['--', '']) {
    form.setValues([{ id: 'NOTE', value: none }]);
    expect(form.getValues()).toMatchObject({ NOTE: '', NOTE_AMT: '' });
    member<OlderAmountField>('NOTE').setValue(none);
    expect(form.getValues()).toMatchObject({ NOTE: '', NOTE_AMT: '' });
  }
  expect(panel.getPrintData()).toMatchObject({
    fieldsets: [{ fields: [{ Amount: '1,234.50' }] }, { fields: [{ Note: '--' }] }],
  });
});
