import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { validOrder } from './buttonOrder';

const missing =
  'ACTION_BTN_ORDER must contain atleast P and N..Falling back to the default property (PN)';
const wrong =
  'A Configuration error has been caught in ACTION_BTN_ORDER propertyFalling back to the default property (PN)';

test.each([
  ['', 'PN', [missing]],
  ['NP', 'NP', []],
  ['P:N', 'P:N', []],
  [':NP', ':NP', []],
  ['N:P', 'N:P', []],
  ['np', 'PN', [missing]],
  ['Pn:N', 'PN:', []],
  ['PN:X', 'PN:', []],
  ['PPN', 'PN', [wrong]],
  ['PXN', 'PN', [wrong]],
  ['P..N', 'PN', [wrong, wrong]],
])('the preference "%s" gives the order %s, and logs %j', (preference, order, errors) => {
  const log = vi.spyOn(LOGGER, 'error').mockReturnValue();
  expect(validOrder(preference)).toBe(order);
  expect(log.mock.calls.flat()).toEqual(errors);
  log.mockRestore();
});
