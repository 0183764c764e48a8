/*
 * Waits for two ads to appear in turn in the banner's iframe, then leaves the workspace and
 * returns inside the check for leftovers. Page errors fail the test in afterEach.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk();
});

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

it('the ads of a workspace take turns, and nothing is left of them elsewhere', async () => {
  const { page } = desk;
  const banner = desk.frame('DESK_ADS_APP').frameLocator('iframe').first();
  await desk.openTab('Shortcuts');
  for (const text of ['Parcels fetched', 'Credit against']) {
    await banner.getByText(text).waitFor();
  }
  await expectNoLeftovers(desk, async () => {
    await desk.openTab('Notices');
    // This count doesn't wait, so the iframes must be gone once the other tab is open.
    expect(await page.locator('iframe').count()).toBe(0);
    await desk.openTab('Shortcuts');
    await banner.getByText('Parcels fetched').waitFor();
  });
});
