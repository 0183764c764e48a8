/*
 * Filters a ledger of 10000 entries by keyboard and then clears the filter through a menu. The
 * test looks at both ends: the fields of the requests that reach the server, and the amounts the
 * grid shows. The text with the total tells when the unfiltered list is there, before and after.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { desk } from './marketStage';

let app: App;
afterEach(() => app.close());

it('a user filters a long list with the keys alone, and removes all filters at once', async () => {
  app = await openApp({}, desk);
  const { page, atRest, server } = app;
  await app.startAtHome({}, '#LEDGER_WS', 'desk1');
  await page.getByRole('tab', { name: 'Ledger', exact: true }).click();
  await page.getByRole('tab', { name: 'Entries', exact: true }).click();
  const grid = page.locator('#LEDGER_APP__GRID');
  const total = grid.locator('th[data-column-id="TOTAL_AMT"]');
  await grid.getByText(/of 10000$/).waitFor();
  await atRest();

  await total.focus();
  // The last entry of the menu is the filter.
  for (const key of ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight', 'Tab'])
    await page.keyboard.press(key);
  await page.keyboard.type('110000');
  const filtered = () =>
    server.requests.filter(({ fields }) => fields.FILTER1_FIELD === 'TOTAL_AMT');
  await page.keyboard.press('Enter');
  // One request is expected for the whole entry, so a load for each typed digit would fail.
  await expect.poll(() => filtered().length).toBe(1);
  await atRest();
  expect(filtered()[0]?.fields).toMatchObject({
    WIDGET_ID: 'LEDGER_APP',
    FILTER1_CONSTRAINT: '>',
    FILTER1_VALUE_TXT: '110000',
    COLUMN_COUNT: '1',
  });
  const shown = async () => {
    const texts = await grid.locator('td.x-grid3-td-TOTAL_AMT').allInnerTexts();
    // The grid groups digits with commas, and `Number` would turn '110,500' into NaN; without them
    // it gives 110500.
    return texts.map((text) => Number(text.replaceAll(',', '')));
  };
  expect(Math.min(...(await shown()))).toBeGreaterThan(110_000);
  // The focus must be back in the header, or a user without a mouse would lose the place.
  expect(await total.evaluate((header) => header.contains(document.activeElement))).toBe(true);

  // Marks where the log of requests stands, so the loads of the earlier steps do not count below.
  const before = server.requests.length;
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Remove all filters' }).click();
  await grid.getByText(/of 10000$/).waitFor();
  await atRest();
  const loads = server.requests
    .slice(before)
    .filter(({ fields }) => fields.WIDGET_ID === 'LEDGER_APP');
  // One element means one load, and `undefined` means that it names no filter column.
  expect(loads.map(({ fields }) => fields.COLUMN_COUNT)).toEqual([undefined]);
});
