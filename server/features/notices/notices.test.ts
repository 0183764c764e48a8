/*
 * Checks over the app's own requests that notices stay within their seller's organisation and that
 * a refused acknowledgement changes nothing.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { openReasons } from './state';

let server: SampleServer;

// Acknowledgements are kept per server, so a new server for each test brings back both sample
// reasons.
beforeEach(async () => {
  server = await startSampleServer();
});
afterEach(() => server.close());

test.each([
  ['an unknown id beside a known one', 'seller2', [501, 999]],
  ['no id', 'seller2', []],
  ["another seller's reason", 'seller1', [501]],
])('an acknowledgement of %s is refused, and marks nothing', async (_, userName, response_id) => {
  const answer = await openClient(server, userName).send('SCN_ACK_UPDATE / ZAV_FULFILMENT', {
    JSON_DATA: JSON.stringify({ response_id }),
  });
  expect(answer.responseCode).toBe('failure');
  // Reads the state directly. In the first case 501 is valid by itself, so a partly applied
  // request would leave one open reason.
  expect(openReasons(server.marketplace, 'ORG-2')).toHaveLength(2);
});

test("a seller does not get another seller's reasons", async () => {
  const answer = await openClient(server, 'seller1').send('SCN_ACKNOWLEDGE / ZAV_FULFILMENT', {
    sellerOrgId: 'ORG-2',
  });
  expect(JSON.stringify(answer)).toContain('another organisation');
});
