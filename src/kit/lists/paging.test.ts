/*
 * Checks the arithmetic behind page sizes, record ranges, page counts and pager entries, mostly as
 * tables of inputs and results. Ranges, footers and counts share one pair of sizes with a shorter
 * first page, which shifts the start of the later pages.
 */
import { expect, it } from 'vitest';
import {
  pageBarWindow,
  pageCount,
  pageRange,
  pagerClass,
  pageSizes,
  pageWindow,
  shownRecords,
} from './paging';

const shortStart = { initialRecords: 10, perPage: 45 };

// Zero, negative numbers and text count as missing, so the next source of a size applies.
it.each([
  [{ FLD_RECORDS_PER_PAGE: '20' }, { perPage: 20, initialRecords: 20 }],
  [{ FLD_RECORDS_PER_PAGE: '0', INITIAL_RECORDS_COUNT: '10' }, shortStart],
  [
    { FLD_RECORDS_PER_PAGE: '-3', INITIAL_RECORDS_COUNT: 'x' },
    { perPage: 45, initialRecords: 45 },
  ],
])('%j shows %j', (view, sizes) => expect(pageSizes(view)).toEqual(sizes));

// Page 4 starts at 10 + 2 * 45 = 100, and its footer stops at the total of 120 instead of 145.
it.each([
  [1, { start: 0, limit: 10 }, { from: 1, to: 10, total: 120 }],
  [2, { start: 10, limit: 45 }, { from: 11, to: 55, total: 120 }],
  [4, { start: 100, limit: 45 }, { from: 101, to: 120, total: 120 }],
])('page %i has the records %j', (page, range, foot) => {
  expect(pageRange(page, shortStart)).toEqual(range);
  expect(shownRecords(page, 120, shortStart)).toEqual(foot);
});

it('an empty list has one page, from 0 to 0', () => {
  expect(shownRecords(1, 0, shortStart)).toEqual({ from: 0, to: 0, total: 0 });
  // The first page holds 10 records and the second 45, so 55 fill two pages and 56 need a third.
  expect([0, 10, 11, 55, 56].map((total) => pageCount(total, shortStart))).toEqual([1, 1, 2, 2, 3]);
});

it.each([
  [1, 10, 5, [1, 2, 3, 4, 5]],
  [4, 10, 5, [2, 3, 4, 5, 6]],
  [10, 10, 5, [6, 7, 8, 9, 10]],
  [5, 10, 4, [4, 5, 6, 7]],
  [2, 3, 5, [1, 2, 3]],
])('on page %i of %i a pager of %i entries offers %j', (current, pages, visible, offered) =>
  expect(pageWindow(current, pages, visible)).toEqual(offered),
);

// Four numbers put two before the current page, so page 4 offers 2 to 5, where pageWindow would
// put only one before it.
it.each([
  [1, 10, 5, [1, 2, 3, 4, 5]],
  [3, 10, 5, [1, 2, 3, 4, 5]],
  [4, 10, 5, [2, 3, 4, 5, 6]],
  [5, 10, 5, [3, 4, 5, 6, 7]],
  [7, 10, 5, [5, 6, 7, 8, 9]],
  [8, 10, 5, [6, 7, 8, 9, 10]],
  [10, 10, 5, [6, 7, 8, 9, 10]],
  [3, 3, 5, [1, 2, 3]],
  [3, 10, 4, [1, 2, 3, 4]],
  [4, 10, 4, [2, 3, 4, 5]],
  [10, 10, 4, [7, 8, 9, 10]],
])('on page %i of %i a page bar of %i numbers offers %j', (current, pages, visible, offered) =>
  expect(pageBarWindow(current, pages, visible)).toEqual(offered),
);

it.each([
  ['enableDisable', 1, 'previous', 'disabled'],
  ['showHide', 3, 'next', 'hide'],
  ['enableDisable', 2, 'next', ''],
  ['showHide', 2, '2', 'active'],
] as const)('with %s on page %i of 3 the entry "%s" is "%s"', (mode, page, entry, shown) =>
  expect(pagerClass(mode, page, 3, entry)).toBe(shown),
);
