/*
 * Follows addresses from the app's settings to the partner pages, with one server shared by all
 * cases.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer();
});
afterAll(() => server.close());

// The path is appended to the setting as it stands. The second row holds escaped characters, which
// the page must show decoded, so "%2F" reads "/" and "%23" reads "#".
test.each([
  ['NT_VENDOR_ASSESSMENT', '', 'Vendor assessment', 'have their business assessed'],
  ['BID_2_5', 'A%2FB%20%231/0/0', 'Bids for your organisation', 'A/B #1/0/0'],
  ['MARKET_CATALOG', 'C-7', 'Catalogue', 'C-7'],
  ['NT_BID_DOMAIN', '/bid/7', 'Bid', 'bid/7'],
])('the setting %s followed by "%s" leads to the page "%s"', async (key, path, title, words) => {
  const { JSON_MAP } = await openClient(server).send('APP_DETAILS / APPDETAILS_HYBRID');
  const text = await (await fetch(JSON_MAP.globals[key] + path)).text();
  expect(text).toContain(`<h1>${title}</h1>`);
  expect(text).toContain(words);
  expect(text).not.toContain(key);
});
