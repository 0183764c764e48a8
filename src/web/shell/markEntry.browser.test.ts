/*
 * Checks in a real browser that markEntry scrolls the marked entry into view, in both directions
 * of writing. Three entries of 150 pixels do not fit into the strip's 180.
 */
import { expect, it, vi } from 'vitest';
import { $ } from '#kit/document/jquery';
import { preferences } from '#metadata/preferences/preferences';
import { markEntry } from './markEntry';

it.each([
  ['ltr', 'false'],
  ['rtl', 'true'],
])('a strip that is too long shows the marked entry, also when written %s', (dir, isRtl) => {
  vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue(isRtl);
  const entry = (id: string) => `<a ITEM_ID="${id}" style="flex: none; width: 150px">${id}</a>`;
  const strip =
    $(`<nav dir="${dir}" style="display: flex; width: 180px; padding-inline: 10px; overflow-x: auto">
    ${['A', 'B', 'C'].map(entry).join('')}</nav>`).appendTo($(document.body).empty());
  const { left, right } = (strip[0] as Element).getBoundingClientRect();
  for (const id of ['C', 'A']) {
    markEntry(strip, id);
    const marked = strip.find('[aria-current]');
    expect(marked.attr('ITEM_ID')).toBe(id);
    const box = (marked[0] as Element).getBoundingClientRect();
    expect([box.left >= left, box.right <= right]).toEqual([true, true]);
  }
  // Going back to A must also undo the padding: without it the strip would stop 10 pixels short of
  // its start.
  expect(strip[0]?.scrollLeft).toBe(0);
});
