import { expect, it } from 'vitest';
import { monthGrid } from './monthGrid';

it.each([
  ['begins on a Sunday and fills its weeks', new Date(2026, 1, 14), 4, 0, 28],
  ['touches six weeks', new Date(2026, 7, 31), 6, 6, 31],
  ['has a leap day', new Date(2024, 1, 1), 5, 4, 29],
])('a month that %s', (_, date, weeks, firstIndex, days) => {
  const grid = monthGrid(date);
  expect(grid).toHaveLength(weeks);
  expect(grid[0]?.findIndex((day) => day)).toBe(firstIndex);
  expect(grid.flat().flatMap((day) => day?.getDate() ?? [])).toEqual(
    Array.from({ length: days }, (_day, index) => index + 1),
  );
});
