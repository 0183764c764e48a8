/*
 * Drives sanctions end to end through a running sample server: steps go in as forms, and the
 * checks read back what the seller's app, the notices and the watch lists then show. Each test
 * begins with prepare, which leaves the server with a single incident, numbered 501 by default.
 * That is why act can add this number by itself, and why whole lists can be compared. Later steps
 * depend on the status that earlier ones left behind, so the order of calls within a test matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../testClient';
import type { Incident } from './incident';
import { makeIncident } from './records/makeIncident';
import { type Market, openMarket } from './testMarket';

let market: Market;

beforeEach(async () => {
  market = await openMarket();
});
afterEach(() => market.server.close());

/**
 * Replaces the server's whole list, so no sample incident can slip into a result. The given facts
 * are spread last and override the defaults.
 */
function prepare(facts: Partial<Incident>): Incident {
  // Nine days before the fixed time at which the market's clock stands.
  const CREATED_AT = '2026-03-01T12:00:00+05:30';
  // The status is past the stage between the parties, because sendNotice refuses an incident that
  // is still Pending or In-Progress.
  const incident = makeIncident({
    INCIDENT_ID: '501',
    CREATED_AT,
    INCIDENT_STATUS: 'EscalatedToZav',
    ...facts,
  });
  market.server.incidents.all = [incident];
  return incident;
}

const act = (action: string, data: object) =>
  market.act('admin1', action, { INCIDENT_ID: '501', ...data });

/**
 * A new client is opened for each call, so every call acts as another start of the app.
 */
const startOf = async (user: string) =>
  (await openClient(market.server, user).send('APP_DETAILS / APPDETAILS_HYBRID')).JSON_MAP;

test('a seller hears at the next start of a notice until they answer it, and then of a suspension', async () => {
  prepare({ RAISED_AGAINST_ROLE: 'SELLER', REASON: 'Late delivery' });
  expect(await startOf('seller1')).toMatchObject({
    globals: { SCN_ACKNOWLEDGE: 'N' },
    userDetails: { slrWatchlistInd: 'false', slrReason: '' },
  });
  // Sending the notice also calls watch, which puts a seller without a sanction on WATCHLIST.
  // Hence both the notice and the watch list flag appear at the next start.
  await act('SEND_SCN', { SCN_SUBJECT: 'Show cause', SCN_DESC: 'Explain this.' });
  expect(await startOf('seller1')).toMatchObject({
    globals: { SCN_ACKNOWLEDGE: 'Y' },
    userDetails: { slrWatchlistInd: 'true', slrReason: 'Late delivery' },
  });
  const reasons = await openClient(market.server, 'seller1').send(
    'SCN_ACKNOWLEDGE / ZAV_FULFILMENT',
  );
  expect(reasons.message.data.showCauseReasons).toMatchObject([
    { short_message: 'Show cause', detailed_message: 'Explain this.' },
  ]);

  // The name of the sanction is used twice: as a field of the request, and as the key of its
  // records in the answer.
  const noticesFor = async (sanction: string) => {
    const fields = { WIDGET_ID: 'DISABLE_APP', [sanction]: 'Y' };
    const { send } = openClient(market.server, 'seller1');
    const [notices] = (await send('INIT_DATA_ACTION / VDF_CODE', fields)).response.value
      .ALL_RECORDS;
    return notices.TOTAL_DEVIATION_RECORDS[sanction];
  };
  expect(await noticesFor('WATCHLIST')).toMatchObject([{ incident_id: '501' }]);
  // Without SCN_VERSION the reply skips the comparison with the current notice. It changes only
  // the status and the thread, so the seller stays on the watch list although the notice is gone.
  const reply = { INCIDENT_ID: '501', RESPONSE_TO_SCN: 'Y', RESPONSE_MESSAGE: 'Sorry' };
  await market.act('seller1', 'RESPOND_INCIDENT', reply);
  expect(await noticesFor('WATCHLIST')).toEqual([]);

  // An incident holds one sanction at a time, so SUSPEND replaces WATCHLIST and the watch list
  // flag goes back to 'false'.
  await act('AGAINST_SELLER', { ACTION: 'SUSPEND' });
  const userDetails = { slrWatchlistInd: 'false', slrSuspendedInd: 'true' };
  expect(await startOf('seller1')).toMatchObject({ userDetails });
  expect(await noticesFor('SUSPEND')).toEqual([{ incident_id: '501', period: '30' }]);
});

// INCIDENT stands for the incident's own reason, while LATE_DELIVERY is the id of a usual reason,
// which the list shows as text.
test.each([
  ['INCIDENT', 'Price too high'],
  ['LATE_DELIVERY', 'Late delivery'],
])('the watch list names the reason of an action: %s', async (REASON_SELLER, reason_text) => {
  prepare({ RAISED_AGAINST_ROLE: 'SELLER', INCIDENT_FOR: 'CATALOG', REASON: 'Price too high' });
  await act('AGAINST_SELLER', { ACTION: 'WATCHLIST', REASON_SELLER });
  expect(await market.rows('admin1', 'sellersWatched')).toMatchObject([{ reason_text }]);
});

const sellerFlags = { watchlist_status: '', blacklist_status: '', advisory_status: '' };

// A field marks a sanction only if its value is its own name in lower case, so 'N' in the first
// row is ignored. With nothing marked, the action becomes NONE: the entry stays in the list, with
// 'N' as its watch list status.
test.each([
  [
    { WATCHLIST_STATUS: 'watchlist_status', ADVISORY_STATUS: 'N' },
    { ...sellerFlags, watchlist_status: 'Y' },
  ],
  [{ SUSPENDED_STATUS: 'suspended_status' }, { ...sellerFlags, blacklist_status: 'Y' }],
  [{ ADVISORY_STATUS: 'advisory_status' }, { ...sellerFlags, advisory_status: 'Y' }],
  [{}, { ...sellerFlags, watchlist_status: 'N' }],
])("%o changes the seller's entry", async (choice, flags) => {
  prepare({ RAISED_AGAINST_ROLE: 'SELLER', ACTION_TAKEN: 'WATCHLIST' });
  // The form sends an array, which textIn turns into one text with commas.
  const ADDITIONAL_CONTROLS = ['Orders', 'Bids'];
  await act('TAKE_ACTION', {
    REASON: 'other',
    OTHER_REASON: 'Odd',
    ADDITIONAL_CONTROLS,
    ...choice,
  });
  expect(await market.rows('admin1', 'sellersWatched', { VERSION: '3.0' })).toMatchObject([
    {
      incident_id: '501',
      seller_name: 'Sample Traders',
      reason: 'other',
      other_reason: 'Odd',
      additional_controls: 'Orders,Bids',
      ...flags,
    },
  ]);
});

test.each([
  ['SELLER', 'sellersWatched', 'TAKE_ACTION', { SUSPENDED_STATUS: 'suspended_status' }],
  ['BUYER', 'buyersWatched', 'AGAINST_BUYER', { STATUS: 'Delayed_buyer' }],
] as const)(
  'an older form does not undo a sanction against a %s',
  async (role, list, action, sanction) => {
    const incident = prepare({ RAISED_AGAINST_ROLE: role, ACTION_TAKEN: 'Delayed_CRAC' });
    // The version is read once, as by a form that stays open, and goes along with all the requests
    // below.
    const [{ STATE_VERSION }] = await market.rows('admin1', list, { VERSION: '3.0' });
    const data = { REASON: 'other', OTHER_REASON: 'Odd', STATE_VERSION };
    // The second round carries a version from before the first one, but must succeed because it
    // changes nothing.
    for (const _ of ['sent', 'sent again after a lost answer']) {
      expect(await act(action, { ...data, ...sanction })).toMatchObject({
        responseCode: 'SUCCESS',
      });
    }
    const { ACTION_TAKEN } = incident;
    // Holds a value for either form: the seller's reads WATCHLIST_STATUS, the buyer's reads
    // STATUS.
    const older = { WATCHLIST_STATUS: 'watchlist_status', STATUS: 'Revoked' };
    expect((await act(action, { ...data, ...older })).message).toContain(
      'Incident 501 has changed',
    );
    expect(incident.ACTION_TAKEN).toBe(ACTION_TAKEN);
  },
);

test("a buyer leaves the watch list when the entry is revoked, also after the incident's end", async () => {
  const incident = prepare({ REASON: 'Acceptance is overdue' });
  const entries = () => market.rows('admin1', 'buyersWatched');
  await act('SEND_SCN', { SCN_SUBJECT: 'Show cause' });
  expect(await entries()).toMatchObject([
    { buyer_name: 'Public Works', incident_id: '501', pymntdue_ind: 'N' },
  ]);
  await act('AGAINST_BUYER', { STATUS: 'Delayed_buyer', REASON: 'PAYMENT_OVERDUE' });
  expect(await entries()).toMatchObject([{ reason_text: 'Payment is overdue', pymntdue_ind: 'Y' }]);
  // Closing leaves ACTION_TAKEN alone, so there is still an entry to revoke. From then on a change
  // of the entry adds no step to the thread.
  await act('CLOSE_INCIDENT', {});
  const steps = incident.thread.length;
  await act('AGAINST_BUYER', { STATUS: 'Revoked' });
  expect(await entries()).toEqual([]);
  expect(incident.thread).toHaveLength(steps);
  // The first revocation cleared ACTION_TAKEN, so the second finds nothing to change.
  expect((await act('AGAINST_BUYER', { STATUS: 'Revoked' })).message).toContain('no entry');
});

test('a recommendation is pending until its incident goes on', async () => {
  prepare({ RAISED_AGAINST_ROLE: 'SELLER' });
  const pending = { STATUS_TYPE: 'RECOMMEND', DCEO_ID: 'dceo1' };
  const data = { RECOMMENDATION_TYPE: 'DISABLE_PRODUCT', PRODUCT_NO: 'P1' };
  await act('ESCALATE_INCIDENT', data);
  // The same type is refused while it is the latest recommendation and the status is still
  // RECOMMEND_ACTION.
  expect((await act('ESCALATE_INCIDENT', data)).message).toContain('already');
  expect(await market.rows('aceo1', 'recommendations', pending)).toMatchObject([
    { INCIDENT_ID: '501', RECOMMENDATION_TYPE: 'DISABLE_PRODUCT', PRODUCT_NO: 'P1' },
  ]);
  const [officer] = await market.rows('aceo1', 'officers');
  expect(officer).toMatchObject({ FIRST_NAME: 'Dev', PENDING_RECOMMENDED_COUNT: 1 });
  // The action moves the status on. The recommendation is no longer pending, but remains in the
  // unfiltered list.
  await act('AGAINST_SELLER', { ACTION: 'WATCHLIST' });
  expect(await market.rows('aceo1', 'recommendations', pending)).toEqual([]);
  expect(await market.rows('aceo1', 'recommendations')).toHaveLength(1);
});

test('a new category hands an incident to its officer', async () => {
  prepare({});
  await act('REASSIGN_INCIDENT', { PRODUCT_CATEGORY_NEW: '8' });
  expect((await act('REASSIGN_INCIDENT', { PRODUCT_CATEGORY_NEW: '8' })).message).toContain(
    'already',
  );
  expect(await market.rows('admin1', 'incidents', { DCEO_ID: 'dceo2' })).toMatchObject([
    { INCIDENT_ID: '501', PRODUCT_CATEGORY_NAME: 'Desks', DCEO_NAME: 'Leela Menon' },
  ]);
});
