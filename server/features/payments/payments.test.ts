/*
 * Checks the payment widgets and the action that marks a payment as paid, against one sample
 * server that all the tests share. Its clock is fixed, so the months are known beforehand. The
 * order of the tests matters: a payment that one test pays stays paid for the next, so the 100 due
 * payments must be counted before one of them moves.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  // Due dates lie between 60 days before and 59 days after this day, so from 9 January to 8 May at
  // most. That gives the five months which the tests expect.
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });
  client = openClient(server, 'touch1');
});
afterAll(() => server.close());

/**
 * The fields come after WIDGET_ID, so a caller can replace an id that does not follow the pattern,
 * as the gauge's does.
 */
const ask = async (name: string, fields = {}) =>
  (
    await client.send('INIT_DATA_ACTION / VDF_CODE', {
      WIDGET_ID: `PAYMENTS_${name}_APP`,
      ...fields,
    })
  ).response.value;

const pay = (NO: string) => client.send('MARK_AS_PAID / PAYMENTS', { NO });

test('the payments are due within two months before and after today', async () => {
  const { ALL_RECORDS, TOTAL_COUNT } = await ask('DUE');
  expect(TOTAL_COUNT).toBe(100);
  expect(ALL_RECORDS[0]).toMatchObject({ NO: 'P-001', AMT: 100 });
  // DUE is written as day/month/year, so without its first three characters `10/03/2026` becomes
  // `03/2026`.
  const months = ALL_RECORDS.map(({ DUE }: { DUE: string }) => DUE.slice(3));
  expect(new Set(months)).toEqual(new Set(['01/2026', '02/2026', '03/2026', '04/2026', '05/2026']));
});

test('a payment that is made moves to the others, once', async () => {
  expect((await pay('P-001')).STATUS).toBe('SUCCESS');
  expect((await ask('DUE')).TOTAL_COUNT).toBe(99);
  expect((await ask('DONE')).ALL_RECORDS[0]).toMatchObject({ NO: 'P-001', STATE: 'Paid' });
  expect((await pay('P-001')).JSON_MAP.response.FATAL_ERROR).toBe('P-001 is not due.');
});

// The number 5 is a multiple of 5, so P-005 is on hold and its menu has no MARK_AS_PAID. P-013 is
// open and does offer it, so there the refusal comes only with the answer.
test.each([
  ['P-005', 'P-005 is on hold.'],
  ['P-013', 'The buyer disputes P-013.'],
])('%s stays due', async (number, reason) => {
  expect((await pay(number)).JSON_MAP.response.FATAL_ERROR).toBe(reason);
  const numbers = (await ask('DUE')).ALL_RECORDS.map(({ NO }: { NO: string }) => NO);
  expect(numbers).toContain(number);
});

test('the charts count what is due in each month, and how much has been paid', async () => {
  const { ADDITIONAL_DATA } = await ask('CHART');
  const { CHART_JSON } = ADDITIONAL_DATA.CHART_FORMATTED_DATA;
  const [{ data }] = JSON.parse(CHART_JSON).dataset;
  expect(data.map(({ label }: { label: string }) => label)).toEqual([
    'Jan 2026',
    'Feb 2026',
    'Mar 2026',
    'Apr 2026',
    'May 2026',
  ]);
  // The view of this list has 20 records per page, so the sum asks for up to 100 explicitly. By
  // now 99 are left.
  const due = (await ask('DUE', { start: 0, limit: 100 })).ALL_RECORDS as { AMT: number }[];
  const total = (list: number[]) => list.reduce((all, one) => all + one, 0);
  const values = data.map(({ value }: { value: number }) => value);
  expect(total(values)).toBe(total(due.map(({ AMT }) => AMT)));
  expect(data[0].link).toContain(`'PAYMENTS_CHART_APP,Jan 2026,2026/01,Amount due,${values[0]}'`);
  const gauge = await ask('GAUGE', { WIDGET_ID: 'PAID_GAUGE_APP' });
  const { value } = JSON.parse(gauge.ADDITIONAL_DATA.CHART_FORMATTED_DATA.WIDGET_JSON);
  expect(value).toBeGreaterThan(0);
});
