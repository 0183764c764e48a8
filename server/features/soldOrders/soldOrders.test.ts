import { expect, onTestFinished, test } from 'vitest';
import { dateFormats } from '../../core/startUp/formats';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

test('an order shows the day on which it was placed in India, as the user reads dates', async () => {
  // Six hours before, when the first order was placed, it was still the day before in London.
  const server = await startSampleServer({
    now: '2026-03-10T08:10:00+05:30',
    settings: dateFormats['MM-dd-yyyy'],
  });
  onTestFinished(server.close);
  const { response } = await openClient(server, 'web1').send('INIT_DATA_ACTION / VDF_CODE', {
    WIDGET_ID: 'SOLD_ORDER_APP',
    ORDER_NUMBER: 'CN-2026-0001',
  });
  expect(response.value.ALL_RECORDS).toMatchObject([{ PLACED_ON: '03-10-2026' }]);
});
