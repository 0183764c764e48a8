/*
 * Uses the favourite apps of the desk by key and by mouse, always starting in the Shortcuts
 * workspace that beforeEach opens. Focus is checked after each step by key, since a user without a
 * mouse depends on where it goes when a window closes or an app disappears.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk();
  ({ page } = desk);
  await desk.openTab('Shortcuts');
});

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Polls, because the focus may move only after a window has closed or an answer has arrived.
 */
const hasFocus = (name: string) =>
  expect.poll(() => button(name).evaluate((one) => one === document.activeElement)).toBe(true);

it('a favourite app is added, opened and removed by key', async () => {
  const ledger = page.getByRole('checkbox', { name: 'Ledger' });
  await button('Add apps').press('Enter');
  await ledger.press('Space');
  await button('Save').press('Enter');
  // The focus returns to the button that opened the window. The Tab presses below start from
  // there, so this has to hold before they are counted.
  await hasFocus('Add apps');
  for (const name of ['Collapse', 'Book a pickup', 'Ledger']) {
    await page.keyboard.press('Tab');
    await hasFocus(name);
  }
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: 'Ledger', selected: true }).waitFor();

  // The server has stored it.
  await desk.openTab('Shortcuts');
  await button('Ledger').press('Delete');
  // The focused icon has just been removed, so the focus moves to the app before it instead of
  // being lost.
  await hasFocus('Book a pickup');
  expect(await button('Ledger').count()).toBe(0);
});

it('an app that opens in the workspace is not covered by the maximized widget with its icon', async () => {
  // The sample does not show the tool.
  const tool = desk.frame('DESK_APPS_APP').locator('[data-tool=maximize]');
  // The click is made by script, since Playwright would wait for a hidden tool to become visible.
  await tool.evaluate((element) => (element as HTMLElement).click());
  await page.getByRole('dialog').getByRole('button', { name: 'Deliveries' }).click();
  await desk.frame('DESK_OPENED_APP').getByText('Deliveries', { exact: true }).waitFor();
  await desk.atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('apps and the window with further ones leave nothing behind', async () => {
  await expectNoLeftovers(desk, async () => {
    await button('Add apps').click();
    await button('Cancel').click();
    await desk.openTab('Notices');
    await desk.openTab('Shortcuts');
    // The apps must be drawn again before the check compares the page with its earlier state.
    await button('Stores').waitFor();
  });
});
