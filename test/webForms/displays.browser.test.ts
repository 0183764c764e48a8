/*
 * Checks items that mostly show something: amounts, view mode, links, headings, logos, radio
 * buttons and the demonstration form. Each form test opens its items through openItems and
 * compares what the page shows with what the model holds. The last test needs no form, as it
 * replaces the demonstration's data and builds the components directly.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import { MockJS } from '#kit/fields/demo/mockData';
import { systemPreferences } from '#metadata/preferences/preferences';
import { choice, item } from '#server/builders/forms';
import type { WUXFormComponents } from '#web/fields/demo/formComponents';
import { within } from '../suites/forms/fields/control';
import { openItems } from './openItems';

// Text with separators and plain numbers come out alike, an empty amount becomes dashes, and text
// that is no number is shown as it is.
test.each([
  ['1,234.5', '1,234.50'],
  [1234.5, '1,234.50'],
  [0, '0.00'],
  ['', '--'],
  ['12a', '12a'],
])('the amount %j is viewed as %s, without its currency', async (stored, shown) => {
  const price = item('PRICE', 'AMOUNT', { linkedCurrComp: 'CCY', appendCurrMode: 'PRE_CODE' });
  const { manager, field } = await openItems(
    [price, item('CCY', 'TEXT')],
    { PRICE: stored, CCY: 'INR' },
    { mode: 'view' },
  );
  expect(field('PRICE').shown()).toBe(shown);
  // The steps on currencies need only one run, and zero shows the decimals most clearly: three for
  // KWD, two for the unlisted XYZ.
  if (stored !== 0) return;
  manager.model.setValue('CCY', 'KWD');
  await expect.poll(field('PRICE').shown).toBe('0.000');
  // The server has not listed this currency, and it doesn't have the decimals of the bank's currency.
  const bankCurrency = systemPreferences.getDefaultBankCCY();
  // The preference is shared by all tests on the page, so its old value is put back even if a
  // check fails.
  onTestFinished(() => systemPreferences.setDefaultBankCCY(bankCurrency));
  systemPreferences.setDefaultBankCCY('KWD');
  manager.model.setValue('CCY', 'XYZ');
  await expect.poll(field('PRICE').shown).toBe('0.00');
});

test('in view mode nothing can be changed, and a missing text shows as such', async () => {
  const items = [item('NOTE', 'TEXTAREA'), item('DAY', 'DATE'), item('NONE', 'TEXTAREA')];
  const data = { NOTE: 'Gate 2\nPune', DAY: '' };
  const { manager, field, control } = await openItems(items, data, { mode: 'view' });
  expect(['NOTE', 'DAY', 'NONE'].map((id) => field(id).shown())).toEqual([
    'Gate 2\nPune',
    '',
    '--',
  ]);
  // View mode outweighs both calls, so the field stays read-only.
  manager.setReadOnlyFields(['NOTE'], false);
  manager.setEnabledFields(['NOTE'], true);
  expect(control('NOTE')).toHaveAttribute('readonly');
});

test('a link raises CLICK within the click, after the typed text is stored', async () => {
  const { manager, view, control } = await openItems([
    item('NAME', 'TEXT'),
    item('MORE', 'HYPERLINK'),
  ]);
  const heard: unknown[] = [];
  manager.registerHandler(VFEC.CLICK, 'MORE', () => heard.push(manager.model.getValue('NAME')));
  await userEvent.fill(control('NAME'), 'Asha');
  // This click runs its listeners before it returns, so heard can be checked without waiting. A
  // handler that was called later would fail here.
  within(view, '#MORE').click();
  expect(heard).toEqual(['Asha']);
  expect(location.hash).toBe('');
});

test('a heading and the name of a picture show ampersands', async () => {
  // The label arrives escaped, so it has to be decoded before it is shown as text or set as an
  // attribute.
  const texts = { displayNmKey: '', plainLbl: 'Road &amp; rail' };
  const { view } = await openItems([
    item('HEAD', 'TITLE', texts),
    item('LOGO', 'LOGO', { ...texts, defaultPath: 'img/a.png' }),
  ]);
  expect(within(view, 'h1').textContent).toBe('Road & rail');
  expect(within(view, 'img')).toHaveAttribute('alt', 'Road & rail');
});

// The last column tells whether the item is visible at all. Any defaultPath keeps it visible, even
// a blank one or one that gives no picture, while rawValues alone leave it hidden. The ending is
// recognised in capitals and before a query.
test.each([
  [{ defaultPath: 'img/a.PNG?v=2' }, 'img/a.PNG?v=2', true],
  [{ defaultPath: 'img/a.txt', rawValues: ['img/a.png'] }, undefined, true],
  [{ defaultPath: ' ' }, undefined, true],
  [{ rawValues: ['img/a.png'] }, undefined, false],
  [{ defaultPath: 'javascript:a.png' }, undefined, true],
])('a logo with %j shows %s', async (properties, address, takesPart) => {
  const { view } = await openItems([item('LOGO', 'LOGO', properties)]);
  // Without a picture this is undefined. A picture that merely lacks its address would give null
  // and fail.
  expect(view.querySelector('img')?.getAttribute('src')).toBe(address);
  expect(within(view, '#LOGO').checkVisibility()).toBe(takesPart);
});

test('radio buttons are found by their codes, raise no CLICK, and need a label each', async () => {
  const { manager, view } = await openItems([
    choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' }),
    item('STATE', 'RADIO_GROUP', { rawKeys: ['A', 'B', 'C'], rawValues: ['Open', 'Closed'] }),
  ]);
  // Three codes with two labels don't fit together, so not even the first two buttons are shown.
  expect(view.querySelectorAll('[name="STATE"]')).toHaveLength(0);
  const clicked = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'KIND', clicked);
  await userEvent.click(within(view, '#KIND_S'));
  expect([manager.model.getValue('KIND'), clicked.mock.calls]).toEqual(['S', []]);
});

test('the demonstration has item types of its own', () => {
  // Read before the mock is set, so the made-up items can copy the other properties of a real one.
  const { children } = MockJS.getFormComponentsData();
  const given = vi.spyOn(MockJS, 'getFormComponentsData');
  const info = vi.spyOn(LOGGER, 'info');
  onTestFinished(() => void vi.restoreAllMocks());
  given.mockReturnValue({
    children: [' text ', 'EMPTYCELL', 'IMAGE_PICKER', 'AMOUNT'].map((itemType, index) => ({
      ...children[0],
      itemId: `I${index}`,
      itemType,
    })) as typeof children,
  });
  const { form } = vq.lib as unknown as { form: { WUXFormComponents: typeof WUXFormComponents } };
  const shown = new form.WUXFormComponents().getFormComponentsDOM();
  // The type " text " is recognised despite its spaces and small letters. IMAGE_PICKER, which
  // would be I2, is left out without a message in the log.
  expect(Array.from(shown.children, ({ id }) => id)).toEqual(['I0', 'I1', 'I3']);
  expect(info).not.toHaveBeenCalled();

  // Missing data must give an empty element and a log entry, not an exception.
  given.mockReturnValue(undefined as never);
  expect(new form.WUXFormComponents().getFormComponentsDOM().childElementCount).toBe(0);
  expect(info).toHaveBeenCalledWith(' Invalid Josn FormComponents ');
});
