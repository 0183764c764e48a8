/*
 * Checks that character references are decoded before a path is split after its last slash, while
 * markup containing slashes stays whole.
 */
import { expect, it } from 'vitest';
import { templateAddress } from './templateConfig';

it.each([
  ['UI&bsol;{FRAMEWORK}&bsol;orders.vqtpl', 'orders.vqtpl', 'UI/jqtbs/'],
  ['orders.vqtpl', 'orders.vqtpl', ''],
  ['&lt;b&gt;a/b&lt;&bsol;b&gt;', '<b>a/b</b>', ''],
  [undefined, '', ''],
])('%s', (config, file, basePath) => {
  expect(templateAddress(config, 'jqtbs')).toEqual({ file, basePath });
});
