/*
 * Drives amount, rate and spinner fields in a real browser and compares what an input shows with
 * what the model holds. Each test opens a form through openItems, acts on a field by keys, by a
 * paste or from code, and then reads both sides. The input shows text in the user's separators and
 * decimals, while the model keeps a plain number with a point. A refused entry leaves the model at
 * its last accepted value. Separators are set by preferAmounts before the form opens, since the
 * opening already formats the stored values.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { AmountField } from '#desktop/fields/amount/amountField';
import type { RateField } from '#desktop/fields/rate/rateField';
import type { ItemOverrides } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import { preferAmounts } from '../suites/forms/userFormats';
import { openItems } from './openItems';

/**
 * Keys and texts are equal, so the code shown beside an amount can be compared with the key that
 * was chosen. Amounts have two decimals in INR and three in KWD.
 */
const currencies = { rawKeys: ['INR', 'KWD'], rawValues: ['INR', 'KWD'] };
const noAmount = 'Enter a valid amount.';

/** Pastes a text, which the filter of typed keys doesn't check. */
function paste(input: HTMLInputElement, text: string): void {
  input.focus();
  // Assigning a value fires no event, so the input event is sent by hand, with the type that a
  // browser reports for a paste.
  input.value = text;
  input.dispatchEvent(new InputEvent('input', { bubbles: true, inputType: 'insertFromPaste' }));
  input.blur();
}

test('money follows its currency, and what is refused stays out of the model', async () => {
  preferAmounts({ groupSeparator: '.', decimalSeparator: ',' });
  const { manager, modelData, component, field, inputOf, changes } = await openItems(
    [
      item('CUR', 'COMBO', currencies),
      item('PRICE', 'AMOUNT', { linkedCurrComp: 'CUR', appendCurrMode: 'SUF_CODE' }),
      item('RATE', 'RATE_FIELD', { plainLbl: 'Rate' }),
    ],
    { CUR: 'INR', PRICE: '1234.5', RATE: '1234.5' },
  );
  const changed = changes();
  const code = () => field('PRICE').control().nextElementSibling?.textContent;
  const shown = () => [inputOf('PRICE').value, code(), inputOf('RATE').value];
  expect(shown()).toEqual(['1.234,50', 'INR', '1.234,50%']);
  expect(component('RATE').getPrintData()).toEqual({ Rate: '1.234,50%' });
  // Formatting at the opening must not write back: the model still has 1234.5, not 1234.50, and
  // counts as unchanged.
  expect([modelData, manager.model.dataChanged]).toEqual([
    { CUR: 'INR', PRICE: '1234.5', RATE: '1234.5' },
    false,
  ]);

  // Passing through a field without typing must not store its formatted text either.
  inputOf('PRICE').focus();
  await userEvent.tab();
  expect([inputOf('PRICE').value, modelData.PRICE]).toEqual(['1.234,50', '1234.5']);

  await field('PRICE').enter('99,5');
  expect(shown().slice(0, 2)).toEqual(['99,50', 'INR']);
  // The entry of 99,5 was itself told as a change. Forgetting it leaves just the calls that the
  // new currency causes.
  changed.mockClear();
  await field('CUR').enter('KWD');
  expect(shown().slice(0, 2)).toEqual(['99,500', 'KWD']);
  // The new currency also rewrites the stored amount, from two decimals to three, but only CUR is
  // told as a change.
  expect([modelData.PRICE, changed.mock.calls]).toEqual(['99.500', [['CUR', 'KWD']]]);

  // The handler reads this variable at each check, so the test can switch the refusal off later
  // without another handler.
  let isAllowed = false;
  manager.registerHandler(VFEC.VALIDATE, 'PRICE', () => isAllowed);
  await field('PRICE').enter('7');
  expect([modelData.PRICE, manager.isFormValid()]).toEqual(['99.500', false]);
  isAllowed = true;

  // Letters leave no amount to format, so the input ends up empty with a message, and not even a
  // draft may be saved.
  paste(inputOf('PRICE'), 'abc');
  expect([manager.maySaveDraft(), manager.isFormValid()]).toEqual([false, false]);
  expect([field('PRICE').message(), inputOf('PRICE').value]).toEqual([noAmount, '']);
  // The input is empty by now. A second visit takes that as a deliberate blank, which is valid
  // because the field is not required, and it replaces 99.500 in the model.
  inputOf('PRICE').focus();
  inputOf('PRICE').blur();
  expect([field('PRICE').message(), modelData.PRICE, manager.isFormValid()]).toEqual([
    '',
    '',
    true,
  ]);

  // A rate shows two decimals, cut and not rounded (12,3456 gives 12,34%), while the model keeps
  // all four.
  await field('RATE').enter('12,3456');
  expect([inputOf('RATE').value, modelData.RATE]).toEqual(['12,34%', '12.3456']);
  // Six decimals are one too many. The refused text stays as typed, without a percent sign, so
  // that the user can correct it.
  await field('RATE').enter('1,234567');
  expect(field('RATE').message()).toBe('Rate: at most 29 digits, and 5 after the decimal point');
  expect([inputOf('RATE').value, modelData.RATE]).toEqual(['1,234567', '12.3456']);
  expect(manager.isFormValid()).toBe(false);
});

// INR cuts 12.345 to 12.34 in the input and in the model, yet KWD brings the third decimal back.
// The longer amount must therefore be remembered outside the model until another one is typed.
test('an amount has its decimals again in a currency with as many', async () => {
  const { modelData, field, inputOf } = await openItems(
    [item('CUR', 'COMBO', currencies), item('PRICE', 'AMOUNT', { linkedCurrComp: 'CUR' })],
    { CUR: 'KWD', PRICE: '12.345' },
  );
  const choose = async (currency: string) => {
    await field('CUR').enter(currency);
    return [inputOf('PRICE').value, modelData.PRICE];
  };
  expect(await choose('INR')).toEqual(['12.34', '12.34']);
  expect(await choose('KWD')).toEqual(['12.345', '12.345']);
  await choose('INR');
  // A typed amount replaces the remembered one, so KWD now pads 7.5 to 7.500 and does not return
  // to 12.345.
  await field('PRICE').enter('7.5');
  expect(await choose('KWD')).toEqual(['7.500', '7.500']);
});

test('an amount is edited without groups, and a form that is checked meanwhile has it', async () => {
  const { manager, modelData, inputOf, component } = await openItems(
    [item('PRICE', 'AMOUNT'), item('NAME', 'TEXT')],
    { PRICE: '1234.567' },
  );
  inputOf('PRICE').focus();
  expect(inputOf('PRICE').value).toBe('1234.567');
  inputOf('PRICE').blur();
  expect([inputOf('PRICE').value, modelData.PRICE]).toEqual(['1,234.56', '1234.567']);

  inputOf('PRICE').focus();
  // Two deletions turn 1234.567 into 1234.5, the filter of typed keys drops the "a", and the 9
  // makes 1234.59. The field still has the focus, so isFormValid itself has to bring the text into
  // the model.
  await userEvent.keyboard('{End}{Backspace}{Backspace}a9');
  expect([manager.isFormValid(), modelData.PRICE]).toEqual([true, '1234.59']);
  paste(inputOf('PRICE'), '1.2.3');
  expect([inputOf('PRICE').value, modelData.PRICE]).toEqual(['1.2.3', '1234.59']);
  expect(component('PRICE').getMessage()).toBe('Enter a valid value.');
  expect(manager.isFormValid()).toBe(false);
});

// The four digits of 1234 exceed a maxLength of 3. That counts only where decimallength is 0; with
// the default decimals the same entry passes.
test.each([
  [{}, ''],
  [{ decimallength: 0 }, 'Rate is too short or too long.'],
])('the length of a rate has a limit of its own only without decimals: %j', async (...given) => {
  const [digits, message] = given;
  const limits = { plainLbl: 'Rate', maxLength: '3' };
  const { field } = await openItems(
    [item('RATE', 'RATE_FIELD', limits)],
    {},
    { overrides: { RATE: digits as ItemOverrides } },
  );
  await field('RATE').enter('1234');
  expect(field('RATE').message()).toBe(message);
});

test('a number from code is sent plain, and one that is refused is not sent', async () => {
  const { manager, modelData, inputOf, component } = await openItems(
    [item('PRICE', 'AMOUNT'), item('RATE', 'RATE_FIELD')],
    { PRICE: '5', RATE: '4' },
  );
  const shown = () => [inputOf('PRICE').value, inputOf('RATE').value];
  // Code may hand over formatted text. Group separators and the percent sign are taken off before
  // the number reaches the model, and this does not mark the data as changed.
  component('PRICE').setValue('1,234.5');
  component('RATE').setValue('1,234.5%');
  expect([shown(), modelData]).toEqual([
    ['1,234.50', '1,234.50%'],
    { PRICE: '1234.5', RATE: '1234.5' },
  ]);
  expect(manager.model.dataChanged).toBe(false);
  // The same cleaning applies when the value comes through the model instead of the component.
  manager.model.setValue('PRICE', '2,000');
  manager.model.setValue('RATE', '1,000%');
  // Unreadable text from code is shown as it is, but the model keeps the 1000 from before and the
  // form fails.
  component('RATE').setValue('1.2.3');
  expect([shown(), modelData]).toEqual([['2,000.00', '1.2.3'], { PRICE: '2000', RATE: '1000' }]);
  expect(manager.isFormValid()).toBe(false);
});

// The third column is the text that stays in the input after leaving. With default separators
// "1,5" has a misplaced group, and must be refused and not read as 15.
test.each([
  ['AMOUNT', '-5', '-5', noAmount],
  ['AMOUNT', '1,5', '1,5', 'Enter a valid value.'],
  ['SPINNER', '1.5', '1.5', 'Enter a whole number.'],
  ['SPINNER', '5-', '5-', 'Enter a whole number.'],
])('a field of the type %s into which %s is typed holds no other number', async (...given) => {
  const [itemType, keys, shown, message] = given;
  const { manager, modelData, inputOf, field } = await openItems([item('SUM', itemType)], {
    SUM: '7',
  });
  // The expected texts have no trace of the 7, so keys typed after the focus replace the old
  // value.
  inputOf('SUM').focus();
  await userEvent.keyboard(keys);
  inputOf('SUM').blur();
  expect([inputOf('SUM').value, field('SUM').message()]).toEqual([shown, message]);
  expect([modelData.SUM, manager.isFormValid()]).toEqual(['7', false]);
  await field('SUM').enter('8');
  expect([field('SUM').message(), manager.isFormValid()]).toEqual(['', true]);
});

test('the point of a keypad is a decimal sign where amounts have another one', async () => {
  preferAmounts({ groupSeparator: 'S', decimalSeparator: ',' });
  const { modelData, inputOf } = await openItems([
    item('PRICE', 'AMOUNT'),
    item('RATE', 'RATE_FIELD'),
  ]);
  for (const id of ['PRICE', 'RATE']) {
    inputOf(id).focus();
    await userEvent.keyboard('1.5');
    inputOf(id).blur();
  }
  expect([inputOf('PRICE').value, inputOf('RATE').value]).toEqual(['1,50', '1,50%']);
  // A typed amount is stored with its two decimals, a rate just as it was typed.
  expect(modelData).toEqual({ PRICE: '1.50', RATE: '1.5' });
});

test('limits count the plain digits, so a formatted amount still passes', async () => {
  // Although decimallength is 1, two decimals still pass, and the message for PRICE names 2.
  const limits = { integrallength: 5, decimallength: 1, minintegrallength: 2 };
  const { modelData, field, inputOf } = await openItems(
    [
      item('PRICE', 'AMOUNT', { plainLbl: 'Price', maxLength: '9' }),
      item('FEE', 'AMOUNT', { maxLength: '5' }),
    ],
    {},
    { overrides: { PRICE: limits as object } },
  );
  for (const [id, entry, shown] of [
    ['PRICE', '12345', '12,345.00'],
    ['PRICE', '12345.5', '12,345.50'],
    ['FEE', '12345', '12,345.00'],
  ] as const) {
    await field(id).enter(entry);
    // A second visit checks the value again after it was formatted. 12,345.00 has nine characters,
    // but FEE with a maxLength of 5 must still accept it.
    inputOf(id).focus();
    inputOf(id).blur();
    expect([inputOf(id).value, field(id).message()]).toEqual([shown, '']);
  }
  await field('PRICE').enter('123456');
  expect(field('PRICE').message()).toBe('Price: at most 5 digits, and 2 after the decimal point');
  await field('PRICE').enter('1');
  expect(field('PRICE').message()).toBe('Price: at least 2 characters');
  await field('FEE').enter('123456');
  expect(field('FEE').message()).toContain('at most 5');
  // The refused entries 123456 and 1 left no trace: both amounts are the last accepted ones.
  expect(modelData).toEqual({ PRICE: '12345.50', FEE: '12345.00' });
});

test('an amount may follow the currency in a row, and a whole load changes no amount', async () => {
  // The index counts from zero, so the amount follows KWD, the second currency of LINES.
  const address = { multiInd: true, multiFormId: 'LINES', itemId: 'CUR', index: 1 };
  const { manager, modelData, inputOf } = await openItems(
    [item('PRICE', 'AMOUNT', { appendCurrMode: 'PRE_CODE' })],
    { PRICE: '5.5', LINES: { CUR: ['INR', 'KWD'] } },
    { overrides: { PRICE: { linkedCurrComp: address } as object } },
  );
  const shown = () => [
    inputOf('PRICE').previousElementSibling?.textContent,
    inputOf('PRICE').value,
  ];
  expect(shown()).toEqual(['KWD', '5.500']);
  // This changes row 0, which the amount does not follow, so 5.5 stays as it is.
  manager.model.updateValue('CUR', 'KWD', false, 0, 'LINES');
  expect(modelData.PRICE).toBe('5.5');
  // Row 1 turns from KWD to INR, but as part of a load. The amount is shown with two decimals and
  // stored just as it came.
  manager.model.setModelData({ PRICE: '7.5', LINES: { CUR: ['KWD', 'INR'] } });
  expect(shown()).toEqual(['INR', '7.50']);
  expect(manager.getModelData().PRICE).toBe('7.5');
  // The load put another object in place of the data from the opening, so the old reference still
  // has 5.5. Current data comes from getModelData.
  expect(modelData.PRICE).toBe('5.5');
  // The server has not listed this currency, and the amount is not in rupees.
  manager.model.setModelData({ PRICE: '7.5', LINES: { CUR: ['KWD', 'XYZ'] } });
  expect(shown()).toEqual([undefined, '7.50']);
});

test('a field that code has marked by a class fails until it gets another value', async () => {
  const { manager, component, field } = await openItems([item('PRICE', 'AMOUNT')], { PRICE: '5' });
  // The class alone makes the field fail, although 5 is a valid amount.
  manager.addCssClass(['PRICE'], 'errorBg');
  expect([manager.isFormValid(), component('PRICE').validate()]).toEqual([false, false]);
  await field('PRICE').enter('6');
  expect(manager.isFormValid()).toBe(true);
  // The class has the same effect when it is put on the input directly, so the check must look at
  // the element itself.
  component('PRICE').input.classList.add('errorBg');
  expect(manager.isFormValid()).toBe(false);
  manager.clearInvalid('PRICE');
  expect(manager.isFormValid()).toBe(true);
});

test('code asks an amount and a rate whether their digits fit', async () => {
  const limits = { integrallength: 3, decimallength: 2, minintegrallength: 2 };
  const { component, field, inputOf } = await openItems(
    [item('PRICE', 'AMOUNT', { maxLength: '9' }), item('RATE', 'RATE_FIELD')],
    {},
    { overrides: { PRICE: limits as object, RATE: limits as object } },
  );
  const [price, rate] = [component<AmountField>('PRICE'), component<RateField>('RATE')];
  const texts = ['1', '123.45', '1234', '12.345', '1.2.3'];
  // The texts are one digit, exactly three digits and two decimals, a fourth digit, a third
  // decimal, and no number. The last answer is a string, so a fit has to be tested by comparing
  // with true.
  const most = [true, true, false, false, 'invalid'];
  expect(texts.map((text) => price.checkAmountInsideMaxLength(text))).toEqual(most);
  expect(texts.map((text) => rate.checkAmountInsideMaxLength(text))).toEqual(most);
  expect(['1', '12'].map((text) => price.checkAmountInsideMinLength(text))).toEqual([false, true]);
  // Asking from code leaves a message at the field, even though its value was never touched. That
  // is why clearInvalid is called below.
  expect([price.calculateDecimalDigits(), field('PRICE').message() !== '']).toEqual([2, true]);
  price.setValue('77');
  price.clearInvalid();
  price.checkFormatter();
  expect([inputOf('PRICE').value, field('PRICE').message()]).toEqual(['77.00', '']);
});
