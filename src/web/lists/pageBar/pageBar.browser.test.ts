/*
 * Drives the page bar through its jQuery plugin in a real browser. Each test builds a bar with
 * show, acts on it by click, keyboard or method, and compares the items as one text, where
 * "active" marks the current page and any step that leads nowhere.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import type { PageBarOptions } from './pageBar';
import './plugin';

const handlePaginationClick = vi.fn();
let bar: JQuery;

/** Returns the items of the bar as one text: the class of each that has one, and its label. */
const shown = () =>
  bar
    .find('li')
    .get()
    .map((item) => `${item.className} ${item.textContent}`.trim())
    .join(', ');

const show = (options: PageBarOptions = {}) =>
  bar.wuxPagination({ items: 95, itemsOnPage: 10, displayedPages: 5, ...options });

beforeEach(() => {
  vi.restoreAllMocks();
  // The tests share this handler, so calls from an earlier one would otherwise count here. The new
  // element has no bar yet.
  handlePaginationClick.mockReset();
  bar = $('<div>').appendTo($(document.body).empty());
});

it('a click shows the page as the current one, and tells the owner', async () => {
  const scope = {};
  show({ scope, handlePaginationClick });
  expect(shown()).toBe('active <, active 1, 2, 3, 4, 5, >');
  // On page 1 both "<" and "1" are plain text, so the links are 2, 3, 4, 5 and ">", and index 2 is
  // page 4.
  await userEvent.click(bar.find('a').get(2) as Element);
  expect(shown()).toBe('<, 2, 3, active 4, 5, 6, >');
  expect(handlePaginationClick.mock.calls).toEqual([
    [4, expect.objectContaining({ type: 'click' }), 10, 95],
  ]);
  expect(handlePaginationClick.mock.contexts).toEqual([scope]);
});

it('the keyboard turns page after page', async () => {
  show({ items: 30 });
  bar.find('.next').trigger('focus');
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard('{Enter}');
  // 30 items make 3 pages. After the first Enter the redrawn next link gets the focus back. After
  // the second there is no such link, so the focus moves to the current page.
  expect(shown()).toBe('<, 1, 2, active 3, active >');
  expect(document.activeElement?.textContent).toBe('3');
});

it('the owner moves, locks and counts anew without being told', () => {
  show({ handlePaginationClick }).wuxPagination('drawPage', 3);
  expect(shown()).toBe('<, 1, 2, active 3, 4, 5, >');
  bar.wuxPagination('disable');
  expect(shown()).toBe(['<', 1, 2, 3, 4, 5, '>'].map((text) => `disabled ${text}`).join(', '));
  bar.wuxPagination('enable').wuxPagination('updateItems', 31);
  expect(shown()).toBe('<, 1, 2, active 3, 4, >');
  const counts = ['getPagesCount', 'getItemsCount', 'getCurrentPage'] as const;
  expect(counts.map((name) => bar.wuxPagination(name))).toEqual([4, 31, 3]);
  expect(handlePaginationClick).not.toHaveBeenCalled();
  bar.wuxPagination('updateItemsOnPage', 20);
  // 31 items at 20 a page make 2 pages. Unlike the calls before, this one selects page 1 and so
  // tells the owner, without a click to pass on.
  expect(handlePaginationClick.mock.calls).toEqual([[1, undefined, 2, 31]]);
  bar.wuxPagination('destroy');
  expect(bar.children()).toHaveLength(0);
});

it('without items there is one page, and the bundle may name the steps', () => {
  vi.spyOn(VRB, 'getFWBundleValue').mockImplementation((key) =>
    key === 'PaginationNext' ? 'More' : '',
  );
  show({ items: 0 });
  expect(shown()).toBe('active <, active 1, active More');
});

it('an unknown method and one that fails only leave a line in the log', () => {
  const logged = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The first two names are not in the plugin's list. The third is, but no bar was made here, so
  // the call throws and the plugin logs the error.
  for (const name of ['_draw', 'constructor', 'redraw']) {
    expect(bar.wuxPagination(name as 'redraw')).toBeUndefined();
  }
  expect(logged.mock.calls.map(([text]) => text)).toEqual([
    expect.stringContaining('_draw'),
    expect.stringContaining('constructor'),
    expect.any(String),
  ]);
  expect(bar.children()).toHaveLength(0);
});
