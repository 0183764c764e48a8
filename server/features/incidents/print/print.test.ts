/*
 * Requests the print page from a test server and checks its visible text for a party, for an
 * administrator and for somebody else. Each test goes through print, which replaces the server's
 * incidents with a single one, lets an administrator respond to it and then reads the page as the
 * given user.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../../testClient';
import type { Incident } from '../incident';
import { makeIncident } from '../records/makeIncident';
import { type Market, openMarket } from '../testMarket';

let market: Market;

beforeEach(async () => {
  market = await openMarket();
});
afterEach(() => market.server.close());

async function print(user: string, facts: Partial<Incident> = {}) {
  // The page is expected to show the clock time of this offset, 03:05:00 PM.
  const CREATED_AT = '2026-03-01T15:05:00+05:30';
  const incident = makeIncident({ INCIDENT_ID: '501', CREATED_AT, ...facts });
  market.server.incidents.all = [incident];
  // This adds a second entry to the thread, and the tag in it shows whether the page escapes what
  // users write.
  await market.act('admin1', 'RESPOND_INCIDENT', { INCIDENT_ID: '501', RESPONSE_MESSAGE: '<b>Hm' });
  const page = await openClient(market.server, user).get('/fulfilment/print.jsp?incidentId=501');
  // Compares only the text, with a single space between its parts.
  const text = (await page.text()).replace(/<style>.*<\/style>/s, '').replace(/<[^>]*>/g, ' ');
  return { status: page.status, text: text.replace(/\s+/g, ' ') };
}

test('the page of an incident on an order shows its thread to a party', async () => {
  const { text } = await print('seller1');
  expect(text).toContain('501 - Payment is overdue');
  expect(text).toContain('01/03/2026 03:05:00 PM');
  // The default shipment "-1" appears as a dash, and the status stays Pending because only a
  // response by the accused changes it.
  expect(text).toContain('Order No CN-2026-0002 Shipment No - Status Pending');
  expect(text).toContain('Raised Against Nagpur Office ( BUYER)');
  // The last digit of the seconds is left out, so that a response up to nine seconds after
  // 12:00:00 still matches.
  expect(text).toContain('Zav Admin added a comment 10/03/2026 12:00:0');
  expect(text).toContain('address to Sample Traders, Nagpur Office &lt;b&gt;Hm');
  expect(text).not.toContain('Last Modified By');
});

test('administrators see who of them has acted', async () => {
  const { text } = await print('admin1', { INCIDENT_STATUS: 'SCNSENT' });
  expect(text).toContain('Meera Nair (ADMIN) added a comment');
  expect(text).toContain('Last Modified By: Meera Nair');
  expect(text).toContain('Status SCN Sent');
});

test('the page of an incident on an offer shows the offer and its faults', async () => {
  const { text } = await print('admin1', {
    INCIDENT_FOR: 'CATALOG',
    PRODUCT_ID: 'P1',
    INCIDENT_DETAILS: {
      priceIssue: 'true',
      PRICE_ISSUE_DETAILS: { offeredPrice: 'INR 2750' },
      specificationIssue: 'true',
      SPECIFICATION_ISSUE_DETAILS: [{ specificationCode: 'WIDTH', specificationValue: '60 cm' }],
    },
  });
  expect(text).toContain('Price Related Issue Offered Price: INR 2750 Price from other source: -');
  expect(text).toContain('Product Detail Product Id: P1');
  expect(text).toContain('Corrective Value WIDTH - 60 cm -');
  expect(text).not.toContain('Order No');
});

test('others get no page', async () => {
  // This user is no party to the incident and gets the same status as for an unknown id.
  expect((await print('seller2')).status).toBe(404);
});
