/*
 * Checks a combo box that shows dates but holds and sends their keys. Each test builds it by its
 * type in an older form, and some then replace its dates through `updateDateCombo`. The blank key
 * " " stands for no choice and shows as "Select".
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { useUsualFormats } from '#test/forms/userFormats';
import { drawOlderForm } from '../base/drawOlderForm';
import type { DateCombo, DateComboSettings } from './dateCombo';
import './dateCombo';

useUsualFormats();

function draw(settings: DateComboSettings & { required?: boolean } = {}) {
  const { form, member } = drawOlderForm({ xtype: 'quorvel-datecombobox', id: 'DAY', ...settings });
  return { form, combo: member<DateCombo>('DAY') };
}

/**
 * Keys and dates belong together by position, and months count from 0, so "B" is 2 January 2024.
 */
const days = { dateKeys: ['A', 'B'], dateValues: [new Date(2024, 0, 1), new Date(2024, 0, 2)] };

afterEach(() => document.body.replaceChildren());

test('a date is picked by its text, and sent by its key', async () => {
  const { combo, form } = draw({ ...days, required: true });
  expect([combo.getText(), combo.isSelectSelected(), combo.getMessage()]).toEqual([
    'Select',
    true,
    '',
  ]);
  await userEvent.click(combo.input);
  await userEvent.click(page.getByRole('option', { name: '02/01/2024' }));
  // The printed data holds the key "B" as well, not the date that the user sees.
  expect([form.getValues(), combo.getPrintData()]).toEqual([{ DAY: 'B' }, { Day: 'B' }]);
});

test.each([
  { dateKeys: [], dateValues: [] },
  { ...days, value: null },
])('a list with %j begins without a choice', (settings) => {
  const { combo } = draw(settings);
  expect([combo.getText(), combo.isSelectSelected()]).toEqual(['Select', true]);
});

test('new dates leave no choice and no mark, until the user leaves them so', () => {
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_MANDATORY_COMBOBOX: '{0}: choose one' });
  const { combo } = draw({ ...days, required: true });
  combo.setValue('A');
  // One key without a date is no usable list: the call returns undefined and "A" stays chosen.
  expect(combo.updateDateCombo(['1/1/2024'], [])).toBeUndefined();
  expect(combo.getValue()).toBe('A');
  expect(combo.updateDateCombo(['1/1/2024'], ['5/3/2024'])).toBe(true);
  // The old choice gives way to the blank entry, which with the new date makes two rows. No
  // message shows yet, although the field is required.
  expect([combo.getValue(), combo.getMessage(), combo.store.getCount()]).toEqual([' ', '', 2]);
  combo.input.focus();
  combo.input.blur();
  expect(combo.getMessage()).toBe('Day: choose one');
  combo.setValue('01/01/2024');
  combo.mandatoryValidator(combo.getValue());
  // "01/01/2024" finds the key given as "1/1/2024", so the two spellings count as the same day.
  // The text is that of its date, 5 March.
  expect([combo.getText(), combo.getMessage()]).toEqual(['05/03/2024', '']);
  combo.setValue('-1');
  combo.validateCombo();
  expect([combo.getValue(), combo.getMessage()]).toEqual([' ', 'Day: choose one']);
});

test('a list without an entry for no choice keeps its value when it is filled again', () => {
  const { combo } = draw({ ...days, includeSelect: false, value: 'B' });
  expect(combo.store.getCount()).toBe(2);
  combo.updateDateCombo(['1/1/2024'], ['5/3/2024']);
  // With no blank entry to fall back on, "B" remains the value even though the only row left has
  // another key.
  expect([combo.getValue(), combo.store.getCount()]).toEqual(['B', 1]);
});
