/*
 * Checks the lists, counters and charts against the sample incidents of a test market. The
 * expected numbers mostly come from a second route to the same data, such as another filter or the
 * server's own array, so samples can be added without editing totals. One market serves all tests,
 * which therefore only read; a test that added an incident would shift the counts of later ones.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { INCIDENT_STATUSES } from '../incident';
import { filteredBy, type Market, openMarket } from '../testMarket';

let market: Market;

beforeAll(async () => {
  market = await openMarket();
});
afterAll(() => market.server.close());

const PAGE = 10;

test.each(['seller1', 'buyer1'])('%s has more than a page on either side', async (user) => {
  const watched = (choice: string) => market.rows(user, 'incidents', filteredBy('STATUS', choice));
  const all = await watched('ALL');
  const raised = await watched('RAISED_BY_ME');
  const accused = await watched('RAISED_AGAINST_ME');
  expect(raised.length).toBeGreaterThan(PAGE);
  expect(accused.length).toBeGreaterThan(PAGE);
  // The lengths add up only if no incident lies on both sides and none is missing from the two.
  expect(all).toHaveLength(raised.length + accused.length);
  // A request without a filter must give the same rows in the same order as the choice ALL.
  expect(all).toEqual(await market.rows(user, 'incidents'));
});

test('the samples show every kind of incident', () => {
  const { all } = market.server.incidents;
  const distinct = (value: (incident: (typeof all)[number]) => unknown) =>
    new Set(all.map(value)).size;
  // A status added to INCIDENT_STATUSES fails here until a sample incident has it.
  expect(distinct((one) => one.INCIDENT_STATUS)).toBe(Object.keys(INCIDENT_STATUSES).length);
  expect(distinct((one) => one.ADMIN_SEVERITY)).toBe(3);
  expect(distinct((one) => one.INCIDENT_FOR)).toBe(3);
  expect(distinct((one) => one.OFFERING_TYPE)).toBe(2);
  expect(distinct((one) => one.VERSION)).toBe(2);
  expect(distinct((one) => one.DCEO_ID)).toBe(2);
  for (const flag of ['imageIssue', 'priceIssue', 'categoryIssue', 'specificationIssue']) {
    // The flags are stored as texts, so a boolean true would not count.
    expect(all.some(({ INCIDENT_DETAILS }) => INCIDENT_DETAILS[flag] === 'true')).toBe(true);
  }
  const times = all.map(({ CREATED_AT }) => Date.parse(CREATED_AT));
  // The samples must be stored newest first. toSorted leaves the original array as it was; sorting
  // in place would compare the array with itself and pass in any order.
  expect(times).toEqual(times.toSorted((one, other) => other - one));
});

test.each([
  ['sellersWatched', 'seller_name'],
  ['buyersWatched', 'buyer_name'],
] as const)('the list %s has two groups or more', async (list, group) => {
  const rows = await market.rows('admin1', list, { VERSION: '3.0' });
  const names = rows.map((row: Record<string, string>) => row[group]);
  expect(new Set(names).size).toBeGreaterThan(1);
});

test('administrators choose incidents by the fields of the request', async () => {
  const ask = async (fields: Record<string, string>) =>
    (await market.rows('admin1', 'incidents', fields)).length;
  const all = market.server.incidents.all.length;
  expect(await ask({ VERSION: '2.0' })).toBe(all - (await ask({ VERSION: '3.0' })));
  // An empty field is no criterion, so this request selects every incident.
  expect(await ask({ INCIDENT_STATUS: '' })).toBe(all);
  // The status can arrive as a plain field or as a column filter, and both must select equally
  // many.
  expect(await ask({ INCIDENT_STATUS: 'Closed' })).toBe(await ask(filteredBy('STATUS', 'Closed')));
  expect(await ask({ CREATED_BY: 'admin1' })).toBe(1);
  expect(await ask({ INCIDENT_ID: '1000' })).toBe(1);
});

test.each([
  ['CLOSED_COUNT', 'CLOSED'],
  ['ESCALATED_COUNT', 'ESCALATED'],
  ['NOT_RESPONDED_TO_SCN_AND_EXPIRED', 'NOT_RESPONDED_TO_SCN_AND_EXPIRED'],
])("an officer's %s counts the incidents of the view %s", async (counter, CURRENT_VIEW) => {
  // The counters arrive as one record, hence the destructuring of the first row.
  const [counts] = await market.rows('dceo1', 'counters', { DCEO_ID: 'dceo1' });
  // The list names no officer, so it shows the user's own queue.
  const queue = await market.rows('dceo1', 'queue', { CURRENT_VIEW });
  expect(counts[counter]).toBe(queue.length);
  // Without this line, a count of 0 beside an empty queue would also pass.
  expect(queue.length).toBeGreaterThan(0);
});

test('a chart of the statuses follows the chosen officer', async () => {
  // Adds up the COUNT of each status. Statuses without incidents are left out of the chart, which
  // doesn't alter the sum.
  const sum = async (fields = {}) =>
    (await market.rows('aceo1', 'statuses', fields)).reduce(
      (total: number, { COUNT }: { COUNT: number }) => total + COUNT,
      0,
    );
  const { all } = market.server.incidents;
  expect(await sum()).toBe(all.length);
  expect(await sum(filteredBy('DCEO_ID', 'dceo2'))).toBe(
    all.filter(({ DCEO_ID }) => DCEO_ID === 'dceo2').length,
  );
});
