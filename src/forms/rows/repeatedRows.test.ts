/*
 * Runs `RepeatedRows` on a real `FormModel` and compares what its steps leave behind: the row
 * count, the stored data in either form, the changed flag and the calls of the change handler.
 * `open` builds each case from an item type, a multiplicity and stored data. The last two tests
 * turn to `storeValue` and `raiseFieldEvent`, which address a field within a row.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { itemOf } from '../checks/formFixture';
import { VFEC } from '../formEvents';
import { FormModel } from '../model/formModel';
import { FormScreenView } from '../screenView/formScreenView';
import { raiseFieldEvent, storeValue } from './fieldAddress';
import { RepeatedRows, type RowsItem } from './repeatedRows';

/**
 * A lies inside BOX and still gets its data, while HINT and the empty panel hold none. That is why
 * `blank` has just A and B.
 */
const children = [
  itemOf('BOX', 'FIELD-SET', { children: [itemOf('A'), itemOf('HINT', 'LABEL')] }),
  itemOf('EMPTY', 'PANEL', { containerInd: 'Y' }),
  itemOf('B'),
];

function open(
  itemType: string,
  initialMultiplicity: string,
  R?: unknown,
  more?: Partial<RowsItem>,
) {
  const changed = vi.fn();
  const model = new FormModel({ preData: { R }, listeners: { [VFEC.CHANGE]: changed } });
  const screenView = new FormScreenView('F');
  const item = { model, screenView, formId: 'R', itemType, initialMultiplicity, children, ...more };
  return { model, changed, rows: new RepeatedRows(item) };
}

const blank = { A: '', B: '' };

// A FORM keeps its multiplicity: "1" over two values of A still gives 1 row. A MULTI_FORM follows
// stored data, so "3" over an empty list gives 0, and over separate lists the longest decides,
// here B with 2. Without stored data, "0" and "many" fall back to 1, and "-1" is raised to 0.
test.each([
  ['FORM', '2', undefined, 2, { A: [], B: [] }],
  ['FORM', '0', undefined, 0, { A: [], B: [] }],
  ['FORM', '1', { A: ['x', 'y'], ID: [7] }, 1, { A: ['x', 'y'], B: [], ID: [7] }],
  ['FORM', '2', [{ A: 0 }], 2, [{ A: 0, B: '' }, blank]],
  ['MULTI_FORM', '2', undefined, 2, [blank, blank]],
  ['MULTI_FORM', '0', '', 1, [blank]],
  ['MULTI_FORM', 'many', undefined, 1, [blank]],
  ['MULTI_FORM', '-1', undefined, 0, []],
  ['MULTI_FORM', '3', [], 0, []],
  ['MULTI_FORM', '3', [{ A: 'x', ID: 7 }], 1, [{ A: 'x', B: '', ID: 7 }]],
  ['MULTI_FORM', '3', { B: ['x', 'y'] }, 2, { A: [], B: ['x', 'y'] }],
])('a %s of %s rows over %j starts with %i', (type, multiplicity, stored, count, data) => {
  const { model, rows } = open(type, multiplicity, stored);
  expect([rows.count, model.md.R, model.dataChanged]).toEqual([count, data, false]);
});

test('the change handlers hear of prepared rows, but not of a table that was stored', () => {
  const starts = [open('FORM', '1', {}), open('MULTI_FORM', '1'), open('MULTI_FORM', '1', [])];
  // The FORM had stored data as well, an empty object, but only a table stays silent about it.
  expect(starts.map(({ changed }) => changed.mock.calls.length)).toEqual([1, 1, 0]);
});

test.each([
  [
    { A: ['a', 'b', 'c'], B: [1, 2, 3] },
    { A: ['c'], B: [3] },
  ],
  [['a', 'b', 'c'].map((A, at) => ({ A, B: at + 1 })), [{ A: 'c', B: 3 }]],
])('without rows 0 and 1 of %j, the third stands at 0', (stored, left) => {
  const { model, rows } = open('FORM', '3', stored);
  expect(rows.remove(0, 1)).toEqual([1, 0]);
  expect([rows.count, model.md.R, model.dataChanged]).toEqual([1, left, true]);
});

test('a removed row counts as an entry if it held anything', () => {
  const { model, rows } = open('MULTI_FORM', '1', [{ A: 'x' }, blank]);
  const isLeft = () => model.entries.isLeftIn(model.md);
  // The blank row goes first, since removing it must not leave an entry behind. Row 0 held "x".
  rows.remove(1);
  expect(isLeft()).toBe(false);
  rows.remove(0);
  expect(isLeft()).toBe(true);
});

test('a missing row removes nothing, and without a last one all go to the end', () => {
  const { model, rows } = open('MULTI_FORM', '3');
  // The indexes are 0 to 2, so neither 3 nor the range from -1 to -1 matches one, and the changed
  // flag stays unset.
  expect([rows.remove(3), rows.remove(-1, -1), model.dataChanged]).toEqual([[], [], false]);
  expect([rows.remove(1), model.md.R]).toEqual([[2, 1], [blank]]);
});

test('adding marks the form as changed, and each reset returns to the start', () => {
  const { model, rows } = open('MULTI_FORM', '1', [{ A: 'x' }]);
  // The second round shows that a reset puts a fresh copy into the model. Had the first handed
  // over the start data itself, `add` would have appended its blank row to it.
  for (const _round of [1, 2]) {
    expect([rows.add(), model.dataChanged]).toEqual([1, true]);
    model.updateValue('A', 'y', false, 0, 'R');
    expect(model.md.R).toEqual([{ A: 'y', B: '' }, blank]);
    rows.reset();
    expect([rows.count, model.md.R]).toEqual([1, [{ A: 'x', B: '' }]]);
  }
});

test('rows within a row are logged as an error', () => {
  // The stub also replaces the real logging. The message must name the inner id before the outer
  // one.
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  open('FORM', '1', undefined, { index: 0, multiFormId: 'OUTER' });
  expect(error.mock.calls).toEqual([[expect.stringMatching(/R.*OUTER/)]]);
});

test('only another value is stored, also where the model reads the old one as null', () => {
  const { model, changed } = open('MULTI_FORM', '1', { A: ['', 5] });
  const at = (index: number) => ({ itemId: 'A', index, multiFormId: 'R' });
  storeValue(model, at(0), '');
  storeValue(model, at(1), 5);
  expect(model.dataChanged).toBe(false);
  storeValue(model, at(1), '5');
  // The comparison is strict: the number 5 over 5 is skipped, while the text "5" is a change.
  // Opening a stored table raised nothing, so this is the one call.
  expect(changed.mock.calls).toEqual([[VFEC.CHANGE, 'A', '5', 1, 'R']]);
});

test('an event carries the row last, and only in a row', () => {
  const handlerEvent = (...given: unknown[]) => given;
  const raise = (index?: number) =>
    raiseFieldEvent({ handlerEvent }, 'event', { itemId: 'A', index, multiFormId: 'R' }, 'x');
  // Without an index the field is not in a row, even though `multiFormId` is set, so nothing
  // follows the value.
  expect([raise(0), raise()]).toEqual([
    ['event', 'A', 'x', 0, 'R'],
    ['event', 'A', 'x'],
  ]);
});
