/*
 * Checks that named sources come in the platform's order and the usual ones in their own, and that
 * words such as "fax" drop out.
 */
import { expect, it } from 'vitest';
import { mediaSources } from './mediaSources';

it.each([
  ['Android', ['files', 'camera'], 'camera files'],
  ['Android', [], 'gallery camera files'],
  ['iOS', ['files', 'gallery', 'camera'], 'camera gallery'],
  ['iOS', [], 'gallery camera'],
  ['iOS', ['files'], ''],
  ['browser', ['camera'], ''],
  [undefined, [], ''],
])('%s offers for %j: %s', (platform, wanted, expected) => {
  const usual = ['gallery', 'fax', 'camera', 'files'];
  expect(mediaSources(platform, wanted, usual).join(' ')).toBe(expected);
});
