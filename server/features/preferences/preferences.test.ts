/*
 * Saves and loads the formats through the two actions of the form, and reads the settings that the
 * next start would get. Saving changes what the server keeps for a user, so each test starts a
 * server of its own.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;

beforeEach(async () => {
  server = await startSampleServer();
});
afterEach(() => server.close());

const save = (values: object, userName?: string) =>
  openClient(server, userName).send('SAVE_FORMATS / USER_PREF_CODE', {
    JSON_DATA: JSON.stringify(values),
  });

async function loaded(userName?: string) {
  const answer = await openClient(server, userName).send('LOAD_FORMATS / USER_PREF_CODE');
  // The version is taken out, so that the tests can compare the formats alone.
  const { VERSION, ...formats } = answer.VALUES;
  return formats;
}

test('saved formats are in the settings of the next start, for that user alone', async () => {
  const formats = { DATE_FORMAT: 'yyyy-MM-dd', AMOUNT_FORMAT: 'USA' };
  expect((await save(formats)).OD_STATUS).toBe('SUCCESS');
  const start = await openClient(server).get('/fulfilment/MetadataServlet?module=PREFERENCES');
  const settings = await start.text();
  // The year comes first in `yyyy-MM-dd`, and USA groups all digits by three, as in
  // `1,234,567.50`, where INDIA has `12,34,567.50`.
  expect(settings).toContain('"datePositionOne":"yyyy"');
  expect(settings).toContain('"leadingGroupSize":"3"');
  expect(await loaded()).toEqual(formats);
  expect(await loaded('rtl1')).toEqual({ DATE_FORMAT: 'MM-dd-yyyy', AMOUNT_FORMAT: 'EUROPE' });
  // On the touch screens the format has another name.
  expect((await save(formats, 'touch1')).OD_STATUS).toBe('SUCCESS');
  expect(await loaded('touch1')).toEqual(formats);
});

test('an unknown format is refused, and nothing is saved', async () => {
  // The date is valid and only the amount is not, so this also shows that no half of the choice is
  // saved. Every plain object inherits `constructor`, which a simple lookup would find.
  const answer = await save({ DATE_FORMAT: 'yyyy-MM-dd', AMOUNT_FORMAT: 'constructor' });
  expect(answer.RESP_MARK_INVALID).toHaveProperty('AMOUNT_FORMAT');
  expect(await loaded()).toEqual({ DATE_FORMAT: 'dd/MM/yyyy', AMOUNT_FORMAT: 'INDIA' });
});
