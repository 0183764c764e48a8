import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectNoLeftovers } from '../leftovers';
import { tapPause } from '../tapPause';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk({ settings: { setApplicaionLayout: 'MENU' } });
  ({ page } = desk);
});

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

it('widgets that the user closes and reopens leave nothing behind', async () => {
  const contacts = desk.frame('DESK_CONTACTS_APP');
  const tab = (name: string) => page.getByRole('tab', { name });
  await expectNoLeftovers(desk, async () => {
    // While the widgets load, their loading sign may cover the target in the middle of a click.
    await desk.atRest();
    await contacts.getByRole('button', { name: 'Close' }).click();
    // The layer only shows for a moment, unless it is opened explicitly.
    await page.locator('#dock_menu_layout_show_icon').click();
    await page.locator('#DOCK_LAYER_MENU').getByRole('button').click();
    await contacts.waitFor();
    await tab('This week').click();
    await desk.frame('DESK_BIDS_APP').waitFor();
    await tab('Today').click();
    await contacts.waitFor();
  });
});

it('menus and windows leave nothing behind', async () => {
  const dialogs = page.getByRole('dialog');
  // All menus share a pause after each click, which a fast machine wouldn't keep.
  await page.evaluate('MENUCLICKTIMESET = 0');
  await expectNoLeftovers(desk, async () => {
    await press('Menu');
    await press('My desk');
    await press('Look');
    await page.getByRole('menuitem', { name: 'Frame' }).hover();
    await page.getByRole('menuitemradio', { name: 'Menu' }).waitFor();
    await page.keyboard.press('Escape');
    await page.keyboard.press('Escape');
    // The app would take a click right after the last one for a double click.
    await setTimeout(tapPause);
    await page.locator('[data-item-id=MESSAGES]').click();
    await dialogs.getByRole('button', { name: 'Close' }).click();
    await page.locator('#picedit').click();
    await page.getByRole('menuitem', { name: 'Change Picture' }).click();
    await dialogs.getByRole('button', { name: 'Cancel' }).click();
    await expect.poll(() => dialogs.count()).toBe(0);
  });
});
