/*
 * Opens phone forms with amounts, rates and numbers in a real browser and types into them. The
 * tests compare what the input shows, what the model stores and which messages the field has,
 * since these three may differ on purpose. An amount is normally formatted when the focus leaves
 * it; with enableKeyPressAction it is formatted during typing. The later tests change the currency
 * or the precision around an amount that is already there.
 */
import { describe, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { finishTyping } from '#core/events/finishTyping';
import { item, mandatory } from '#server/builders/forms';
import { compose } from '../suites/forms/compose';
import { openNumbers } from './numberFixtures';

/**
 * The currency is given here as a code. Further down, linkedCurrComp holds the id of another field
 * instead, and the amount then follows that field's value.
 */
const rupees = { linkedCurrComp: 'INR', appendCurrMode: 'SUF_CODE' };
const whileTyping = { enableKeyPressAction: true };

describe('typing', () => {
  const open = () =>
    openNumbers(
      [
        mandatory('CITY', 'TEXT', { plainLbl: 'City', minLength: '3', maxLength: '10' }),
        item('PRICE', 'AMOUNT', rupees),
        item('SMALL', 'AMOUNT', { plainLbl: 'Small', maxLength: '5' }),
        item('COUNT', 'TEXT', { vType: 'NUMBER' }),
      ],
      { CITY: 'Pune', PRICE: '1234567.5', SMALL: '10' },
    );

  test('stored values are not marked, and an amount is plain while it has the focus', async () => {
    const { all, input } = await open();
    expect(all('.has-error')).toEqual([]);
    expect(input('PRICE')).toHaveValue('12,34,567.50 INR');
    expect(input('PRICE').inputMode).toBe('decimal');
    await userEvent.click(input('PRICE'));
    expect(input('PRICE')).toHaveValue('1234567.5');
    await userEvent.tab();
    expect(input('PRICE')).toHaveValue('12,34,567.50 INR');
    // Tab has moved to SMALL and selected its text, so this key replaces the 10 instead of adding
    // to it.
    await userEvent.keyboard('7');
    expect(input('SMALL')).toHaveValue('7');
  });

  test('a short text is marked once, and Enter takes the correction without a reload', async () => {
    const { field, input, stored } = await open();
    const submits: Event[] = [];
    input('CITY').form?.addEventListener('submit', (event) => submits.push(event));
    await field('CITY').enter('ab');
    expect(field('CITY').messages()).toEqual(['City: at least 3 characters']);
    await userEvent.fill(input('CITY'), 'Agra');
    await userEvent.keyboard('{Enter}');
    expect([stored('CITY'), field('CITY').messages()]).toEqual(['Agra', []]);
    // The events are kept and read at the end, when every listener has run and defaultPrevented is
    // final. A submit event may occur, but one that nobody cancelled would reload the page.
    expect(submits.filter(({ defaultPrevented }) => !defaultPrevented)).toEqual([]);
  });

  test('a long amount stays out of the model, and a check takes what is being typed', async () => {
    const { manager, field, input, stored } = await open();
    // Six characters against a maximum of five: the model keeps the 10 from the start, while the
    // input goes on showing 123456 for the user to correct.
    await field('SMALL').enter('123456');
    expect(field('SMALL').messages()).toEqual(['Small: at most 5 characters']);
    expect([stored('SMALL'), manager.isFormValid()]).toEqual(['10', false]);

    await userEvent.click(input('SMALL'));
    expect(input('SMALL')).toHaveValue('123456');
    await userEvent.fill(input('SMALL'), '999');
    // The order in this array matters. The focus is still in the field, and it is the call of
    // isFormValid that brings 999 into the model, so the stored value has to be read after it.
    expect([manager.isFormValid(), stored('SMALL')]).toEqual([true, '999']);
    expect(input('SMALL')).toHaveValue('999');
  });

  test('the user goes on with an amount that code has made the field take', async () => {
    const { input, stored } = await open();
    await userEvent.fill(input('PRICE'), '1200');
    // Stores the typed text without moving the focus. The next key must then land behind 1200,
    // which fails if the input has been formatted or its caret moved.
    finishTyping();
    expect(stored('PRICE')).toBe('1200');
    await userEvent.keyboard('5');
    expect(input('PRICE')).toHaveValue('12005');
  });

  test.each(['COUNT', 'SMALL'])(
    'a letter from an input event alone stays out of %s',
    async (id) => {
      const input = (await open()).input(id);
      await userEvent.fill(input, '4');
      // This command inserts text without any key event, so a filter that listens to keys alone
      // would let the x through. The 2 that follows shows that the field still takes digits: 4,
      // then 2, gives 42.
      document.execCommand('insertText', false, 'x');
      document.execCommand('insertText', false, '2');
      expect(input).toHaveValue('42');
    },
  );
});

describe('an amount that is formatted at every key', () => {
  test('keeps the caret at its digit, and the model holds the plain amount', async () => {
    const { input, stored } = await openNumbers([
      item('PRICE', 'AMOUNT', { ...rupees, ...whileTyping }),
    ]);
    await userEvent.type(input('PRICE'), '1234567');
    // Position 9 lies right behind the 7: seven digits and two commas come before it, and the
    // decimals that the field has added come after it.
    expect([input('PRICE').value, input('PRICE').selectionEnd]).toEqual(['12,34,567.00', 9]);
    expect(stored('PRICE')).toBe('1234567.00');
    await userEvent.keyboard('.5');
    await userEvent.tab();
    // The currency is added on leaving, not while typing. Unlike an amount that is formatted on
    // leaving, this one is stored with its filled-up decimals, 1234567.50.
    expect([input('PRICE').value, stored('PRICE')]).toEqual(['12,34,567.50 INR', '1234567.50']);
  });

  test('takes a number from a keyboard that puts it together, such as one for handwriting', async () => {
    const { input, stored } = await openNumbers([item('PRICE', 'AMOUNT', whileTyping)]);
    input('PRICE').focus();
    await compose('1234');
    expect([input('PRICE').value, stored('PRICE')]).toEqual(['1,234.00', '1234.00']);
  });

  test('shows its first value formatted, and a visit without typing changes nothing', async () => {
    const { manager, input, stored } = await openNumbers([item('PRICE', 'AMOUNT', whileTyping)], {
      PRICE: '1234.5',
    });
    expect(input('PRICE')).toHaveValue('1,234.50');
    await userEvent.click(input('PRICE'));
    input('PRICE').blur();
    // The field shows 1,234.50, but writing that back would turn the stored 1234.5 into 1234.50
    // and mark the form as changed.
    expect([stored('PRICE'), manager.model.dataChanged]).toEqual(['1234.5', false]);
  });

  test('refuses too few digits, also after the user has left', async () => {
    const lengths = { plainLbl: 'Price', minLength: '3', maxLength: '10' };
    const { manager, field, input, stored } = await openNumbers([
      item('PRICE', 'AMOUNT', { ...lengths, ...whileTyping }),
    ]);
    await userEvent.type(input('PRICE'), '1');
    expect(field('PRICE').messages()).toEqual(['Price: at least 3 characters']);
    input('PRICE').blur();
    // The refused amount does not reach the model, which still has no value, although the input
    // already shows it with decimals.
    expect([input('PRICE').value, stored('PRICE'), manager.isFormValid()]).toEqual([
      '1.00',
      undefined,
      false,
    ]);

    input('PRICE').focus();
    // Home and one step to the right put the caret between the 1 and the point, so the 2 makes
    // 12.00 of 1.00.
    await userEvent.keyboard('{Home}{ArrowRight}2');
    expect([stored('PRICE'), field('PRICE').messages()]).toEqual(['12.00', []]);
  });
});

test('an amount follows its currency and its precision', async () => {
  const { manager, field, input, stored } = await openNumbers(
    [
      item('PRICE', 'AMOUNT', { linkedCurrComp: 'CCY', appendCurrMode: 'PREFIX' }),
      item('CCY', 'TEXT', { value: 'INR' }),
    ],
    { PRICE: '1200.125' },
  );
  // INR shows two decimals, and the third is cut, not rounded up. The model keeps it, so the
  // change to KWD can show all three.
  expect(input('PRICE')).toHaveValue('INR 1,200.12');
  await field('CCY').enter('KWD');
  expect(input('PRICE')).toHaveValue('KWD 1,200.125');
  manager.setDecimalPrecision('PRICE', 1);
  // The precision limits the decimals that count, and the currency decides how many are shown:
  // .125 is cut to .1 and then filled up with zeros to .100.
  expect(input('PRICE')).toHaveValue('KWD 1,200.100');
  manager.clearValues(['CCY']);
  expect([input('PRICE').value, stored('PRICE')]).toEqual(['1,200.10', '1200.125']);
});

test('an entered amount has the decimals that it shows, and no other currency costs it any', async () => {
  const { manager, field, input, stored } = await openNumbers([
    item('PRICE', 'AMOUNT', { linkedCurrComp: 'CCY' }),
    item('CCY', 'TEXT', { value: 'KWD' }),
  ]);
  const amounts = () => [input('PRICE').value, stored('PRICE')];
  await userEvent.fill(input('PRICE'), '1234.5678');
  // Entering cuts the amount for good: KWD has three decimals, so the 8 is lost. A later change of
  // currency cuts the shown text alone, and .567 comes back with KWD.
  expect([manager.isFormValid(), stored('PRICE')]).toEqual([true, '1234.567']);
  await userEvent.tab();
  expect(amounts()).toEqual(['1,234.567', '1234.567']);
  await field('CCY').enter('INR');
  expect(amounts()).toEqual(['1,234.56', '1234.567']);
  await field('CCY').enter('KWD');
  expect(amounts()).toEqual(['1,234.567', '1234.567']);
  await field('CCY').enter('INR');
  manager.setDecimalPrecision('PRICE', 1);
  await field('PRICE').enter('99.99');
  // With a precision of 1, 99.99 is stored as 99.9, and INR fills the shown text up to two
  // decimals.
  expect(amounts()).toEqual(['99.90', '99.9']);
});

test('a currency that comes while the user types leaves the amount', async () => {
  const { manager, input, stored } = await openNumbers(
    [
      item('PRICE', 'AMOUNT', { linkedCurrComp: 'CCY', appendCurrMode: 'PREFIX' }),
      item('CCY', 'TEXT'),
    ],
    { PRICE: '5' },
  );
  await userEvent.fill(input('PRICE'), '1200');
  manager.model.setValue('CCY', 'KWD');
  manager.setDecimalPrecision('PRICE', 2);
  // Neither the new currency nor the new precision may rewrite the text under the user's caret.
  // Both take effect when the focus leaves.
  expect(input('PRICE')).toHaveValue('1200');
  await userEvent.tab();
  expect([input('PRICE').value, stored('PRICE')]).toEqual(['KWD 1,200.000', '1200']);
});

test.each([
  ['AMOUNT', 12.345],
  ['RATE_FIELD', '4.121'],
])('a visit to a marked %s keeps every digit of %j', async (itemType, value) => {
  const { manager, input, stored } = await openNumbers([item('SUM', itemType)], { SUM: value });
  manager.markInvalid('SUM', 'Too high.');
  await userEvent.click(input('SUM'));
  input('SUM').blur();
  // The comparison covers the type too: 12.345 must stay a number and 4.121 a string. Leaving the
  // field must not store a shortened or converted copy, even though the field is marked.
  expect([stored('SUM'), manager.model.dataChanged]).toEqual([value, false]);
});

test('a rate that is no number is stored and marked', async () => {
  const { field, stored } = await openNumbers([item('RATE', 'RATE_FIELD')]);
  await field('RATE').enter('1.2.3');
  // Unlike an amount that is too long, this text does reach the model, and the message alone tells
  // that it is wrong.
  expect([field('RATE').shown(), stored('RATE')]).toEqual(['1.2.3', '1.2.3']);
  expect(field('RATE').messages()).toEqual(['Enter a number.']);
});
