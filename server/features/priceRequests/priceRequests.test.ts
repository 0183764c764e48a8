/*
 * Drives price requests through a running sample server, from the first check to approval,
 * rejection or deletion. A test opens its own desk, sends actions with `act`, and then reads the
 * outcome back from the lists that users see. The ledger therefore starts afresh each time, and
 * the first new request is PR-1009. Later steps name a request by reference and version, so the
 * order of calls within a test decides which numbers are right.
 */
import { expect, it, onTestFinished } from 'vitest';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

/**
 * Call this inside a running test, because `onTestFinished` ties the closing of the server to that
 * test.
 */
async function openDesk() {
  const server = await startSampleServer();
  onTestFinished(() => server.close());
  const { send } = openClient(server);
  const list = async (WIDGET_ID: string, field: string) => {
    const { response } = await send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID });
    return response.value.ALL_RECORDS.map((record: Record<string, string>) => record[field]);
  };
  return {
    list,
    // The references come newest first, since a new request is put at the front of the ledger.
    queue: (name: string) => list(`RM_ACTSUM_${name}_APP`, 'RM_SM_REF_NUMBER'),
    // The model id is added here because the server refuses a request for any other model.
    async act(action: string, data: object) {
      const JSON_DATA = JSON.stringify({ MODEL_ID: 'PRICE_CHANGE', ...data });
      return (await send(`${action} / REQ_MODELER_FORM`, { JSON_DATA })).response;
    },
  };
}

const lamp = { PRODUCT: 'Desk lamp', REASON: 'Sale', PRICES: [{ FROM_QTY: '1', PRICE: '650' }] };
/**
 * A new request begins at version 0, and storing its first data makes it 1. Steps that send no
 * `MODEL_DATA` leave the number alone, so '1' stays right through submission, rejection and
 * approval.
 */
const stored = (REFERENCE_NUMBER: string, VERSION = '1') => ({ REFERENCE_NUMBER, VERSION });

it('a price is published when its request has been checked, submitted and approved', async () => {
  const { act, queue, list } = await openDesk();
  const checked = await act('PREINIT', { MODEL_DATA: lamp });
  expect(checked.request).toMatchObject({ referencenumber: 'PR-1009', version: '1', data: lamp });
  // Only the reference and version are sent, so the server submits the data that it kept from
  // PREINIT.
  await act('SUBMIT', stored('PR-1009'));
  expect(await queue('PENDING')).toEqual(['PR-1009', 'PR-1006', 'PR-1005', 'PR-1004']);
  // A no-break space stands between the currency sign and the amount; an ordinary space would
  // never match, and this negative check would then pass for the wrong reason.
  expect(await list('PRICE_CHANGE_APP', 'PRICES')).not.toContain('₹\u00a0650.00');

  await act('APPROVE', stored('PR-1009'));
  expect(await queue('PROCESSED')).toContain('PR-1009');
  expect(await list('PRICE_CHANGE_APP', 'PRICES')).toContain('₹\u00a0650.00');
});

it('a new price replaces the published one, although a keyboard has added a space to the name', async () => {
  const { act, list } = await openDesk();
  // Both the capital and the trailing space differ from the published name, yet the two must lead
  // to the same product key.
  const typed = { MODEL_DATA: { ...lamp, PRODUCT: 'desk lamp ' } };
  await act('SUBMIT', typed);
  // This would have been PR-1010, but a refused request is not stored and uses up no number.
  expect(await act('SUBMIT', { MODEL_DATA: lamp })).toMatchObject({
    errors: [{ message: 'PR-1009 is still waiting for approval' }],
  });
  await act('APPROVE', stored('PR-1009'));
  const prices = await list('PRICE_CHANGE_APP', 'PRICES');
  // A fifth row would mean that the typed name had been published as a separate product. The price
  // also keeps its place at the front, because setting an existing key of a map doesn't move it.
  expect(prices).toHaveLength(4);
  expect(prices[0]).toBe('₹\u00a0650.00');
});

it('a published price goes only when its deletion is approved', async () => {
  const { act, list } = await openDesk();
  // This makes a request in state DA and leaves the price listed. Approval then takes the price
  // away and turns DA into DE.
  const asked = await act('DELETE_LIVE_DATA', { RECORD_DATA: { PRODUCT: 'Desk lamp' } });
  expect(asked.request.status).toBe('DA');
  expect(await list('PRICE_CHANGE_APP', 'PRODUCT')).toContain('Desk lamp');
  // The checker would otherwise take it for a change of the price.
  const REASON = 'Deletion of the published price';
  const reviewed = await act('FETCH_REQ_MODEL_RECORD', stored('PR-1009'));
  expect(reviewed.RECORDS.MODEL_DATA).toMatchObject({ PRODUCT: 'Desk lamp', REASON });
  // The first row is the new PR-1009 and the second is PR-1006 of the sample, which is shown with
  // the same reason.
  expect((await list('RM_ACTSUM_PENDING_APP', 'REASON')).slice(0, 3)).toEqual([
    REASON,
    REASON,
    'Summer offer',
  ]);
  expect((await act('APPROVE', stored('PR-1009'))).request.status).toBe('DE');
  expect(await list('PRICE_CHANGE_APP', 'PRODUCT')).not.toContain('Desk lamp');
});

it('a price that was opened before another one was published does not replace that', async () => {
  const { act } = await openDesk();
  const open = async () =>
    (await act('FETCH_LIVE_DATA', { RECORD_DATA: { PRODUCT: 'Desk lamp' } })).RECORDS.VERSION;
  // The version must be read before the next two steps publish a price, or it would not be out of
  // date below.
  const VERSION = await open();
  await act('SUBMIT', { MODEL_DATA: lamp, VERSION });
  await act('APPROVE', stored('PR-1009'));
  const next = { MODEL_DATA: { ...lamp, REASON: 'Next sale' } };
  expect(await act('PREINIT', { ...next, VERSION })).toMatchObject({
    status: 'failure',
    errors: [{ message: expect.stringContaining('The price has changed') }],
  });
  // Opening the price again yields the version that is published now, so the same data pass.
  expect(await act('PREINIT', { ...next, VERSION: await open() })).toMatchObject({
    status: 'success',
  });
});

// Each row gives a name, the steps that bring the older request into its state, and what the late
// SUBMIT sends besides reference and version. The checked request sends no data, so its stored
// data are used.
it.each([
  ['a draft', ['SAVE_DRAFT'], { MODEL_DATA: { ...lamp, REASON: 'Again' } }],
  ['a checked request', ['PREINIT'], {}],
  ['a rejected request', ['SUBMIT', 'REJECT'], { MODEL_DATA: lamp }],
])('%s does not undo a price that was published after it', async (_, steps, rest) => {
  const { act, queue } = await openDesk();
  const older = stored('PR-1009');
  for (const [index, step] of steps.entries()) {
    // The first step has no reference and so creates PR-1009; a second step must name it. Only
    // REJECT reads the reason.
    await act(step, index === 0 ? { MODEL_DATA: lamp } : { ...older, REJECT_REASON: 'Too low' });
  }
  // The older request is a draft, checked or rejected, thus not pending, and doesn't block this
  // one for the same product.
  await act('SUBMIT', { MODEL_DATA: { ...lamp, REASON: 'Dearer brass' } });
  await act('APPROVE', stored('PR-1010'));
  // The older request still holds the price version it was made for. Its own version is still 1,
  // so the refusal comes from the published price and not from a stale request.
  expect(await act('SUBMIT', { ...older, ...rest })).toMatchObject({
    status: 'failure',
    errors: [{ message: expect.stringContaining('has changed since this request was made') }],
  });
  // Deleting it is the way out that the message offers. The number is not given out again, so the
  // next request is PR-1011.
  expect((await act('DELETE', older)).status).toBe('success');
  await act('SUBMIT', { MODEL_DATA: lamp });
  expect(await queue('PENDING')).toContain('PR-1011');
});

it.each([
  ['SUBMIT', { MODEL_DATA: { ...lamp, REASON: ' ' } }, 'A value is needed'],
  ['SUBMIT', { MODEL_DATA: { ...lamp, PRICES: { FROM_QTY: ['1'] } } }, 'a price above 0'],
  ['PREINIT', { MODEL_DATA: { ...lamp, PRODUCT: 'Office chair' } }, 'PR-1004 is still waiting'],
  ['APPROVE', stored('PR-1008'), 'does not allow'],
  ['DELETE', stored('PR-1004'), 'does not allow'],
  ['APPROVE', stored('PR-1004', '7'), 'has changed'],
  ['REJECT', stored('PR-1004'), 'A reason is needed'],
  ['DELETE', stored('PR-1'), 'no longer there'],
])('refuses %s with %j', async (action, data, message) => {
  const { act, queue } = await openDesk();
  expect(await act(action, data)).toMatchObject({
    status: 'failure',
    errors: [{ message: expect.stringContaining(message) }],
  });
  // The sample starts with two drafts and three pending requests. Unchanged counts show that a
  // refused step neither stored a new request nor moved one out of these queues.
  expect([await queue('DRAFT'), await queue('PENDING')].map(({ length }) => length)).toEqual([
    2, 3,
  ]);
});
