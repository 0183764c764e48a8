/*
 * Exercises incidents on offers, bids and orders through the requests a client sends, from
 * creation to what the other party or an administrator then sees. The tests create incidents and
 * expect fixed ids, so each one opens its own market and closes it afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../testClient';
import { type Market, openMarket } from './testMarket';

let market: Market;

// A fresh market gives the first new incident the id 1001. With a shared one, the ids would depend
// on the order of the tests.
beforeEach(async () => {
  market = await openMarket();
});
afterEach(() => market.server.close());

/**
 * A valid report that tests vary by one or more fields. The issue flags are booleans here, but the
 * server returns them as the texts 'true' and 'false'.
 */
const report = {
  PRODUCT_ID: 'P1',
  seller_comp_id: 'ORG-2',
  REASON: '2038',
  ISSUE_DESCRIPTION: 'Cheaper elsewhere',
  INCIDENT_DETAILS: {
    imageIssue: false,
    priceIssue: true,
    PRICE_ISSUE_DETAILS: { offeredPrice: 'INR 2750' },
  },
};

/** In this form the values are nested one level deeper than in the others. */
const send = (user: string, changes = {}) =>
  openClient(market.server, user).send('PRODUCT_INCIDENT / INCIDENT_CREATE', {
    JSON_DATA: JSON.stringify({ commentData: { ...report, ...changes } }),
  });

test('a report on an offer reaches its seller, and the product approval', async () => {
  expect(await send('buyer1')).toMatchObject({ responseCode: 'SUCCESS', INCIDENT_ID: '1001' });
  const answer = await market.act('seller2', 'INCIDENT_VIEW_DETAIL', { INCIDENT_ID: '1001' });
  // Matching against an array also checks its length, so exactly one incident must come back.
  // MESSAGE holds the text for the reason code 2038, not the code itself.
  expect(answer.INCIDENT_DATA).toMatchObject([
    {
      INCIDENT_FOR: 'CATALOG',
      MESSAGE: 'Price too high',
      ADMIN_SEVERITY: 'MILD',
      SELLER_ORGANIZATIONNAME: 'Quick Supplies',
      BUYER_QEV_USER_ID: 'buyer1',
      INCIDENT_DETAILS: { imageIssue: 'false', priceIssue: 'true' },
      PRODUCT_DETAILS: { productName: 'Office chair', productPrice: '2500' },
    },
  ]);
  const { response } = await openClient(market.server, 'admin1').send(
    'INIT_DATA_ACTION / VDF_CODE',
    { WIDGET_ID: 'PRODUCT_APPROVAL_APP', INCIDENT_FOR: 'CATALOG', OFFERING_TYPE: 'goods' },
  );
  expect(response.value.ALL_RECORDS[0]).toMatchObject({
    INCIDENT_ID: '1001',
    TITLE: 'Price too high: Office chair',
  });
});

test('an incident on an offer shows all that its user has entered', async () => {
  // The three product fields become one part of the description, 'Weight: 5 kg, correct is 7 kg'.
  // It stands between the other reason and the issue description.
  const detail = { PRODUCT_NAME: 'Weight', PRODUCT_VALUE: '5 kg', PRODUCT_CORRECT_VALUE: '7 kg' };
  await send('buyer1', { OTHER_REASON: 'A copy', ...detail });
  const answer = await market.act('seller2', 'INCIDENT_VIEW_DETAIL', { INCIDENT_ID: '1001' });
  expect(answer.INCIDENT_DATA[0].INCIDENT_DESC).toBe(
    'A copy | Weight: 5 kg, correct is 7 kg | Cheaper elsewhere',
  );
});

// Each case spoils one field of the valid report, so the message can only come from the check of
// that field.
test.each([
  [{ PRODUCT_ID: 'P99' }, 'There is no offer "P99".'],
  [{ seller_comp_id: 'ORG-9' }, 'Office chair is not sold by "ORG-9".'],
  [{ REASON: '1' }, 'Please choose a reason.'],
])('a report with %o is refused', async (changes, message) => {
  // toEqual compares the whole answer, so a refusal must not carry an INCIDENT_ID.
  expect(await send('buyer1', changes)).toEqual({ responseCode: 'FAIL', message });
});

test('an offer that nobody sells can be reported', async () => {
  // An empty seller is accepted for this offer, whereas an unknown one such as ORG-9 is refused
  // for P1.
  const answer = await send('seller1', { PRODUCT_ID: 'P12', seller_comp_id: '' });
  expect(answer.responseCode).toBe('SUCCESS');
});

test('an administrator looks a bid up and raises an incident on it', async () => {
  const lookUp = (user: string, BID_LOOKUP: string) =>
    market.act(user, 'GET_BID_DETAILS', { BID_LOOKUP });
  expect(await lookUp('admin1', 'BID-1003')).toMatchObject({
    responseCode: 'SUCCESS',
    BID_DATA: {
      BID_DETAILS: {
        COMP_IDS: ['ORG-1'],
        SELLER_NAMES: ['Sample Traders'],
        BUYER_DETAILS: { department_name: 'Public Works' },
      },
    },
  });
  expect(await lookUp('admin1', '')).toMatchObject({ responseCode: 'FAILURE' });
  // The same bid was found for the administrator just above, so this failure comes from the user's
  // role.
  expect(await lookUp('buyer1', 'BID-1003')).toMatchObject({ responseCode: 'FAILURE' });

  const data = {
    BID_LOOKUP: 'BID-1003',
    BID_SELLERS_DROPDOWN: 'ORG-1',
    REASON_SELLER: 'POOR_PACKING',
    INCIDENT_DESC: 'Wet boxes',
  };
  // The refused attempt comes first on purpose: the administrator's incident still gets 1001,
  // which shows that a refusal uses up no id.
  expect((await market.act('seller1', 'BID_INCIDENT', data)).responseCode).toBe('FAIL');
  expect((await market.act('admin1', 'BID_INCIDENT', data)).message).toBe('Incident 1001 created.');
  // The new incident must be the first row of the accused seller's list, ahead of the samples.
  const [first] = await market.rows('seller1', 'incidents');
  expect(first).toMatchObject({ INCIDENT_ID: '1001', BID_NO: 'BID-1003' });
});

test('an order is found by its parties, with its shipments', async () => {
  const lookUp = (user: string, ORDER_NO: string) =>
    market.act(user, 'GET_ORDER_DETAILS', { ORDER_NO });
  const { ORDER_DETAILS } = await lookUp('seller1', 'CN-2026-0002');
  expect(ORDER_DETAILS).toMatchObject({
    order_no: 'CN-2026-0002',
    department_name: 'Public Works',
    seller_organizationName: 'Sample Traders',
    shipmentNo: ['S1002-1-1'],
  });
  // An order without shipments answers with an empty list, not with a missing field.
  expect((await lookUp('buyer1', 'CN-2026-0004')).ORDER_DETAILS.shipmentNo).toEqual([]);
  // Another seller's order fails with the same code as the unknown number below.
  expect((await lookUp('seller2', 'CN-2026-0002')).responseCode).toBe('FAILURE');
  expect((await lookUp('seller1', 'XX')).responseCode).toBe('FAILURE');
});
