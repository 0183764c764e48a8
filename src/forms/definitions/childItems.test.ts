/*
 * Checks that a container in a repeated row gives its children the row's address, whether it holds
 * this in `multiInd` and `index` or in `multiFormInd` and `formIndex`, including row 0.
 */
import { expect, test } from 'vitest';
import type { ItemConfig } from '../contract/itemConfig';
import { childItems } from './childItems';
import { item, liveForm } from './fixtures';

test.each([
  [{ multiInd: true, index: 1 }, 1],
  [{ multiFormInd: true, formIndex: 0 }, 0],
])('a container with %o hands on the row %i', (address, index) => {
  const { services } = liveForm();
  const container = { ...services, formId: 'MAIN', multiFormId: 'ROWS', children: [item('A')] };
  const [child] = childItems({ ...container, ...address } as unknown as ItemConfig);
  expect(child).toMatchObject({ itemId: 'A', multiInd: true, index, multiFormId: 'ROWS' });
});
