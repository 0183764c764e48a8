/*
 * Checks how lists answer data requests, by sending them to a sample server through a client. One
 * server serves all tests, since they only read. It holds parcels as a paging list, a plain list
 * and a list grouped by `CITY` and `DUE`, which has just the first five records. `ask` sends a
 * request as a chosen user and unwraps the answer, so that the tests compare records and counts.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { parcelColumns, parcelList, parcels } from '../gallery/parcels';

/** Returns the columns, some of which group the parcels. The amount has a sum. */
const groupedBy = (...ids: string[]) =>
  parcelColumns.map((column) => {
    // The order of the ids is the order of nesting: with `CITY` and `DUE`, the first gets position
    // "1" and the second "2". A column that isn't named has index -1 and gets no group fields.
    const index = ids.indexOf(column.FLD_COLUMN_ID);
    return {
      ...column,
      ...(column.FLD_COLUMN_ID === 'AMT' && { FLD_SUMMARY_TYPE: 'SUM' }),
      ...(index >= 0 && { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: String(index + 1) }),
    };
  });

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer({
    widgets: [
      parcelList('PAGES', 'PAGING'),
      parcelList('ALL', 'LIST'),
      parcelList('GROUPS', 'ADVGROUP', {
        view: { FLD_COLUMN_LIST: groupedBy('CITY', 'DUE') },
        records: parcels.slice(0, 5),
      }),
    ],
  });
});
afterAll(() => server.close());

const ask = async (
  WIDGET_ID: string,
  fields = {},
  action = 'INIT_DATA_ACTION',
  userName = 'seller1',
) => {
  const client = openClient(server, userName);
  const answer = await client.send(`${action} / VDF_CODE`, { WIDGET_ID, ...fields });
  return answer.response?.value ?? answer.JSON_MAP.response;
};

// Of 120 parcels, the paging list gives 45 without a limit, and the last 30 from position 90. The
// total is counted before paging, so it stays 120.
test.each([
  ['a paging list has a first page', 'PAGES', {}, 'INIT_DATA_ACTION', 45],
  ['it has further pages', 'PAGES', { start: '90', limit: '45' }, 'INIT_DATA_ACTION', 30],
  ['its print has all records', 'PAGES', {}, 'PRINT_ACTION', 120],
  ['other lists have all records', 'ALL', {}, 'INIT_DATA_ACTION', 120],
])('%s', async (_, widgetId, fields, action, count) => {
  const { ALL_RECORDS, TOTAL_COUNT } = await ask(widgetId, fields, action);
  expect([ALL_RECORDS.length, TOTAL_COUNT]).toEqual([count, 120]);
});

const leaf = { IS_LEAF: 'true' };

test('a desktop gets groups with their sums, and counts them', async () => {
  const [due] = parcels.map(({ DUE }) => DUE);
  expect(await ask('GROUPS', { sort: 'AMT', dir: 'ASC' })).toMatchObject({
    TOTAL_COUNT: 2,
    ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: '2' },
    ALL_RECORDS: [
      {
        id: 'Agra',
        GRP_HEADER: 'CITY::::Agra',
        AMT: 60,
        CHILD: [{ id: `Agra/${due}`, GRP_HEADER: `DUE::::${due}`, AMT: 60, ...leaf }],
      },
      { id: 'Pune', AMT: 90 },
    ],
  });
  // In descending order Pune comes before Agra, so skipping one group leaves Agra.
  const { ALL_RECORDS } = await ask('GROUPS', { sort: 'GRP_HEADER', dir: 'DESC', start: '1' });
  expect(ALL_RECORDS).toMatchObject([{ id: 'Agra' }]);
});

test('the user chooses the columns that group', async () => {
  const { ALL_RECORDS } = await ask('GROUPS', { GROUPS: '{"COLUMN_IDS":["NO"]}' });
  expect(ALL_RECORDS).toHaveLength(5);
  expect(ALL_RECORDS[0]).toEqual({ id: 'N-001', GRP_HEADER: 'NO::::N-001', AMT: 10, ...leaf });
  const refused = await ask('GROUPS', { GROUPS: '{"COLUMN_IDS":["COLOUR"]}' });
  expect(refused.FATAL_ERROR).toContain('"COLOUR"');
});

test('the records of a group are counted by themselves, and follow the filters', async () => {
  const inPune = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: '{"CITY":"Pune"}' };
  // Pune has three of the five records. Skipping two leaves one, but the total is still three.
  expect(await ask('GROUPS', { ...inPune, start: '2', limit: '45' })).toMatchObject({
    ALL_RECORDS: [{ NO: 'N-005' }],
    TOTAL_COUNT: 3,
  });
  const filter = {
    COLUMN_COUNT: '1',
    FILTER1_FIELD: 'AMT',
    FILTER1_CONSTRAINT: '>',
    FILTER1_VALUE_TXT: '10',
  };
  expect(await ask('GROUPS', { ...inPune, ...filter })).toMatchObject({ TOTAL_COUNT: 2 });
});

test('a phone asks for the groups by name, and counts the records', async () => {
  // The limit of 1 must have no effect: `listData` empties both paging fields before it forms
  // groups.
  const request = { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '', start: '0', limit: '1' };
  const { ALL_RECORDS, TOTAL_COUNT } = await ask('GROUPS', request);
  expect([ALL_RECORDS.length, TOTAL_COUNT]).toEqual([2, 5]);
});

test('a table without groups has the records group by group', async () => {
  // Without a sort in the request, `shownData` sorts by the outermost grouping column, here
  // `CITY`.
  const { ALL_RECORDS } = await ask('GROUPS', {}, 'INIT_DATA_ACTION', 'touch1');
  const cities = ALL_RECORDS.map(({ CITY }: { CITY: string }) => CITY);
  expect(cities).toEqual(['Agra', 'Agra', 'Pune', 'Pune', 'Pune']);
});
