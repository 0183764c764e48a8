/*
 * Lays out a viewport of three children in a real page and checks which share of the height each
 * gets when content, visibility or page size changes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { Component } from '../base/component';
import { Viewport } from './viewport';

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
});

test('the middle takes what header and footer leave, and the page never scrolls', async () => {
  // A hundred paragraphs are far higher than the page, so the middle must scroll by itself.
  const orders = { xtype: 'component', html: '<p>Order</p>'.repeat(100) };
  const viewport = new Viewport({
    items: [{}, { flex: 1, layout: 'fit', autoScroll: true, items: [orders] }, {}],
  });
  const [header, middle, footer] = viewport.items as [Viewport, Viewport, Viewport];
  const heights = () => viewport.items.map((child: Component) => child.getHeight());
  expect(heights()).toEqual([0, 800, 0]);

  header.add({ xtype: 'component', height: 60 });
  footer.add({ xtype: 'component', height: 40 });
  viewport.doLayout();
  expect(heights()).toEqual([60, 700, 40]);
  // The middle takes over the 40 pixels of the hidden footer without a call of doLayout: 800 - 60
  // = 740.
  footer.hide();
  expect(heights()).toEqual([60, 740, 0]);
  await page.viewport(1024, 700);
  expect([viewport.getWidth(), middle.getHeight()]).toEqual([1024, 640]);
  const { scrollHeight, clientHeight } = document.documentElement;
  expect(scrollHeight).toBe(clientHeight);
});
