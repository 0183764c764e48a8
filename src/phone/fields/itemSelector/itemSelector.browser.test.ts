/*
 * Drives an item selector in a real browser, through its icon, its tags and its input.
 * `openChoice` opens a form with the field and its starting keys, and the tests then compare the
 * shown labels with the stored keys. Several of them depend on timing or focus: a second tap,
 * options that arrive during typing, and a drag library that loads late.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { answerDialog, usePlainDialogs } from '#test/forms/plainDialogs';
import { openChoice } from '#test/phoneForms/openChoice';
import { itemId } from '#test/suites/forms/fields/stage';

const icon = page.getByRole('button', { name: 'Select' });
const offered = () => page.getByRole('option').elements();

beforeEach(usePlainDialogs);

test('its icon opens and closes the whole list, and a label is taken only once', async () => {
  const { field, changed } = await openChoice('ITEMSELECTOR', ['PN']);
  await icon.click();
  expect(offered()).toHaveLength(3);
  await icon.click();
  expect(offered()).toEqual([]);

  await icon.click();
  await page.getByRole('option', { name: 'Pune' }).click();
  // Pune is already a tag, so `createLabel` returns false and nothing is stored, which is why no
  // change is heard.
  await answerDialog('You have chosen this already.', 'OK');
  expect(field.shown()).toBe('Pune');
  expect(changed).not.toHaveBeenCalled();
});

test('it shows only offered keys, and a mandatory one is marked when its last tag goes', async () => {
  // 'XX' belongs to no option, so it gets no tag.
  const { field, stored } = await openChoice('ITEMSELECTOR', ['XX', 'AG'], { requiredInd: 'Y' });
  expect(field.shown()).toBe('Agra');
  await page.getByRole('button', { name: 'Remove Agra' }).click();
  expect([stored(), field.messages()]).toEqual([[], ['Choose an entry from the list.']]);
});

test('a typed label is chosen, and the form goes out with no other text in the input', async () => {
  const { manager, field, stored } = await openChoice('ITEMSELECTOR', ['PN']);
  await userEvent.fill(field.control(), 'agra');
  // The array is evaluated from left to right: the validation takes 'agra' as AG first, and only
  // then are the stored keys read.
  expect([manager.isFormValid(), stored(), field.shown()]).toEqual([
    true,
    ['PN', 'AG'],
    'Pune, Agra',
  ]);
  // The start of 'Kochi' is no whole label, so the text is refused but stays in the input for the
  // user to correct. Emptying the input ends the refusal, and the tags keep their keys.
  await userEvent.fill(field.control(), 'Koc');
  field.control().blur();
  expect(field.messages()).toEqual(['Choose an entry from the list.']);
  expect([manager.maySaveDraft(), manager.isFormValid()]).toEqual([false, false]);
  expect(field.control()).toHaveValue('Koc');
  await userEvent.clear(field.control());
  field.control().blur();
  expect([manager.isFormValid(), stored(), field.messages()]).toEqual([true, ['PN', 'AG'], []]);
});

test('a double tap opens the list, and removes one tag only', async () => {
  const years = { rawKeys: ['1', '2', '3'], rawValues: ['2024', '2025', '2026'] };
  const { field } = await openChoice('ITEMSELECTOR', ['1', '2', '3'], years);
  await icon.dblClick();
  expect(offered()).toHaveLength(3);
  // Once the first tag has gone, the next one may move under the pointer, so the second tap must
  // be dropped.
  await page.getByRole('button', { name: 'Remove 2024' }).dblClick();
  expect(field.shown()).toBe('2025, 2026');
});

test('options that come while the user types leave the text, and are suggested', async () => {
  const { manager, field, stored } = await openChoice('ITEMSELECTOR', ['PN', 'KO']);
  await userEvent.fill(field.control(), 'Go');
  // KO is missing from the new options and loses its tag, while PN stays under its new label.
  manager.updateComboRawStore(itemId, ['GO', 'PN'], ['Goa', 'Poona']);
  expect(field.control()).toHaveValue('Go');
  expect(field.shown()).toBe('Poona');
  await page.getByRole('option', { name: 'Goa' }).click();
  expect([field.shown(), stored()]).toEqual(['Poona, Goa', ['PN', 'GO']]);
});

test('the end of a drag stores the new order, unless the field is disabled', async () => {
  const { manager, field, stored } = await openChoice('ITEMSELECTOR', ['PN', 'AG', 'KO']);
  // The tags can be dragged only after the dynamic import has finished.
  await vi.dynamicImportSettled();
  const tag = (key: string) => document.querySelector(`.drag_${key}`) as Element;
  manager.setEnabledFields([itemId], false);
  await dragItem(tag('KO'), tag('PN'));
  expect(stored()).toEqual(['PN', 'AG', 'KO']);

  manager.setEnabledFields([itemId], true);
  await dragItem(tag('KO'), tag('PN'));
  expect([stored(), field.shown()]).toEqual([['KO', 'PN', 'AG'], 'Kochi, Pune, Agra']);
});
