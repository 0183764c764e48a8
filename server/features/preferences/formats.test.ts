/*
 * Starts a server with the European amount format and checks that widgets for three users write
 * their first record's amounts with it, with a point between thousands and a comma before
 * decimals.
 */
import { expect, onTestFinished, test } from 'vitest';
import { amountFormats } from '../../core/startUp/formats';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

test.each([
  ['web1', 'OFFER_TILES_APP', { TITLE: 'Office chair', PRICE_TEXT: '₹\u00a02.500,00' }],
  ['touch1', 'TEMPLATE_EXAMPLE_APP', { total: '₹\u00a031.960,00' }],
  ['desk1', 'PRICE_CHANGE_APP', { PRICES: '₹\u00a0799,00, ₹\u00a0749,00 (50+)' }],
])('%s reads the amounts of %s in the chosen format', async (user, WIDGET_ID, first) => {
  const server = await startSampleServer({ settings: amountFormats.EUROPE });
  // Each case has its own server, which is closed even when an expectation fails.
  onTestFinished(server.close);
  const { response } = await openClient(server, user).send('INIT_DATA_ACTION / VDF_CODE', {
    WIDGET_ID,
  });
  expect(response.value.ALL_RECORDS[0]).toMatchObject(first);
});
