/*
 * Compares md5 with the digest that Node computes.
 */
import { createHash } from 'node:crypto';
import { expect, it } from 'vitest';
import { md5 } from './md5';

it('gives the same digest as other systems, for each length around the end of a block', () => {
  // Up to 55 bytes fit one block with their padding; 56 need a second.
  for (let length = 0; length < 130; length++) {
    const bytes = Uint8Array.from({ length }, (_, index) => (index * 37 + length) % 256);
    expect(Buffer.from(md5(bytes))).toEqual(createHash('md5').update(bytes).digest());
  }
});
