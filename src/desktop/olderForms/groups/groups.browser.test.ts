/*
 * Draws boxes, labels, lists and panels in an older form, and checks their texts, what they print
 * and what the form sends. The tests reach single members by id through the function that
 * drawOlderForm returns, then click them or set their values. A member without a text of its own
 * gets one from the form's bundle by its id, such as "Note" for NOTE. The bare imports register
 * the xtypes that the settings name, which type imports alone would not do.
 */
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { drawOlderForm } from '../base/drawOlderForm';
import type { Checkbox, RadioBox } from '../boxes/boxes';
import '../boxes/boxes';
import '../label/olderLabel';
import { OlderMultiSelect } from '../multiSelect/olderMultiSelect';
import './olderFieldSet';
import { InformationPanel } from './informationPanel';

// The tests use ids such as NOTE and TOWN again, so nothing drawn may stay for the next one.
afterEach(() => document.body.replaceChildren());

test('boxes and labels have their texts from a bundle, and a field set prints them as a section', async () => {
  const items = [
    { xtype: 'quorvel-checkbox', id: 'A', boxLabel: 'Insured' },
    { xtype: 'quorvel-checkbox', id: 'B', boxLabel: 'GONE', bundleKey: 'deal' },
    { xtype: 'quorvel-checkbox', id: 'BOTH', boxLabel: 'LBL_BOTH', bundleKey: 'deal' },
    { xtype: 'quorvel-radio', id: 'SENT' },
    { xtype: 'quorvel-label', id: 'NOTE' },
    { xtype: 'quorvel-label', id: 'C' },
    { xtype: 'quorvel-label', id: 'TOWN', rawText: '<b>Pune</b><img src=x onerror=alert()>' },
  ];
  const { panel, member } = drawOlderForm({ xtype: 'quorvel-fieldset', title: 'Parcel', items });
  const texts = items.map(({ id }) => member<Checkbox>(id).element.textContent);
  // The label C falls back to the key LBL_C, which has no text and so shows between question
  // marks, whereas the unknown key of box B leaves its label empty.
  expect(texts).toEqual(['Insured', '', 'Road & rail', 'Sent', 'Note', '?LBL_C?', 'Pune']);
  expect(panel.element.querySelector('b')?.textContent).toBe('Pune');
  // The raw text is written as content, so its bold element stays, but the handler must be gone.
  expect(panel.element.querySelector('[onerror]')).toBeNull();

  await userEvent.click(member<Checkbox>('A').input);
  await userEvent.click(member<RadioBox>('SENT').input);
  member<RadioBox>('SENT').setLabel('LBL_TOWN');
  // A ticked box prints under its current label, so SENT appears as "Town" after the change. Boxes
  // left alone and labels print empty objects, which keep their places in the list.
  const fields = [{ Insured: true }, {}, {}, { Town: true }, {}, {}, {}];
  expect(panel.getPrintData()).toEqual({
    formtitle: '',
    fieldsets: [{ sectiontitle: 'Parcel', fields }],
  });
});

test('the chosen box sends its value under the name that it shares', async () => {
  const way = { xtype: 'quorvel-radio', name: 'WAY' };
  const { form, member } = drawOlderForm(
    { ...way, id: 'RAIL', inputValue: 'R', checked: true },
    { ...way, id: 'SHIP', inputValue: 'S' },
    { ...way, id: 'ROAD', inputValue: 'T' },
    { xtype: 'quorvel-checkbox', id: 'INSURED' },
  );
  // The unticked checkbox has no entry at all, not an empty one. Once ticked it sends "on", as it
  // has no inputValue.
  expect(form.getValues()).toEqual({ WAY: 'R' });
  await userEvent.click(member<RadioBox>('SHIP').input);
  await userEvent.click(member<Checkbox>('INSURED').input);
  expect(form.getValues()).toEqual({ WAY: 'S', INSURED: 'on' });
  // The id here is the shared name, and the value picks the radio whose inputValue is "T".
  form.setValues([{ id: 'WAY', value: 'T' }]);
  expect(form.getValues()).toEqual({ WAY: 'T', INSURED: 'on' });
});

test('of radios in several panels, the one that the user sees chosen is sent', async () => {
  const inPanel = (settings: object) => ({
    xtype: 'panel',
    items: [{ xtype: 'quorvel-radio', name: 'WAY', ...settings }],
  });
  const { form, member } = drawOlderForm(
    inPanel({ id: 'RAIL', inputValue: 'R' }),
    inPanel({ id: 'SHIP', inputValue: 'S', checked: true }),
  );
  // SHIP starts as the chosen one in another panel, so this click has to clear it there too.
  await userEvent.click(member<RadioBox>('RAIL').input);
  expect(form.getValues()).toEqual({ WAY: 'R' });
});

test.each([
  { xtype: 'quorvel-multiselect', store: [] },
  { xtype: 'quorvel-checkbox', bundleKey: 'deal', boxLabel: 'LBL_FEES' },
  { xtype: 'quorvel-radio' },
  { xtype: 'quorvel-label' },
])('the text of %j shows ampersands', (settings) => {
  const { panel } = drawOlderForm({ id: 'FEES', ...settings });
  expect(panel.element.textContent).toContain('Fees & taxes');
});

test('entries show ampersands, and are sent by their keys', () => {
  const store = [['A', 'Road &amp; rail'], 'B'];
  const list = { xtype: 'quorvel-multiselect', id: 'TOWN', store, value: 'A' };
  const { panel, form } = drawOlderForm(list);
  expect(panel.element.textContent).toContain('Road & rail');
  expect(form.getValues()).toEqual({ TOWN: 'A' });
});

test('a list of entries needs a selection, unless a lookup sees to that', () => {
  const list = { xtype: 'quorvel-multiselect', required: true, store: ['A', 'B'] };
  // Both lists are required and empty, but the one with a lookup passes its own check.
  const { form, member } = drawOlderForm(
    { ...list, id: 'TOWN' },
    { ...list, id: 'NOTE', lookup: true },
  );
  const [towns, notes] = [member<OlderMultiSelect>('TOWN'), member<OlderMultiSelect>('NOTE')];
  expect([towns.labelElement?.textContent, towns.validate(), notes.validate()]).toEqual([
    'Town*',
    false,
    true,
  ]);
  // One text with a comma selects both entries, and the same form is printed and sent.
  towns.setValue('A,B');
  expect([towns.getPrintData(), form.getValues()]).toEqual([
    { Town: 'A,B' },
    { TOWN: 'A,B', NOTE: '' },
  ]);
});

test('a list that code makes before its form has its label from there, and any title', () => {
  const towns = new OlderMultiSelect({ id: 'TOWN', store: ['A', 'B'] });
  // An empty title set this early must not keep the label of the form from appearing later.
  towns.frame.setTitle('');
  drawOlderForm(towns);
  expect(towns.labelElement?.textContent).toBe('Town');
});

test('an information panel has one size, and its title from the form around it', () => {
  // The panel replaces the given width with its own. Its empty title makes it use the key
  // LBL_NOTE, which it looks up again when it is rendered, as it has no form yet at this point.
  const panel = new InformationPanel({ id: 'NOTE', width: 900, columns: 2, title: '' });
  drawOlderForm(panel);
  expect([panel.getWidth(), panel.getHeight(), panel.title]).toEqual([300, 90, 'Note']);
});
