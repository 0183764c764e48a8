/*
 * Checks that short keys are expanded in objects and in JSON text, while values and long keys
 * stay.
 */
import { expect, test } from 'vitest';
import { expandShortKeys } from './shortKeys';

/**
 * The key toString must not be mistaken for a member that a lookup table inherits.
 */
const item = { i2: 'd1', c10: 'A', c11: 'N', toString: 1 };
const form = { f1: 'F', children: [item], a3: { d1: [{ r7: '1' }] }, f2: 'say "c1": now' };
const expanded = {
  formId: 'F',
  children: [{ itemId: 'd1', channelId: 'A', collapsibleFirstInd: 'N', toString: 1 }],
  additionalData: { displayNmKey: [{ rawKey: '1' }] },
  formDesc: 'say "c1": now',
};

// The last row keeps both duplicates, and leaves "c1" alone because a space precedes its colon.
test.each([
  [form, JSON.stringify(expanded)],
  [JSON.stringify(form), JSON.stringify(expanded)],
  [expanded, JSON.stringify(expanded)],
  ['{"p4":1,"p5":2,"c1" :3}', '{"labelCharCount":1,"labelCharCount":2,"c1" :3}'],
])('%j: only keys are written out, at every depth', (answer, text) => {
  expect(expandShortKeys(answer)).toBe(text);
});
