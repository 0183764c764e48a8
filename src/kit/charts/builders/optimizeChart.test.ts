/*
 * Checks when a crowded chart changes to a scrolling type, using a stub with only the members that
 * `optimizeChart` reads or calls.
 */
import { expect, it, vi } from 'vitest';
import type { DataSource } from '../dataSource';
import { optimizeChart } from './optimizeChart';

// In 600 pixels 10 points fit and 12 do not, so these rows need a `readableSlot` above 50 and of
// at most 60. A width of 0 stands for a hidden chart.
it.each([
  ['COLUMN2D', 12, 600, 'scrollcolumn2d'],
  ['COLUMN2D', 10, 600, undefined],
  ['line', 12, 600, 'scrollline2d'],
  ['AREA2D', 12, 600, 'scrollarea2d'],
  ['MSCOMBIDY2D', 12, 600, 'scrollcombidy2d'],
  ['MSCOLUMN2D', 12, 600, 'scrollcombi2d'],
  ['SCROLLCOMBI2D', 12, 600, undefined],
  ['PIE2D', 12, 600, undefined],
  ['COLUMN2D', 0, 600, undefined],
  ['COLUMN2D', 3, 0, undefined],
])('turns %s of %d points in %d pixels into %s', (type, count, width, expected) => {
  const points = Array(count).fill({ label: 'A', value: 1 });
  const source: DataSource = /MS|COMBI/.test(type)
    ? { chart: {}, categories: [{ category: points }] }
    : { chart: {}, data: points };
  const [setType, showMessage] = [vi.fn(), vi.fn()];
  optimizeChart({ width, getData: () => source, getType: () => type, setType, showMessage });
  // Type and message go together: either both calls happen or neither does.
  expect(setType.mock.calls).toEqual(expected ? [[expected]] : []);
  const message = ['Chart is optimized for better readabilty', true, true];
  expect(showMessage.mock.calls).toEqual(expected ? [message] : []);
});
