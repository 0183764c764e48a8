/*
 * Tests the operations that a seller needs around accepting an order: charges and taxes,
 * confirmation codes, the guarantee for charges, challans and the guarantee of a contract.
 * Requests go through a client to a sample server, and some steps read or change the server's
 * orders directly. Bank confirmations take time in the sample, so the tests move the server's
 * clock with skip instead of waiting.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../../sampleServer';
import { openClient } from '../../../testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

// A new server with a fixed time for each test keeps bookings, code numbers and skipped time from
// leaking into the next test.
beforeEach(async () => {
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });
  client = openClient(server);
});
afterEach(() => server.close());

/** Requests an operation of the order list's view, and returns the result. */
async function inView(LOG_API: string, fields: Record<string, string>) {
  const request = { WIDGET_ID: 'ORDERS_APP', LOG_API, ...fields };
  const answer = await client.send('INIT_DATA_ACTION / VDF_CODE', request);
  // An operation of a view answers with a list of records, and its result is the first one.
  return answer.response.value.ALL_RECORDS[0];
}

test('the charge on an order is taxed by the state of the billing address', async () => {
  const taxes = (orderNo: string, state: string) =>
    inView('GET_TAX_PERCENTAGE', { orderNo, state });
  // The charge is 0.5% of the order's 10000, so 50.00. Within the state the tax is split into two
  // parts of 9%, 4.50 each, which gives 59.00.
  expect(await taxes('CN-2026-0004', 'Maharashtra')).toEqual({
    responseCode: 'SUCCESS',
    message: '',
    PERCENTAGE_CHARGE: 0.005,
    PERCENTAGE_CSGT: 0.09,
    PERCENTAGE_SGST: 0.09,
    PERCENTAGE_IGST: 0,
    PERCENTAGE_CESS: 0,
    TRANSACTION_CHARGE: '50.00',
    TRANSACTION_CGST: '4.50',
    TRANSACTION_SGST: '4.50',
    TRANSACTION_IGST: '0.00',
    TRANSACTION_CESS: '0.00',
    TOTAL_TRANSACTION_CHARGE: '59.00',
  });
  // For another state one tax of 18% takes the place of the two halves: 9.00 on 50.00, so the
  // total is 59.00 again.
  expect(await taxes('CN-2026-0004', 'Gujarat')).toMatchObject({
    PERCENTAGE_CSGT: 0,
    PERCENTAGE_IGST: 0.18,
    TRANSACTION_CGST: '0.00',
    TRANSACTION_IGST: '9.00',
    TOTAL_TRANSACTION_CHARGE: '59.00',
  });
  // 5.025 and twice 0.4527 are rounded separately.
  expect(await taxes('CN-2026-0010', '')).toMatchObject({
    TRANSACTION_CHARGE: '5.03',
    TRANSACTION_CGST: '0.45',
    TOTAL_TRANSACTION_CHARGE: '5.93',
  });
  // The transaction id appears just for an order that is being paid, and is built from the order's
  // internal number, here 1013.
  expect(await taxes('CN-2026-0013', '')).toMatchObject({ BANK_TRANSACTION_ID: 'BT-1013' });
  // For an order whose charge a bank guarantees, the server sends the rates without the amounts,
  // as the app computes those itself.
  const guaranteed = await taxes('CN-2026-0018', '');
  expect(guaranteed).toHaveProperty('PERCENTAGE_CHARGE', 0.005);
  expect(guaranteed).not.toHaveProperty('TRANSACTION_CHARGE');
  expect((await taxes('CN-1999-0001', '')).message).toBe('There is no order "CN-1999-0001".');
});

test('only the last code of an order confirms a step that the order allows', async () => {
  const common = { contract_number: 'CN-2026-0001', organization_id: 'ORG-1' };
  const generate = (fields = {}) =>
    inView('GENERATE_OTP', { ...common, action: 'acceptOrderGenerate', ...fields });
  const validate = (otp_reference: string, otp: string) =>
    inView('VALIDATE_OTP', { ...common, action: 'acceptOrderValidate', otp_reference, otp });

  // Even the right digits fail as long as no code has been requested.
  expect((await validate('', '123456')).responseCode).toBe('FAIL');
  expect(await generate()).toEqual({
    responseCode: 'SUCCESS',
    message: 'Code sent. In the sample marketplace it is always 123456.',
    otp_reference: 'REF-1',
  });
  // The references are counted across orders, so this one for another contract uses up REF-2. It
  // must not invalidate REF-1, which is still the last code of the first contract.
  await generate({ contract_number: 'CN-2026-0005', action: 'cancelReuqestOrderGenerate' });
  expect((await validate('REF-1', '123456')).responseCode).toBe('SUCCESS');
  // From here on REF-3 is the last code of the contract, so REF-1 is refused although it has just
  // been accepted.
  expect((await generate()).otp_reference).toBe('REF-3');
  expect((await validate('REF-1', '123456')).message).toContain('newer code');
  expect((await validate('REF-3', '111111')).message).toBe(
    'Wrong code. In the sample marketplace it is always 123456.',
  );
  // This code fails with a response code of its own, unlike the ordinary wrong code above, which
  // is told by its message.
  expect(await validate('REF-3', '999999')).toMatchObject({
    responseCode: 'FAIL',
    qev_response_code: '150002',
  });
  // The step is checked when a code is requested, so an order that does not allow it gets no code
  // at all.
  expect((await generate({ action: 'cancelReuqestOrderGenerate' })).message).toContain(
    'no open request to cancel',
  );
  expect((await generate({ contract_number: '1002' })).message).toContain('cannot be accepted');
});

test('an order without a bank guarantee gets one, and its charge goes to the ledger', async () => {
  const orderNo = 'CN-2026-0018';
  const cover = async () => (await inView('CHECK_EPBG_STATUS', { orderNo })).epbg_status;
  const ledger = async () =>
    (await inView('GET_LEDGER_DETAILS_OF_SELLER', { organization_id: 'ORG-1' })).data
      .ledger_details;
  const accept = () => client.send('ACCEPT_ORDER / ZAV_FULFILMENT', { orderNo });

  expect(await cover()).toBe('epbgInvalid');
  expect((await inView('REQUEST_EPBG', { orderNo })).responseCode).toBe('SUCCESS');
  expect((await inView('REQUEST_EPBG', { orderNo })).message).toContain('requested already');
  // The bank confirms after 15 seconds. One second earlier the cover is still pending and the
  // order cannot be accepted, which pins the limit from both sides.
  server.skip(14);
  expect(await cover()).toBe('epbgPending');
  expect((await accept()).message).toContain('the bank has still to confirm');
  server.skip(1);
  expect(await cover()).toBe('acceptOrderWithInEpbg');
  // Three rows exist before the acceptance, so the new one has index 3. Its amount is 0.5% of
  // 4500, which is 22.50, plus 18% tax of 4.05: 26.55.
  expect(await ledger()).toHaveLength(3);
  expect((await accept()).responseCode).toBe('SUCCESS');
  expect((await ledger())[3]).toEqual({
    contract_number: orderNo,
    order_value: '4500.00',
    transaction_amount: '26.55',
    amount_paid: '0.00',
    payment_status: 'Open',
  });
});

test('an order that exceeds the guarantee can be accepted once its challan is paid', async () => {
  const contract_number = 'CN-2026-0015';
  const challans = async () =>
    (await inView('GET_CHALLAN_BY_ORGANIZATION_ID', {})).data.challan_details;
  // The open challan is for 0.5% of 2400, which is 12.00, plus 2.16 tax: 14.16. The payment below
  // has to name this amount.
  expect(await challans()).toMatchObject([
    { payment_status: 'Paid' },
    { contract_number, total_value: '2400.00', amount: '14.16', payment_status: 'Open' },
  ]);
  const payment = { contract_number, amount: '14.16', result: 'SUCCESS' };
  await client.post('/fulfilment/paymentResult', payment);
  expect((await challans())[1].payment_status).toBe('Paid');
  // Paying the challan leaves the guarantee exhausted. The order can be accepted because its own
  // charge is paid, not because the cover has grown.
  const { epbg_status } = await inView('CHECK_EPBG_STATUS', { orderNo: contract_number });
  expect(epbg_status).toBe('epbgExausted');
  expect(server.orders.accept(contract_number).responseCode).toBe('SUCCESS');
  // Another seller belongs to another organisation and gets the answer that the app shows as an
  // empty list.
  client = openClient(server, 'seller2');
  expect((await inView('GET_CHALLAN_BY_ORGANIZATION_ID', {})).message).toBe('Data not found');
});

test('a contract can be invoiced once its bank guarantee is verified', async () => {
  const CONTRACT_NO = 'CN-2026-0049';
  const act = (action: string, fields: Record<string, string> = { CONTRACT_NO }) =>
    client.send(`${action} / ZAV_FULFILMENT`, fields);
  // Returns the upload's file data as JSON text, the form in which VERIFY_EPBG expects it. The
  // page code is a parameter so that a file uploaded for another purpose can be tried too.
  const upload = async (PAGE_CODE_TYPE: string) => {
    const body = new FormData();
    body.append('EPBG_DOCUMENT', new File(['paper'], 'guarantee.pdf'));
    const answer = await client.post(`/fulfilment/pfus?PAGE_CODE_TYPE=${PAGE_CODE_TYPE}`, body);
    return JSON.stringify((await answer.json()).response.FileData);
  };
  const bank = { issuer_bank_name: 'Own Bank', issuer_bank_IFSC: 'pqrs0123456' };
  const EPBG_DETAILS = JSON.stringify({ contract_number: CONTRACT_NO, ...bank });
  const verify = async (pageCode: string) =>
    (await act('VERIFY_EPBG', { EPBG_DETAILS, FILE_DATA: await upload(pageCode) })).message;
  const state = () => server.orders.find(CONTRACT_NO)?.isBidEpbgEnable;

  expect((await act('ISSUE_BANK_DETAILS')).responseCode).toBe('FAIL');
  // The document is a proper one here, so the refusal comes from the missing download. Below, the
  // download is done and the wrong page code is the reason.
  expect(await verify('EPBG_UPLOAD')).toBe('Please download the bank guarantee first.');
  expect((await act('INIT_DOWNLOAD_EPBG')).responseCode).toBe('SUCCESS');
  expect(state()).toBe('downloaded');
  expect(await verify('FILE_UPLOAD')).toBe('Please upload the bank guarantee.');
  expect(await verify('EPBG_UPLOAD')).toContain('Details submitted');
  // A second submission is refused and leaves the state at pending, so it cannot restart or skip
  // the bank's check.
  expect(await verify('EPBG_UPLOAD')).toContain('submitted already');
  expect(state()).toBe('pending');
  expect((await act('ISSUE_BANK_DETAILS')).data).toMatchObject(bank);
  server.skip(15);
  expect(state()).toBe('verified');

  const verified = await act('ISSUE_BANK_DETAILS', { CONTRACT_NO: 'CN-2026-0022' });
  expect(verified.data.issuer_bank_name).not.toBe('');
  expect((await act('INIT_DOWNLOAD_EPBG', { CONTRACT_NO: '1001' })).responseCode).toBe('FAIL');
});
