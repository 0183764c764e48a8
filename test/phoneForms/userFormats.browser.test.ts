/*
 * Types, pastes and steps numbers and dates as a user whose formats differ from the server's, on a
 * page that runs from right to left. The user sees 1.234,50 and 04-06-2026 where the server gets
 * 1234.5 and 06/04/2026. openRightToLeft sets both the page direction and the user, and the tests
 * then compare what an input shows with what is stored or sent.
 */
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { submitForm } from '#forms/submission/submitForm';
import { item } from '#server/builders/forms';
import { openNumbers } from './numberFixtures';

function openRightToLeft(...[items, modelData]: Parameters<typeof openNumbers>) {
  // The direction sits on the root element, which outlives the form, so it is taken off again when
  // the test ends.
  document.documentElement.dir = 'rtl';
  onTestFinished(() => document.documentElement.removeAttribute('dir'));
  return openNumbers(items, modelData, { userName: 'rtl1' });
}

test("amounts and dates show in the user's formats from the left, and are sent in the server's", async () => {
  const { market, manager, input } = await openRightToLeft(
    [
      item('PRICE', 'AMOUNT', { linkedCurrComp: 'INR' }),
      item('DAY', 'DATE'),
      item('UNTIL', 'DATE'),
    ],
    { PRICE: '12.34', DAY: '05/03/2026' },
  );
  // The server's date has the month first: 05/03 is 3 May and shows as 03-05.
  expect([input('PRICE').value, input('DAY').value]).toEqual(['12,34', '03-05-2026']);
  for (const id of ['PRICE', 'DAY'])
    expect(input(id)).toHaveStyle('direction: ltr; text-align: right');

  await userEvent.clear(input('PRICE'));
  await userEvent.keyboard('1234,5');
  // The stray slash does no harm: the entry becomes 4 June, which is sent as 06/04/2026.
  await userEvent.type(input('UNTIL'), '4/-6-2026');
  input('UNTIL').blur();
  expect([input('PRICE').value, input('UNTIL').value]).toEqual(['1.234,50', '04-06-2026']);

  // The answer is set up first, because submitForm sends its request without being awaited.
  await market.answer({ INPUT_ACTION: 'KEEP' }, { json: { SUBMIT_SUCCESS: 'Y' } });
  submitForm(manager, { params: { INPUT_ACTION: 'KEEP' } });
  const [request] = await market.untilRequested({ INPUT_ACTION: 'KEEP' });
  expect(request?.fields).toMatchObject({
    PRICE: '1234.5',
    DAY: '05/03/2026',
    UNTIL: '06/04/2026',
  });
  await market.untilAnswered();
});

test("formatting while typing and the spinner use the user's separators", async () => {
  const { input, stored, one } = await openRightToLeft(
    [
      item('PRICE', 'AMOUNT', { enableKeyPressAction: true }),
      item('WEIGHT', 'SPINNER', { decimalPrecision: '1' }),
    ],
    { WEIGHT: '1200.5' },
  );
  await userEvent.type(input('PRICE'), '1234,5');
  // No blur comes before this check: the grouping and the padding to two decimals happen while the
  // user types, in the stored value too.
  expect([input('PRICE').value, stored('PRICE')]).toEqual(['1.234,50', '1234.50']);
  // With one decimal place a step is 0.1, so 1200.5 becomes 1200.6.
  await userEvent.click(one('[data-item-id="spin_up"]'));
  expect([input('WEIGHT').value, stored('WEIGHT')]).toEqual(['1.200,6', '1200.6']);
});

test.each([
  ['AMOUNT', {}, '12,50'],
  ['AMOUNT', { enableKeyPressAction: true }, '12,50'],
  ['RATE_FIELD', {}, '12,50'],
  ['SPINNER', { decimalPrecision: '1' }, '12,5'],
])('a keypad with only "." enters decimals into %s with %j', async (itemType, settings, shown) => {
  const { input, stored } = await openRightToLeft([item('SUM', itemType, settings)]);
  // The point is this user's grouping sign, yet here it must act as the decimal comma. Read as
  // grouping, the entry would become 125.
  await userEvent.type(input('SUM'), '12.5');
  input('SUM').blur();
  // Compared as a number, so that trailing zeros in the stored text do not matter.
  expect([input('SUM').value, Number(stored('SUM'))]).toEqual([shown, 12.5]);
});

test.each([false, true])(
  'a pasted amount with a misplaced separator fails (formatted while typing: %s)',
  async (enableKeyPressAction) => {
    const { manager, field, input } = await openRightToLeft([
      item('NOTE', 'TEXT', { value: '1.2,5' }),
      item('SUM', 'AMOUNT', { enableKeyPressAction }),
    ]);
    // The text is copied from another field so that it arrives by a real paste and not key by key.
    // In 1.2,5 a single digit follows the grouping point, where three are due.
    await userEvent.tripleClick(input('NOTE'));
    await userEvent.copy();
    await userEvent.click(input('SUM'));
    await userEvent.paste();
    input('SUM').blur();
    expect(field('SUM').messages()).toHaveLength(1);
    expect(manager.isFormValid()).toBe(false);
  },
);

test('a slider rises to the left', async () => {
  const { untilFound } = await openRightToLeft([item('DAYS', 'SLIDER_FIELD')], { DAYS: '100' });
  const thumb = await untilFound('[role="slider"]');
  // The high value of 100 puts the thumb near the left edge; a slider that rises to the right
  // would have it at the other end.
  expect(thumb.getBoundingClientRect().left).toBeLessThan(40);
});
