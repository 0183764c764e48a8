/*
 * Checks the arithmetic of alignBox on one anchor, with points at corners, edges and centre, on
 * plain and mirrored pages.
 */
import { expect, it } from 'vitest';
import { alignBox } from './alignment';

const anchor = { left: 100, top: 50, width: 400, height: 200 };

// In the second row the distance from the start of the line is 400 - 20 - 100 = 280, so left is
// 100 + 400 - 280 - 100 = 120.
it.each<[string, [number, number], boolean, [number, number]]>([
  ['br-br', [-20, -20], false, [380, 150]],
  ['br-br', [-20, -20], true, [120, 150]],
  ['tl-bl', [0, 5], false, [100, 255]],
  ['tl-bl', [0, 5], true, [400, 255]],
  ['t-t', [-20, 0], false, [230, 50]],
  ['c-c', [0, 0], false, [250, 110]],
])(
  'a box of 100 by 80 at "%s", moved by %j (mirrored: %s), stands at %j',
  (pair, offsets, isMirrored, expected) => {
    const { left, top } = alignBox({ width: 100, height: 80 }, anchor, {
      pair,
      offsets,
      isMirrored,
    });
    expect([left, top]).toEqual(expected);
  },
);
