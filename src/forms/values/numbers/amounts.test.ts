/*
 * Checks amounts and rates on their way between the plain stored text, the user's format and the
 * verdict of a check. Formatting depends on shared settings: the user's separators, the bank's
 * currency and the server's list of decimals. Tests that need other settings change these before
 * they format or read. Excess decimals are cut, not rounded, and a text that is no amount must
 * stay recognisable as such through display and reading.
 */
import { expect, test } from 'vitest';
import { currencyOrDefault } from '#core/numbers/currencies';
import { vq } from '#core/root';
import {
  type AmountFormatName,
  amountFormats,
  preferAmounts,
  setBankCurrency,
  useUsualFormats,
} from '#test/forms/userFormats';
import {
  amountLengthFault,
  amountParts,
  exportedAmount,
  judgeAmount,
  shownAmount,
  typingLengthFault,
} from './amounts';
import { amountInInput, datatypeFormatter } from './datatypeFormatter';
import { allowsAmountTyping, amountToEdit, readAmount } from './plainAmount';
import { fitsDigits, judgeRate, shownRate } from './rates';

useUsualFormats();

test.each([
  [1234567.5, { currency: 'INR', appendCurrMode: 'SUF_CODE' }, '1,234,567.50 INR'],
  ['.5', { currency: 'INR', appendCurrMode: 'PREFIX' }, 'INR 0.50'],
  ['1.234', { currency: 'KWD' }, '1.234'],
  ['1,234.9', { currency: 'JPY', appendCurrMode: 'PRE_CODE' }, 'JPY 1,234'],
  ['1.239', { currency: 'KWD', decimalPrecision: 1 }, '1.200'],
  ['1.239', { currency: 'KWD', decimalPrecision: 0 }, '1.000'],
  ['1.239', { currency: 'KWD', decimalPrecision: '' }, '1.239'],
  ['5', { currency: 'ZZZ', appendCurrMode: 'SUFFIX' }, '5.00'],
  ['5', { currency: 'XAU', appendCurrMode: 'SUFFIX' }, '5.00'],
  ['5', { currency: 'ZZZ', appendCurrMode: 'SUFFIX', namesUnlisted: true }, '5.00 ZZZ'],
  [0, {}, '0.00'],
  [1e21, {}, '1,000,000,000,000,000,000,000.00'],
  [null, { currency: 'INR', appendCurrMode: 'SUFFIX' }, ''],
  ['1.2.3', { currency: 'INR', appendCurrMode: 'SUFFIX' }, '1.2.3'],
])('%j with %j shows as %j', (stored, settings, shown) => {
  expect(shownAmount(stored, settings)).toBe(shown);
});

test('the server may list the decimals of the currencies as JSON text', () => {
  const { metadata } = vq.globalcurrency ?? {};
  const shown = (list: string) => {
    if (metadata) metadata.getCurrDecimalPlaceList = () => list;
    return shownAmount('12.345', { currency: 'KWD', appendCurrMode: 'SUFFIX' });
  };
  const lists = ['{"KWD":"3"}', '{"KWD":"2"}', ''];
  // With two decimals 12.345 is cut to 12.34. Without a list KWD is unknown, so it falls back to
  // two decimals and loses its code.
  expect(lists.map(shown)).toEqual(['12.345 KWD', '12.34 KWD', '12.34']);
});

test("without a currency the bank's gives the decimals, and one that is not listed has two", () => {
  setBankCurrency('KWD');
  const shown = (currency?: string) => shownAmount('5', { currency, appendCurrMode: 'SUFFIX' });
  // The bank's currency lends only its decimals: no code is shown, although the settings ask for a
  // suffix.
  expect([undefined, 'ZZZ'].map(shown)).toEqual(['5.000', '5.00']);
  expect(datatypeFormatter.getHandler('AMOUNT', { value: '5', curr: ' ' })).toBe('5.000');
});

test('a bank without a currency may have the text "null"', () => {
  // The text "null" must count as no currency, so that the default from the metadata takes over.
  setBankCurrency('null');
  const { metadata } = vq.globalcurrency ?? {};
  if (metadata) metadata.getDefaultCurrency = () => 'KWD';
  expect([shownAmount('5'), currencyOrDefault('ZZZ'), currencyOrDefault('INR')]).toEqual([
    '5.000',
    'KWD',
    'INR',
  ]);
});

test('a user whose decimal sign is "," sees, edits and types it', () => {
  preferAmounts('european');
  expect(shownAmount(12.34)).toBe('12,34');
  expect(amountToEdit('1234.5')).toBe('1234,5');
  expect(readAmount('1.234,5')).toBe('1234.5');
  expect(exportedAmount('1234.5', { currency: 'INR', appendCurrMode: 'SUFFIX' })).toBe(
    '1234,50 INR',
  );
  expect(allowsAmountTyping('-1,5')).toBe(true);
  // The decimal sign is refused for the type "NUMBER", even though it is this user's own.
  expect(allowsAmountTyping(',', 'NUMBER')).toBe(false);
  preferAmounts('us');
  expect(allowsAmountTyping(',')).toBe(false);
});

// In the European format "." groups digits only where a group is possible. "1.234" is therefore
// 1234, while "12.5", "-0.125" and "1234.567" can't be grouped that way and keep "." as the
// decimal sign. The code "USD" isn't removed from an amount in INR.
test.each([
  ['us', ' 1,234 ', '1234'],
  ['us', '.5', '0.5'],
  ['us', '-.5', '-0.5'],
  ['us', '5.', '5'],
  ['us', '5 USD', '5 USD'],
  ['swiss', '1,5', '1,5'],
  ['indian', '12,34,567.5', '1234567.5'],
  ['european', '1.234', '1234'],
  ['european', '12.5', '12.5'],
  ['european', '-0.125', '-0.125'],
  ['european', '1234.567', '1234.567'],
] as const)('in the format %s the text %j reads as %j', (format, typed, plain) => {
  preferAmounts(format);
  expect(readAmount(typed, 'INR')).toBe(plain);
});

// A separator in the wrong place must not be dropped silently, or "12,5" would turn into 125.
test.each([
  ['us', '12,5'],
  ['us', '0,125'],
  ['us', '1234,567'],
  ['us', '1.234,5'],
  ['european', '1.2,5'],
  ['european', '1.234.5'],
  ['european', '1,234.5'],
  ['spaced', '12 5'],
] as const)('in the format %s the text %j is no amount, also when read again', (format, typed) => {
  preferAmounts(format);
  const stored = readAmount(typed);
  expect(judgeAmount(stored, {}).isValid).toBe(false);
  // Showing the refused text and reading it again must not make a valid amount of it.
  expect(judgeAmount(readAmount(shownAmount(stored)), {}).isValid).toBe(false);
});

test.each(Object.keys(amountFormats) as AmountFormatName[])(
  'an amount reads back as it was shown in the format %s',
  (format) => {
    preferAmounts(format);
    // These are the cut remains of .0456. Rounding would give .05 for INR and .046 for KWD, so the
    // test tells the two apart.
    const fractions = { JPY: '', INR: '.04', KWD: '.045' };
    // The twenty-digit amount is beyond what a JavaScript number holds exactly, so it survives
    // only if the digits are handled as text.
    for (const whole of ['0', '7', '999', '1000', '-123456', '12345678901234567890']) {
      for (const [currency, fraction] of Object.entries(fractions)) {
        for (const appendCurrMode of ['', 'PREFIX', 'SUF_CODE']) {
          const shown = shownAmount(`${whole}.0456`, { currency, appendCurrMode });
          // Reading needs the currency, as the shown text may bear its code before or after the
          // number.
          expect(readAmount(shown, currency)).toBe(whole + fraction);
        }
      }
      // The text for editing keeps all decimals, since no currency cuts it.
      expect(readAmount(amountToEdit(`${whole}.0456`))).toBe(`${whole}.0456`);
    }
  },
);

test('number and code can be drawn apart', () => {
  expect(amountParts('1234', { currency: 'KWD', appendCurrMode: 'PRE_CODE' })).toEqual({
    number: '1,234.000',
    code: { text: 'KWD', side: 'before' },
  });
});

test('only an input of the type "POSITIVE" hides a negative amount', () => {
  expect(amountInInput(-10, { vType: 'POSITIVE' })).toBe('');
  expect(amountInInput(-10, { vType: 'AMOUNT' })).toBe('-10.00');
});

const limited = { elemLabel: 'Price', minLength: 2, maxLength: '5' };

// The decimal point counts as a character here, so "123.45" has six and is too long. An empty
// amount passes even with a minimum. The usual maximum, 20 in this setup, applies only to a field
// without its own, which is why 30 lets 21 digits through.
test.each([
  ['7', limited, 'Price: at least 2'],
  ['123456', limited, 'Price: at most 5'],
  ['123.45', limited, 'Price: at most 5'],
  ['1234', limited, undefined],
  ['', limited, undefined],
  ['9'.repeat(20), {}, undefined],
  ['9'.repeat(21), {}, 'ERR_INVALID_AMOUNT'],
  ['9'.repeat(21), { maxLength: 30 }, undefined],
])('the length of %j under %j gives %j', (plain, rules, fault) => {
  expect(amountLengthFault(plain, rules)).toBe(fault);
});

test('while typing only digits count, and only with a maximum', () => {
  expect(typingLengthFault('1', limited)).toBe('Price: at least 2');
  // Without its point this text has five digits and just fits, though the same text is refused
  // when the user leaves the field.
  expect(typingLengthFault('123.45', limited)).toBeUndefined();
  // Without a maximum the whole check is off, the minimum included.
  expect(typingLengthFault('1', { minLength: 2 })).toBeUndefined();
});

// Zero is a value and not a blank. Correct grouping is removed before the judgement, but "1,5" is
// no group. A standing fault wins even over a valid amount.
test.each([
  [0, { allowBlank: false }, ''],
  ['1,234.5', {}, ''],
  ['1,5', {}, 'ERR_INVALID_AMOUNT'],
  ['-1', { dataType: 'POSITIVE' }, 'ERR_INVALID_AMOUNT'],
  ['', { allowBlank: false }, 'ERR_INVALID_AMOUNT'],
  ['10', { standingFault: 'Price: at most 5' }, 'Price: at most 5'],
])('the amount %j under %j is judged %j', (stored, rules, message) => {
  expect(judgeAmount(stored, rules)).toEqual({ isValid: message === '', message });
});

test('a field that hands itself over as the rules is asked through its own method', () => {
  class Field {
    refused = '13';
    handleValidateEvent(text: string) {
      // The method sits on the prototype and reads `this`, so copying the field's own properties
      // or calling the method detached would break it. The strict comparison also needs the number
      // 13 to arrive as text.
      return text !== this.refused;
    }
  }
  expect(judgeAmount(13, new Field()).isValid).toBe(false);
  expect(judgeAmount(14, new Field()).isValid).toBe(true);
});

test('a rate is shown short, and one that is no number as it stands', () => {
  expect(shownRate('4.56789')).toBe('4.56');
  expect(shownRate('1234.5', { hasPercentSign: true })).toBe('1,234.50%');
  expect(shownRate('1.2.3', { hasPercentSign: true })).toBe('1.2.3');
  expect(judgeRate('1.2.3', {}).message).toBe('ERR_INVALID_DECIMAL_NUMBER');
  expect(judgeRate('-4.5', {}).isValid).toBe(true);
  // Each limit fails on its own: "123" has too many integer digits, and "1.25" too many decimals.
  const limits = { integrallength: 2, decimallength: '1' };
  expect(['12.5', '123', '1.25'].map((rate) => fitsDigits(rate, limits))).toEqual([
    true,
    false,
    false,
  ]);
});

test('the formatter registry answers with what is registered', () => {
  expect(Reflect.get(vq.lib, 'DatatypeFormatter').getInstance()).toBe(datatypeFormatter);
  // Both functions are used detached from their object, so they must not depend on `this`.
  const { getHandler, registerHandler } = datatypeFormatter;
  expect(getHandler('AMOUNT', { value: '.5', curr: 'INR', currAppend: 'PREFIX' })).toBe('INR 0.50');
  expect(getHandler('AMOUNT', { value: null })).toBeNull();
  registerHandler('FIXED', 'text');
  registerHandler('NULL', null);
  // An entry that is no function is returned as it is, a registered null becomes an empty object,
  // and an unknown name gives undefined.
  expect(['FIXED', 'NULL', 'OTHER'].map((id) => getHandler(id))).toEqual(['text', {}, undefined]);
});
