/*
 * Draws a combo box in a form panel and checks the choice it begins with, the lists that code
 * gives it later, and its message when the user leaves it blank. Each test gets its field from
 * `draw`, where a setting replaces the usual one of the same name. The page is emptied after each
 * test, but the texts added to `VRB` stay.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { OlderFormPanel } from '../base/olderFormPanel';
import { OlderComboBox, type OlderComboSettings } from './olderComboBox';

VRB.addBundle('deal', { LBL_MODE: 'Mode', LBL_SELECT: 'None', BY_A: 'Air' });

function draw(settings: OlderComboSettings = {}): OlderComboBox {
  const rawKeys = ['A', 'B'];
  const field = new OlderComboBox({ id: 'MODE', rawKeys, combundleKey: 'deal', ...settings });
  new OlderFormPanel({ items: [field], renderTo: document.body });
  return field;
}

afterEach(() => document.body.replaceChildren());

// `value` goes before `defaultValue`, and that before `firstKey`, which takes the lone "B" but
// chooses nothing from two options without a blank entry. "Sea" is a text and no key, so `rowOf`
// looks up the key that it names, "B".
test.each<[settings: OlderComboSettings, value: unknown, text: string]>([
  [{}, ' ', 'None'],
  [{ defaultValue: 'A', resourcePrefix: 'BY_' }, 'A', 'Air'],
  [{ value: 'Sea', rawValues: ['Air', 'Sea'] }, 'B', 'Sea'],
  [{ value: 'A', rawValues: ['Air &amp; sea', 'Sea'] }, 'A', 'Air & sea'],
  [{ value: '-1' }, ' ', 'None'],
  [{ rawKeys: null }, '', ''],
  [{ includeSelect: false }, '', ''],
  [{ rawKeys: ['B'], rawValues: ['Sea'] }, 'B', 'Sea'],
  [{ rawKeys: ['B'], includeSelectOnSingleValue: true }, ' ', 'None'],
])('a list with %j begins with the value "%s"', (settings, value, text) => {
  const field = draw(settings);
  expect([field.getValue(), field.getText()]).toEqual([value, text]);
});

test('code lists other options, and makes the user choose', () => {
  const select = vi.fn();
  const field = draw({ fireEventOnSingleSelect: true, listeners: { select } });
  expect(field.updateComboNoWrapRawStore(['C'], [])).toBeUndefined();
  field.updateComboNoWrapRawStore(['C'], ['Cart']);
  expect([field.getValue(), select.mock.calls]).toEqual(['C', [[field]]]);
  field.forceSelect();
  // A second call must not add another blank entry: the store stays at two rows, that entry and
  // "C".
  field.forceSelect();
  expect([field.getValue(), field.store.getCount()]).toEqual([' ', 2]);
});

test.each<[demand: object, message: string]>([
  [{ required: true }, 'Mode: choose one'],
  [{ conditional: true }, 'Mode: choose one'],
  [{}, ''],
])('a list with %j that the user leaves without a choice shows "%s"', async (demand, message) => {
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_MANDATORY_COMBOBOX: '{0}: choose one' });
  const field = draw(demand);
  field.focus();
  field.input.blur();
  expect(field.getMessage()).toBe(message);
  field.markInvalid('Taken');
  field.focus();
  field.input.blur();
  // Leaving the field again puts the message for a missing choice in place of "Taken". Without a
  // demand, `askForValue` returns early, so "Taken" stays.
  expect(field.getMessage()).toBe(message || 'Taken');
  await userEvent.click(page.getByLabelText('Mode'));
  await userEvent.keyboard('{End}{Enter}');
  expect([field.getValue(), field.getMessage()]).toEqual(['B', '']);
});
