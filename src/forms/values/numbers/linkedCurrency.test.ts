/*
 * Checks where an amount finds its currency and when it hears of a change. The lookup tests pass
 * plain data objects, while the last test writes into a real form model and counts the calls.
 */
import { expect, test, vi } from 'vitest';
import { useUsualFormats } from '#test/forms/userFormats';
import { FormModel } from '../../model/formModel';
import { chosenCurrency, followCurrency, joinOuterForm, linkedCurrency } from './linkedCurrency';

useUsualFormats();

const row = { index: 1, multiFormId: 'LINES' };

// The row's own list comes first, then the form's field, then the link itself as a code. In the
// last row LINES has no CCY, and a read would add one, which the comparison with the copy would
// reveal.
test.each([
  [{ CCY: 'KWD' }, 'CCY', {}, 'KWD'],
  [{ CCY: 'KWD' }, 'INR', {}, 'INR'],
  [{ CCY: 'KWD' }, '', {}, undefined],
  [{ CCY: 'KWD', LINES: { CCY: ['INR', 'JPY'] } }, 'CCY', row, 'JPY'],
  [{ CCY: 'KWD', LINES: [{}, { CCY: 'JPY' }] }, 'CCY', row, 'JPY'],
  [{ CCY: 'KWD', LINES: { PRICE: ['1', '2'] } }, 'CCY', row, 'KWD'],
])('in %j the link %j at %j names %j, and the data stays', (data, link, address, currency) => {
  const before = structuredClone(data);
  expect(linkedCurrency(data, link, address)).toBe(currency);
  expect(data).toEqual(before);
});

// "ZZZ" stays because it comes from the field; only a link that serves as the code itself must be
// a known currency.
test.each([
  [{ CCY: 'ZZZ' }, 'CCY', 'ZZZ'],
  [{ CCY: '-1' }, 'CCY', undefined],
  [{}, 'CCY', undefined],
  [{}, 'KWD', 'KWD'],
])('in %j the link %j chooses %j', (data, link, currency) => {
  expect(chosenCurrency(data, link)).toBe(currency);
});

test('a row in a form of its own takes a currency outside it, unless it has one', () => {
  const [price, quote] = [{}, { CCY: 'JPY' }];
  for (const data of [price, quote])
    joinOuterForm(data, new FormModel({ preData: { CCY: 'KWD' } }));
  expect([chosenCurrency(price, 'CCY'), chosenCurrency(quote, 'CCY')]).toEqual(['KWD', 'JPY']);
});

test('an amount hears of its own currency only, until it stops', () => {
  const model = new FormModel();
  const [price, fee] = [vi.fn(), vi.fn()];
  const stop = followCurrency(model, 'CCY', price);
  followCurrency(model, 'FEE_CCY', fee);
  model.updateValue('CCY', 'KWD');
  model.setValue('CCY', 'INR');
  model.updateValue('NAME', 'Chair');
  model.applyModelData({ CCY: 'JPY' });
  stop();
  model.updateValue('CCY', 'KWD');
  // Two writes to CCY and the load make 3; the load alone reaches the fee.
  expect([price.mock.calls.length, fee.mock.calls.length]).toEqual([3, 1]);
});
