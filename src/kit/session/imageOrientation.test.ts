/*
 * Checks readOrientation against photos built byte by byte in both byte orders, and against input
 * that must fall back to 1: no camera data, a cut file, another format, no bytes.
 */
import { expect, it } from 'vitest';
import { readOrientation } from './imageOrientation';

const text = (value: string) => [...value].map((letter) => letter.charCodeAt(0));

/** Builds the start of a photo: a segment of another kind, then the data of the camera. */
function photo(isIntel: boolean, orientation: number): number[] {
  const short = (value: number) => (isIntel ? [value, 0] : [0, value]);
  const long = (value: number) => (isIntel ? [value, 0, 0, 0] : [0, 0, 0, value]);
  const entry = (tag: number[], value: number) => [
    ...(isIntel ? tag.toReversed() : tag),
    ...short(3),
    ...long(1),
    ...short(value),
    ...short(0),
  ];
  const exif = [
    ...text('Exif\0\0'),
    ...text(isIntel ? 'II' : 'MM'),
    ...short(42),
    ...long(8),
    ...short(2),
    ...entry([1, 0x0f], 9),
    ...entry([1, 0x12], orientation),
  ];
  // A comment segment of six bytes: its length 4 counts itself and the two data bytes, so the
  // reader steps from 2 by 2 + 4 to 8.
  const comment = [0xff, 0xfe, 0, 4, 1, 2];
  return [0xff, 0xd8, ...comment, 0xff, 0xe1, 0, exif.length + 2, ...exif, 0xff, 0xda];
}

// The half photo ends at byte 40, just where the second entry with the orientation would start.
it.each([
  ['an Android photo', photo(false, 6), 6],
  ['a photo in the other byte order', photo(true, 8), 8],
  ['a photo without data of its own', [0xff, 0xd8, 0xff, 0xe0, 0, 4, 1, 2, 0xff, 0xda], 1],
  ['half a photo', photo(false, 6).slice(0, 40), 1],
  ['a file that is no photo', text('GIF89a'), 1],
  ['an empty file', [], 1],
])('%s', (_, bytes, expected) => {
  expect(readOrientation(new Uint8Array(bytes).buffer)).toBe(expected);
});
