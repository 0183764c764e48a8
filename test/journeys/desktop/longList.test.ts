/*
 * Checks that a list of ten thousand entries stays usable while just a small part of it is in the
 * page. A single test jumps to the end, styles and selects there, lets a jump to the middle fail,
 * and returns to the start by sorting. Each step builds on the position that the one before has
 * left.
 */
import { afterEach, expect, it } from 'vitest';
import { testUser } from '#server/testUser';
import { type App, openApp } from '../app';
import { desk } from '../marketStage';

let app: App;
afterEach(() => app.close());

it('a keeper of the ledger goes to the last of ten thousand entries, and back to the first by sorting', async () => {
  const keeper = testUser('keeper', { binding: 'desktop', workspaces: ['LEDGER_WS'] });
  app = await openApp({ users: [keeper] }, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', keeper.name);
  const grid = page.locator('#LEDGER_APP__GRID');
  const lines = grid.locator('tr[data-row-index]');
  await lines.first().waitFor();
  await atRest();

  await lines.nth(1).click();
  await grid.locator('.vq-grid-box').evaluate((box) => box.scrollTo(0, box.scrollHeight));
  // Rows are indexed from 0, so the ten thousandth entry has 9999.
  const last = grid.locator('[data-row-index="9999"]');
  await last.waitFor();
  await atRest();
  const shown = await lines.count();
  // Rows far from the visible part aren't in the page, however long the list is.
  expect(shown).toBeLessThan(60);
  await page.evaluate(`vq.widgets.getWidget('LEDGER_APP').setStyle({
    selector: 'COLUMN', columnId: ['CITY'], className: 'own-mark',
  })`);
  // The style must reach the city cell of each row that is drawn, so the two counts agree.
  expect(await grid.locator('.own-mark').count()).toBe(shown);
  await expect.poll(() => grid.locator('.vq-toolbar').innerText()).toMatch(/10000\D+10000$/);
  await last.click();
  await expect.poll(() => grid.locator('tr[aria-selected="true"]').count()).toBe(1);

  const request = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'LEDGER_APP' };
  app.server.answer(request, { status: 500, times: 1 });
  await grid.locator('.vq-grid-box').evaluate((box) => box.scrollTo(0, box.scrollHeight / 2));
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await atRest();
  // After the failed jump the list shows the last entry again, without a mask.
  expect([await last.isVisible(), await page.locator('.vq-mask').count()]).toEqual([true, 0]);

  await grid.getByRole('columnheader', { name: 'City' }).click();
  await atRest();
  expect(app.server.requests.at(-1)?.fields).toMatchObject({
    ...request,
    sort: 'CITY',
    start: '0',
  });
  const cities = await grid.locator('td[data-column-id="CITY"]').allTextContents();
  expect(cities).toEqual(cities.toSorted());
  const index = await lines.first().getAttribute('data-row-index');
  // The first rows share one city, as sorting brings its many entries together.
  expect([index, new Set(cities).size]).toEqual(['0', 1]);
});
