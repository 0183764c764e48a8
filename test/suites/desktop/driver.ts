/*
 * Tells the shared binding suite how to start the desktop, change its workspace, and find widgets,
 * dialogs and lists in its markup. Workspaces are reached through their tabs, so `startAt` first
 * opens the home page and then clicks a tab if needed. The list types share the locators for rows
 * and sorters, and differ in how they show more rows: two scroll, and the classic grid turns
 * pages.
 */
import type { Locator, Page } from 'playwright-core';
import { desk } from '../../journeys/marketStage';
import type { BindingDriver, ListDriver } from '../binding/driver';

const tab = (page: Page, workspaceId: string) => page.locator(`[data-tab-id="${workspaceId}"]`);

const goTo = (page: Page, workspaceId: string) => tab(page, workspaceId).click();

const table: Pick<ListDriver, 'rows' | 'sorter'> = {
  rows: (frame) => frame.locator('tr[data-row-index]'),
  sorter: (frame, columnId) => frame.locator(`th[data-column-id=${columnId}]`),
};

/** Scrolls a list, and waits until its page has noticed. */
const scroll = (frame: Locator, to: 'end' | 'next') =>
  frame.locator('.vq-grid-box').evaluate(async (box, target) => {
    const picture = () => new Promise((resolve) => requestAnimationFrame(resolve));
    const rowHeight = box.querySelector<HTMLElement>('tr[data-row-index]')?.offsetHeight ?? 0;
    // Moves on by 45 rows, so rows of 20 pixels give 900 pixels. Without a drawn row the height is
    // 0, and the list stays where it is.
    if (target === 'next') box.scrollTop += 45 * rowHeight;
    else {
      // If the list is already there, it moves up and down again.
      box.scrollTop -= 50;
      // Browsers report scrolling once per frame, so the move up must last for a frame to count as
      // a step of its own.
      await picture();
      // The full height is more than the list can scroll, and the browser stops at the end.
      box.scrollTop = box.scrollHeight;
    }
    // In a frame, scroll events come before the callbacks of `requestAnimationFrame`, so the
    // page's listeners have run when this returns.
    await picture();
  }, to);

/**
 * Matches the button only while it is enabled, so a click waits for that, and on a page where it
 * is disabled the locator finds nothing.
 */
const nextPage = (frame: Locator) =>
  frame.getByRole('button', { name: 'Next page', disabled: false });

export const desktopDriver: BindingDriver = {
  binding: 'desktop',
  device: desk,
  async startAt(app, workspaceId) {
    await app.startAtHome();
    // Until a tab is selected, the check below couldn't tell whether the wanted workspace is
    // already open.
    await app.page.locator('[data-tab-id][aria-selected="true"]').waitFor();
    // A message that is already open covers the tabs.
    const isOpen = await tab(app.page, workspaceId).getAttribute('aria-selected');
    if (isOpen !== 'true') await goTo(app.page, workspaceId);
  },
  goTo,
  frame: (page, widgetId) => page.locator(`[data-item-id="${widgetId}_PORTLET"]`),
  // The mask of the whole page is also a dialog.
  dialogs: (page) => page.locator('dialog:not(.vq-mask)'),
  loadingSigns: (page) => page.locator('.vq-mask'),
  lists: {
    PAGING: { ...table, showNext: (frame) => scroll(frame, 'end') },
    LIST: { ...table, showNext: (frame) => scroll(frame, 'next'), drawsInSight: true },
    CLASSIC_GRID: {
      ...table,
      showNext: (frame) => nextPage(frame).click(),
      next: nextPage,
      previous: (frame) => frame.getByRole('button', { name: 'Previous page' }),
    },
  },
  exemptions: {
    'a workspace opens from the address':
      'The desktop opens its first workspace, whatever the address.',
    'a screen reader hears which screen has opened, also on the way back':
      "A workspace's tab has the focus, and names it.",
  },
};
