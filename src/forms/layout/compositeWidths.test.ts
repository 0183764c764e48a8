import { expect, test } from 'vitest';
import { compositeWidths } from './compositeWidths';

test.each([
  ['NAME', ['50%', '100%'], [25, 50]],
  ['NAME', ['100%', '100%', '100%'], Array(3).fill(33.333333333333336)],
  ['NAME', [undefined, '', '80', '120px'], [25, 25, 20, 25]],
  ['GLOBAL_DATE_FILTER', ['50%', '100%', '', '9%'], [3, 1, 15, 3]],
])('the composite %s with the anchors %j has the widths %j', (displayNmKey, anchors, widths) => {
  const children = anchors.map((anchor) => ({ anchor }));
  expect(compositeWidths({ displayNmKey }, children)).toEqual(widths);
});
