/*
 * Checks which addresses become paths inside the app's package. The context root and the hybrid
 * flag decide this, so each test sets both through start, and they are cleared afterwards.
 */
import { afterEach, expect, it } from 'vitest';
import { defaultSystemPreferences, defaultWorkspace } from '#core/needs';
import { vq } from '#core/root';
import { packagedAddress } from './packagedAddress';

afterEach(() => {
  vq.workspace = undefined;
  vq.systempreferences = undefined;
});

const start = (isHybrid: string, contextRoot = 'http://localhost:8080/fulfilment/') => {
  vq.workspace = { metadata: { ...defaultWorkspace, getContextRoot: () => contextRoot } };
  vq.systempreferences = { ...defaultSystemPreferences, isHybrid: () => isHybrid };
};

// The folder is the last piece of the context root, here fulfilment, and must equal a whole piece
// of the path. A host, a query or a longer name such as fulfilment-kit doesn't count. Empty pieces
// of the path are dropped, but the query keeps its double slash.
it.each([
  ['http://localhost:8080/fulfilment//module/X.js', 'fulfilment/module/X.js'],
  ['/fulfilment/module/X.js?v=1//2', 'fulfilment/module/X.js?v=1//2'],
  ['fulfilment/module/X.js', 'fulfilment/module/X.js'],
  ['https://maps.example/api/js?libs=a,b', 'https://maps.example/api/js?libs=a,b'],
  ['https://maps.example//js?from=/fulfilment/', 'https://maps.example//js?from=/fulfilment/'],
  ['https://cdn.example/fulfilment-kit/x.js', 'https://cdn.example/fulfilment-kit/x.js'],
  ['https://fulfilment/x.js', 'https://fulfilment/x.js'],
])('the phone loads %s from %s', (address, packaged) => {
  start('true');
  expect(packagedAddress(address)).toBe(packaged);
});

it('addresses stay as they are in a browser, and before the context root is known', () => {
  const address = 'http://localhost:8080/fulfilment//module/X.js';
  start('false');
  expect(packagedAddress(address)).toBe(address);
  start('true', '');
  expect(packagedAddress(address)).toBe(address);
});
