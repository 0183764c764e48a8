/*
 * Checks that scales include 0, have round marks and stay within five steps.
 */
import { expect, it } from 'vitest';
import { marksOf, roundScale } from './scale';

// For 0.3, an interval of 0.05 would need six steps, so 0.1 is taken.
it.each([
  [[5, 7, 3], true, [0, 2, 4, 6, 8]],
  [[1, 2], true, [0, 1, 2]],
  [[0.1, 0.3], false, [0, 0.1, 0.2, 0.3]],
  [[-35, 50], false, [-40, -20, 0, 20, 40, 60]],
  [[-3], true, [-3, -2, -1, 0]],
  [[0, 0], true, [0, 1]],
])('gives %o round marks', (values, isCount, marks) => {
  expect(marksOf(roundScale(values, 5, isCount))).toEqual(marks);
});
