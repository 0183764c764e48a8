/*
 * Checks in a browser that `takeListAnswer` decodes entities in nested names, so that `&amp;` in a
 * buyer's name becomes a plain `&`.
 */
import { expect, it } from 'vitest';
import { ns } from '#core/values/namespace';
import { takeListAnswer } from './listAnswer';

it('names in the rows of a list read as they are meant', () => {
  ns('vq.zav');
  const value = { ALL_RECORDS: [{ buyer: { name: 'Roads &amp; bridges' }, order_items: '' }] };
  takeListAnswer('ORDERS_APP', {}, 'ACTIVE', { response: { value } });
  expect(value.ALL_RECORDS).toMatchObject([{ buyer: { name: 'Roads & bridges' } }]);
});
