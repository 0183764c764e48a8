/*
 * Tests how a seller names cars and a consignee approves or rejects them, against a market server
 * opened anew for each test. `filled` turns the current cars into complete entries, `save` sends
 * entries as the seller, `review` sends decisions as the consignee, and `units` reads back the
 * state. A test goes through these in that order, since a review needs saved cars and the log
 * opens once they are approved.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Fields } from '../../core/transport/request';
import { cars, type Market, openMarket, readRecord } from './testMarket';

let market: Market;

beforeEach(async () => {
  market = await openMarket();
});
afterEach(() => market.server.close());

/**
 * Entries carry their flags as the texts 'true' and 'false', while the server answers with
 * booleans. The id '-1' marks a car that is new in its slot.
 */
interface Entry {
  consumable_unit_data_id: string;
  is_active: string;
  is_approved: string;
  slot: string;
  consumable_unit_fields_data: Record<string, string>;
}

const units = async (user = 'seller1') =>
  (await market.ask(user, 'GET_CONSUMABLE_UNIT_DATA', cars)).data;

/**
 * A request without versions isn't checked against changes made meanwhile, so the tests about
 * other rules leave them out.
 */
const save = (entries: Entry[], user = 'seller1', versions: Fields = {}) =>
  market.ask(user, 'UPDATE_CONSUMABLE_IDENTITY_UNIT_DATA', {
    ...cars,
    ...versions,
    consumable_unit_fields_data: JSON.stringify(entries),
  });

/**
 * An empty list is a full review: cars that it doesn't name pass, unless they were rejected
 * before.
 */
const review = (decisions: object[], user = 'consignee1', versions: Fields = {}) =>
  market.ask(user, 'APPROVE_OR_REJECT_CONSUMABLE_DATA_BY_CONSIGNEE', {
    ...cars,
    ...versions,
    consumable_data: JSON.stringify(decisions),
  });

/** Returns the approvals as the seller and the consignee see them. */
const approvals = async () => {
  // Looks at the first car alone. The two views can differ: after a save the consignee sees true,
  // while the seller still sees an empty text.
  const [seller, consignee] = await Promise.all([units(), units('consignee1')]);
  return [seller, consignee].map(([car]) => car.is_approved);
};

const isRedirected = async () =>
  (await market.ask('seller1', 'VIEW_LOG_DIARY', cars)).consumable_redirect;

/** Fills the fields of each car as the seller does. */
const filled = async (): Promise<Entry[]> =>
  (await units()).map(({ consumable_unit_data_id, slot }: Entry, index: number) => ({
    consumable_unit_data_id,
    is_active: 'true',
    is_approved: 'true',
    slot,
    consumable_unit_fields_data: { registration: `MH 31 "${index}"`, seats: '4' },
  }));

test('the seller names the cars, and once the consignee approves them the log opens', async () => {
  expect(await units()).toMatchObject(
    ['Car 1', 'Car 2', 'Car 3'].map((slot) => ({
      slot,
      is_active: true,
      is_approved: '',
      consumable_unit_fields_data: '{}',
      wfStage: 'AutoCreated',
    })),
  );
  expect(await approvals()).toEqual(['', '']);
  expect(await isRedirected()).toBe('Y');
  // There is nothing to review until the seller has saved the cars.
  expect(await review([])).toMatchObject({ responseCode: 'FAIL' });
  expect(await save(await filled())).toEqual({
    responseCode: 'SUCCESS',
    message: 'Resources sent for review.',
  });
  const [car] = await units('consignee1');
  expect(car.wfStage).toBe('WaitingForConsigneeReview');
  expect(readRecord(car.consumable_unit_fields_data)).toEqual({
    registration: 'MH 31 "0"',
    seats: '4',
  });
  // A second save fails while the first one waits for the consignee.
  expect(await save(await filled())).toMatchObject({ responseCode: 'FAIL' });
  expect(await approvals()).toEqual(['', true]);
  expect(await isRedirected()).toBe('Y');
  expect(await review([])).toEqual({ responseCode: 'SUCCESS', message: 'Review saved.' });
  expect(await approvals()).toEqual([true, true]);
  expect(await isRedirected()).toBe('N');
});

test('a rejected car is replaced, and the seller cannot approve it', async () => {
  const entries = await filled();
  await save(entries);
  const [first] = entries as [Entry, ...Entry[]];
  await review([{ ...first, is_approved: 'false' }]);
  expect(await units()).toMatchObject([{ is_approved: false, wfStage: 'Rejected' }, {}, {}]);

  // This entry still says is_approved 'true', but the seller's word doesn't undo the rejection.
  await save([first]);
  await review([]);
  expect(await units()).toMatchObject([{ is_approved: false, wfStage: 'Rejected' }, {}, {}]);
  const replacing = { ...first, consumable_unit_data_id: '-1' };
  // The rejected car is still active, so another one in its slot makes two.
  expect(await save([replacing])).toMatchObject({ message: 'Car 1 has two active resources.' });
  // Switching the old car off in the same request frees its slot. It stays in the list and the new
  // car comes last, which makes four.
  await save([{ ...first, is_active: 'false' }, replacing]);
  await review([]);
  expect(await units()).toMatchObject([
    { slot: 'Car 1', is_active: false },
    {},
    {},
    { slot: 'Car 1', is_active: true, wfStage: 'Approved' },
  ]);
  expect(await isRedirected()).toBe('N');
});

test.each([
  [{ consumable_unit_fields_data: { registration: 'MH 31', seats: '' } }, 'Car 1 lacks its Seats'],
  [{ consumable_unit_fields_data: { registration: 'MH 31', seats: 'x' } }, 'no whole number'],
  [{ consumable_unit_data_id: '7' }, 'There is no resource "7".'],
  [{ consumable_unit_data_id: '-1', slot: 'Car 9' }, 'There is no resource "Car 9".'],
])('the entry %o is refused with all others', async (changes, reason) => {
  // The changes spoil the first entry alone. The check at the end finds the fields of all three
  // cars still empty, so the valid entries weren't stored either.
  const [first, ...others] = (await filled()) as [Entry, ...Entry[]];
  expect(await save([{ ...first, ...changes }, ...others])).toEqual({
    responseCode: 'FAIL',
    message: expect.stringContaining(reason),
  });
  expect(await units()).toMatchObject(Array(3).fill({ consumable_unit_fields_data: '{}' }));
});

test('nobody approves or changes cars that another device has replaced', async () => {
  const entries = await filled();
  const [first] = entries as [Entry, ...Entry[]];
  const versions = async () => ({ unit_versions: JSON.stringify(await units()) });
  const isMissed = { message: expect.stringContaining('have changed meanwhile') };
  // `atStart` dates from before the seller's save, and `seen` from before the rejection and the
  // replacement. Each is sent later, when it is out of date.
  const atStart = await versions();
  await save(entries);
  const seen = await versions();
  await review([{ ...first, is_approved: 'false' }]);
  expect(await save(entries, 'seller1', atStart)).toMatchObject(isMissed);
  const replacing = { ...first, consumable_unit_data_id: '-1' };
  await save([{ ...first, is_active: 'false' }, replacing], 'seller1', await versions());
  expect(await review([], 'consignee1', seen)).toMatchObject(isMissed);
  expect(await review([], 'consignee1', await versions())).toMatchObject({
    responseCode: 'SUCCESS',
  });
});

test('each side has its own step', async () => {
  expect(await save(await filled(), 'consignee1')).toMatchObject({ responseCode: 'FAIL' });
  await save(await filled());
  expect(await review([], 'seller1')).toMatchObject({ responseCode: 'FAIL' });
});
