/*
 * Drives the auto-suggest field through typing, choosing and leaving, and compares the stored
 * value with the shown text and the open suggestions. Each test opens its own field, some with
 * their own towns, then types and reads the results back. The tests cover closing the list inside
 * a window, free text, labels with a trailing blank, and options that arrive during typing.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { openChoice } from '#test/phoneForms/openChoice';
import { itemId } from '#test/suites/forms/fields/stage';
import type { AutoSuggest } from './autoSuggest';

const offered = () =>
  page
    .getByRole('option')
    .elements()
    .map(({ textContent }) => textContent);

test.each([
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['the back key', offerBackKey],
])('it suggests inside a window, and %s closes only the list', async (_key, press) => {
  const towns = { rawKeys: [1, 2, 3], rawValues: ['Nagpur', 'Kochi', 'Agra'] };
  const { field, stored, moveIntoWindow } = await openChoice('AUTO_SUGGEST', undefined, towns);
  await moveIntoWindow();
  expect(field.control()).not.toHaveAttribute('aria-controls');
  await userEvent.type(field.control(), 'AG');
  // Matching ignores case and position: AG is found inside Nagpur and at the start of Agra, but
  // not in Kochi.
  await expect.poll(offered).toEqual(['Nagpur', 'Agra']);
  const { top, bottom } = page.getByRole('listbox').element().getBoundingClientRect();
  // The list must lie above the control without passing the top of the viewport.
  expect([top > 0, bottom <= field.control().getBoundingClientRect().top]).toEqual([true, true]);

  await press();
  expect([offered(), field.isShown()]).toEqual([[], true]);
  // The text is now AGr, which Agra contains and Nagpur does not.
  await userEvent.keyboard('r');
  await page.getByRole('option', { name: 'Agra' }).click();
  expect([stored(), field.shown(), offered()]).toEqual(['Agra', 'Agra', []]);
});

// The check accepts aGRA, but the key lookup minds the case and finds none.
test.each([
  ['Agra', true, 'AG'],
  ['aGRA', true, undefined],
  ['Goa', false, undefined],
  ['', true, undefined],
])('leaving with %j stores it as typed; valid: %s, key: %s', async (rawValue, isValid, rawKey) => {
  const { field, stored, component } = await openChoice<AutoSuggest>('AUTO_SUGGEST', 'Pune');
  await userEvent.fill(field.control(), rawValue);
  field.control().blur();
  expect([stored(), field.messages().length === 0]).toEqual([rawValue, isValid]);
  expect(component.getSelectedComboKeyValue()).toEqual({ rawKey, rawValue });
});

test('a suggestion that ends in a blank can be chosen', async () => {
  const towns = { rawKeys: [1, 2], rawValues: ['Goa ', 'Agra'] };
  const { field, stored } = await openChoice('AUTO_SUGGEST', undefined, towns);
  await userEvent.fill(field.control(), 'go');
  await page.getByRole('option', { name: 'Goa' }).click();
  expect([stored(), field.messages()]).toEqual(['Goa ', []]);
});

test.each([undefined, 'Pune'])(
  'options that come while the user types over %j leave the text, and are suggested',
  async (first) => {
    const { manager, field, stored } = await openChoice('AUTO_SUGGEST', first);
    await userEvent.fill(field.control(), 'Go');
    // The typed Go differs from the stored value in both runs, so the field opens its suggestions
    // instead of redrawing.
    manager.updateComboRawStore(itemId, ['GO', 'AG'], ['Goa', 'Agra']);
    expect(field.shown()).toBe('Go');
    await page.getByRole('option', { name: 'Goa' }).click();
    expect([stored(), field.messages()]).toEqual(['Goa', []]);
  },
);
