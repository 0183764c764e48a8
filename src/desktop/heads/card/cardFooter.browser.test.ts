/*
 * Drives the footer of the card layout in a browser, with two tabs of which the first is the
 * landing page. Each test leaves that page for DESK, fills the dock model and then works the
 * banner by pointer, press or key. The tabs must be the workspace manager before the footer is
 * made, because its constructor attaches the listeners that show and hide the banner to them. The
 * dock model outlives a test, so it is emptied after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { VCDM } from '#workspace/dock/dockModel';
import { Tabs } from '../../toolkit/tabs/tabs';
import { Viewport } from '../../toolkit/viewport/viewport';
import { CardFooter } from './cardFooter';
import '../../toolkit/layouts/flowLayouts';

let screen: Viewport;
let tabs: Tabs;

beforeEach(async () => {
  await page.viewport(1280, 800);
  tabs = new Tabs({ flex: 1, items: [{ itemId: 'MASTER_PANEL' }, { itemId: 'DESK' }] });
  workspaceMetadata.setWorkspaceManager(tabs);
  screen = new Viewport({ items: [tabs, new CardFooter()] });
});

afterEach(() => {
  screen.destroy();
  VCDM.emptyAppDock();
});

const banner = page.getByRole('button', { name: 'Closed apps' });
const catalogue = page.getByRole('dialog', { name: 'Closed apps' });
const icon = (name: string) => catalogue.getByRole('button', { name });

/** Raises the event of a pointer. Those of the browser come at times that the test can't know. */
const pointer = (type: 'pointermove' | 'pointerenter') =>
  banner.element().dispatchEvent(new PointerEvent(type, { pointerType: 'mouse' }));

test('the catalogue opens from its banner, and closes at the next click or by Escape', async () => {
  await expect.element(banner).not.toBeInTheDocument();
  tabs.activate('DESK');
  // The dock has no items yet, so this press must do nothing.
  (banner.element() as HTMLElement).click();
  await expect.element(catalogue).not.toBeInTheDocument();
  VCDM.populateAppDockModel([{ isHomeIcon: 'Y' }, { id: 'ORDERS', label: 'Orders' }]);
  // The pointer has already opened the catalogue, so this press hits the window.
  await expect.element(banner).toBeVisible();
  pointer('pointermove');
  await expect.element(icon('Orders')).toBeVisible();
  const { left, top } = document.querySelector('.floatingbanner')?.getBoundingClientRect() ?? {};
  const press = (clientX = 0, clientY = 0) =>
    document
      .querySelector('#footerWin')
      ?.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX, clientY }));
  // The edges of the banner count as part of it, so a click at its corner leaves the catalogue
  // open. Without arguments, press clicks at 0, 0, which is beside the banner.
  press(left, top);
  await expect.element(icon('Orders')).toBeVisible();
  press();
  await expect.element(catalogue).not.toBeInTheDocument();

  (banner.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(icon('Orders')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(catalogue).not.toBeInTheDocument();
  expect(document.activeElement).toBe(banner.element());
});

test('Escape closes the catalogue also while the mouse rests on the banner', async () => {
  tabs.activate('DESK');
  VCDM.populateAppDockModel([{ id: 'ORDERS', label: 'Orders' }]);
  await expect.element(banner).toBeVisible();
  pointer('pointermove');
  await expect.element(icon('Orders')).toBeVisible();
  // With setTimeout faked, 1000 ms pass at once. That is five times the pointing delay of 200 ms,
  // so a timeout started by the enter event would have reopened the catalogue.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await userEvent.keyboard('{Escape}');
  pointer('pointerenter');
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  // This looks at the page once, while expect.element would retry and could miss a catalogue that
  // was open for a moment.
  expect(catalogue.query()).toBeNull();
});

test('the home icon leads back to the landing page', async () => {
  tabs.activate('DESK');
  VCDM.populateAppDockModel([{ isHomeIcon: 'Y' }]);
  await expect.element(banner).toBeVisible();
  pointer('pointermove');
  await expect.element(icon('HOME')).toBeVisible();
  (icon('HOME').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  expect(tabs.getActiveTab()?.itemId).toBe('MASTER_PANEL');
  await expect.element(catalogue).not.toBeInTheDocument();
});
