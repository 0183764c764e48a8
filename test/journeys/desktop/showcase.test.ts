/*
 * Builds the showcase into a temporary folder and opens the result in a real browser, so the tests
 * run against built files and not the sources. The build and the browser are shared by all tests,
 * while openShowcase gives each one a context of its own and a list of the problems the page
 * reports. One test looks for leftovers of a destroyed screen, the other uses only the keyboard.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Browser, Locator } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import { showcaseBuild } from '../../desktop/vite.config';
import { expectNoLeftovers } from '../leftovers';
import { launchBrowser, openPackage } from '../package';
import { watchWork } from '../rest';

let browser: Browser;
/**
 * Created while the module loads, so the folder is known to the cleanup even if the build fails.
 */
const folder = mkdtempSync(path.join(tmpdir(), 'showcase-'));

beforeAll(async () => {
  // Without this flag Vite would also look for a configuration file and merge it in.
  await build({ ...showcaseBuild(folder), configFile: false });
  browser = await launchBrowser();
});

afterAll(async () => {
  // The browser is undefined if the build or the launch failed, and the folder must still be
  // removed.
  await browser?.close();
  rmSync(folder, { recursive: true });
});

async function openShowcase() {
  const context = await browser.newContext({ viewport: { width: 1200, height: 800 } });
  // Registered right after the context is created, so it is closed even if a later step of the
  // opening fails.
  onTestFinished(() => context.close());
  const page = await openPackage(context, folder);
  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(String(error)));
  page.on('console', (message) => message.type() === 'error' && problems.push(message.text()));
  // The listeners and the watch are attached before the page goes to index.html, so errors and
  // work during its start are noticed too.
  const { atRest } = await watchWork(page);
  await page.goto(new URL('index.html', page.url()).href);
  await page.getByRole('tab', { name: 'Overview' }).waitFor();
  return { page, atRest, problems };
}

test('a screen that is built and destroyed again and again leaves nothing behind', async () => {
  const { page, atRest, problems } = await openShowcase();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await expectNoLeftovers({ page, atRest }, async () => {
    for (const name of ['Order', 'Delivery note', 'Buyers'])
      await page.getByRole('tab', { name, exact: true }).click();
    await page.getByRole('tab', { name: 'Invoices' }).click();
    await page.getByRole('gridcell', { name: 'Office chairs' }).first().dblclick();
    await page.getByRole('textbox', { name: 'Goods' }).fill('Chairs');
    await button('Notify').click();
    await button('Postpone').click();
    await page.getByRole('dialog').getByRole('button', { name: 'More' }).click();
    await page.getByRole('menuitem', { name: 'Print' }).waitFor();
    // The screen is opened anew while the dialog and its menu are still showing, so these have to
    // be cleared away along with it.
    await page.evaluate(() => showcase.open());
  });
  expect(problems).toEqual([]);
});

test('the keyboard alone reaches and works all controls', async () => {
  const { page, problems } = await openShowcase();
  const dialog = page.getByRole('dialog', { name: 'Postpone the delivery' });
  const control = (role: 'button' | 'textbox' | 'combobox', name: string) =>
    dialog.getByRole(role, { name, exact: true });
  const isFocused = (locator: Locator) =>
    locator.evaluate((element) => element === document.activeElement);
  const hasFocus = (locator: Locator) => expect.poll(() => isFocused(locator)).toBe(true);
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  const tabTo = async (locator: Locator) => {
    // There is no limit to the loop: a control that Tab never reaches ends in the timeout of the
    // test.
    while (!(await isFocused(locator))) await press('Tab');
  };

  // The first Tab lands on the button that opens the dialog, and the focus has to move into its
  // first field by itself.
  await press('Tab', 'Enter');
  await hasFocus(control('combobox', 'Buyer'));
  await press('ArrowDown', 'ArrowDown', 'Enter');
  expect(await control('combobox', 'Buyer').inputValue()).toBe('Directorate of Accounts');
  await press('Tab', 'ArrowDown', 'ArrowDown', 'Enter');
  expect(await control('textbox', 'Delivery').inputValue()).toBe('17/02/2026');
  // Picking a day must hand the focus back to the field, or the count of Tabs in the next step
  // would be wrong.
  await hasFocus(control('textbox', 'Delivery'));
  await press('Tab', 'Tab', 'Enter', 'ArrowRight', 'ArrowDown');
  await hasFocus(page.getByRole('menuitem', { name: 'All contracts' }));
  // One Escape is for the inner menu and one for the outer; the dialog must stay open, with the
  // focus on the button that opened the menu.
  await press('Escape', 'Escape');
  await hasFocus(control('button', 'More'));
  await press('Escape');
  // Closing the dialog returns the focus to where it was before the dialog opened.
  await hasFocus(page.getByRole('button', { name: 'Postpone', exact: true }));

  const list = page.getByRole('listbox');
  await tabTo(list);
  await press('ArrowDown', 'Space');
  expect(await page.getByRole('option', { selected: true }).textContent()).toBe(
    'Civil Hospital, Nashik',
  );
  // One Tab leaves the list, and the other keys then move within the next control: End to its last
  // item, ArrowLeft one back.
  await press('Tab', 'End', 'ArrowLeft', 'Enter');
  await page.getByRole('listbox', { name: 'Favourites, in order' }).waitFor();
  // Returns to the first item, because the steps below use the list of the first screen again.
  await press('Home', 'Enter');

  const icon = page.getByRole('button', { name: 'Incidents', exact: true });
  await tabTo(icon);
  await press('Enter');
  await page.getByRole('heading', { name: 'Incidents' }).waitFor();
  // The icon gives way to the opened panel, so it must no longer be found.
  expect(await icon.count()).toBe(0);
  const bar = page.getByRole('separator', { name: 'Resize' });
  await tabTo(bar);
  const widthOf = async () => (await list.boundingBox())?.width;
  const width = Number(await widthOf());
  await press('ArrowRight');
  // One press moves the bar by ten pixels, so a list of 300 grows to 310. If the list had no box,
  // the width would be NaN and nothing could match.
  await expect.poll(widthOf).toBe(width + 10);
  expect(problems).toEqual([]);
});
