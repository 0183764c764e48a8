/*
 * Checks how the column model looks columns up, adds up widths, moves and locks columns, and which
 * events it raises. Most cases build a fresh model and compare its state, or the events recorded
 * from it, with exact lists, so an extra event fails as surely as a lost one.
 */
import { expect, it } from 'vitest';
import { ColumnModel } from './columnModel';

const idsOf = (model: ColumnModel) => model.columns.map(({ id }) => id);

function openModel() {
  const model = new ColumnModel({
    columns: [
      { id: 'NO', dataIndex: 'NUMBER', header: 'No' },
      { id: 'CITY', width: 200, align: 'RIGHT' },
      { id: 'TOTAL', hidden: true },
    ],
    defaults: { width: 100, align: 'left' },
  });
  const events: unknown[][] = [];
  // The source is stored as a comparison with the model, so the expected lists stay short and
  // still prove who raised the event.
  for (const name of ['configchange', 'widthchange', 'headerchange', 'hiddenchange', 'columnmoved'])
    model.on(name, (source, ...given) => events.push([name, source === model, ...given]));
  return { model, events };
}

it('finds columns, and adds up the widths of their cells', () => {
  const { model } = openModel();
  expect(model.columns.map(({ align }) => align)).toEqual(['start', 'end', 'start']);
  expect([model.getIndexById('CITY'), model.indexOfField('NUMBER')]).toEqual([1, 0]);
  expect([model.getIndexById('NONE'), model.columnById('NONE')]).toEqual([-1, undefined]);
  expect([model.count(), model.count(true)]).toEqual([3, 2]);
  // Each column counts 2 more than its width: 102 + 202 = 304, and the hidden one adds 102 to make
  // 406.
  expect([model.getTotalWidth(), model.getTotalWidth(true)]).toEqual([304, 406]);
  model.setHidden(0, true);
  expect(model.getTotalWidth()).toBe(202);
});

it('tells of real changes only, and not of quiet ones', () => {
  const { model, events } = openModel();
  model.setWidth(0, 100);
  model.setWidth(0, 120);
  model.setHidden(1, false);
  model.setHidden(2, false);
  model.setHeader(0, 'Number');
  model.setWidth(1, 10, true);
  // No column stands at 7, so this must neither throw nor raise an event.
  model.setWidth(7, 10);
  expect(events).toEqual([
    ['widthchange', true, 0, 120],
    ['hiddenchange', true, 2, false],
    ['headerchange', true, 0, 'Number'],
  ]);
  // The quiet call raised nothing, yet the width is stored.
  expect(model.getWidth(1)).toBe(10);
});

it.each([
  [0, 2, ['CITY', 'TOTAL', 'NO']],
  [2, 0, ['TOTAL', 'NO', 'CITY']],
  [1, 1, ['NO', 'CITY', 'TOTAL']],
  [5, 0, ['NO', 'CITY', 'TOTAL']],
])('moves column %i to %i', (from, to, ids) => {
  const { model, events } = openModel();
  model.moveColumn(from, to);
  expect(idsOf(model)).toEqual(ids);
  // An order that still begins with NO is the unchanged one, which must raise no event.
  expect(events).toHaveLength(ids[0] === 'NO' ? 0 : 1);
});

it.each([
  ['a locked one among the others', 0, 2, ['B', 'C', 'A', 'D'], 1, false],
  ['an unlocked one among the locked', 3, 0, ['D', 'A', 'B', 'C'], 3, true],
  ['a locked one among its like', 1, 0, ['B', 'A', 'C', 'D'], 2, true],
])('moves %s, where it takes their side', (_, from, to, ids, count, isLocked) => {
  // A and B start locked. A dropped at 2 lands behind the unlocked C and loses its lock, which
  // leaves one leading locked column.
  const model = new ColumnModel(['A', 'B', 'C', 'D'].map((id) => ({ id, locked: id < 'C' })));
  const changes: unknown[] = [];
  model.on('columnlockchange', () => changes.push(1));
  model.moveColumn(from, to);
  expect([idsOf(model), model.getLockedCount()]).toEqual([ids, count]);
  expect([model.isLocked(to), changes]).toEqual([isLocked, []]);
});

it('locks columns, and counts the leading ones', () => {
  const lock = (locked: boolean) => ({ locked, width: 50 });
  const model = new ColumnModel([
    lock(true),
    lock(true),
    lock(false),
    { ...lock(true), hidden: true },
  ]);
  const changes: unknown[] = [];
  model.on('columnlockchange', (_model, ...given) => changes.push(given));
  expect([model.getLockedCount(), model.getTotalLockedWidth()]).toEqual([2, 100]);
  model.setLocked(2, false);
  model.setLocked(2, true);
  // Locking the third column closes the gap, so the hidden fourth now counts too.
  expect([model.getLockedCount(), changes]).toEqual([4, [[2, true]]]);
});
