/*
 * Checks where a label, its marker and its help text come from, and how markup is cut to a number
 * of visible characters.
 */
import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { cutMarkup } from './cutMarkup';
import { helpTextOf, labelOf } from './labels';

// Both bundles hold LBL_NAME with different texts, so a result shows which one was read.
VRB.addBundle(VRB.getFWBundleKey(), { LBL_NAME: 'Name' });
VRB.addBundle('goods', { LBL_NAME: 'Name of the product', HLP_NAME: 'As on the box' });
const item = { itemId: 'NAME', bundleKey: 'goods', displayNmKey: 'NAME' };

test.each([
  [{ fieldLabel: 'Given', plainLbl: 'Plain' }, 'Given'],
  [{ plainLbl: 'Plain' }, 'Plain'],
  [{}, 'Name of the product'],
  [{ displayNmKey: 'PRICE' }, 'PRICE'],
  [{ bundleKey: undefined }, 'Name'],
  [{ displayNmKey: undefined }, ''],
])('with %j the label is %j', (changes, text) => {
  expect(labelOf({ ...item, ...changes })).toEqual({ text, wholeText: text, isCut: false });
});

test("a label is cut at its own count, else at its form's, and gets one marker", () => {
  // The item's own count is a text and still wins over the form's 7. Of the two indicators the
  // mandatory one decides.
  const both = { ...item, requiredInd: 'Y', conditionalInd: 'Y', labelCharCount: '4' } as const;
  expect(labelOf(both, { labelCharCount: 7 })).toEqual({
    text: 'Name...',
    wholeText: 'Name of the product',
    isCut: true,
    marker: 'mandatory',
  });
  expect(labelOf({ ...item, conditionalInd: 'Y' }, { labelCharCount: 7 })).toMatchObject({
    text: 'Name of...',
    marker: 'conditional',
  });
});

// Tags do not count, but a reference such as "&amp;" counts as one character. The cut falls right
// after the fourth character, so elements opened later, like the image after "Rate", vanish.
test.each([
  ['Rate', 'Rate'],
  ['<b class="a>b">Rate</b>', '<b class="a>b">Rate</b>'],
  ['<b><i>Ra</i>tes</b> due', '<b><i>Ra</i>te...</b>'],
  ['A<br>B&amp;CD', 'A<br>B&amp;C...'],
  ['Rate<img src=x><b>s</b>', 'Rate...'],
  ['a < b', 'a < ...'],
  ['😀😀😀e\u0301x', '😀😀😀e\u0301...'],
])('%j cut after four characters is %j', (markup, cut) => {
  expect(cutMarkup(markup, 4)).toBe(cut);
});

test('the format hint stands in for a missing help text', () => {
  expect(helpTextOf({ ...item, formatLabel: 'Hint' })).toBe('As on the box');
  expect(helpTextOf({ ...item, itemId: 'OTHER', formatLabel: 'Hint' })).toBe('Hint');
});
