/*
 * Renders tabs with the plug-in and measures where the button lies, first with room to spare and
 * then with too many tabs. A plain component shows that the plug-in adds nothing where there are
 * no tabs.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Component } from '../toolkit/base/component';
import { Tabs } from '../toolkit/tabs/tabs';
import { AddTabButton } from './addTabButton';

afterEach(() => {
  document.body.replaceChildren();
});

test('the button follows the last tab, stays in sight and changes no tab', async () => {
  await page.viewport(1200, 800);
  const onAddTabClick = vi.fn();
  const tab = (title: string) => ({ title });
  const tabs = new Tabs({
    width: 600,
    plugins: [new AddTabButton()],
    addTabText: '+',
    onAddTabClick,
    items: ['Orders', 'Invoices'].map(tab),
    renderTo: document.body,
  } as object);
  const button = page.getByRole('button', { name: 'New workspace' });
  const area = () => button.element().getBoundingClientRect();
  const lastTab = () =>
    [...document.querySelectorAll('[role=tab]')].at(-1)?.getBoundingClientRect();
  expect(area().left).toBe(lastTab()?.right);
  // Twenty tabs don't fit into 600 pixels, so the strip has to scroll; the test waits for that
  // before it measures again.
  tabs.add(Array.from({ length: 18 }, (_, number) => tab(`Seller ${number}`)));
  await expect.poll(() => document.querySelector('.x-tab-scrolling')).toBeTruthy();
  expect(area().right).toBeLessThan(600);
  await userEvent.click(button);
  // The recorded context is the `this` of the call, which must be the tabs themselves.
  expect(onAddTabClick.mock.contexts).toEqual([tabs]);
  expect(tabs.getActiveTab()).toBe(tabs.items[0]);
  // The press must not move the focus to the button.
  expect(document.activeElement).toBe(document.body);
});

test('a component that has no tabs stays as it is', () => {
  const plain = new Component({ plugins: [new AddTabButton()], renderTo: document.body });
  expect(plain.element.childNodes).toHaveLength(0);
});
