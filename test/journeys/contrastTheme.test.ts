import type { Locator } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { openDesk } from './desktop/deskStage';

/** Returns the colour of an icon, and that of the element which it is drawn on. */
const colours = (icon: Locator) =>
  icon.evaluate((element) => {
    const colourOf = (part?: string) => getComputedStyle(element, part).backgroundColor;
    return { icon: colourOf('::before'), ground: colourOf() };
  });

it('with a contrast theme of the system, the desk shows which invoices are paid, and its icons', async () => {
  const { page, openTab, close } = await openDesk();
  onTestFinished(close);
  await page.emulateMedia({ forcedColors: 'active' });
  await openTab('Ledger');
  await openTab('Invoices');
  const grid = page.locator('#INVOICES_APP__GRID');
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
  await page.emulateMedia({ media: 'print' });
  expect(await ink()).toBe('rgb(29, 39, 51)');
});
