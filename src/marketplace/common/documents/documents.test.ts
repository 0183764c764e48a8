/*
 * Checks the small functions that a document passes through: reading the query field that
 * identifies it, choosing a type and ending for its file, and turning Base64 text into a block.
 */
import { expect, it } from 'vitest';
import { b64toBlob } from './base64';
import { fileKind } from './fileKind';
import { getParameterByName } from './parameters';

// Only a whole field name matches, so "orderid" and "ids" don't count as "id". Unescaped, "id[0]"
// would be a pattern that finds "id0" and returns 1.
it.each([
  ['id', '/fds?a=1&id=A+B%2F1&b=2', 'A B/1'],
  ['id', '/fds?id=a=b#c', 'a=b'],
  ['id', '/fds?a=1&id', ''],
  ['id', '/fds?id=100%', '100%'],
  ['id', '/fds?orderid=1&ids=2', null],
  ['id[0]', '/fds?id0=1&id[0]=2', '2'],
])('the parameter %s of %s is %j', (name, address, value) => {
  expect(getParameterByName(name, address)).toBe(value);
});

it.each([
  ['image/JPEG; charset=binary', 'image/jpeg', 'jpg'],
  ['image/png', 'image/png', 'png'],
  ['application/octet-stream', 'application/pdf', 'pdf'],
  [undefined, 'application/pdf', 'pdf'],
])('an answer of the type %s is saved as %s', (contentType, type, ending) => {
  expect(fileKind(contentType)).toEqual({ type, ending });
});

// With slices of 512 bytes, these lengths make no slice, one full slice, and three of which the
// last holds a single byte.
it.each([0, 512, 1025])(
  'Base64 text of %i bytes becomes a block of these bytes',
  async (length) => {
    // 251 does not divide 512, so a repeated or misplaced slice shows: byte 0 is 0, but byte 512
    // is 10.
    const bytes = Buffer.from(Array.from({ length }, (_, index) => index % 251));
    const block = b64toBlob(bytes.toString('base64'), 'application/pdf');
    expect(block.type).toBe('application/pdf');
    expect(Buffer.from(await block.arrayBuffer())).toEqual(bytes);
  },
);
