/*
 * Runs list requests through `selectRecords` and compares the records and totals that come back.
 * `filters` writes the numbered request fields. Sample orders serve the rows on combined filters,
 * sorting and paging, a few days serve the date constraints, and a few goods serve texts and
 * amounts. The last table holds requests that must throw.
 */
import { expect, test } from 'vitest';
import { RequestFault } from '../../core/transport/requestFault';
import { sampleOrders } from '../orders/records/sampleOrders';
import { selectRecords } from './selectRecords';

/**
 * The offset pins today to 10 March 2026 in India, whatever the zone of the machine. Constraints
 * such as `PREVIOUS_MONTH` count from that day.
 */
const now = new Date('2026-03-10T12:00:00+05:30');
const orders = sampleOrders(now, 1);

/** Returns the request fields for filters, each given as field, constraint and text. */
const filters = (...list: [field: string, constraint: string, text?: string][]) =>
  Object.fromEntries([
    ['COLUMN_COUNT', String(list.length)],
    ...list.flatMap(([field, constraint, text = ''], index) => [
      [`FILTER${index + 1}_FIELD`, field],
      [`FILTER${index + 1}_CONSTRAINT`, constraint],
      [`FILTER${index + 1}_VALUE_TXT`, text],
    ]),
  ]);
const goods = filters(['offering_type', 'contains', 'goods']);
/**
 * The count of 1 comes after the spread and replaces the 2 from `filters`, so the amount filter
 * lies idle until a row sets the count to 2. It then drops 1002 from the three.
 */
const firstThree = {
  ...filters(['contract_number', 'in'], ['total', '>', '10000']),
  COLUMN_COUNT: '1',
  JSON_FILTER_DATA1: '{"FILTER1_VALUE_TXT":["CN-2026-0001","CN-2026-0002","CN-2026-0003"]}',
  sort: 'total',
  dir: 'DESC',
};

// A first day of "-1" or "" adds no date test and keeps all three orders, while `lt` with
// 05/01/2026, the fifth of January, leaves only 1003.
test.each<[string, Record<string, string>, number, string[]?]>([
  ['no filters', { sort: 'ALL', dir: '' }, 60],
  ['the first page', { ...goods, start: '0', limit: '3' }, 42, ['1001', '1002', '1003']],
  ['services', filters(['offering_type', 'contains', 'Service']), 18],
  [
    'two filters',
    filters(['wfStage', 'contains', 'OrderAccepted'], ['offering_type', 'equals', 'goods']),
    8,
  ],
  ['a part of the number', filters(['contract_number', 'contains', '0002']), 1, ['1002']],
  ['a buyer by name', filters(['buyer', 'contains', 'mehta'], ['number', '<', '1004']), 3],
  ['a list, by amount', firstThree, 3, ['1003', '1001', '1002']],
  ['a list and an amount', { ...firstThree, COLUMN_COUNT: '2' }, 2, ['1003', '1001']],
  [
    'a list and the date filter',
    {
      ...firstThree,
      FILTER_DATE_FIELD: 'confirmed_at',
      FILTER_DATE_CONSTRAINT: 'lt',
      FILTER_DATE_VALUE_DATE: '05/01/2026',
    },
    1,
    ['1003'],
  ],
  [
    'a list and the range of all days',
    {
      ...firstThree,
      FILTER_DATE_FIELD: 'confirmed_at',
      FILTER_DATE_CONSTRAINT: 'range',
      FILTER_DATE_VALUE_DATE: '-1',
    },
    3,
  ],
  [
    'a list and no range',
    {
      ...firstThree,
      FILTER_DATE_FIELD: 'confirmed_at',
      FILTER_DATE_CONSTRAINT: 'range',
      FILTER_DATE_VALUE_DATE: '',
    },
    3,
  ],
  ['a list by date', { ...firstThree, sort: 'confirmed_at' }, 3, ['1001', '1002', '1003']],
])('%s', (_, fields, total, numbers) => {
  // The total counts the matches before the page is cut: the first page holds 3 records of 42.
  const selection = selectRecords(orders, fields, now);
  expect(selection.total).toBe(total);
  if (numbers) expect(selection.records).toMatchObject(numbers.map((number) => ({ number })));
});

test('the last page holds what is left', () => {
  const page = selectRecords(orders, { ...goods, start: '40', limit: '10' }, now);
  expect([page.records.length, page.total]).toEqual([2, 42]);
});

/** The dates count in India: there the first record is of 9 March, but in Greenwich of 8 March. */
const dated = ['2026-03-08T20:00:00Z', '10/03/2026', '28/02/2026 23:59:59', '2026-01-31', ''].map(
  (day, id) => ({ id, day }),
);

// Both ends of a range count, even at 23:59:59 on the last day. From 10 March, one day back
// reaches 9 March, and one month back takes in 28 February but not 31 January. The empty day
// matches in none of these rows.
test.each<[string, Record<string, string>, number[]]>([
  ['dtEquals', { DATE: '09/03/2026' }, [0]],
  ['lt', { DATE: '28/02/2026' }, [3]],
  ['gt', { DATE: '28/02/2026' }, [0, 1]],
  ['range', { DATE: '31/01/2026', DATE2: '28/02/2026' }, [2, 3]],
  ['PREVIOUS_MONTH', {}, [2]],
  ['LAST_N_DAY', { PERIOD: '1' }, [0, 1]],
  ['LAST_N_MONTH', { PERIOD: '1' }, [0, 1, 2]],
  ['LAST_N_DAY', { TXT: '1' }, [0, 1]],
])('dates: %s', (constraint, values, ids) => {
  const fields = filters(['day', constraint]);
  for (const [name, value] of Object.entries(values)) fields[`FILTER1_VALUE_${name}`] = value;
  expect(selectRecords(dated, fields, now).records).toMatchObject(ids.map((id) => ({ id })));
});

/**
 * Stock mixes a number, numeric texts and a blank. Two records lack `sold`, which is accepted
 * because others have it.
 */
const goodsInStock = [
  { id: 0, name: 'Desk lamp', stock: 9, sold: 'Y' },
  { id: 1, name: 'desk', stock: '10', sold: 'true' },
  { id: 2, name: 'Lamp', stock: '100.0' },
  { id: 3, name: 'Lampshade', stock: '' },
];

// Stock compares by amount: as text, 9 would come after 10. The blank fails `>=` and `<=` but
// passes `<>`, and `Y` and `true` match each other.
test.each([
  ['name', 'startsWith', 'DESK', [0, 1]],
  ['name', 'endsWith', 'lamp', [0, 2]],
  ['stock', '>=', '10', [1, 2]],
  ['stock', 'L', '10', [1, 2]],
  ['stock', '<=', '10.0', [0, 1]],
  ['stock', 'M', '10.0', [0, 1]],
  ['stock', '<>', '100', [0, 1, 3]],
  ['sold', 'strEquals', 'Y', [0, 1]],
  ['sold', 'strEquals', 'true', [0, 1]],
])('%s %s %s', (field, constraint, text, ids) => {
  const { records } = selectRecords(goodsInStock, filters([field, constraint, text]), now);
  expect(records).toMatchObject(ids.map((id) => ({ id })));
  expect(records).toHaveLength(ids.length);
});

// Each row starts with the words that the message must contain. The row `constructor` checks that
// a name which plain objects inherit does not pass as a constraint.
test.each<[string, Record<string, string>]>([
  ['like', filters(['number', 'like', '1'])],
  ['colour', filters(['colour', 'contains', 'red'])],
  ['colour', { sort: 'colour' }],
  ['constructor', filters(['number', 'constructor', '1'])],
  ['FILTER1_VALUE_TXT', filters(['total', '>', 'much'])],
  ['FILTER1_VALUE_DATE', filters(['confirmed_at', 'lt', '05/01/2026'])],
  ['JSON_FILTER_DATA1', filters(['number', 'in', '1001'])],
  ['start', { start: '-1' }],
])('a wrong request is refused with a text that names "%s"', (name, fields) => {
  const select = () => selectRecords(orders, fields, now);
  expect(select).toThrow(RequestFault);
  expect(select).toThrow(name);
});
