/*
 * Tests the log of a service through the requests of the app, with a seller and a consignee who
 * take turns. The seller saves and submits a week, the consignee deducts and approves, and the
 * month can be invoiced once all its weeks are approved. Rows are read from the server first,
 * because a save is built from a stored row and its changes. Further tests cover saves that must
 * change nothing, users without access, and services whose cycles have not begun.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../testClient';
import type { LogRow } from './records/logRow';
import {
  cars,
  cleaning,
  february,
  fourthWeek,
  type Market,
  openMarket,
  thirdWeek,
} from './testMarket';

let market: Market;

beforeEach(async () => {
  // The tests submit weeks and move the clock, so each needs a market of its own.
  market = await openMarket();
});
afterEach(() => market.server.close());

const success = { responseCode: 'SUCCESS' };
/**
 * Matches a refusal, which has a message. Faults in a request are checked by their error instead.
 */
const failure = (text: string) => ({
  responseCode: 'FAIL',
  message: expect.stringContaining(text),
});

/** Makes the list of a save like the app, from rows and their changes. */
function updates(side: 'seller' | 'consignee', rows: [LogRow | undefined, object][]): string {
  return JSON.stringify(
    rows.map(([row, changes]) => {
      // The changes come last, so they replace stored columns. A missing row counts as one without
      // columns.
      const columns = { ...Object(row?.consignee_approved_data), ...changes };
      const { isActive, sla_clause, sla_required, sla_instance, sla_amount, ...others } = columns;
      // What is left in own are the measures, such as $hours, and any unknown column that a test
      // adds.
      const { crac_deduction_amount, seller_comments, consignee_comments, ...own } = others;
      // The request names some columns differently and sends flags as text. Only the comment of
      // the saving side is included, and the measures go into a field named after that side.
      return {
        crac_deduction_amount,
        sla_clause_id: sla_clause === '-1' ? '' : sla_clause,
        sla_instance,
        sla_amount,
        sla_required: String(sla_required),
        is_delivered: String(isActive),
        ...(side === 'seller'
          ? { seller_comments, seller_entered_data: own }
          : { consignee_comments, consignee_approved_data: own }),
        service_log_id: row?.service_log_id,
      };
    }),
  );
}

/**
 * All rows go into one request, so a test can check that one bad row stops the others. Without
 * rows, the list is empty.
 */
const sellerSave = (...rows: [LogRow | undefined, object][]) =>
  market.ask('seller1', 'UPDATE_SERVICE_LOGSHEET_SELLER_DATA', {
    seller_entered_data: updates('seller', rows),
  });

const consigneeSave = (...rows: [LogRow | undefined, object][]) =>
  market.ask('consignee1', 'UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA', {
    consignee_approved_data: updates('consignee', rows),
  });

const submit = (user: string, side: string, aggregate_cycle_id: string) =>
  market.ask(user, `SUBMIT_${side}_AGGREGATE_CYCLE`, { aggregate_cycle_id });

/**
 * The week only gives access here, as the totals are those of the whole service.
 */
const totals = async (aggregate_cycle_id: string) => {
  const answer = await market.ask('consignee1', 'GET_LOG_CYCLES', { aggregate_cycle_id });
  return [answer.sla_total_amount, answer.crac_deduction_total_amount];
};

test('the contract to try has a paid month, and one in which both parties have work', async () => {
  const months = await market.months('seller1');
  // The paid month is the oldest, but comes last because it has an invoice.
  expect(months.map((one) => [one.billing_cycle_number, one.wfStatus, one.statusCaption])).toEqual([
    [2, 'Current', 'Logs are open'],
    [3, 'Current', 'Logs are open'],
    [1, 'InvoicePaid', 'Invoice paid'],
  ]);
  // The end date is the last day of the cycle, not the day after it.
  expect(months[0]).toMatchObject({
    billing_cycle_start_date: '2026-02-01T00:00:00+05:30',
    billing_cycle_end_date: '2026-02-28T00:00:00+05:30',
    billing_frequency_unit: 'month',
  });
  // The slice keeps month and day, so "2026-02-22T00:00:00+05:30" becomes "02-22".
  const weeksOf = async (user: string, month: string) =>
    (await market.weeks(user, month)).map((one) => [
      one.aggregate_cycle_start_date.slice(5, 10),
      one.wfStatus,
    ]);
  const [approved, waiting] = ['CONSIGNEE_APPROVED', 'WAITING_FOR_CONSIGNEE_REVIEW'];
  // The week on which the seller can act comes first, and the others keep their order.
  expect(await weeksOf('seller1', february)).toEqual([
    ['02-22', 'OPEN'],
    ['02-01', approved],
    ['02-08', approved],
    ['02-15', waiting],
  ]);
  // For the consignee the submitted week comes first. The last week is a DRAFT, as the seller has
  // not submitted it.
  expect(await weeksOf('consignee1', february)).toEqual([
    ['02-15', waiting],
    ['02-01', approved],
    ['02-08', approved],
    ['02-22', 'DRAFT'],
  ]);
  // The week from 8 March is not over, so the seller cannot submit it yet. Later weeks have not
  // begun and are left out.
  expect(await weeksOf('seller1', '19113')).toEqual([
    ['03-01', 'OPEN'],
    ['03-08', 'DRAFT'],
  ]);

  const [late] = await market.rows('consignee1', '191112');
  expect(late?.consignee_approved_data).toMatchObject({ sla_clause: 'LATE', sla_amount: 500 });
  // These 500.00 count towards the SLA limit in later tests, even when another week is saved.
  expect(await totals('191112')).toEqual(['500.00', '0.00']);
});

test('a week goes from the seller to the consignee, and the month to its invoice', async () => {
  const rows = await market.rows('seller1', fourthWeek);
  expect(rows).toHaveLength(7);
  // Comparing entries also checks the order of the columns, which toMatchObject would ignore.
  expect(Object.entries(rows[1]?.consignee_approved_data ?? {}).slice(0, 3)).toEqual([
    ['$hours', 8],
    ['$start_time', '23/02/2026 08:00:00'],
    ['isActive', 'true'],
  ]);

  // Quotes, tags, a character reference and a backslash must all survive both the JSON and the
  // escaping.
  const comment = 'Key "B" <lost> &amp; \\ more';
  expect(
    await sellerSave(
      [rows[1], { $hours: '6', seller_comments: comment, crac_deduction_amount: '9', $new: 1 }],
      [rows[3], { isActive: false }],
    ),
  ).toEqual(success);
  expect(await submit('seller1', 'SELLER', fourthWeek)).toEqual(success);
  // The app may repeat a submission after a lost answer, so the second one succeeds too.
  expect(await submit('seller1', 'SELLER', fourthWeek)).toEqual(success);
  expect(await sellerSave([rows[1], { $hours: '7' }])).toMatchObject(failure('with the consignee'));

  const reviewed = await market.rows('consignee1', fourthWeek);
  // The seller's entry is copied to the consignee's columns, with "6" read as a number. The
  // deduction of 9 is dropped, since it is not the seller's to make.
  expect(reviewed[1]).toMatchObject({
    seller_entered_data: { $hours: 6, seller_comments: comment },
    consignee_approved_data: { $hours: 6, seller_comments: comment, crac_deduction_amount: '' },
  });
  expect(reviewed[1]?.consignee_approved_data).not.toHaveProperty('$new');
  // A day without delivery keeps its hours.
  expect(reviewed[3]?.consignee_approved_data).toMatchObject({ isActive: 'false', $hours: 8 });

  const clause = { sla_required: true, sla_clause: 'LATE', sla_instance: '1' };
  // With the 500.00 stored already, this makes 14250.01, which is 0.01 above the limit.
  const tooMuch = await consigneeSave([reviewed[1], { ...clause, sla_amount: '13750.01' }]);
  expect(tooMuch.error).toContain('₹\u00a014,250.00');
  // This deduction alone is 0.01 more than the month's 14250.00, so the amount would fall below 0.
  const all = await consigneeSave([reviewed[3], { crac_deduction_amount: '14250.01' }]);
  expect(all.error).toContain('exceed the amount of the billing cycle');
  // Both reviews were stored before their sums were checked, so this shows that they were reverted
  // completely.
  expect(await market.rows('consignee1', fourthWeek)).toEqual(reviewed);
  expect(await totals(fourthWeek)).toEqual(['500.00', '0.00']);
  const save = () =>
    consigneeSave(
      [reviewed[3], { crac_deduction_amount: '450' }],
      [reviewed[1], { ...clause, sla_amount: '300' }],
      // An amount without a clause is not deducted.
      [reviewed[2], { sla_required: false, sla_amount: '77' }],
    );
  expect(await save()).toEqual(success);
  // Saving the same review again replaces the amounts and does not add them twice.
  expect(await save()).toEqual(success);
  // The SLA total is 500 + 300, without the 77 that has no clause.
  expect(await totals(fourthWeek)).toEqual(['800.00', '450.00']);
  // The review changes only the consignee's columns, so the seller's own entry stays as it was.
  expect((await market.rows('seller1', fourthWeek))[1]?.seller_entered_data).toMatchObject({
    $hours: 6,
  });

  const invoiceData = { ...cleaning, billing_cycle_id: february };
  expect(await market.ask('seller1', 'GET_SERVICE_INVOICE_DATA', invoiceData)).toMatchObject(
    failure('has not approved all weeks'),
  );
  expect(await submit('consignee1', 'CONSIGNEE', fourthWeek)).toEqual(success);
  // The later week was approved first, so the order of approval does not matter.
  expect(await submit('consignee1', 'CONSIGNEE', thirdWeek)).toEqual(success);
  expect(await submit('consignee1', 'CONSIGNEE', thirdWeek)).toEqual(success);
  // A repeated submission by the seller succeeds even after the approval, and does not reopen the
  // week.
  expect(await submit('seller1', 'SELLER', thirdWeek)).toEqual(success);
  expect(await save()).toMatchObject(failure('is approved'));
  expect(await market.months('seller1')).toMatchObject([
    { billing_cycle_id: february, statusCaption: 'Ready to invoice' },
    {},
    {},
  ]);
  // The month's 14250.00 less 300 and 450 leaves 13500.00.
  expect(await market.ask('seller1', 'GET_SERVICE_INVOICE_DATA', invoiceData)).toEqual({
    ...success,
    pro_rata_amount: '13500.00',
  });
});

test('a save that cannot be read, or that names one closed row, changes nothing', async () => {
  const rows = await market.rows('seller1', fourthWeek);
  const closed = await market.rows('seller1', thirdWeek);
  // The first row is valid, but must not be stored when the second one fails.
  const letters = await sellerSave([rows[0], { $hours: 5 }], [rows[1], { $hours: 'six' }]);
  expect(letters.error).toBe('"six" is no amount.');
  // The error names the second row, so exactly 24 hours are accepted for the first.
  const tooLong = await sellerSave([rows[0], { $hours: 24 }], [rows[1], { $hours: '24.5' }]);
  expect(tooLong.error).toBe('23/02/2026 has only 24 hours, not 24.5.');
  // A closed row is refused even without changes, because the turn is checked before the columns
  // are read.
  expect(await sellerSave([rows[0], { $hours: 5 }], [closed[0], {}])).toMatchObject(
    failure('The week from 15/02/2026 is with the consignee.'),
  );
  expect(await market.rows('seller1', fourthWeek)).toEqual(rows);
  expect(await sellerSave()).toEqual(success);
  // Empty hours can be saved while the week is open. Only the submission asks for them.
  expect(await sellerSave([rows[0], { $hours: '' }])).toEqual(success);
  expect((await market.rows('seller1', fourthWeek))[0]?.seller_entered_data).toMatchObject({
    $hours: '',
  });
});

test('a week with a delivery without hours stays open for the seller', async () => {
  const [first, second] = await market.rows('seller1', fourthWeek);
  const submitted = () => submit('seller1', 'SELLER', fourthWeek);
  // Both days lack hours, but the first is marked as not delivered. The reason therefore names
  // only the second, 23/02/2026.
  await sellerSave([first, { $hours: '', isActive: false }], [second, { $hours: '' }]);
  const reason = 'Enter the hours of 23/02/2026, or mark it as not delivered.';
  expect((await submitted()).error).toBe(reason);
  await sellerSave([second, { $hours: '6' }]);
  expect(await submitted()).toEqual(success);
});

test('nobody acts out of turn, and only the seller and the consignee see a log', async () => {
  // The cases mix wrong users, unknown ids and weeks that are not due. The id "constructor" is
  // also a property that plain objects inherit, so a careless lookup would find something.
  for (const [user, side, week, reason] of [
    ['seller1', 'SELLER', '191132', 'The week from 08/03/2026 is not over yet.'],
    ['seller1', 'SELLER', '191134', 'Only the seller'],
    ['seller1', 'SELLER', 'constructor', 'Only the seller'],
    ['seller2', 'SELLER', fourthWeek, 'Only the seller'],
    ['consignee1', 'SELLER', fourthWeek, 'Only the seller'],
    ['seller1', 'CONSIGNEE', thirdWeek, 'Only the consignee'],
    ['buyer1', 'CONSIGNEE', thirdWeek, 'Only the consignee'],
    ['consignee1', 'CONSIGNEE', fourthWeek, 'was not submitted yet'],
  ] as const) {
    expect(await submit(user, side, week)).toMatchObject(failure(reason));
  }
  for (const user of ['seller2', 'buyer1', 'admin1']) {
    for (const [operation, fields] of [
      ['VIEW_LOG_DIARY', cleaning],
      ['GET_BILLING_CYCLES', cleaning],
      ['GET_AGGREGATE_CYCLES', { billing_cycle_id: february, consumer: 'seller' }],
      ['GET_LOG_CYCLES', { aggregate_cycle_id: fourthWeek }],
      ['GET_CONSUMABLE_UNIT_DATA', cars],
    ] as const) {
      // The refusal for one side and the one for "the seller and the consignee" begin alike, so
      // one text fits all operations.
      expect(await market.ask(user, operation, fields)).toMatchObject(failure('Only the seller'));
    }
  }
});

test('an order without a start date has no cycles, and gets one date alone', async () => {
  const meals = { order_item_id: '211', consignee_qev_id: 'U7' };
  const noneBegun = { responseCode: 'FAIL', message: 'No billing cycle has begun.' };
  const start = async (contract_number: string, day: string) => {
    // The constant is named like the field of the request, so that it can be used in the short
    // form below.
    const UPDATE_SERVICE_START_DATE = `${day}T00:00:00+05:30`;
    const request = { WIDGET_ID: 'SERVICES_APP', UPDATE_SERVICE_START_DATE, contract_number };
    const answer = await openClient(market.server, 'seller1').send(
      'INIT_DATA_ACTION / VDF_CODE',
      request,
    );
    return answer.response.value.ALL_RECORDS[0];
  };
  // The date is refused until the order is accepted, which the next line does.
  expect(await start('CN-2026-0021', '2026-03-11')).toMatchObject(failure('Order placed'));
  market.server.orders.accept('CN-2026-0021');
  expect(await market.ask('seller1', 'GET_BILLING_CYCLES', meals)).toEqual(noneBegun);
  // Today is 10 March, so 11 March is the earliest day allowed.
  expect(await start('CN-2026-0021', '2026-03-10')).toMatchObject(failure('a day after today'));
  expect(await start('CN-2026-0002', '2026-03-11')).toMatchObject(failure('for goods'));
  expect(await start('CN-2026-0019', '2026-03-11')).toMatchObject(failure('01/01/2026'));
  expect(await start('CN-2026-0021', '2026-03-11')).toEqual({
    ...success,
    message: 'The services begin on 11/03/2026.',
  });
  expect(await start('CN-2026-0021', '2026-03-12')).toMatchObject(failure('already'));
  // The date is set on the order and its item, and the end follows from it: ten months from
  // 11/03/2026 end on 10/01/2027.
  expect(market.server.orders.find('CN-2026-0021')).toMatchObject({
    serviceStartDate: '2026-03-11T00:00:00+05:30',
    contract: { end_date: '2027-01-10T00:00:00+05:30' },
    order_items: [{ service_start_date: '2026-03-11T00:00:00+05:30' }],
  });
  // The date is set, but still lies one day ahead.
  expect(await market.ask('seller1', 'GET_BILLING_CYCLES', meals)).toEqual(noneBegun);
  // One day in seconds takes the clock to 11 March, and the first cycle begins on that very day.
  market.server.skip(24 * 60 * 60);
  expect(await market.months('seller1', meals)).toMatchObject([{ billing_cycle_number: 1 }]);
  const lift = { order_item_id: '201', consignee_qev_id: 'U8' };
  // A service without a log gets another reason than one whose cycles have not begun.
  expect(await market.ask('seller1', 'GET_BILLING_CYCLES', lift)).toMatchObject(
    failure('This service has no billing cycles.'),
  );
});
