import { expect, test } from 'vitest';
import { entitlements } from './entitlements';

test('entitlements add up', () => {
  const give = (...codes: [string, string, string]) =>
    entitlements.setEntitlementMetadata([
      { PRODUCT: codes[0], SUBPROD: codes[1], FUNCTION: codes[2] },
    ]);
  give('ORDERS', 'GOODS', 'PAY');
  give('ORDERS', 'GOODS', 'VIEW');
  expect(entitlements.isEntitled('ORDERS', 'GOODS', 'PAY')).toBe(true);
  expect(entitlements.isEntitled('ORDERS', 'GOODS', 'VIEW')).toBe(true);
  expect(entitlements.isEntitled('GOODS', 'ORDERS', 'PAY')).toBe(false);
});
