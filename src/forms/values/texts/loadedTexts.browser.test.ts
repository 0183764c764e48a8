/*
 * Checks which texts lose their character references when a form reads its data, and which must
 * stay as they came. `readTexts` changes the given data in place, guided by the item definitions,
 * so the tests look at the same object afterwards. The last test covers values that code sets
 * while `fillFromPicked` runs.
 */
import { expect, test } from 'vitest';
import type { ItemConfig } from '../../contract/itemConfig';
import { FormModel } from '../../model/formModel';
import { isModelUpdated } from '../../requestModels/changes';
import { readTexts } from './loadedTexts';
import { fillFromPicked } from './pickedTexts';

const item = (itemId: string, itemType: string, more = {}) =>
  ({ itemId, itemType, ...more }) as ItemConfig;

const firms = { rawKeys: ['A&amp;B', '7'], rawValues: ['A &amp; B', 'C &amp; D'] };

// "&not" is a reference that HTML parsers accept without a semicolon, so plain HTML decoding would
// turn "Sales&notes" into "Sales¬es". In the selector an offered key stays as it is, while a label
// is decoded.
test.each([
  [item('X', 'TEXT'), 'Tom &amp; &lt;b&gt;', 'Tom & <b>'],
  [item('X', 'TEXT'), 'Sales&notes', 'Sales&notes'],
  [item('X', 'TEXT'), 5, 5],
  [item('X', 'AUTO_SUGGEST'), ['A &amp; B', null], ['A & B', null]],
  [item('X', 'HTMLEDITOR'), 'Tom &amp; <b>Asha</b>', 'Tom &amp; <b>Asha</b>'],
  [item('X', 'HIDDEN'), '{"a":"&quot;"}', '{"a":"&quot;"}'],
  [item('X', 'COMBO', firms), 'A&amp;B', 'A&amp;B'],
  [item('X', 'COMBO', firms), 'later&amp;', 'later&amp;'],
  [item('X', 'ITEMSELECTOR', firms), ['C &amp; D', 'A&amp;B'], ['C & D', 'A&amp;B']],
  [
    item('X', 'UPLOADPANEL'),
    [{ filename: 'A &amp; B.pdf', enryptedFileName: '1&amp;2' }],
    [{ filename: 'A & B.pdf', enryptedFileName: '1&amp;2' }],
  ],
])('%j reads %j as %j', (one, written, read) => {
  // OTHER belongs to no item, so it must keep its reference.
  const data = { X: written, OTHER: '&amp;' };
  readTexts(data, [item('PANEL', 'PANEL', { children: [one] })]);
  expect(data).toEqual({ X: read, OTHER: '&amp;' });
});

test('a form that has read its data has not changed', () => {
  const initial = { X: 'A &amp; B', LIST: ['&lt;b&gt;'] };
  // The clone keeps the initial data as written, so the comparison has to treat both spellings as
  // equal.
  const current = structuredClone(initial);
  readTexts(current, [item('X', 'TEXT'), item('LIST', 'TEXT')]);
  expect(isModelUpdated(initial, current)).toBe(false);
  expect(isModelUpdated(initial, { ...current, X: 'A & C' })).toBe(true);
});

test('each row is read, and nothing a second time', () => {
  const children = [item('X', 'TEXT')];
  const items = [
    item('LISTS', 'FORM', { formId: 'LISTS', initialMultiplicity: 2, children }),
    item('RECORDS', 'MULTI_FORM', { formId: 'RECORDS', children }),
  ];
  // Decoded once, "&amp;lt;" is "&lt;", and a second decoding would make it "<". The two calls
  // below prove that this does not happen.
  const data = { LISTS: { X: ['a', '&amp;lt;'] }, RECORDS: [{ X: '&amp;lt;' }, null] };
  readTexts(data, items);
  readTexts(data, items);
  expect(data).toEqual({ LISTS: { X: ['a', '&lt;'] }, RECORDS: [{ X: '&lt;' }, null] });
});

test('code that fills a form from a picked row stores its texts as people write them, and its ids as they came', () => {
  const rows = item('ROWS', 'MULTI_FORM', { formId: 'ROWS', children: [item('NAME', 'TEXT')] });
  const children = [item('NAME', 'TEXT'), item('ID', 'HIDDEN'), item('TYPED', 'TEXT'), rows];
  const model = new FormModel();
  const row = { NAME: 'Sole &amp; Co', ID: 'A&amp;B' };
  const fill = () => {
    model.setValue('NAME', row.NAME);
    model.setValue('ID', row.ID);
    model.setValue('NAME', row.NAME, false, 1, 'ROWS');
    // This text is not one of the picked row's, so it is stored unchanged.
    model.setValue('TYPED', 'written as &lt;');
  };
  fillFromPicked({ model, formData: item('F', 'FORM', { children }) }, row, fill);
  expect([model.getValue('NAME'), model.getValue('ID')]).toEqual(['Sole & Co', 'A&amp;B']);
  expect(model.getValue('NAME', 1, 'ROWS')).toBe('Sole & Co');
  expect(model.getValue('TYPED')).toBe('written as &lt;');
  // Once the filling is over, the same text is stored as given.
  model.setValue('NAME', row.NAME);
  expect(model.getValue('NAME')).toBe(row.NAME);
});
