/*
 * Checks what callers of `FormModel` rely on: where a value lands for its address, which event and
 * change mark a write leaves, and what survives a load. The later cases call `awaitData`, let the
 * user type, and only then hand the answer to `takeAwaited`, because the merge knows just the
 * entries noted in between. Each case builds its own model, so no model state passes to the next.
 */
import { expect, it, vi } from 'vitest';
import { FormModel } from './formModel';

const modelOf = (preData: Record<string, unknown>) => new FormModel({ preData });

it('shares the data it is given, also without members, and keeps a deep snapshot', () => {
  const preData = {};
  const model = modelOf(preData);
  model.setValue('QTY', '1', false, 0, 'ROWS');
  model.serializeModelState();
  model.setValue('QTY', '2', false, 0, 'ROWS');
  expect(model.getModelData()).toBe(preData);
  expect([preData, model.initModel]).toEqual([{ ROWS: { QTY: ['2'] } }, { ROWS: { QTY: ['1'] } }]);
});

// Records give back a 0 as it is, while a list by field is read through `|| null`, which turns 0
// and '' into null. The plain `QTY` beside the rows must not show through.
it.each([
  ['a record', [{ QTY: 'a' }, { QTY: 'b' }], 'b'],
  ['a list by field', { QTY: ['a', 'b'] }, 'b'],
  ['a 0 in a record', [{}, { QTY: 0 }], 0],
  ['a 0 in a list by field', { QTY: [1, 0] }, null],
  ['an empty text in a list by field', { QTY: ['a', ''] }, null],
  ['a record that is missing', [{ QTY: 'a' }], null],
  ['a sub-form that holds nothing', undefined, null],
])('reads row 1 from %s', (_, ROWS, value) => {
  expect(modelOf({ ROWS, QTY: 'plain' }).getValue('QTY', 1, 'ROWS')).toBe(value);
});

it('a read prepares the list of its field, in place of whatever stood there', () => {
  const model = modelOf({ ROWS: { QTY: '7' } });
  expect([model.getValue('QTY', 0, 'ROWS'), model.getValue('NOTE', 0, 'ROWS')]).toEqual([
    null,
    null,
  ]);
  expect(model.md).toEqual({ ROWS: { QTY: [], NOTE: [] } });
});

// Records are padded with {} up to the index, but a list by field gets a gap: writing index 1 into
// [] leaves index 0 unset, which `toEqual` treats like undefined.
it.each([
  ['records', [{ QTY: 'a' }, { NOTE: 'n' }], [{ QTY: 'a' }, { NOTE: 'n', QTY: 'x' }]],
  ['too few records', [], [{}, { QTY: 'x' }]],
  ['lists by field', { QTY: ['a', 'b'] }, { QTY: ['a', 'x'] }],
  ['lists of other fields', { NOTE: ['n'] }, { NOTE: ['n'], QTY: [undefined, 'x'] }],
  ['nothing', '', { QTY: [undefined, 'x'] }],
])('writes row 1 into %s, and keeps their shape', (_, ROWS, expected) => {
  const model = modelOf({ ROWS });
  model.updateField('QTY', 'x', 1, 'ROWS');
  expect(model.md).toEqual({ ROWS: expected });
});

it.each([
  ['setValue', 'wuxappchange'],
  ['updateValue', 'wuxchange'],
] as const)('%s raises %s, also for a write that is no change', (write, event) => {
  const listener = vi.fn();
  const scope = {};
  const model = new FormModel({ scope, listeners: { [event]: listener, other: 'no function' } });
  model[write]('QTY', '1', true, 0, '');
  expect([model.md, model.dataChanged]).toEqual([{ QTY: '1' }, false]);
  model[write]('QTY', '2');
  expect(model.dataChanged).toBe(true);
  expect(listener.mock.calls[0]).toEqual([event, 'QTY', '1', 0, '']);
  expect(listener.mock.contexts[0]).toBe(scope);
});

it('a silent write raises nothing and is no change', () => {
  const heard = vi.fn();
  const model = new FormModel({ listeners: { wuxchange: heard, wuxappchange: heard } });
  model.updateField('QTY', '1');
  expect([heard.mock.calls, model.dataChanged]).toEqual([[], false]);
});

const rows = { QTY: ['1'] };

// Empty values are dropped unless nothing would be left, so { A: '', B: [] } arrives whole. In
// `applyModelData` a dropped B lets 'old' stand, while a given `ROWS` replaces the old one
// entirely.
it.each([
  ['setModelData', { A: 'a', B: '' }, false, { A: 'a' }],
  ['setModelData', { A: 'a', B: '' }, true, { A: 'a', B: '' }],
  ['setModelData', { A: '', B: [] }, false, { A: '', B: [] }],
  ['applyModelData', { A: 'a', B: '' }, false, { A: 'a', B: 'old', ROWS: rows }],
  ['applyModelData', { ROWS: { NOTE: ['n'] } }, false, { B: 'old', ROWS: { NOTE: ['n'] } }],
] as const)('%s of %j, keeping empty values: %s', (load, data, keepsEmpty, expected) => {
  const heard = vi.fn();
  const preData = { B: 'old', ROWS: rows };
  const model = new FormModel({ preData, listeners: { wuxmodeldatachange: heard } });
  model[load](data, false, keepsEmpty);
  expect([model.md, model.dataChanged]).toEqual([expected, true]);
  expect(heard.mock.calls).toEqual([['wuxmodeldatachange', expected]]);
});

it.each([
  ['lists by field', { QTY: ['7', '8'] }, { QTY: ['1', '8'] }],
  ['records', [{ QTY: '7' }, { QTY: '8' }], [{ QTY: '1' }, { QTY: '8' }]],
  ['no rows', '', { QTY: ['1'] }],
])('data with %s that comes late keeps what the user has entered since', (_, ROWS, expected) => {
  const model = modelOf({ A: 'old', B: 'old' });
  // C is entered before `awaitData`, so the awaited data has no note of it and 'c' wins.
  model.updateValue('C', 'before');
  const awaited = model.awaitData();
  model.updateValue('A', 'mine');
  model.updateValue('QTY', '1', false, 0, 'ROWS');
  model.setValue('B', 'code');
  // D had no value at first, so after 'slip' and '' it equals its blank start again. `settle` then
  // drops the entry, and 'd' is taken.
  model.updateValue('D', 'slip');
  model.updateValue('D', '');
  model.setDataChanged(false);
  model.takeAwaited(awaited, { A: 'a', B: 'b', C: 'c', D: 'd', ROWS });
  expect(model.md).toEqual({ A: 'mine', B: 'b', C: 'c', D: 'd', ROWS: expected });
  expect([model.dataChanged, model.entries.isLeftIn(model.md)]).toEqual([true, true]);
  // `compareWith` has made the loaded values the new starting point, so typing 'a' and '7' takes
  // the entries back. Without loaded rows that start is blank, and '' does the same.
  model.updateValue('A', 'a');
  model.updateValue('QTY', ROWS ? '7' : '', false, 0, 'ROWS');
  expect(model.entries.isLeftIn(model.md)).toBe(false);
});

it('what the user enters below a row that is removed stays when data comes late', () => {
  const model = modelOf({ ROWS: [{ QTY: '' }, { QTY: '' }, { QTY: '' }] });
  const awaited = model.awaitData();
  for (const [index, entry] of ['gone', 'mine'].entries()) {
    model.updateValue('QTY', entry, false, index, 'ROWS');
  }
  (model.md.ROWS as unknown[]).shift();
  // Drops the entry of row 0 and moves that of row 1 to 0, as the records have moved. 'mine' then
  // replaces '7', and '8' stays.
  model.noteRemovedRow('ROWS', 0);
  model.takeAwaited(awaited, { ROWS: [{ QTY: '7' }, { QTY: '8' }] });
  expect(model.md).toEqual({ ROWS: [{ QTY: 'mine' }, { QTY: '8' }] });
});

it('a destroyed model is empty, and leaves the data to those who share it', () => {
  const preData = { A: 'a' };
  const model = modelOf(preData);
  model.destroy();
  expect(model.getValue('A')).toBeUndefined();
  model.setValue('A', 'late');
  expect(preData).toEqual({ A: 'a' });
});
