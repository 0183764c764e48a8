/*
 * Checks both scrolling panels in a real browser, since the results depend on true layout and
 * scroll positions. The button panel gets real clicks, while the drag panel gets mouse events at
 * exact points, which a helper counts from the corner of the body. Each test leaves its panel in a
 * shared variable, from which it is destroyed afterwards.
 */
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { Component } from '../../toolkit/base/component';
import '../../toolkit/toolkit';
import { ButtonScrollingPanel } from './buttonScrollingPanel';
import { DragScrollingPanel, type DragScrollingPanelSettings } from './dragScrollingPanel';

let panel: Component;

// A test that draws a panel has to store it in the variable, or it would stay on the page for the
// next test.
afterEach(() => panel.destroy());

test('a row that has no room scrolls by its buttons', async () => {
  // Five items of 100 px need 500 px: too much for a width of 300, but not for 520.
  const scrollCmp = Array.from({ length: 5 }, (_, index) => ({ width: 100, html: String(index) }));
  const row = new ButtonScrollingPanel({
    scrollCmp,
    width: 300,
    amountOfxScroll: 100,
    autoScroll: false,
    renderTo: document.body,
  });
  panel = row;
  const [back, on] = row.element.querySelectorAll('.x-tool') as unknown as [Element, Element];
  await userEvent.click(on);
  expect(row.body.scrollLeft).toBe(100);
  await userEvent.click(back);
  expect(row.body.scrollLeft).toBe(0);
  row.setWidth(520);
  // The class that governs the buttons may change only after the resize event, so this waits.
  await expect.poll(() => on.checkVisibility()).toBe(false);
});

/**
 * Draws a map of 900 px in a panel of 300 px, so there is room to scroll on both axes. Settings
 * given by the test win over the defaults, including the content.
 */
function drawMap(settings: DragScrollingPanelSettings = {}) {
  const map = document.createElement('div');
  Object.assign(map.style, { width: '900px', height: '900px' });
  const size = { width: 300, height: 300 };
  const drawn = new DragScrollingPanel({
    ...size,
    html: map,
    renderTo: document.body,
    ...settings,
  });
  panel = drawn;
  const { body } = drawn;
  const { left, top } = body.getBoundingClientRect();
  const fire = (type: string, x: number, y: number) =>
    body.dispatchEvent(
      new MouseEvent(type, {
        clientX: left + x,
        clientY: top + y,
        bubbles: true,
        cancelable: true,
      }),
    );
  return { body, fire, scrolled: () => [body.scrollLeft, body.scrollTop] };
}

test('the content follows the pointer, and each axis stops at its own end', () => {
  const { body, fire, scrolled } = drawMap();
  fire('mousedown', 200, 100);
  fire('mousemove', 190, 100);
  // The first move only stores its position, so nothing has scrolled yet.
  expect(scrolled()).toEqual([0, 0]);
  fire('mousemove', 140, 120);
  // From 190 to 140 gives 50 to the right. From 100 to 120 would give -20, but the top can't go
  // below 0.
  expect(scrolled()).toEqual([50, 0]);
  expect(body.className).toContain('vq-grabbing');
  fire('mousemove', 140, -40);
  // The pointer is now above the panel and still counts: 120 - (-40) = 160.
  expect(scrolled()).toEqual([50, 160]);
  fire('mouseup', 140, -40);
  expect(body.className).not.toContain('vq-grabbing');
  fire('mousemove', 0, 0);
  expect(scrolled()).toEqual([50, 160]);
});

test.each([
  ['a block', '<div style="width: 900px; height: 900px">Plan</div>'],
  ['a part of the width', '<div style="width: 300%; height: 900px">Plan</div>'],
  [
    'a picture',
    `<img style="width: 900px; height: 900px" src="data:image/gif;base64,R0lGODlhAQABAAAAACw=">`,
  ],
])('content that is given as markup is dragged with the panel: %s', async (_, html) => {
  const { body, fire, scrolled } = drawMap({ html });
  await expect.poll(() => body.scrollWidth).toBeGreaterThan(800);
  fire('mousedown', 200, 200);
  fire('mousemove', 190, 200);
  fire('mousemove', 140, 160);
  expect(scrolled()).toEqual([50, 40]);
});

test('markup in the panel paints nothing outside it', async () => {
  const html = '<div style="position: fixed; inset: 0; height: 900px">Over everything</div>';
  const { body } = drawMap({ html });
  await expect.poll(() => body.querySelector('vq-markup > div')).not.toBeNull();
  const { right, bottom } = body.getBoundingClientRect();
  expect(body.contains(document.elementFromPoint(right - 5, bottom - 20))).toBe(true);
  expect(body.contains(document.elementFromPoint(right + 5, bottom - 20))).toBe(false);
});

test('movements outside the panel count only where they are wanted', () => {
  const { fire, scrolled } = drawMap({ dragOutOfBound: false });
  fire('mousedown', 210, 100);
  fire('mousemove', 200, 100);
  // A top of 0 lies on the edge, which counts as outside.
  fire('mousemove', 150, 0);
  expect(scrolled()).toEqual([0, 0]);
  fire('mousemove', 150, 90);
  // Measured from (200, 100), because the point outside wasn't stored: 200 - 150 = 50 and 100 - 90
  // = 10.
  expect(scrolled()).toEqual([50, 10]);
  fire('mouseup', 150, 90);
});
