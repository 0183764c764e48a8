/*
 * Checks names against one small bundle: found there, found through the second bundle, decoded, or
 * empty.
 */
import { expect, it } from 'vitest';
import { nameInBundle } from './nameInBundle';
import { VRB } from './resourceBundle';

it('a name is the text of the bundle without its markup, or what somebody has written', () => {
  VRB.addBundle('names', { LBL_TEA: '<b>Tea</b> &amp; rice' });
  expect(nameInBundle('names', 'LBL_TEA')).toBe('Tea & rice');
  // No text has this key, so the name is decoded and keeps its tags.
  expect(nameInBundle('names', '&lt;b&gt; &amp; co')).toBe('<b> & co');
  expect(nameInBundle('none', 'LBL_TEA', 'names')).toBe('Tea & rice');
  expect(nameInBundle(undefined)).toBe('');
});
