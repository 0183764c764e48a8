/*
 * Runs the option helpers and the judges of choices over tables of small cases. Most lists come
 * from `offering`, which pairs each key with its city, so a case names keys alone. The tests of
 * the judges reduce a verdict to true or its message, so an expected empty text means a choice
 * that fails without a message.
 */
import { expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { useUsualFormats } from '#test/forms/userFormats';
import { startValue } from '../startValue';
import { shownText } from '../texts/shownText';
import { judgeChoice, judgeListedChoice, judgeShownChoice } from './judgeChoice';
import { OfferedOptions } from './offeredOptions';
import { chosenOptions, optionsOf, optionsOfLists, suggestionsFor, withTyped } from './optionList';
import { withRecent } from './recentOptions';

useUsualFormats();

const cities: Record<string, string> = { PN: 'Pune', AG: 'Agra', KO: 'Kochi', 0: 'Nowhere' };
const offering = (...keys: string[]) =>
  optionsOfLists(
    keys,
    keys.map((key) => cities[key]),
  );

test('first options are trimmed and translated, and additional data replaces the own lists', () => {
  VRB.addBundle('cities', { LBL_PUNE: 'Pune' });
  // The first key is trimmed to PN and its label is looked up as LBL_PUNE. The second option has
  // no key and is dropped, while the number 0 becomes the key "0" and stays.
  const item = {
    bundleKey: 'cities',
    rawKeys: [' PN ', '', 0],
    rawValues: ['PUNE', 'x', 'Nowhere'],
  };
  expect(optionsOf({ ...item, addData: [] })).toEqual(offering('PN', '0'));
  const addData = [
    { rawKey: '', rawValue: 'x' },
    { rawKey: 'AG', rawValue: 'Agra' },
  ];
  expect(optionsOf({ ...item, addData })).toEqual(offering('AG'));
});

test.each([
  [1, ['1']],
  ['2', ['2']],
  ['Two', ['2']],
  [
    ['2', 'gone', 1, 'Two'],
    ['2', '1'],
  ],
  ['1,2', []],
  ['-1', []],
])('the value %j chooses %j, by key before label', (stored, keys) => {
  // The text "2" is the key of one option and the label of the other, so the order of the two
  // searches decides. In the list, "2" and "Two" lead to the same option, which is returned once,
  // and "gone" gives none.
  const options = optionsOfLists([1, 2], ['2', 'Two']);
  expect(chosenOptions(options, stored).map(({ rawKey }) => rawKey)).toEqual(keys);
});

test.each([
  [' pune ', ['AG', 'PN']],
  ['Agra', ['AG']],
  [' ', ['AG']],
  ['Pun', undefined],
  ['PN', undefined],
])('the text "%s", typed beside the choice of Agra, makes it %j', (typed, chosen) => {
  expect(withTyped(['AG'], typed, offering('PN', 'AG', ''), 'rawKey')).toEqual(chosen);
});

// The first list goes to the constructor and the later ones to `replace`, in turn. An empty list
// leaves the value and the list to compare with alone, so PN under [PN], [], [AG] still counts as
// withdrawn at the last step. KO stays under [AG] because [PN] never offered it.
test.each([
  ['PN', [['PN'], ['AG', 'KO']], ''],
  ['PN', [['PN'], ['AG', 'PN']], 'PN'],
  ['KO', [['PN'], ['AG']], 'KO'],
  ['PN', [['PN'], []], 'PN'],
  ['PN', [['PN'], [], ['PN']], 'PN'],
  ['PN', [['PN'], [], ['AG']], ''],
  ['Pune', [['PN'], ['AG']], ''],
  [0, [['0'], ['AG']], ''],
  ['-1', [['PN'], ['AG']], '-1'],
  [
    ['KO', 'PN', 'AG'],
    [['PN', 'AG'], ['AG']],
    ['KO', 'AG'],
  ],
])('%j under the lists %j becomes %j', (stored, [first = [], ...later], result) => {
  const offered = new OfferedOptions(offering(...first));
  let value: unknown = stored;
  for (const keys of later) value = offered.replace(offering(...keys), value);
  expect(value).toEqual(result);
});

test('a stored key shows when its option comes', () => {
  const [first, later] = [offering('PN'), offering('AG', 'KO')];
  expect(new OfferedOptions(first).replace(later, 'KO')).toBe('KO');
  const shown = [first, later].map((options) => shownText('KO', { itemType: 'COMBO', options }));
  expect(shown).toEqual(['--', 'Kochi']);
});

test('a list that loses no key stays the same list, so storing it raises no change', () => {
  const stored = ['PN'];
  // `toBe` compares identity, so a filtered copy with equal entries would fail here.
  expect(new OfferedOptions(offering('PN')).replace(offering('PN', 'AG'), stored)).toBe(stored);
});

test('suggestions are the labels that contain the term', () => {
  const options = offering('PN', 'AG', '0');
  expect(suggestionsFor(options, 'N')).toEqual(['Pune', 'Nowhere']);
  expect(suggestionsFor(options, '')).toEqual(['Pune', 'Agra', 'Nowhere']);
});

test("an item's own value counts only while the model holds nothing", () => {
  expect([0, false, [], null].map((stored) => startValue(stored, 'PN'))).toEqual([
    0,
    false,
    'PN',
    'PN',
  ]);
  expect(startValue(undefined, undefined)).toBe('');
});

// A group of check boxes is judged by its first entry, so PN before XX passes and XX before PN
// fails. RADIO_GROUP has no rule of its own: it falls back to the check that the entry is offered,
// whose fault is the empty text. An optional COMBO accepts even XX.
test.each([
  ['COMBO', '-1', false, 'City: choose one'],
  ['COMBO', '', false, 'City: choose one'],
  ['COMBO', ' ', false, 'City: choose one'],
  ['COMBO', 'XX', false, 'City: choose one'],
  ['COMBO', 0, false, true],
  ['COMBO', '-1', true, true],
  ['COMBO', 'XX', true, true],
  ['ICONCOMBO', '-1', true, true],
  ['ICONCOMBO', '-1', false, 'ERR_VALID_SELECT'],
  ['ICONCOMBO', 'XX', true, 'ERR_VALID_SELECT'],
  ['AUTO_SUGGEST', 'pUNE', false, true],
  ['AUTO_SUGGEST', 'PN', true, 'ERR_VALID_SELECT'],
  ['CHECKBOX_GROUP', ['PN', 'XX'], false, true],
  ['CHECKBOX_GROUP', ['XX', 'PN'], true, 'ERROR_ATLEAST_ONE_SELECT'],
  ['CHECKBOX_GROUP', [], true, true],
  ['CHECKBOX_GROUP', [], false, 'ERROR_ATLEAST_ONE_SELECT'],
  ['ITEMSELECTOR', [], false, 'ERR_VALID_SELECT'],
  ['RADIO_GROUP', '', false, 'City is required'],
  ['RADIO_GROUP', 'XX', true, ''],
])('a %s with %j and allowBlank %s is judged %j', (itemType, stored, allowBlank, result) => {
  const verdict = judgeChoice(stored, offering('PN', '0'), {
    itemType,
    allowBlank,
    elemLabel: 'City',
  });
  expect(verdict.isValid || verdict.message).toBe(result);
});

// The select entry is judged as empty, so the handler would hear an empty text if the judge did
// not fall back to the stored key.
test.each([
  ['-1', '-1'],
  ['', ''],
  [0, '0'],
])("the form's handler gets the key %j of a choice as %j", (stored, heard) => {
  const handleValidateEvent = vi.fn();
  judgeChoice(stored, offering('PN', '0'), { itemType: 'COMBO', handleValidateEvent });
  expect(handleValidateEvent.mock.calls).toEqual([[heard]]);
});

// In view mode one unknown key spoils the whole list, unlike in `judgeChoice`. The key "-1" is not
// turned into an empty value here, so even a mandatory field passes with it.
test.each([
  ['COMBO', 0, true],
  ['COMBO', '-1', true],
  ['COMBO', 'XX', ''],
  ['COMBO', '', 'City is required'],
  ['CHECKBOX_GROUP', ['PN', '0'], true],
  ['CHECKBOX_GROUP', ['PN', 'XX'], ''],
  ['AUTO_SUGGEST', 'Goa', true],
])('in view mode a mandatory %s with %j is judged %j', (itemType, stored, result) => {
  const rules = { itemType, allowBlank: false, elemLabel: 'City' };
  const verdict = judgeShownChoice(stored, offering('PN', '0'), rules);
  expect(verdict.isValid || verdict.message).toBe(result);
});

// One offered entry is enough here, wherever it stands. Leaving the field optional excuses an
// unknown key in a COMBO but not in a MUL_SEL_COMBO.
test.each([
  ['COMBO', 'XX', true, true],
  ['COMBO', 'XX', false, 'ERR_MANDATORY_SELECT'],
  ['COMBO', 'Pune', false, true],
  ['COMBO', '-1', false, 'City is required'],
  ['MUL_SEL_COMBO', ['XX', 'PN'], false, true],
  ['MUL_SEL_COMBO', ['XX'], true, 'ERR_MANDATORY_SELECT'],
  ['MUL_SEL_COMBO', [], true, true],
  ['MUL_SEL_COMBO', [], false, 'City is required'],
])(
  'in a list, a %s with %j and allowBlank %s is judged %j',
  (itemType, stored, allowBlank, result) => {
    const rules = { itemType, allowBlank, elemLabel: 'City' };
    const verdict = judgeListedChoice(stored, offering('PN', '0'), rules);
    expect(verdict.isValid || verdict.message).toBe(result);
  },
);

// Kochi moves to the front and the limit of 2 then drops AG. Goa is no label yet, so it becomes an
// option whose key is its text.
test.each([
  ['Agra', 0, 'AG,PN,KO'],
  ['Kochi', 2, 'KO,PN'],
  ['Goa', 0, 'Goa,PN,AG,KO'],
])('once %s has been chosen, %i options at most are %s', (text, limit, keys) => {
  const options = withRecent(offering('PN', 'AG', 'KO'), text, limit);
  expect(options.map(({ rawKey }) => rawKey).join()).toBe(keys);
});
