/*
 * Drives the colour field in a real browser, through its picker, the keyboard, the model and its
 * own setValue. The tests compare what the input shows with what is stored, since the two may
 * differ in form.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openChoice } from '#test/phoneForms/openChoice';
import { itemId } from '#test/suites/forms/fields/stage';
import type { ColourField } from './colourField';

const shades = page.getByRole('application');
const close = page.getByRole('button', { name: 'Close color picker' });

async function openPicker(): Promise<void> {
  await page.getByRole('button', { name: 'Select' }).click();
  await expect.element(shades).toBeVisible();
}

test('a colour that is picked inside a window is stored once, when the picker closes', async () => {
  const { field, changed, moveIntoWindow } = await openChoice('COLOR_FIELD', '#FF0000');
  await moveIntoWindow();
  await openPicker();
  await shades.click();
  // The input follows the picker while it is open, so Escape has a colour to take back.
  expect(field.shown()).not.toBe('#FF0000');
  await userEvent.keyboard('{Escape}');
  expect([field.shown(), field.isShown(), shades.query()]).toEqual(['#FF0000', true, null]);

  await openPicker();
  await shades.click({ position: { x: 20, y: 20 } });
  await shades.click();
  await close.click();
  // The centre of the red shades is half saturated and half bright, about #804040. The pattern
  // allows a few steps either way, but green and blue must be equal.
  expect(field.shown()).toMatch(/^#(7F|8\d)([34][\dA-F])\2$/);
  // Two shades were clicked, yet only the last one is reported.
  expect(changed.mock.calls).toEqual([[field.shown(), undefined, undefined]]);
});

test('closing picks nothing, typing closes the picker, and it goes with its form', async () => {
  const { manager, field, changed, stored } = await openChoice('COLOR_FIELD', '');
  await openPicker();
  await close.click();
  expect(field.shown()).toBe('');
  expect(changed).not.toHaveBeenCalled();

  await userEvent.click(field.control());
  await expect.element(shades).toBeVisible();
  await userEvent.keyboard('a');
  expect([shades.query(), stored()]).toEqual([null, '']);

  await openPicker();
  manager.destroy();
  expect(document.querySelector('.clr-picker')).toBeNull();
});

test('no picker opens while it is read-only', async () => {
  const { field } = await openChoice('COLOR_FIELD', '#FF0000', { readOnlyInd: 'Y' });
  // The picker loads lazily. Without this wait its absence could just mean that it has not
  // arrived.
  await vi.dynamicImportSettled();
  await userEvent.click(field.control());
  expect(shades.query()).toBeNull();
});

test('its own setValue stores capitals, and a text that is no colour is marked', async () => {
  const { manager, field, stored, component } = await openChoice<ColourField>('COLOR_FIELD');
  manager.model.setValue(itemId, '#aabbcc');
  // The model keeps the text that it was given, and only the input shows capitals.
  expect([stored(), field.shown()]).toEqual(['#aabbcc', '#AABBCC']);
  component.setValue('#abcdef');
  expect(stored()).toBe('#ABCDEF');
  await field.enter('teal');
  expect([stored(), field.message()]).toEqual([
    'teal',
    'Our thing: enter a colour such as #1A7F4B',
  ]);
});

test('a visit leaves a colour as the server writes it', async () => {
  const { manager, field, stored } = await openChoice('COLOR_FIELD', 'aabbcc');
  expect(field.shown()).toBe('#AABBCC');
  field.control().focus();
  field.control().blur();
  // On leaving, the input's #AABBCC equals the capital form of the stored aabbcc, so the stored
  // text is put back and the form stays unchanged.
  expect([stored(), manager.model.dataChanged]).toEqual(['aabbcc', false]);
});
