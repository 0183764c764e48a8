/*
 * Checks where placeMenu puts a menu with room, near a corner, in a narrow window and at an exact
 * fit.
 */
import { expect, it } from 'vitest';
import { placeMenu } from './contextMenu';

const menu = { width: 160, height: 200 };

it.each([
  ['there is room', { x: 20, y: 30 }, 1000, { left: 20, top: 30, opensLeft: false }],
  [
    'near the lower right corner',
    { x: 900, y: 700 },
    1000,
    { left: 740, top: 500, opensLeft: true },
  ],
  [
    'in a window too narrow for either side',
    { x: 150, y: 30 },
    300,
    { left: 140, top: 30, opensLeft: false },
  ],
  ['it just fits', { x: 840, y: 580 }, 1000, { left: 840, top: 580, opensLeft: false }],
])('a menu opens where %s', (_, pointer, width, position) => {
  // At x 150 in a width of 300, 150 - 160 is negative, so left becomes 300 - 160 = 140.
  expect(placeMenu(pointer, menu, { width, height: 780 })).toEqual(position);
});
