/*
 * Checks the consignee's list of reviews against a running server, before and after a seller hands
 * something over. The steps build on each other, because all requests change or read the same
 * market.
 */
import { afterAll, expect, test } from 'vitest';
import { openClient } from '../../testClient';
import { cars, cleaning, fourthWeek, openMarket } from '../services/testMarket';

const market = await openMarket();
afterAll(() => market.server.close());

/**
 * Reduces the answer to a map from item id to the text about what waits, so the order of the
 * records doesn't matter.
 */
async function reviewsOf(user: string): Promise<Record<string, string>> {
  const request = { WIDGET_ID: 'SERVICE_REVIEWS_APP' };
  const answer = await openClient(market.server, user).send('INIT_DATA_ACTION / VDF_CODE', request);
  const records: { itemId: string; waiting: string }[] = answer.response.value.ALL_RECORDS;
  return Object.fromEntries(records.map(({ itemId, waiting }) => [itemId, waiting]));
}

test('a consignee sees the running services, with what the seller has handed over', async () => {
  expect(await reviewsOf('consignee1')).toEqual({
    191: 'To review: 1 week of the log',
    192: 'Nothing to review',
  });
  // Hands over one more week, which raises the count for item 191 from one to two and turns "week"
  // into "weeks".
  await market.ask('seller1', 'SUBMIT_SELLER_AGGREGATE_CYCLE', {
    ...cleaning,
    aggregate_cycle_id: fourthWeek,
  });
  // The units are read first, so that the update sends them back with their other fields
  // unchanged.
  const { data } = await market.ask('seller1', 'GET_CONSUMABLE_UNIT_DATA', cars);
  const filled = data.map((unit: object) => ({
    ...unit,
    is_active: 'true',
    consumable_unit_fields_data: { registration: 'MH 31', seats: '4' },
  }));
  // The operation takes the units as JSON text, not as an array.
  await market.ask('seller1', 'UPDATE_CONSUMABLE_IDENTITY_UNIT_DATA', {
    ...cars,
    consumable_unit_fields_data: JSON.stringify(filled),
  });
  expect(await reviewsOf('consignee1')).toEqual({
    191: 'To review: 2 weeks of the log',
    192: 'To review: the resources',
  });
  // A buyer isn't the consignee of these services and so gets no records.
  expect(await reviewsOf('buyer1')).toEqual({});
});
