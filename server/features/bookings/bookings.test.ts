/*
 * Drives a sample server through its clients to pin down how pickups, drafts and payouts are
 * booked. Each test submits forms and then reads the list back, so answers are checked against
 * what was really stored. Within a test the order matters, as a payout has to pass a check with
 * the status PR before SU can book it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;

// A new server for each test starts the references at BK-0001 again, and its clock gives the date
// expected in BOOKED_ON.
beforeEach(async () => {
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });
});
afterEach(() => server.close());

/**
 * Each request opens a new client, so what a later one sees was kept by the server.
 */
const submit = (action: string, INPUT_TXN_STATUS: string, values: object, fields = {}) =>
  openClient(server).send(`${action} / BOOKINGS`, {
    INPUT_TXN_STATUS,
    JSON_DATA: JSON.stringify(values),
    ...fields,
  });

async function listed(filters = {}) {
  const fields = { WIDGET_ID: 'BOOKINGS_APP', ...filters };
  const answer = await openClient(server).send('INIT_DATA_ACTION / VDF_CODE', fields);
  return answer.response.value.ALL_RECORDS;
}

const payout = { ACCOUNT: '1001', AMOUNT: '2500' };
const validate = { REQUEST_TYPE: 'VALIDATE' };

test('pickups and drafts get a reference and a row, the newest first', async () => {
  expect(await submit('BOOK_PICKUP', 'SU', { CONTACT: 'Asha', CITY: 'PN' })).toMatchObject({
    OD_STATUS: 'SUCCESS',
    OD_STATUS_DESC: 'Your pickup is booked as BK-0001.',
  });
  await submit('BOOK_PICKUP', 'DR', { CITY: 'KO' });
  expect(await listed()).toMatchObject([
    { BOOKING_NO: 'BK-0002', STATE: 'Draft' },
    { BOOKING_NO: 'BK-0001', STATE: 'Booked', DETAILS: 'Pune, Asha', BOOKED_ON: '10/03/2026' },
  ]);
  expect(await listed({ SHOWN_KIND: 'Pickup' })).toHaveLength(2);
  expect(await listed({ SHOWN_KIND: 'Payout' })).toEqual([]);
});

test('a draft is booked in its place, unless another window has changed or booked it', async () => {
  await submit('BOOK_PICKUP', 'DR', { CITY: 'PN' });
  const [{ BOOKING_NO, VERSION, FORM_DATA }] = await listed();
  expect(FORM_DATA).toEqual({ CITY: 'PN' });
  const opened = { ...FORM_DATA, BOOKING_NO, VERSION };
  // This save changes the stored values, so the version in `opened` is out of date for the next
  // request.
  await submit('BOOK_PICKUP', 'DR', { ...opened, CONTACT: 'Asha' });
  const change = { ...opened, CONTACT: 'Ravi' };
  expect((await submit('BOOK_PICKUP', 'SU', change)).OD_STATUS_DESC).toContain('has changed');

  const [{ VERSION: next }] = await listed();
  // The second call repeats the same version, but is refused for the booking's state, which is
  // looked at first.
  const book = () => submit('BOOK_PICKUP', 'SU', { ...change, VERSION: next });
  expect(await book()).toMatchObject({ OD_STATUS_DESC: 'Your pickup is booked as BK-0001.' });
  expect((await book()).OD_STATUS_DESC).toBe('BK-0001 is booked already.');
  expect(await listed()).toMatchObject([{ BOOKING_NO, STATE: 'Booked', DETAILS: 'Pune, Ravi' }]);
});

// Undefined marks belong to a failed proof, which concerns no single field. With its comma, 2,500
// becomes NaN, which isn't above zero, and 500000.01 is just over the first balance of 500000. The
// last row sends a code, but signing reads only PARAM2.
test.each([
  ['BOOK_PICKUP', 'SU', { CONTACT: 'Asha', CITY: 'KO' }, { CITY: 'No pickup in Kochi this week' }],
  ['BOOK_PICKUP', 'SU', { CONTACT: 'Asha', CITY: '-1' }, { CITY: 'Choose a city' }],
  [
    'PAY_OUT',
    'PR',
    { ...payout, AMOUNT: '500000.01' },
    { AMOUNT: 'The amount is above your balance' },
  ],
  ['PAY_OUT', 'PR', { ...payout, AMOUNT: '2,500' }, { AMOUNT: 'The amount must be above zero' }],
  ['PAY_OUT', 'SU', payout, undefined],
  ['PAY_OUT', 'SU', { ...payout, KEY_OTP: '000000' }, undefined],
  ['SIGN_PAYOUT', 'SU', { ...payout, KEY_OTP: '123456' }, undefined],
])('%s with the status %s refuses %o and books nothing', async (action, status, values, marks) => {
  const answer = await submit(action, status, values, validate);
  expect([answer.OD_STATUS, answer.RESP_MARK_INVALID]).toEqual(['FAILURE', marks]);
  expect(await listed()).toEqual([]);
});

test('a payout is checked first, and booked with its proof, which is not kept', async () => {
  expect(await submit('SIGN_PAYOUT', 'PR', { ...payout, AMOUNT: '500000' })).toMatchObject({
    OD_STATUS: 'SUCCESS',
    PARAM1: '4711',
  });
  expect(await listed()).toEqual([]);

  // A check counts only for its own action, so the same payout is checked once for each kind of
  // proof.
  await submit('SIGN_PAYOUT', 'PR', payout);
  await submit('SIGN_PAYOUT', 'SU', payout, { ...validate, PARAM2: '1174' });
  await submit('PAY_OUT', 'PR', payout);
  await submit('PAY_OUT', 'SU', { ...payout, KEY_OTP: '123456' }, validate);
  const row = { KIND: 'Payout', DETAILS: '2500.00 INR to 1001' };
  expect(await listed()).toMatchObject([row, row]);
  expect(JSON.stringify(await listed())).not.toContain('123456');
});

test('each check of a payout allows one booking, whose answer a repeated request gets again', async () => {
  const pay = () => submit('PAY_OUT', 'SU', { ...payout, KEY_OTP: '123456' }, validate);
  expect(await pay()).toMatchObject({ OD_STATUS: 'FAILURE' });
  // A new check clears the remembered answer, so the same payout can be booked again. Four
  // requests to pay thus leave two rows.
  for (const reference of ['BK-0001', 'BK-0002']) {
    await submit('PAY_OUT', 'PR', payout);
    const booked = { OD_STATUS_DESC: `Your payout is booked as ${reference}.` };
    expect([await pay(), await pay()]).toMatchObject([booked, booked]);
  }
  expect(await listed()).toHaveLength(2);
});

test('payouts that were checked in two windows take no more than the balance', async () => {
  const pay = (ACCOUNT: string, status: string) =>
    submit('PAY_OUT', status, { ACCOUNT, AMOUNT: '300000', KEY_OTP: '123456' }, validate);
  // Both checks pass, since a check takes nothing from the 500000. The first booking leaves
  // 200000, too little for another 300000.
  await pay('1001', 'PR');
  await pay('1002', 'PR');
  expect(await pay('1001', 'SU')).toMatchObject({ OD_STATUS: 'SUCCESS' });
  expect(await pay('1002', 'SU')).toMatchObject({
    RESP_MARK_INVALID: { AMOUNT: 'The amount is above your balance' },
  });
  // The stored answer is returned before the balance is looked at, so the repeat succeeds with
  // only 200000 left.
  expect(await pay('1001', 'SU')).toMatchObject({ OD_STATUS: 'SUCCESS' });
  expect(await listed()).toHaveLength(1);
});
