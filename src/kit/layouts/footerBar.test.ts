/*
 * Checks when the footer bar is visible, starting each case from an uncovered, unscrolled page
 * that is one pixel too long for its window.
 */
import { expect, it } from 'vitest';
import { isFooterBarShown } from './footerBar';

it.each([
  ['at the top of a long page', {}, false],
  ['as soon as it is scrolled', { scrolled: 1 }, true],
  ['on a page that just fits', { contentHeight: 780 }, true],
  ['below a window or the side bar', { scrolled: 1, contentHeight: 780, isCovered: true }, false],
])('%s the bar is shown: %j, %s', (_, state, isShown) => {
  const longPage = { isCovered: false, scrolled: 0, contentHeight: 781, windowHeight: 780 };
  expect(isFooterBarShown({ ...longPage, ...state })).toBe(isShown);
});
