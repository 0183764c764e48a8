/*
 * Opens two calendars on a desk that is laid out with a menu: the window with the holidays, and a
 * widget that marks its records on their days. In both tests a function named look goes through
 * the calendar once, and is then repeated inside the check for leftovers.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectNoLeftovers } from '../leftovers';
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

it('the menu opens the holidays, which leave nothing behind', async () => {
  const window = page.getByRole('dialog', { name: 'Holidays' });
  // Ends with the window closed, so that it can run again and the check finds the page as it was
  // before.
  const look = async () => {
    await window.locator('.ux-cal-WeekEndHoliday').first().hover();
    await page.getByRole('tooltip').getByText('Weekend Day').waitFor();
    await window.getByRole('button', { name: 'Month after' }).click();
    await window.getByRole('button', { name: 'Close' }).click();
    await expect.poll(() => window.count()).toBe(0);
  };
  await page.getByText('Holidays', { exact: true }).click();
  await look();
  // The first round ran outside the check, so whatever the first opening loads and keeps is there
  // already and doesn't count as left behind.
  await expectNoLeftovers(desk, async () => {
    await page.evaluate('vq.common.holidaycalendar()');
    await look();
  });
});

it('a widget shows its records on their days, also when it opens again', async () => {
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  // The drawer is still sliding in, and a click beside its entry would close it.
  await page.getByRole('button', { name: 'Widgets', exact: true }).dispatchEvent('click');
  const calendar = desk.frame('CALENDAR_EXAMPLE_APP');
  const press = (name: string) => calendar.getByRole('button', { name }).click();
  const look = async () => {
    await calendar.locator('.ux-cal-highlight').first().hover();
    await page.getByRole('tooltip').getByText('Payment for desk lamps due').waitFor();
  };
  await look();
  await press('Collapse');
  await press('Expand');
  const isRefresh = { WIDGET_ID: 'CALENDAR_EXAMPLE_APP', REFRESH_DATA: 'Y' };
  // Expanding asks the server for the records again. The poll waits for that request, whatever
  // other fields it has.
  await expect
    .poll(() => desk.server.requests.map(({ fields }) => fields))
    .toContainEqual(expect.objectContaining(isRefresh));
  // The loading sign of the refresh may cover the target in the middle of a click.
  await desk.atRest();
  await expectNoLeftovers(desk, async () => {
    // The widget is closed and opened again from the layer of the menu, and its tooltip must work
    // as before.
    await press('Close');
    await page.locator('#dock_menu_layout_show_icon').click();
    // This layer is also sliding in.
    await page.locator('#DOCK_LAYER_MENU').getByRole('button').dispatchEvent('click');
    await look();
  });
});
