/*
 * Checks how anchors become percentages of the row, and when items count as a bar of buttons.
 */
import { expect, test } from 'vitest';
import { compositeWidths, isButtonBar } from './compositeWidths';

// Two children have a share of 50 each, so "50%" gives 25. Of four, "80" gives 80 * 25 / 100 = 20,
// while "120px" is no number and keeps the share.
test.each([
  ['NAME', ['50%', '100%'], [25, 50]],
  ['NAME', ['100%', '100%', '100%'], Array(3).fill(33.333333333333336)],
  ['NAME', [undefined, '', '80', '120px'], [25, 25, 20, 25]],
  ['GLOBAL_DATE_FILTER', ['50%', '100%', '', '9%'], [3, 1, 15, 3]],
])('the composite %s with the anchors %j has the widths %j', (displayNmKey, anchors, widths) => {
  const children = anchors.map((anchor) => ({ anchor }));
  expect(compositeWidths({ displayNmKey }, children)).toEqual(widths);
});

test.each([
  [['BUTTON', 'BUTTON', 'BUTTON'], false],
  [['BUTTON', 'BUTTON', 'BUTTON', 'BUTTON'], true],
  [['BUTTON', 'BUTTON', 'BUTTON', 'TEXT'], false],
])('the items %j are a bar of buttons: %s', (itemTypes, isBar) => {
  expect(isButtonBar({ children: itemTypes.map((itemType) => ({ itemType })) })).toBe(isBar);
});
