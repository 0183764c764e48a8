/*
 * Checks that elements in a text can't take the place of the parts that the app looks up by name.
 * The names are read from the sources once, when the module loads, and `showNames` then puts an
 * element with each of them into the page. Both tests do so before they work through their dialogs
 * and forms.
 */
import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { openScreen } from './marketStage';
import { openWebPage } from './web/stage';

/** Matches where the code looks for a part of the page or a global, or publishes an operation for scripts. */
const lookUp = /(?:(?:elementWithId|partWithId|ownGlobal)\('|publishOperations\(\{\s*)([\w-]+)/g;

/**
 * The path is relative to the working directory. Test files are left out, and the first group
 * holds the name: `elementWithId('FOOTER_DIV')` gives `FOOTER_DIV`.
 */
const names = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.test)\.ts$/.test(file))
  .flatMap((file) => [...readFileSync(`src/${file}`, 'utf8').matchAll(lookUp)])
  .map(([, name = '']) => name);

/** Adds an editor above the page, whose text has the names of all that the app looks for. */
const showNames = (page: Page) =>
  page.evaluate((ids) => {
    const editor = document.createElement('div');
    editor.contentEditable = 'true';
    for (const id of ids) editor.append(Object.assign(document.createElement('i'), { id }));
    // In front of the rest, since a lookup by id returns the first match in the document.
    document.body.prepend(editor);
  }, names);

it('a seller can change the picture and pay for an order, whatever names a text has', async () => {
  // Guards the pattern: if it matched nothing, the page would get no names and the test would
  // prove nothing.
  expect(names).toEqual(expect.arrayContaining(['FOOTER_DIV', 'getPaymentApiParams']));
  const { page, button, errors, close } = await openScreen('');
  onTestFinished(close);
  await showNames(page);
  await page.evaluate('vq.editUploadPicture()');
  const dialog = page.getByRole('dialog');
  await dialog.locator('input[type=file]').waitFor();
  await button('Cancel').click();
  await dialog.waitFor({ state: 'detached' });
  // Only the hash changes, so the document stays, and the added editor with it.
  await page.evaluate(() => location.assign('#WORKSPACE_ID=ORDERS_WS'));
  const order = page.locator('.ws-list-row').filter({ hasText: 'CN-2026-0004' });
  await order.getByRole('button', { name: 'Accept' }).click();
  await dialog.getByRole('combobox').selectOption('1 Sample Street, Pune');
  await expect.poll(() => button('Proceed to payment').last().isEnabled()).toBe(true);
  expect(errors).toEqual([]);
});

it('web pages tell the result of a change, whatever names a text has', async () => {
  const { page, openTab, press, acknowledge, errors } = await openWebPage('Catalogue');
  await showNames(page);
  await openTab('Suppliers');
  await page.getByRole('textbox', { name: 'Price, ' }).first().fill('3,100');
  await press('Save');
  await acknowledge('Your price list is saved.');
  expect(errors).toEqual([]);
});
