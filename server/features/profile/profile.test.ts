/*
 * Exercises the profile actions through a running sample server instead of calling the functions
 * directly. Several tests read the profile with `view`, send it back with changes through
 * `update`, and read it again to see what was stored. Because `update` starts from the form data
 * just loaded, each case names only the fields that matter to it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;

// Updates change a map that the server holds, so a new server keeps one test's changes out of the
// next.
beforeEach(async () => {
  server = await startSampleServer();
});
afterEach(() => server.close());

const view = (userName?: string, fields = {}) =>
  openClient(server, userName).send('SELLER_VIEW / SELLERPROFILE', fields);

const office = { ADDR_TYPE_OF_ADDRESS: 'Branch', ADDR_TOWN_CITY: 'Kochi' };

async function update(changes: object) {
  // The loaded contacts are masked, but without their `_UNMASKED` flag the server keeps the stored
  // ones. `changes` is spread last so that a case can replace even the default address.
  const commentData = { ...(await view()).formData, ADDRESS_INFO_MUL_FRM: [office], ...changes };
  return openClient(server).send('SELLER_UPDATE / SELLERPROFILE', {
    JSON_DATA: JSON.stringify({ commentData }),
  });
}

const records = (WIDGET_ID: string, userName: string) =>
  openClient(server, userName).send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID });

test('contacts leave masked, and a new one is taken only with its flag', async () => {
  expect(JSON.stringify(await view())).not.toMatch(/9000000001|asha@/);
  await update({ MOBILE_NUM: '9111112222' });
  // The number sent without the flag was ignored, so the old last digits are still there.
  expect((await view()).dataVal1.mobileNumber).toBe('XXXXXX0001');
  await update({ MOBILE_NUM: '9111112222', MOBILE_NUM_UNMASKED: 'Y' });
  expect((await view()).formData.MOBILE_NUM).toBe('XXXXXX2222');
});

test('a saved address has the locality of its row, and shows for the administrator', async () => {
  await update({ MUL_ADDRSS_FORM: { ADDR_AREA_LOC: ['Fort'] } });
  // `Fort` has index 0 in its column, so it joins the first address. The full line leaves out the
  // locality and skips empty parts.
  expect((await view()).formData.MUL_ADDRSS_FORM).toMatchObject({
    ADDR_AREA_LOC: ['Fort'],
    FULL_ADDRESS_FLD: ['Branch, Kochi'],
  });
  // The town is that of the first address, which the update has replaced for one seller only.
  expect((await records('SELLERS_APP', 'admin1')).response.value.ALL_RECORDS).toMatchObject([
    { SELLERS_NAME: 'Sample Traders', SELLERS_TOWN: 'Kochi', SELLERS_MOBILE: 'XXXXXX0001' },
    { SELLERS_NAME: 'Quick Supplies', SELLERS_TOWN: 'Surat' },
  ]);
});

test.each([
  [{ MOBILE_NUM: '12345', MOBILE_NUM_UNMASKED: 'Y' }, 'ten digits'],
  [{ DIPP_TXT: 'DIPP7' }, 'Verify the DIPP number'],
  [{ ASMT_YEAR_FLD: '', ASMT_PROFIT: '900000' }, 'year of the tax return'],
  [{ ADDRESS_INFO_MUL_FRM: [] }, 'one address'],
  [{ ADDRESS_INFO_MUL_FRM: [{ ADDR_TYPE_OF_ADDRESS: '' }] }, 'one address'],
])('%j is refused, and changes nothing', async (changes, reason) => {
  // Comparing the whole view before and after also catches a partial save.
  const before = await view();
  const { REPLY_TYPE, message } = await update(changes);
  expect([REPLY_TYPE, message]).toEqual(['FAILURE', expect.stringContaining(reason)]);
  expect(await view()).toEqual(before);
});

test('a profile needs no tax return, whatever the phone sends for no choice', async () => {
  // The type `-1` does not count as an entry, so with these three empty the missing year is no
  // fault.
  const numbers = { ASMT_NUM_ITER: '', ASMT_PROFIT: '', ASMT_SALES: '' };
  const answer = await update({ ASMT_YEAR_FLD: '', ASMT_ITR_TYPE: '-1', ...numbers });
  expect(answer.REPLY_TYPE).toBe('SUCCESS');
});

test.each([
  ['', 'FAILURE'],
  ['012', 'FAILURE'],
  ['U10', 'SUCCESS'],
])('the check of "%s" is a %s', async (CIN, REPLY_TYPE) => {
  const answer = await openClient(server).send('VERIFY_MCA_CIN / SELLERPROFILE', { CIN });
  expect(answer).toMatchObject({ REPLY_TYPE });
});

test("nobody gets another's profile, and a seller does not get the list of sellers", async () => {
  const answers = await Promise.all([
    view('seller2', { sellerOrgId: 'ORG-1' }),
    view('buyer1'),
    records('SELLERS_APP', 'seller1'),
  ]);
  expect(answers.map((answer) => JSON.stringify(answer))).toEqual([
    expect.stringContaining('another organisation'),
    expect.stringContaining('sellers only'),
    expect.stringContaining('administrators only'),
  ]);
});
