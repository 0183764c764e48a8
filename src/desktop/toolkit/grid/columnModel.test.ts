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
  model.setWidth(7, 10);
  expect(events).toEqual([
    ['widthchange', true, 0, 120],
    ['hiddenchange', true, 2, false],
    ['headerchange', true, 0, 'Number'],
  ]);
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
  expect(events).toHaveLength(ids[0] === 'NO' ? 0 : 1);
});
