import { beforeEach, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { preferDates, useUsualFormats } from '#test/forms/userFormats';
import { colourText } from './colours';
import { shownFiles } from './shownFiles';
import { type ShownItem, screenViewData, shownText } from './shownText';

useUsualFormats();

const item: ShownItem = {
  mode: 'view',
  rawKeys: ['MO', 'TU'],
  rawValues: ['Mon', 'Tue'],
  currency: 'INR',
  appendCurrMode: 'SUF_CODE',
};

beforeEach(() => preferDates('MM-dd-yyyy'));

test.each([
  ['TEXT', '<b>Pune</b>', '<b>Pune</b>'],
  ['TEXT', 0, '0'],
  ['TEXT', ' ', '--'],
  ['PASSWORD', 's3cret', '••••••••'],
  ['PASSWORD', '', '••••••••'],
  ['AMOUNT', 2500, '2,500.00 INR'],
  ['AMOUNT', '', '--'],
  ['RATE_FIELD', '4.567', '4.56'],
  ['SPINNER', '1500', '1,500'],
  ['SLIDER_FIELD', '20,40', '20, 40'],
  ['DATE', '05/03/2026', '03-05-2026'],
  ['DATE', 'soon', 'soon'],
  ['DATE', null, '--'],
  ['COLOR_FIELD', 'ff00aa', '#FF00AA'],
  ['COMBO', 'TU', 'Tue'],
  ['COMBO', '-1', '--'],
  ['CHECKBOX_GROUP', ['MO', 'TU'], 'Mon, Tue'],
  ['CHECKBOX', 'MO', 'Mon'],
  ['CHECKBOX', '', '--'],
  ['AUTO_SUGGEST', 'Pune', 'Pune'],
  ['AUTO_SUGGEST', undefined, '--'],
  ['ITEMSELECTOR', ['Tue', 'MO'], 'Tue, Mon'],
  ['ITEMSELECTOR', [], 'Mon, Tue'],
  ['UPLOADPANEL', [{ filename: 'a.pdf' }, { filename: 'b.jpg' }], 'a.pdf, b.jpg'],
])('a %s with %j shows %j', (itemType, stored, text) => {
  expect(shownText(stored, { ...item, itemType })).toBe(text);
});

test.each([
  ['CHECKBOX_GROUP', ['MO', 'TU'], 'Mon,Tue'],
  ['COLOR_FIELD', '#ff00aa', 'FF00AA'],
  ['ITEMSELECTOR', [], '--'],
])('a binding with a style of its own shows a %s with %j as %j', (itemType, stored, text) => {
  const style = { separator: ',', colourPrefix: '', listsOnlyChosen: true } as const;
  expect(shownText(stored, { ...item, ...style, itemType })).toBe(text);
});

test('where an item selector stores texts, one that is also the key of another stays itself', () => {
  const options = [
    { rawKey: '1', rawValue: '3' },
    { rawKey: '3', rawValue: 'Ten' },
  ];
  const selector = { ...item, itemType: 'ITEMSELECTOR', mode: 'view', options } as const;
  expect(shownText(['Ten', '3'], { ...selector, storesTexts: true })).toBe('Ten, 3');
});

test('where a field stores texts, several keys may come as one', () => {
  const days = { ...item, itemType: 'CHECKBOX_GROUP' };
  expect(shownText('MO,TU', { ...days, storesTexts: true })).toBe('Mon, Tue');
  expect(shownText('MO,TU', days)).toBe('--');
});

test("the field's bundle can have its own text for nothing, or the server none at all", () => {
  VRB.addBundle('goods', { LBL_NULL_VAL: 'none' });
  expect(shownText('', { bundleKey: 'goods' })).toBe('none');
  VRB.appendBundle(VRB.getFWBundleKey(), { LBL_NULL_VAL: '' });
  expect([shownText('', {}), shownText('', { emptyValue: '' })]).toEqual(['--', '']);
});

test.each([
  ['DATE', 'edit', '05/03/2026', '05/03/2026'],
  ['DATE', 'view', '05/03/2026', '03-05-2026'],
  ['DATE', 'edit', '', '--'],
  ['AMOUNT', 'edit', '2500', '2500.00 INR'],
  ['AMOUNT', 'edit', '', '--'],
  ['PASSWORD', 'edit', 's3cret', '••••••••'],
  ['ITEMSELECTOR', 'edit', [], '--'],
  ['TOGGLE', 'edit', '1', true],
  ['TOGGLE', 'edit', '', false],
] as const)('a %s in mode %s with %j reports %j', (itemType, mode, stored, reported) => {
  expect(screenViewData(stored, { ...item, itemType, mode })).toBe(reported);
});

test.each([
  ['#ff00aa', '', 'FF00AA'],
  [' f0a ', '#', '#FF00AA'],
  ['#ff00a', '#', '#ff00a'],
] as const)('the colour %j with the prefix %j is stored as %j', (typed, prefix, stored) => {
  expect(colourText(typed, prefix)).toBe(stored);
});

test("a file's name shows its real ending, its type class is safe, and its stored name stands in for a missing reference", () => {
  const filename = 'a.p" df<.zip';
  expect(shownFiles({ filename, enryptedFileName: 'AT-1' })).toEqual([
    { filename, attachmentRefNumber: 'AT-1', typeClass: 'pdf' },
  ]);
  expect(shownFiles('')).toEqual([]);
  const [program] = shownFiles({ filename: 'photo_\u202egpj.exe' });
  expect(program?.filename).toBe('photo_gpj.exe');
});
