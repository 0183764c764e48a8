/*
 * Draws Tabs panels into a real browser page and checks them through what the user meets: handles
 * found by role, mouse clicks, key presses and the visibility of elements. The tests share the
 * page body and its text direction, so both are reset after each test. Helpers draw a panel from a
 * list of names, each name serving as item id, title and text of one tab.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Component } from '../base/component';
import { Tabs, type TabsSettings } from './tabs';

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
  document.body.removeAttribute('dir');
});

const titles = ['Orders', 'Invoices', 'Sellers'];

const tab = (title: string) => ({ itemId: title, title, html: `${title} of May` });

/**
 * The caller's settings come after the defaults and so can replace size and items, but never the
 * place of rendering.
 */
const draw = (settings: TabsSettings = {}, names = titles) =>
  new Tabs({
    width: 600,
    height: 300,
    items: names.map(tab),
    ...settings,
    renderTo: document.body,
  });

const handle = (name: string) => page.getByRole('tab', { name });

test('a click opens a tab, which is drawn then, and the events come in order', async () => {
  const tabs = draw();
  const heard: string[] = [];
  for (const child of tabs.items) {
    for (const event of ['activate', 'deactivate']) {
      child.on(event, () => void heard.push(`${event} ${child.itemId}`));
    }
  }
  tabs.on('tabchange', (_: Tabs, { itemId }: Component) => void heard.push(`tabchange ${itemId}`));
  expect(tabs.items.map(({ rendered }) => rendered)).toEqual([true, false, false]);
  await userEvent.click(handle('Invoices'));
  // The tab is already open, so setActiveTab returns before it fires anything, and three events
  // are heard instead of six.
  await userEvent.click(handle('Invoices'));
  expect(heard).toEqual(['deactivate Orders', 'activate Invoices', 'tabchange Invoices']);
  await expect
    .element(page.getByRole('tabpanel', { name: 'Invoices' }))
    .toHaveTextContent('Invoices of May');
  expect(document.querySelectorAll('[aria-selected=true]')).toHaveLength(1);
  // A listener that returns false makes setActiveTab stop before the layout changes, so Invoices
  // stays open.
  tabs.on('beforetabchange', () => false);
  tabs.setActiveTab('Sellers');
  expect(tabs.getActiveTab()?.itemId).toBe('Invoices');
});

test('arrows move along the strip, Enter opens, and Tab leaves it', async () => {
  document.body.dir = 'rtl';
  const tabs = draw({ activeTab: 'Invoices' });
  expect(tabs.getActiveTab()).toBe(tabs.items[1]);
  tabs.items[2]?.disable();
  await userEvent.tab();
  // From right to left, ArrowLeft leads towards the disabled Sellers. Had it landed there,
  // ArrowRight would have come back to Invoices instead of reaching Orders.
  await userEvent.keyboard('{ArrowLeft}{ArrowRight}{Enter}');
  expect(tabs.getActiveTab()).toBe(tabs.items[0]);
  expect(document.activeElement).toBe(handle('Orders').element());
  await userEvent.tab();
  expect(document.activeElement?.role).not.toBe('tab');
});

test('the strip follows titles, order and removal, and shows texts as their characters', () => {
  const tabs = draw({}, ['Orders', 'Invoices']);
  tabs.insert(0, tab('First'));
  (tabs.items[1] as Tabs).setTitle('<img src=x>');
  const texts = () =>
    [...document.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent);
  expect(texts()).toEqual(['First', '<img src=x>', 'Invoices']);
  // The item id is still "Orders" after the new title. This is also the open tab, so its removal
  // makes the layout open another.
  tabs.remove('Orders');
  expect(texts()).toEqual(['First', 'Invoices']);
  expect(tabs.getActiveTab()?.element.checkVisibility()).toBe(true);
});

test('many tabs scroll, and the open one is brought into sight', async () => {
  const tabs = draw(
    {},
    Array.from({ length: 20 }, (_, number) => `Seller ${number}`),
  );
  const strip = document.querySelector('.vq-tab-strip') as HTMLElement;
  await expect.poll(() => strip.className).toContain('x-tab-scrolling');
  // Names match as substrings: "Seller 1" would find "Seller 10" too, and element() would throw.
  // "Seller 0" and "Seller 19" match one handle each.
  const isInSight = (name: string) => {
    const { left, right } = handle(name).element().getBoundingClientRect();
    return left >= 0 && right <= 600;
  };
  tabs.setActiveTab(19);
  expect([isInSight('Seller 0'), isInSight('Seller 19')]).toEqual([false, true]);
  const back = strip.querySelector('.vq-scroll-back') as HTMLElement;
  for (const _ of tabs.items) back.click();
  expect(isInSight('Seller 0')).toBe(true);
  // The slice is a copy, so removing from the panel skips no tab. Two of the twenty remain.
  for (const { itemId = '' } of tabs.items.slice(2)) tabs.remove(itemId);
  await expect.poll(() => strip.className).not.toContain('x-tab-scrolling');
});

test('the strip has the classes and styles of its settings, and one of them hides it', () => {
  const strips = ['own-strip wide', 'own-strip hide-header'].map((cls) => {
    // Both strips stay in the page together, so each needs its own id, such as "own-strip-wide".
    const headerCfg = { id: cls.replace(' ', '-'), cls, style: 'background: rgb(1, 2, 3)' };
    draw({ headerCfg });
    return document.querySelector(`.vq-tab-strip#${headerCfg.id}.own-strip`) as HTMLElement;
  });
  expect(strips.map((strip) => strip.checkVisibility())).toEqual([true, false]);
  expect(getComputedStyle(strips[0] as Element).backgroundColor).toBe('rgb(1, 2, 3)');
});
