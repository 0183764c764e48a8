/*
 * Sends the requests of several users to a market opened afresh for each test, and checks the
 * answers, the views and the stored incidents. Requests go through `take`, which fills in incident
 * 1001, and `refusalOf` and `viewOf` build on it. The first tests create their incidents by
 * reports, while later ones that need an existing incident call `prepare`, which puts one straight
 * into the server's list. The tests from `decisions` on check which steps still count when the
 * user's view of the incident has become older.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Incident } from './incident';
import { makeIncident } from './records/makeIncident';
import { filteredBy, type Market, openMarket } from './testMarket';

let market: Market;

// Each test needs its own market, because the first report has to get the number 1001 and no steps
// of an earlier test may remain.
beforeEach(async () => {
  market = await openMarket();
});
afterEach(() => market.server.close());

/**
 * `data` comes last, so it can replace the number. A report sends 1001 as well, but it gets its
 * number from the server: a second report below becomes 1002.
 */
const take = (user: string, action: string, data = {}) =>
  market.act(user, action, { INCIDENT_ID: '1001', ...data });

/**
 * The code is checked here, so a step that is wrongly accepted fails the test before its message
 * is compared.
 */
const refusalOf = async (user: string, action: string, data = {}) => {
  const { responseCode, message } = await take(user, action, data);
  expect(responseCode).toBe('FAIL');
  return message;
};

const viewOf = async (user: string) => (await take(user, 'INCIDENT_VIEW_DETAIL')).INCIDENT_DATA[0];

const good = { responseCode: 'SUCCESS', INCIDENT_ID: '1001' };

/**
 * The seller reports the buyer, so in the first test `buyer1` is the accused. The markup in the
 * description has to come back unchanged in the view and in the thread.
 */
const report = {
  ORDER_NO: 'CN-2026-0002',
  SHIPMENT_NO: 'S1002-1-1',
  REASON_BUYER: 'PAYMENT_OVERDUE',
  INCIDENT_DESC: 'Unpaid <b>since</b> January',
};

test('an incident goes from its report to its end, and its thread tells every step', async () => {
  const created = await take('seller1', 'CONTRACT_INCIDENT', report);
  expect(created).toEqual({ ...good, message: 'Incident 1001 created.' });
  // Sent again, as after a lost answer.
  const again = await refusalOf('seller1', 'CONTRACT_INCIDENT', report);
  expect(again).toBe('This incident exists already: 1001.');
  // The day 13/03/2026 fits a report made on 10/03/2026 plus the three days that the parties have
  // to agree.
  expect(await viewOf('seller1')).toMatchObject({
    MESSAGE: 'Payment is overdue',
    STATUS: 'Pending',
    STATUS_FIND_COLOR: 'pending',
    ADMIN_SEVERITY: 'SERIOUS',
    ESCALATE_IND: 'false',
    ESCALATE_ALLOW_DATE: '13/03/2026',
    VERSION: '3.0',
    DCEO_ID: 'dceo1',
    INCIDENT_DESC: 'Unpaid <b>since</b> January',
  });
  const escalation = { RECOMMENDATION_TYPE: 'ESCALATE', COMMENTS: 'No money yet' };
  // The wait binds the parties only: below, the administrator sends the same escalation before
  // that day and it is accepted.
  const tooEarly = await refusalOf('buyer1', 'ESCALATE_INCIDENT', escalation);
  expect(tooEarly).toBe('Incident 1001 can be escalated from 13/03/2026 on.');

  const RESPONSE_MESSAGE = 'Paid next week';
  // The app sends the answer twice, as after a lost result, but it is stored once.
  for (const _ of [1, 2]) {
    expect(await take('buyer1', 'RESPOND_INCIDENT', { RESPONSE_MESSAGE })).toEqual(good);
  }
  expect(await viewOf('buyer1')).toMatchObject({ STATUS: 'In-Progress' });
  // A notice has to wait for the escalation. The same action succeeds once `admin1` has escalated
  // the incident.
  expect(await refusalOf('admin1', 'SEND_SCN')).toContain('have still to settle');
  expect(await take('admin1', 'ESCALATE_INCIDENT', escalation)).toEqual(good);
  expect(await refusalOf('admin1', 'ESCALATE_INCIDENT', escalation)).toContain('already');

  const notice = { SCN_SUBJECT: 'Final notice', SCN_DESC: 'Explain this.' };
  expect(await take('admin1', 'SEND_SCN', notice)).toEqual(good);
  // A repeated notice gets a code of its own instead of `FAIL`, so `refusalOf` cannot be used
  // here.
  expect(await take('admin1', 'SEND_SCN', notice)).toEqual({ responseCode: 'DUPLICATE_INCIDENT' });
  expect(await viewOf('buyer1')).toMatchObject({ SCN: 'Yes', SCN_SUBJECT: 'Final notice' });
  const reply = { RESPONSE_TO_SCN: 'Y', RESPONSE_MESSAGE: 'Sorry' };
  // Only the accused may answer a notice. The reply also closes the notice for further replies, so
  // sending it twice is refused, unlike the repeated comment above.
  expect(await refusalOf('seller1', 'RESPOND_INCIDENT', reply)).toContain('party that got');
  expect(await take('buyer1', 'RESPOND_INCIDENT', reply)).toEqual(good);
  expect(await refusalOf('buyer1', 'RESPOND_INCIDENT', reply)).toContain('no open notice');
  expect(await take('admin1', 'CLOSE_INCIDENT', { COMMENTS: 'Paid' })).toEqual(good);
  expect(await viewOf('seller1')).toMatchObject({ STATUS: 'Closed' });

  // The thread runs from the oldest step to the newest. Its six rows also prove that the refused
  // steps and the repeated ones have left no trace.
  const thread = await market.rows('seller1', 'thread', filteredBy('INCIDENT_ID', '1001'));
  expect(
    thread.map((row: Record<string, string>) => [
      row.RESPONSE_TYPE,
      row.RESPONSE_BY,
      row.ADDRESSED_TO,
      row.RESPONSE_MESSAGE,
    ]),
  ).toEqual([
    ['RAISED', 'Asha Rao', 'Nagpur Office', report.INCIDENT_DESC],
    ['RESPONSE', 'Rohan Mehta', 'Sample Traders', 'Paid next week'],
    ['ESCALATION', 'Meera Nair', 'Zav Admin', 'No money yet'],
    ['SHOW_CAUSE', 'Meera Nair', 'Nagpur Office', 'Final notice'],
    ['RESPONDED_TO_SCN', 'Rohan Mehta', 'Zav Admin', 'Sorry'],
    ['CLOSED', 'Meera Nair', '--', 'Paid'],
  ]);
  // The activities run the other way, with the newest step first.
  const [latest] = await market.rows('admin1', 'activities');
  expect(latest).toMatchObject({ INCIDENT_ID: '1001', RESPONSE_TYPE: 'CLOSED' });
});

// The list of shipments sends the second one for "Select".
test.each(['', '-1'])(
  'a complaint without a shipment ("%s") is an incident of its own',
  async (none) => {
    await take('seller1', 'CONTRACT_INCIDENT', report);
    // Only the shipment differs from the first report. With the same shipment the answer would be
    // that incident 1001 exists already, so getting 1002 shows that the two are kept apart.
    const next = await take('seller1', 'CONTRACT_INCIDENT', { ...report, SHIPMENT_NO: none });
    expect(next).toMatchObject({ INCIDENT_ID: '1002' });
  },
);

/** Makes an incident with the marketplace the only one. */
function prepare(facts: Partial<Incident> = {}): Incident {
  // The status lets administrators send notices at once, without an escalation first. `facts`
  // comes last, so a test can replace any of these values.
  const incident = makeIncident({
    INCIDENT_ID: '1001',
    CREATED_AT: '2026-03-09T12:00:00+05:30',
    INCIDENT_STATUS: 'EscalatedToZav',
    ...facts,
  });
  // The server holds the very object that is returned, and steps change it in place. Tests can
  // therefore read the thread and the status from it without another request.
  market.server.incidents.all = [incident];
  return incident;
}

test('a reply to an earlier notice does not count for the next one', async () => {
  prepare();
  const reply = { RESPONSE_TO_SCN: 'Y', RESPONSE_MESSAGE: 'Sorry' };
  // Sends a notice and returns a reply tied to it by the `SCN_VERSION` that the buyer sees at that
  // moment. The same subject is accepted again once the first notice has been answered.
  const sendNotice = async () => {
    expect(await take('admin1', 'SEND_SCN', { SCN_SUBJECT: 'Explain this' })).toEqual(good);
    const { SCN_VERSION } = await viewOf('buyer1');
    return { ...reply, SCN_VERSION };
  };
  const first = await sendNotice();
  expect(await take('buyer1', 'RESPOND_INCIDENT', first)).toEqual(good);
  const second = await sendNotice();
  // `first` still carries the version of the answered notice, so it must not count as the answer
  // to the second one.
  expect(await refusalOf('buyer1', 'RESPOND_INCIDENT', first)).toContain('a newer notice');
  expect(await take('buyer1', 'RESPOND_INCIDENT', second)).toEqual(good);
});

test.each([
  ['seller1', { ORDER_NO: 'XX' }, 'You have no order "XX".'],
  ['seller2', {}, 'You have no order "CN-2026-0002".'],
  ['seller1', { REASON_BUYER: '' }, 'Please choose a reason.'],
  ['seller1', { SHIPMENT_NO: 'S1003-1-1' }, 'has no shipment'],
  // A buyer accuses the seller, whatever the form says.
  ['buyer1', { RAISED_AGNST: 'BUYER' }, 'Please choose a reason.'],
  ['admin1', {}, 'against whom'],
])('the report of %s with %o is refused', async (user, changes, message) => {
  // The count is compared as well as the message, because a refused report must not leave an
  // incident behind.
  const before = market.server.incidents.all.length;
  expect(await refusalOf(user, 'CONTRACT_INCIDENT', { ...report, ...changes })).toContain(message);
  expect(market.server.incidents.all).toHaveLength(before);
});

/**
 * Each step has just enough data to be accepted. The escalation recommends an action, since
 * `prepare` makes incidents that are escalated already. The order of the keys matters: the test of
 * permissions collects the accepted steps in this order and compares them with lists in the same
 * order.
 */
const steps = {
  RESPOND_INCIDENT: { RESPONSE_MESSAGE: 'Hello' },
  ESCALATE_INCIDENT: { RECOMMENDATION_TYPE: 'RECOMMEND_ACTION' },
  CLOSE_INCIDENT: {},
  REJECT_INCIDENT: {},
  SEND_NOTIFICATION: { SUBJECT_FLD: 'Reminder' },
  REASSIGN_INCIDENT: { PRODUCT_CATEGORY_NEW: '8' },
  SEND_SCN: { SCN_SUBJECT: 'Show cause' },
  AGAINST_SELLER: { ACTION: 'WATCHLIST' },
};

/** For each step on an incident that the first buyer has raised against the seller: the users who may take it. */
test.each([
  ['buyer1', ['RESPOND_INCIDENT', 'CLOSE_INCIDENT']],
  ['seller1', ['RESPOND_INCIDENT']],
  ['seller2', []],
  ['consignee1', ['RESPOND_INCIDENT']],
  ['admin1', Object.keys(steps)],
  ['aceo1', Object.keys(steps)],
  ['desk', ['RESPOND_INCIDENT']],
  ['viewer', []],
])('%s can take the steps %o', async (user, allowed) => {
  const done = [];
  for (const [action, data] of Object.entries(steps)) {
    // Every step gets a new incident, since a step such as `CLOSE_INCIDENT` would make the later
    // ones fail for another reason than the user's rights.
    const incident = prepare({
      RAISED_AGAINST_ROLE: 'SELLER',
      MAKER_ROLE: 'BUYER',
      CREATED_BY: 'buyer1',
    });
    const { responseCode } = await take(user, action, data);
    // The thread starts with one entry. An accepted step adds exactly one, and a refused step adds
    // none.
    expect(incident.thread).toHaveLength(responseCode === 'SUCCESS' ? 2 : 1);
    if (responseCode === 'SUCCESS') done.push(action);
  }
  expect(done).toEqual(allowed);
});

// `admin1` may take all of these steps on an open incident, so the status alone explains the
// refusals.
test.each(['Closed', 'Rejected'] as const)('nothing changes a %s incident', async (status) => {
  const incident = prepare({ INCIDENT_STATUS: status, RAISED_AGAINST_ROLE: 'SELLER' });
  // A deep copy is needed because steps change the incident in place: compared with itself, it
  // would always be equal.
  const before = structuredClone(incident);
  for (const [action, data] of Object.entries(steps)) {
    expect(await refusalOf('admin1', action, data)).toBe(
      `Incident 1001 is ${status.toLowerCase()}.`,
    );
  }
  expect(incident).toEqual(before);
});

/**
 * Comments are split off because they count even with an old `STATE_VERSION`, whereas the other
 * steps are refused when somebody else's decision has come in between.
 */
const { RESPOND_INCIDENT: comment, ...decisions } = steps;

test.each(Object.entries(decisions))(
  '%s counts after a comment, and not after a step that the user has not seen',
  async (action, data) => {
    const incident = prepare({ RAISED_AGAINST_ROLE: 'SELLER' });
    // Reads the version that `admin1` sees now and adds it to the data of the step, as if the user
    // had just opened the incident.
    const seen = async () => ({ ...data, STATE_VERSION: (await viewOf('admin1')).STATE_VERSION });
    const older = await seen();
    await take('aceo1', 'SEND_NOTIFICATION', { SUBJECT_FLD: 'Please explain' });
    const before = structuredClone(incident);
    expect(await refusalOf('admin1', action, older)).toContain('Incident 1001 has changed');
    expect(incident).toEqual(before);
    const present = await seen();
    // The comment carries the version from before the mail and is still accepted. It also leaves
    // the version alone: `present` was read before it, and the decision below counts.
    const answer = await take('seller1', 'RESPOND_INCIDENT', { ...comment, ...older });
    expect(answer).toEqual(good);
    expect(await take('admin1', action, present)).toEqual(good);
    // The user may go on before the incident has loaded again.
    expect(await seen()).toEqual(present);
  },
);

test('a mail that is sent again after a lost answer is no older one', async () => {
  prepare();
  const { STATE_VERSION } = await viewOf('admin1');
  // Both requests carry the version from before the first mail. The second must not be refused
  // because of the change that the first has made.
  for (const _ of [1, 2]) {
    const mail = { SUBJECT_FLD: 'Please explain', STATE_VERSION };
    expect(await take('admin1', 'SEND_NOTIFICATION', mail)).toMatchObject(good);
  }
});

test('a decision counts after the first comment of the accused', async () => {
  const incident = prepare({ INCIDENT_STATUS: 'Pending', RAISED_AGAINST_ROLE: 'SELLER' });
  const { STATE_VERSION } = await viewOf('admin1');
  await take('seller1', 'RESPOND_INCIDENT', comment);
  // The comment has changed the status, and still the version read before it remains good for a
  // decision.
  expect(incident.INCIDENT_STATUS).toBe('In-Progress');
  expect(await take('admin1', 'REJECT_INCIDENT', { STATE_VERSION })).toMatchObject(good);
});

test("a decision counts after the user's own steps in another window", async () => {
  prepare();
  const { STATE_VERSION } = await viewOf('admin1');
  for (const SUBJECT_FLD of ['Please explain', 'Please hurry']) {
    // These mails carry no version and are accepted. Being the user's own steps, they do not make
    // the earlier version too old.
    await take('admin1', 'SEND_NOTIFICATION', { SUBJECT_FLD });
  }
  const escalation = { ...decisions.ESCALATE_INCIDENT, STATE_VERSION };
  expect(await take('admin1', 'ESCALATE_INCIDENT', escalation)).toMatchObject(good);
  // A step of another administrator does make it too old, so the same version that has just worked
  // is now refused.
  await take('aceo1', 'SEND_NOTIFICATION', { SUBJECT_FLD: 'Last call' });
  expect(await refusalOf('admin1', 'REJECT_INCIDENT', { STATE_VERSION })).toContain('has changed');
});
