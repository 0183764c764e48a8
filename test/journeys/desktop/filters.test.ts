/*
 * Checks the filters of list columns from both ends: the keys and fields a user works with, and
 * the numbered filter fields that reach the server. One test uses the long ledger of the sample,
 * and the others a workspace with a single list of parcels, to which business code can be added.
 * Either way the app goes into the shared variable, from which the hook closes it. The checks rely
 * on the server's record of requests, so they wait for the grid or for rest before they read it.
 */
import { afterEach, expect, it } from 'vitest';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { type App, openApp } from '../app';
import { desk } from '../marketStage';
import { openDesk } from './deskStage';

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
  // The end of the text is part of the pattern, so a total with further digits does not match. The
  // same pattern later proves that the whole list is back.
  await grid.getByText(/of 10000$/).waitFor();
  await atRest();

  // The keys start from the focused header. The first opens its menu, the next goes up to the last
  // entry, and ArrowRight and Tab lead to the field for "greater than", where the typed number
  // lands.
  await total.focus();
  // The last entry of the menu is the filter.
  for (const key of ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight', 'Tab'])
    await page.keyboard.press(key);
  await page.keyboard.type('110000');
  // A function, because the server's list of requests grows and has to be searched anew at each
  // poll.
  const filtered = () =>
    server.requests.filter(({ fields }) => fields.FILTER1_FIELD === 'TOTAL_AMT');
  await page.keyboard.press('Enter');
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
    // All commas go before the conversion, so a text such as 110,500 becomes the number 110500.
    return texts.map((text) => Number(text.replaceAll(',', '')));
  };
  expect(Math.min(...(await shown()))).toBeGreaterThan(110_000);
  // After Enter the focus must be back in the header, so that the keyboard can go on from the same
  // column.
  expect(await total.evaluate((header) => header.contains(document.activeElement))).toBe(true);

  const before = server.requests.length;
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Remove all filters' }).click();
  await grid.getByText(/of 10000$/).waitFor();
  await atRest();
  const loads = server.requests
    .slice(before)
    .filter(({ fields }) => fields.WIDGET_ID === 'LEDGER_APP');
  // Expects exactly one load of the ledger, and one without a count of filters. A load for each
  // removed filter would make the list longer.
  expect(loads.map(({ fields }) => fields.COLUMN_COUNT)).toEqual([undefined]);
});

/** Opens the list of parcels as the only widget of its workspace, with some business code. */
async function openParcels(code = '') {
  // The list is handed over twice below: as a widget of its own and as the content of the only
  // layout.
  const list = parcelList('L1', 'PAGING', { view: { VIEW_ID: 'V1' } });
  const workspaces = [workspace('WS1', [layout('LAYOUT1', [list])])];
  const opened = await openDesk({ widgets: [list], workspaces, modules: { WSPACE_WS1: code } });
  // Also kept in the shared variable, so that the hook closes this app and the tests can read its
  // page and errors.
  app = opened;
  const { page, server, atRest } = opened;
  const grid = page.locator('#L1__GRID');
  const fieldOf = (name: string) => page.locator(`[data-item-id=range-${name}] input`);
  return {
    grid,
    fieldOf,
    headerOf: (id: string) => grid.locator(`th[data-column-id=${id}]`),
    /** Opens the filter of a column, or one of its entries, with the keyboard alone. */
    async openFilter(id: string, entry = 0): Promise<void> {
      await grid.locator(`th[data-column-id=${id}]`).focus();
      // The first entry is reached without a step down. For entry 3 the keys are Alt+ArrowDown,
      // ArrowUp, ArrowRight, then ArrowDown three times, and a last ArrowRight into the entry.
      const down = Array.from({ length: entry }, () => 'ArrowDown');
      const steps = ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight', ...down];
      for (const key of entry ? [...steps, 'ArrowRight'] : steps) await page.keyboard.press(key);
    },
    async enter(name: string, text: string): Promise<void> {
      await fieldOf(name).fill(text);
      await fieldOf(name).press('Enter');
      await atRest();
    },
    /** Returns the fields of the filters in the requests for records so far. */
    sent: () =>
      server.requests
        .filter(({ fields }) => fields.INPUT_ACTION === 'INIT_DATA_ACTION')
        .map(({ fields }) =>
          Object.fromEntries(
            Object.entries(fields).filter(([name]) => /^(FILTER\d|COLUMN_C|IS_F)/.test(name)),
          ),
        ),
  };
}

/**
 * The fields of a first filter. They are used again with a second filter, since the first has to
 * keep its number when another column joins it.
 */
const above500 = { FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>', FILTER1_VALUE_TXT: '500' };

it('a number and a range of dates filter a list, and a wrong number is marked', async () => {
  const { grid, headerOf, fieldOf, openFilter, enter, sent } = await openParcels();
  await openFilter('AMT');
  await enter('gt', '5x');
  expect(await fieldOf('gt').getAttribute('aria-invalid')).toBe('true');
  // The single empty object is the first load of the list, which had no filter. The wrong number
  // must not have caused a request.
  expect(sent()).toEqual([{}]);
  await enter('gt', '500');
  expect(sent().slice(1)).toEqual([{ IS_FILTER_FORM: 'true', COLUMN_COUNT: '1', ...above500 }]);
  await grid.getByText(/of 70$/).waitFor();
  expect(await headerOf('AMT').getAttribute('class')).toContain('vq-filtered');

  // The steps down from the first entry of a date filter to its range.
  const between = 3;
  await openFilter('DUE', between);
  await fieldOf('betweenfrom').fill('01/06/2026');
  await enter('betweento', '30/06/2026');
  const range = {
    ...{ ...above500, COLUMN_COUNT: '2', FILTER2_FIELD: 'DUE', FILTER2_CONSTRAINT: 'range' },
    ...{ FILTER2_VALUE_DATE: '01/06/2026', FILTER2_VALUE_DATE2: '30/06/2026' },
  };
  // One more request, not two: filling in the first date alone sends nothing, and Enter in the
  // second field sends both.
  expect(sent().slice(2)).toEqual([expect.objectContaining(range)]);
  await grid.getByText(/of 70$/).waitFor();
  await openFilter('DUE', between);
  // The picker opens at the first of June, and each row is a week.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowRight', 'Enter'])
    await app.page.keyboard.press(key);
  await grid.getByText('No records match the filter').waitFor();
  // Starting from the first of June, one week and two days make 1 + 7 + 2 = 10. So the first
  // ArrowDown only leads into the picker, and the second moves on by a week.
  expect(sent().at(-1)).toMatchObject({ ...range, FILTER2_VALUE_DATE: '10/06/2026' });
  expect(app.errors).toEqual([]);
});

it('a filter of the user follows the one of business code, also while the list is being sorted', async () => {
  // This handler takes number 1 and sets the count to 1 for each request. The user's filter must
  // then go out as number 2 with a count of 2, instead of overwriting the fields of the code.
  const { grid, headerOf, fieldOf, openFilter, sent } = await openParcels(`
    VWEH.registerHandler('L1', 'extraParamsHandler', (fields) => ({
      ...fields,
      FILTER1_FIELD: 'CITY',
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: 'Pune',
      COLUMN_COUNT: 1,
      IS_FILTER_FORM: 'true',
    }));
  `);
  const { server, atRest } = app;
  await grid.getByText(/of 60$/).waitFor();
  await openFilter('AMT');
  await fieldOf('gt').fill('500');
  // Holds back the first request that sorts by the amount, and only that one. The grid reaches its
  // 35 records through another request, and when the held one is released, its late answer must
  // not replace them.
  const release = server.hold({ sort: 'AMT' }, { times: 1 });
  await fieldOf('gt').press('Enter');
  // The filter starts to load a moment later.
  await headerOf('AMT').click();
  await grid.getByText(/of 35$/).waitFor();
  release();
  await atRest();
  expect(sent().at(-1)).toMatchObject({
    ...{ COLUMN_COUNT: '2', FILTER1_VALUE_TXT: 'Pune' },
    ...{ FILTER2_FIELD: 'AMT', FILTER2_CONSTRAINT: '>', FILTER2_VALUE_TXT: '500' },
  });
  const numbers = await grid.locator('td[data-column-id=NO]').allTextContents();
  // The number of rows shows that both filters are in force, and the first row that the order by
  // amount is too.
  expect([numbers.length, numbers[0]]).toEqual([35, 'N-051']);
  expect(await headerOf('AMT').getAttribute('aria-sort')).toBe('ascending');
  expect(app.errors).toEqual([]);
});
