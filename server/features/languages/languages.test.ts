/*
 * Follows one user who switches to Hindi through texts, messages, lists and forms, and compares
 * with a second user who stays with English. The preference has to be sent first, since all later
 * answers depend on it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { firstListRequest, openClient } from '../../testClient';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer();
});
afterAll(() => server.close());

test('a user reads the orders in the chosen language, and what it lacks in English', async () => {
  const { send, get } = openClient(server);
  // Opens its own client each time, so the choice must hold for the user beyond the client that
  // made it.
  const captionOfFirst = async (userName?: string) =>
    (await openClient(server, userName).send('INIT_DATA_ACTION / VDF_CODE', firstListRequest))
      .response.value.ALL_RECORDS[0].stageCaption;
  const PREFERENCE = '{"PREFERENCE_TYPE":["LANGUAGE"],"PREFERENCE_VALUES":["hi_IN"]}';
  await send('UPDATE_USER_PREF / USER_PREF_CODE', { PREFERENCE });
  await get('/fulfilment/MetadataServlet?module=PREFERENCES');

  const texts = await (await get('/fulfilment/MetadataServlet?module=JSRBL')).text();
  expect(texts).toContain('"ACCEPT_TEMP":"स्वीकार करें"');
  // This text has no translation and must arrive in English instead of being left out.
  expect(texts).toContain('"LBL_PAYMENTS_DUE_APP":"Payments due"');
  const accepted = await send('ACCEPT_ORDER / ZAV_FULFILMENT', { orderNo: 'CN-2026-0001' });
  expect(accepted.message).toBe('ऑर्डर CN-2026-0001 स्वीकार हो गया।');
  expect(await captionOfFirst()).toBe('ऑर्डर स्वीकृत');
  expect(await captionOfFirst('office1')).toBe('Order accepted');

  const ADD_DATA_ITEM_IDS = '["REASON_SELLER"]';
  const form = { FORM_ID: 'NEW_INCIDENT_FORM', ADD_DATA_ITEM_IDS };
  const choices = await send('GET_ADDITIONAL_DATA_ACTION / FDF_CODE', form);
  expect(JSON.stringify(choices)).toContain('"डिलीवरी में देरी"');

  const recordsOf = async (WIDGET_ID: string, fields = {}): Promise<Record<string, unknown>[]> =>
    (await send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID, ...fields })).response.value
      .ALL_RECORDS;
  const [first] = await recordsOf('ORDER_STATUS_APP');
  expect(first?.STATUS).toBe('नए');
  // The app sends a status back as it was shown, so the filter has to understand the translated
  // name. The number of rows must then match the count beside it.
  const counted = await recordsOf('ORDER_DETAIL_STATUS_APP', { STATUS: 'नए' });
  expect(counted).toHaveLength(Number(first?.COUNT));
});
