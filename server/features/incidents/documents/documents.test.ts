/*
 * Tests how documents are uploaded to an incident and fetched again, through requests to a running
 * server. Before each test a new market gets a single incident, 501, which both helpers name in
 * their requests. The results are checked in the answers and in the `documents` rows that a user
 * sees.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../../testClient';
import { makeIncident } from '../records/makeIncident';
import { type Market, openMarket } from '../testMarket';

let market: Market;
const CREATED_AT = '2026-03-01T12:00:00+05:30';

beforeEach(async () => {
  market = await openMarket();
  market.server.incidents.all = [makeIncident({ INCIDENT_ID: '501', CREATED_AT })];
});
afterEach(() => market.server.close());

/**
 * Returns the `response` part of the answer, where a refusal has its `message`.
 */
async function upload(user: string, name: string, content: string) {
  const body = new FormData();
  body.append('PAPERS', new File([content], name, { type: 'image/png' }));
  const query = new URLSearchParams({
    'Form-Id': 'ATT_UPLOAD_FORM',
    'Form-MetaData': '{"INCIDENT_ID":"501"}',
  });
  const answer = await openClient(market.server, user).post(`/fulfilment/pfus?${query}`, body);
  return (await answer.json()).response;
}

const fetchDocument = (user: string, reference = '') =>
  openClient(market.server, user).post(`/fulfilment/fds?documentRef=${reference}&incidentId=501`);

test('a document is filed once, and those who see the incident get it back unchanged', async () => {
  await upload('seller1', 'bill.png', 'one');
  // Sent again, as after a lost answer.
  await upload('seller1', 'bill.png', 'one');
  await upload('buyer1', 'bill.png', 'two');
  await upload('buyer1', 'virus.png', 'three');
  // Four uploads leave two rows. The repeated one and `virus.png` are missing, while the second
  // `bill.png` stays because its content differs.
  const documents = await market.rows('buyer1', 'documents');
  expect(documents.map((one: Record<string, string>) => [one.DOCUMENT_NAME, one.ADDED_BY])).toEqual(
    [
      ['bill.png', 'Rohan Mehta'],
      ['bill.png', 'Asha Rao'],
    ],
  );
  // The latest document comes first, so index 1 is the seller's upload with the content "one".
  const reference = documents[1].DOCUMENT_REF_NAME;
  const answer = await fetchDocument('buyer1', reference);
  expect(answer.headers.get('content-type')).toBe('image/png');
  expect(await answer.text()).toBe('one');
  // A user outside the incident gets the same status as one who asks for an unknown reference.
  expect((await fetchDocument('seller2', reference)).status).toBe(404);
  expect((await fetchDocument('buyer1', 'D501-9')).status).toBe(404);
});

test('another party, and an ended incident, take no document', async () => {
  expect((await upload('seller2', 'a.png', '')).message).toBe('There is no such incident.');
  // The incident keeps its number and its parties, so only the status can be the reason why
  // `seller1` is now refused.
  market.server.incidents.all = [
    makeIncident({ INCIDENT_ID: '501', CREATED_AT, INCIDENT_STATUS: 'Closed' }),
  ];
  expect((await upload('seller1', 'a.png', '')).message).toBe(
    'Incident 501 takes no more documents.',
  );
  expect(await market.rows('seller1', 'documents')).toEqual([]);
});
