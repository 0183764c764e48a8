/*
 * Checks how touch form fields that hold numbers turn a given value into the text on screen and
 * the value in the model, and where the two may differ. Amounts, a signed rate, spinners and
 * sliders are opened through openItems, which hands back the manager, the field drivers and the
 * raw controls. Values come in by key, by code or from stored data, and the tests then compare
 * control, model and messages. Where a change made with model.setValue has to show on screen, the
 * tests poll for it before they look at anything else.
 */
import { describe, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { ItemOverrides } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { form, item, mandatory, rows } from '#server/builders/forms';
import { compose } from '../suites/forms/compose';
import { newFormId } from '../suites/forms/stage';
import { preferAmounts } from '../suites/forms/userFormats';
import { openItems } from './openItems';

/**
 * The key is the item's id, so only PRICE is formatted at every key, and only in the tests that
 * pass this on.
 */
const whileTyping = { PRICE: { keyPressFormatting: true } as ItemOverrides };

describe('an amount', () => {
  // The given properties are spread last, so a test can add to the label or replace it.
  const price = (properties?: object) =>
    item('PRICE', 'AMOUNT', { plainLbl: 'Price', ...properties });

  // Separators belong to the screen alone: with "." and "," the keys 1234 show as 1.234,00, while
  // the model gets 1234.00 with a plain decimal point. The setting "S" shows as a space.
  test.each([
    [',', '.', '1234567', '1,234,567.00', '1234567.00'],
    ['.', ',', '1234', '1.234,00', '1234.00'],
    ['S', ',', '1234', '1 234,00', '1234.00'],
  ])('with "%s" for groups and "%s" for decimals takes the keys %s', async (...given) => {
    const [groupSeparator, decimalSeparator, keys, shown, stored] = given;
    // The separators are in place before the form opens, so the field has them from the first key
    // on.
    preferAmounts({ groupSeparator, decimalSeparator });
    const { control, manager } = await openItems([price()], {}, { overrides: whileTyping });
    const seen = () => [control('PRICE').value, manager.model.getValue('PRICE')];
    await userEvent.type(control('PRICE'), keys);
    // Checked before and after the blur: the first check proves that the keys alone format and
    // store the amount, the second that leaving the field does not format it again.
    expect(seen()).toEqual([shown, stored]);
    control('PRICE').blur();
    expect(seen()).toEqual([shown, stored]);
  });

  test('takes a number from a keyboard that puts it together, such as one for handwriting', async () => {
    const { control, manager } = await openItems([price()], {}, { overrides: whileTyping });
    control('PRICE').focus();
    await compose('1234');
    // The test does not blur the field, so the composed text must be formatted and stored without
    // that.
    expect([control('PRICE').value, manager.getModelData()]).toEqual([
      '1,234.00',
      { PRICE: '1234.00' },
    ]);
  });

  // Opening pads the decimals on screen only: the number 1234.5 shows as 1,234.50 and stays a
  // number in the model. KWD has three decimals, so 1.234 is shown in full, and 12a, which is no
  // amount, is shown as it stands.
  test.each([
    [1234.5, '1,234.50', {}],
    [0, '0.00', {}],
    ['1.234', '1.234', { linkedCurrComp: 'KWD' }],
    ['12a', '12a', {}],
  ])('opens with %j as %s, and leaves the model alone', async (stored, shown, properties) => {
    const { control, manager } = await openItems([price(properties)], { PRICE: stored });
    expect(control('PRICE').value).toBe(shown);
    // Entering and leaving the field without a key must not write the formatted text back, or
    // 1234.5 would become a string and the form would count as changed.
    control('PRICE').focus();
    control('PRICE').blur();
    expect(manager.getModelData()).toEqual({ PRICE: stored });
    expect(manager.model.dataChanged).toBe(false);
  });

  // Code may pass more than the screen shows: 77.125 appears as 77.12 but is sent with all three
  // decimals. Group separators are dropped and no zeros are added, so 1,234.5 is sent as 1234.5.
  // The text 12a is shown, yet the model keeps its earlier 5.
  test.each([
    ['1,234.5', '1,234.50', '1234.5'],
    ['77.125', '77.12', '77.125'],
    [77.5, '77.50', 77.5],
    ['', '', ''],
    ['12a', '12a', '5'],
  ])('from code, such as %j, shows as %s and is sent as %j', async (given, shown, sent) => {
    const { control, manager } = await openItems([price()], { PRICE: '5' });
    // If findField found nothing, the optional call would be skipped and the control would still
    // show the opening 5, so the next check would fail.
    manager.findField('PRICE')?.setValue?.(given);
    expect([control('PRICE').value, manager.getModelData()]).toEqual([shown, { PRICE: sent }]);
    expect(manager.model.dataChanged).toBe(false);
    manager.model.setValue('PRICE', '2,000');
    await expect.poll(() => control('PRICE').value).toBe('2,000.00');
    expect(manager.getModelData()).toEqual({ PRICE: '2000' });
  });

  test('keeps what is no amount, or has too many digits, out of the model', async () => {
    const { manager, field, control } = await openItems([
      price({ maxLength: '3', requiredInd: 'Y' }),
    ]);
    // An empty required field gets no message from a data load. Messages start with what the user
    // enters.
    manager.model.setModelData({ PRICE: '' });
    expect(field('PRICE').messages()).toEqual([]);
    for (const [text, message] of [
      ['12a', 'Enter a valid amount.'],
      ['1234', 'Price: at most 3 characters'],
      ['', 'Price is required.'],
    ] as const) {
      await field('PRICE').enter(text);
      // The list must hold exactly one message, so each refused entry replaces the message of the
      // one before, while its text stays in the control.
      expect([control('PRICE').value, field('PRICE').messages()]).toEqual([text, [message]]);
      // An absent value and an empty string both count as nothing stored.
      expect([manager.model.getValue('PRICE') ?? '', manager.isFormValid()]).toEqual(['', false]);
    }
    // The limit of 3 counts the digits before the decimal point: 1234 was refused, but 123.456
    // passes. The surplus decimal is cut off, not rounded, which gives 123.45.
    await field('PRICE').enter('123.456');
    expect([control('PRICE').value, manager.isFormValid()]).toEqual(['123.45', true]);
    expect(manager.model.getValue('PRICE')).toBe('123.45');
    manager.reset();
    expect([control('PRICE').value, field('PRICE').messages()]).toEqual(['', []]);
  });

  test('leaves a text that the form refuses to the user, also in another currency', async () => {
    const items = [price({ linkedCurrComp: 'CCY' }), item('CCY', 'TEXT')];
    const { manager, field, control } = await openItems(items, { PRICE: '5', CCY: 'INR' });
    // Returning false makes the form refuse the entry, so 200 is turned down and 20 is taken.
    const isSmall = (_form: unknown, _event: string, _id: string, value: unknown) =>
      Number(value) < 100;
    manager.registerHandler(VFEC.VALIDATE, 'PRICE', isSmall);
    await field('PRICE').enter('200');
    manager.model.setValue('CCY', 'KWD');
    // The new code on screen shows that the field has followed the currency. Only then does it
    // mean something that 200 is still unformatted and the model still holds 5.
    await expect.poll(() => field('PRICE').shown()).toMatch('KWD');
    expect([control('PRICE').value, manager.model.getValue('PRICE')]).toEqual(['200', '5']);
    await field('PRICE').enter('20');
    expect([control('PRICE').value, manager.model.getValue('PRICE')]).toEqual(['20.000', '20']);
  });

  test('is sent as it shows, and has its decimals again in a currency with as many', async () => {
    const items = [price({ linkedCurrComp: 'CCY' }), item('CCY', 'TEXT')];
    const { manager, field, control } = await openItems(items, { PRICE: '12.345', CCY: 'KWD' });
    const choose = async (currency: string) => {
      await field('CCY').enter(currency);
      return [control('PRICE').value, manager.getModelData().PRICE];
    };
    // INR has two decimals, so 12.345 is sent as the 12.34 that shows.
    expect(await choose('INR')).toEqual(['12.34', '12.34']);
    // The third decimal returns with KWD, so the full amount outlives the shorter one that was
    // sent in between.
    expect(await choose('KWD')).toEqual(['12.345', '12.345']);
    await choose('INR');
    // A new entry replaces the remembered amount: back in KWD the field shows 7.500, and nothing
    // of 12.345 returns.
    await field('PRICE').enter('7.5');
    expect(await choose('KWD')).toEqual(['7.500', '7.5']);
  });

  // With the same PRE_CODE setting, the code stands behind the amount in edit mode and before it
  // in view mode. An empty amount shows as nothing in edit mode and as two dashes in view mode.
  test.each([
    ['edit', '12.50 INR', '12.500 KWD', '12.50 XYZ', ''],
    ['view', 'INR 12.50', 'KWD 12.500', 'XYZ 12.50', '--'],
  ] as const)(
    'follows its currency in %s mode, also in an export',
    async (mode, inRupees, inDinars, inOthers, blank) => {
      const currency = { linkedCurrComp: 'CCY', appendCurrMode: 'PRE_CODE' };
      const modelData = { PRICE: '12.5', CCY: 'INR' };
      const { manager, field } = await openItems(
        [price(currency), item('CCY', 'TEXT')],
        modelData,
        {
          mode,
        },
      );
      expect(field('PRICE').shown()).toBe(inRupees);
      manager.model.setValue('CCY', 'KWD');
      await expect.poll(field('PRICE').shown).toBe(inDinars);
      // The export puts the code first in both modes, even where the edit field shows it last.
      expect(JSON.stringify(manager.screenView.getFormScreenView())).toContain('"KWD 12.500"');
      // The server has not listed this one.
      manager.model.setValue('CCY', 'XYZ');
      // Such a currency gets two decimals, so 12.5 shows as 12.50.
      await expect.poll(field('PRICE').shown).toBe(inOthers);
      manager.model.setValue('PRICE', '');
      await expect.poll(field('PRICE').shown).toBe(blank);
    },
  );
});

test('a rate keeps its sign and all its decimals, also where amounts are formatted at every key', async () => {
  const { manager, field } = await openItems(
    [item('RATE', 'RATE_FIELD', { plainLbl: 'Rate', maxLength: '2' })],
    {},
    { overrides: { RATE: { keyPressFormatting: true } as ItemOverrides } },
  );
  await field('RATE').enter('-12.3456');
  // The screen cuts the rate to two decimals, but the model keeps all four, unlike an amount that
  // is typed in.
  expect([field('RATE').shown(), manager.model.getValue('RATE')]).toEqual(['-12.34', '-12.3456']);
  // The limit of 2 concerns the digits before the point, without the sign: -12.3456 passed, and
  // 123 has one too many.
  await field('RATE').enter('123');
  expect(field('RATE').messages()).toEqual(['Rate: at most 2 characters']);
});

describe('a spinner', () => {
  const tap = async (cell: HTMLElement, direction: 'down' | 'up') => {
    // The button for down comes first in the cell, the one for up second.
    const [down, up] = cell.querySelectorAll('button');
    await userEvent.click((direction === 'down' ? down : up) as HTMLButtonElement);
  };

  // Rows without a fourth entry use the bounds 2 to 5. A step up from an empty or too low value
  // lands on 2, and a step up from 7 comes back to 5. A step down from an empty value, 1 or 7
  // changes nothing. The empty bounds of the last row let 10 step freely to 11 and 9.
  test.each([
    ['', '2', ''],
    ['1', '2', '1'],
    ['2', '3', '2'],
    ['4', '5', '3'],
    ['5', '5', '4'],
    ['7', '5', '7'],
    ['10', '11', '9', {}],
  ])(
    'that shows "%s" goes up to "%s", and down to "%s"',
    async (shown, up, down, bounds = { minValue: '2', maxValue: '5' }) => {
      const { component, control, manager } = await openItems([item('COUNT', 'SPINNER', bounds)]);
      // An untouched spinner is sent as an empty string and does not count as a change.
      expect([manager.getModelData(), manager.model.dataChanged]).toEqual([{ COUNT: '' }, false]);
      for (const [direction, result] of [
        ['up', up],
        ['down', down],
      ] as const) {
        // The start value is set again before each tap, so the step down does not begin at the
        // result of the step up.
        manager.model.setValue('COUNT', shown);
        await tap(component('COUNT').getComponentDOM(), direction);
        expect([control('COUNT').value, manager.model.getValue('COUNT')]).toEqual([result, result]);
      }
    },
  );

  test('marks a value beyond its bounds, and each row steps by itself', async () => {
    const row = form(newFormId(), [item('COUNT', 'SPINNER', { maxValue: '5' })]);
    const { manager, field, control } = await openItems(
      [rows(row, 2)],
      {
        [row.id]: { COUNT: ['1', '7'] },
      },
      { forms: [row] },
    );
    // The index 1 and the sub-form's id pick the second row.
    manager.model.setValue('COUNT', '8', false, 1, row.id);
    await expect.poll(field('COUNT', 1).messages).toEqual(['COUNT value should be less than 5']);
    await tap(control('COUNT', 1).closest('.vq-field') as HTMLElement, 'up');
    // From 8, the step up goes to the bound 5, which is itself allowed, so the message disappears.
    // The first row keeps its 1.
    expect(manager.getModelData()).toEqual({ [row.id]: { COUNT: ['1', '5'] } });
    expect(field('COUNT', 1).messages()).toEqual([]);
  });
});

describe('a slider', () => {
  // The bounds of a slider come from minLength and maxLength. It starts with the number in its
  // range that is nearest to 0: 0 itself between -10 and 10, 5 if the range begins there, and -5
  // if the range ends there.
  test.each([
    [{ minLength: '-10', maxLength: '10' }, '0'],
    [{ minLength: '5' }, '5'],
    [{ minLength: '-10', maxLength: '-5' }, '-5'],
  ])('between %j starts with %s', async (bounds, start) => {
    const { field, manager } = await openItems([item('SHARE', 'SLIDER_FIELD', bounds)]);
    expect([field('SHARE').shown(), manager.getModelData()]).toEqual([start, { SHARE: start }]);
  });

  test('starts with its lowest number, which does not change the form', async () => {
    const { manager, field } = await openItems([
      item('SHARE', 'SLIDER_FIELD'),
      mandatory('CITY', 'TEXT'),
    ]);
    // The slider writes its start value into the data, whereas the untouched CITY does not appear
    // there.
    expect([field('SHARE').shown(), manager.getModelData()]).toEqual(['0', { SHARE: '0' }]);
    expect(manager.model.dataChanged).toBe(false);
    manager.setMaxValue('SHARE', 50);
    // Code can store a number beyond the bound: the model takes 60 with a message, while the
    // slider still shows 0.
    manager.model.setValue('SHARE', '60');
    await expect.poll(field('SHARE').messages).toEqual(['SHARE value should be less than 50']);
    expect(field('SHARE').shown()).toBe('0');
    await field('SHARE').enter('70');
    // An entry by the user is refused instead, so 70 does not replace the stored 60.
    expect(manager.model.getValue('SHARE')).toBe('60');
    await field('SHARE').enter('40');
    expect([manager.model.getValue('SHARE'), field('SHARE').messages()]).toEqual(['40', []]);
    // The thumb returns to the stored number, so the message about the refused one disappears.
    await field('SHARE').enter('70');
    await field('SHARE').enter('40');
    expect([manager.isFieldValid('SHARE'), field('SHARE').messages()]).toEqual([[true], []]);
  });

  test('keeps its number if the browser translates the page, digits included', async () => {
    const { control, field, manager } = await openItems([item('SHARE', 'SLIDER_FIELD')]);
    await field('SHARE').enter('40');
    const output = control('SHARE').nextElementSibling as HTMLOutputElement;
    // The element after the control shows the number as text. These are the digits of 40 in
    // Devanagari, and the value and the checks must not be read from them.
    output.textContent = '४०';
    expect([manager.isFormValid(), field('SHARE').messages()]).toEqual([true, []]);
    expect(manager.getModelData()).toEqual({ SHARE: '40' });
  });
});
