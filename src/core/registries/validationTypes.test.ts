/*
 * Checks which field types the registry refuses, keeps or replaces, and how a mask judges typed
 * text. The logger's methods are mocked, so their calls show the reason. Nothing empties the
 * shared map of types.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '../log/logger';
import { fitsMask, VFVR } from './validationTypes';

const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
const info = vi.spyOn(LOGGER, 'info').mockReturnValue();
const digit = /\d/;

beforeEach(() => void vi.clearAllMocks());

// Only the first fault is logged, so row one, with all four parts empty, names just the value.
test.each([
  ['', '', undefined, '', 'issue in the value'],
  ['', 'v', undefined, '', 'issue in the name'],
  ['PIN', 'v', undefined, '', 'issue in the mask'],
  ['PIN', 'v', digit, '', 'no error message'],
])('the type %j, %j, %s, %j is refused: %s', (name, value, mask, text, logged) => {
  VFVR.setVtype(name, value, mask as RegExp, text);
  expect(VFVR.getVtype(name)).toBeUndefined();
  expect(error.mock.calls).toEqual([[expect.stringContaining(logged)]]);
});

test('setVtype keeps the first type of a name, and addToRegistry replaces it', () => {
  const types = VFVR.getVtypes();
  VFVR.setVtype('ZIP', 'v', digit, 'First');
  VFVR.setVtype('ZIP', 'v', digit, 'Second');
  expect(types.ZIP).toEqual({ name: 'ZIP', mask: digit, text: 'First' });
  expect(info).toHaveBeenCalledOnce();

  VFVR.addToRegistry('ZIP', digit, 'Third');
  expect(['ZIP', 'zip', 'toString'].map((name) => VFVR.getVtype(name)?.text)).toEqual([
    'Third',
    undefined,
    undefined,
  ]);
});

// With `test`, the match in "1" would set `lastIndex` to 1, so the search in "2" would start past
// its end and fail.
test('a mask with the "global" flag judges each character alike', () => {
  expect([fitsMask('123', /\d/g), fitsMask('12a', /\d/g)]).toEqual([true, false]);
});
