/*
 * Requests each kind of document from a running server as a user who may have it, as another
 * seller and as a visitor. Each row names the query, the permitted user and a text that the
 * document must contain. The tests only read, so they share one server.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { Orders } from '../orders/records/orders';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer();
});
afterAll(() => server.close());

/**
 * The number of this shipment is taken from the sample orders, not written down, so the query
 * follows them if they change.
 */
const [shipment] = new Orders({ now: () => new Date() }).all
  .flatMap((order) => order.consignees)
  .flatMap((consignee) => consignee.shipments);

test.each([
  ['contractId=CN-2026-0001', 'buyer1', 'Contract CN-2026-0001'],
  ['contractNumber=CN-2026-0002', 'seller1', 'Payment receipt CN-2026-0002'],
  ['contract_number=CN-2026-0002', 'admin1', 'Performance bank guarantee CN-2026-0002'],
  [`shipmentNumber=${shipment?.number}`, 'seller1', 'Deliver to: '],
  ['shipmentNumber=S1', 'seller1', 'Invoice INV-7: INR 402.00'],
  ['contractNumber=CN-2026-0013', 'seller1', 'No transaction charge has been paid.'],
  ['billing_cycle_id=19111', 'consignee1', 'Invoice SV-1: INR 16,225.00'],
  ['sequenceNumber=ORG-1', 'seller1', 'Bank guarantee request ORG-1'],
])('%s is served to %s, but not to another seller or a visitor', async (query, user, text) => {
  const path = `/fulfilment/fds?${query}`;
  const answer = await openClient(server, user).post(path);
  expect(answer.headers.get('content-type')).toBe('application/pdf');
  // The text is searched for in the raw body, so this works only while the PDF holds its text
  // uncompressed.
  expect(await answer.text()).toContain(text);
  expect((await openClient(server, 'seller2').post(path)).status).toBe(404);
  // This plain fetch has no session, so it gets the page for signing on instead of the document.
  expect(await (await fetch(server.url + path)).text()).toContain('<h1>Please sign on</h1>');
});
