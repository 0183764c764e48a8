import '../../../../toolkit/toolkit';
import { expect, test, vi } from 'vitest';
import { Row } from '../../../../toolkit/data/row';
import type { FilterRow } from '../filterTypes';
import { filterClassOf } from './filterKinds';

const day = (date: number) => new Date(2026, 5, date, 17, 30);

const rowFor = (constraint: string, ...values: unknown[]): FilterRow => ({
  FLD_COLUMN_ID: 'A',
  FLD_FILTER_TYPE: constraint,
  FLD_FILTER_VALUES: values,
});

const open = (type?: string, settings = {}) =>
  new (filterClassOf(type))({ dataIndex: 'A', ...settings });

test.each<
  [type: string | undefined, FilterRow[], entries: object[], passing: unknown[], others: unknown[]]
>([
  [
    undefined,
    [rowFor('contains', 'pu &')],
    [{ type: 'string', value: 'pu &' }],
    ['Pu &amp; Co'],
    ['Goa', null],
  ],
  [
    'int',
    [rowFor('>=', '5'), rowFor('<', '9')],
    [
      { type: 'numeric', comparison: 'lt', value: '9' },
      { type: 'numeric', comparison: 'least', value: '5' },
    ],
    [5, '8.5'],
    [9, 4],
  ],
  [
    'list',
    [rowFor('strEquals', 'Goa & Co')],
    [{ type: 'list', value: 'Goa & Co' }],
    ['Goa &amp; Co'],
    ['goa &amp; co', 'G'],
  ],
  [
    'bool',
    [rowFor('strEquals', 'Y')],
    [{ type: 'boolean', value: true }],
    ['Y', 1, true],
    ['N', 0],
  ],
  [
    'date',
    [rowFor('range', '', '01/06/2026', '10/06/2026')],
    [
      { type: 'date', comparison: 'before', value: '10/06/2026' },
      { type: 'date', comparison: 'after', value: '01/06/2026' },
    ],
    [day(1), day(10)],
    [new Date(2026, 4, 31), day(11), '02/06/2026'],
  ],
  [
    'date',
    [rowFor('dtEquals', '06-02-2026', '')],
    [{ type: 'date', comparison: 'on', value: '02/06/2026' }],
    [day(2)],
    [day(3)],
  ],
  [
    'date',
    [rowFor('PREVIOUS_MONTH')],
    [{ type: 'date', comparison: 'lastmonth', value: 1 }],
    [day(2)],
    [''],
  ],
])('a filter of the type %s shows %j', (type, rows, entries, passing, others) => {
  const filter = open(type);
  const heard = vi.fn();
  filter.on('update', heard);
  filter.showRows(rows);
  expect(filter.serialize()).toEqual(entries);
  const passes = (A: unknown) => filter.validateRecord(new Row({ A }, {}));
  expect([passing.filter(passes), others.filter(passes)]).toEqual([passing, []]);
  expect([filter.active, heard.mock.calls.length]).toEqual([false, 0]);
  // Another filter takes over the conditions, also before its menu is made.
  const other = open(type);
  other.setValue(filter.getValue());
  expect([other.active, other.serialize()]).toEqual([true, entries]);
  other.destroy();
  filter.showRows([]);
  if (type !== 'bool') expect(filter.getRows()).toEqual([]);
  filter.destroy();
});

test('a condition that no menu can show is not taken for another one', () => {
  const filter = open('float');
  filter.showRows([rowFor('<>', '5')]);
  expect([filter.menu.items.length, filter.getValue(), filter.getRows()]).toEqual([6, {}, []]);
});

test('of a flag without a default neither value is ticked until the user chooses one', () => {
  const filter = open('boolean', { defaultValue: null });
  filter.on('update', () => heard.push(filter.getRows()[0]?.FLD_FILTER_VALUES[0]));
  const heard: unknown[] = [];
  expect([filter.getValue(), filter.getRows()]).toEqual([false, []]);
  filter.menu.showAt(document.body);
  filter.menu.items[1]?.element.click();
  expect([filter.active, heard]).toEqual([true, ['N']]);
  filter.destroy();
});

test('the previous month can be chosen again after the filter was turned off', () => {
  const filter = open('date');
  const choose = () => {
    filter.menu.showAt(document.body);
    filter.menu.items.at(-1)?.element.click();
  };
  choose();
  filter.setActive(false);
  const heard = vi.fn();
  filter.on('update', heard);
  choose();
  expect([filter.active, heard.mock.calls.length]).toEqual([true, 1]);
  filter.destroy();
});

test('a list offers the values of the records on show, and says so when there are none', () => {
  const held: string[] = [];
  const filter = open('list', { valuesHeld: () => held });
  const offered = () => {
    filter.menu.showAt(document.body);
    filter.menu.hide();
    return filter.menu.items.map(({ element }) => element.textContent);
  };
  expect(offered()).toEqual(['No values on show']);
  held.push('Pune', 'Agra &amp; Co', 'Pune');
  expect(offered()).toEqual(['Agra & Co', 'Pune']);
  filter.destroy();
});

test('a script names the comparisons and the format of dates', () => {
  const compareMap = { on: 'eq', before: 'lt', after: 'gt' };
  const filter = open('date', { compareMap, dateFormat: 'Y-m-d' });
  const write = (constraint: string, ...dates: string[]) => {
    filter.showRows([rowFor(constraint, '', ...dates)]);
    return filter.serialize().map(({ comparison, value }) => `${comparison} ${value}`);
  };
  expect(write('dtEquals', '02/06/2026', '')).toEqual(['eq 2026-06-02']);
  // The two ends of a range have fixed names.
  expect(write('range', '01/06/2026', '10/06/2026')).toEqual([
    'before 2026-06-10',
    'after 2026-06-01',
  ]);
  filter.destroy();
});
