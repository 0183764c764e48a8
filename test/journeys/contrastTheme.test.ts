/*
 * These journeys check colours by reading computed styles in the page. The first compares an icon
 * with what lies behind it, while the system's contrast theme is on; the second reads one chart
 * label twice, before and after the switch to print. Each test hands the closing of its desk to
 * onTestFinished right after opening it, so a failed expectation still closes it.
 */
import type { Locator } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { column, recordMenu, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { openDesk } from './desktop/deskStage';

/** Returns the colour of an icon, and that of the element which it is drawn on. */
const colours = (icon: Locator) =>
  icon.evaluate((element) => {
    // Without a part this reads the element itself. The icon's colour is the background of its
    // ::before box, so it isn't the text colour that counts here.
    const colourOf = (part?: string) => getComputedStyle(element, part).backgroundColor;
    return { icon: colourOf('::before'), ground: colourOf() };
  });

it('with a contrast theme of the system, the desk shows the ticks of a list, and its icons', async () => {
  const list = widget('L1', 'PAGING', {
    view: { FLD_CONTEXT_ACTION_IND: 'Y', FLD_COLUMN_LIST: [column('PAID', 'boolcheck')] },
    menu: recordMenu(['SHOW']),
    records: [{ PAID: 'Y' }],
  });
  const workspaces = [workspace('WS1', [layout('LAYOUT1', [list])])];
  const { page, close } = await openDesk({ widgets: [list], workspaces });
  onTestFinished(close);
  await page.emulateMedia({ forcedColors: 'active' });
  const grid = page.locator('#L1__GRID');
  const tick = await colours(grid.locator('.x-grid3-check-col-on').first());
  expect(tick.icon).not.toBe(tick.ground);
  const menu = await colours(grid.locator('.vq-picture').first());
  const paper = await page.evaluate(() => getComputedStyle(document.body).backgroundColor);
  expect(menu.icon).not.toBe(paper);
});

it('with light texts on black as a contrast theme, the desk still prints dark texts', async () => {
  const { page, openTab, close } = await openDesk();
  onTestFinished(close);
  await page.emulateMedia({ forcedColors: 'active', colorScheme: 'dark' });
  await openTab('Sales charts');
  const label = page.locator('.vq-chart text').first();
  await label.waitFor();
  const ink = () => label.evaluate((text) => getComputedStyle(text).fill);
  expect(await ink()).toBe('rgb(255, 255, 255)');
  // Options that are left out keep their values, so forced colours and the dark scheme still apply
  // while the page is printed.
  await page.emulateMedia({ media: 'print' });
  expect(await ink()).toBe('rgb(29, 39, 51)');
});
