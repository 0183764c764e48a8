/*
 * Checks a list that shows its records in groups: what it requests when a group opens, how a
 * filter and the choice of columns change it, and what it leaves in the page. Each test calls
 * openGroups first, which builds a desk around one list and stores it in the shared variable. The
 * teardown relies on that: it expects that desk to have no errors and closes it. The tests then
 * work through the locators and helpers that openGroups returns.
 */
import { afterEach, expect, it } from 'vitest';
import { column, type View } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

/**
 * A column with this flag alone can be chosen for grouping, but the list does not start grouped by
 * it.
 */
const groupable = { FLD_GROUPABLE_IND: 'Y' };
/**
 * Marks a column by which the list is grouped from the start. The position is text and counts from
 * 1, the outermost level.
 */
const grouped = (FLD_POS_IN_GROUP: string) => ({
  ...groupable,
  FLD_GROUPED_IND: 'Y',
  FLD_POS_IN_GROUP,
});

/**
 * Opens the parcels in groups, as the only widget of their workspace. The list can also be grouped by the column with
 * the dates.
 */
async function openGroups(amount = {}, view: View = {}) {
  // Without arguments the list has one level, the city. Passing grouped('2') for the amount adds a
  // second level beneath it.
  const columns = [
    column('NO'),
    column('CITY', 'string', grouped('1')),
    column('AMT', 'float', amount),
    column('DUE', 'date', groupable),
  ];
  // The given view is spread last, so it can add tools or replace the columns.
  const widget = parcelList('L1', 'ADVGROUP', {
    view: { VIEW_ID: 'V1', FLD_COLUMN_LIST: columns, ...view },
  });
  desk = await openDesk({
    widgets: [widget],
    workspaces: [workspace('WS1', [layout('LAYOUT1', [widget])])],
  });
  const { page, server, atRest } = desk;
  const grid = page.locator('#L1__GRID');
  return {
    grid,
    frame: desk.frame('L1'),
    /** Locates the records of the open groups. */
    records: grid.locator('.ag-inner-grid-final tr[data-row-index]'),
    async toggle(group: string): Promise<void> {
      // The text may occur in several rows, so the first match is taken.
      const row = grid.locator('tr[data-row-index]', { hasText: group }).first();
      await row.locator('.x-grid3-row-expander').click();
      // Callers count records right after this, and count does not wait for rows to appear.
      await atRest();
    },
    // Reads the log anew at each call and keeps the data requests in their order, so index 0 is
    // the first load of the list.
    requests: () =>
      server.requests
        .map(({ fields }) => fields)
        .filter(({ INPUT_ACTION }) => INPUT_ACTION === 'INIT_DATA_ACTION'),
  };
}

it('a group opens to its records, which pass the filter of the list', async () => {
  const { grid, records, toggle, requests } = await openGroups();
  await toggle('Pune');
  expect(await records.count()).toBe(60);
  const ofPune = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: '{"CITY":"Pune"}' };
  // Exactly two requests: the first load has no request type, and opening the group asks for its
  // children by city.
  expect(requests()).toEqual([
    expect.not.objectContaining({ DATA_REQ_TYPE: expect.anything() }),
    expect.objectContaining({ ...ofPune, WIDGET_ID: 'L1', VIEW_ID: 'V1', forceCallbacks: 'true' }),
  ]);

  const { page, atRest } = desk;
  await grid.locator('th[data-column-id=AMT]').hover();
  await grid.locator('th[data-column-id=AMT] .vq-grid-menu-button').click();
  await page.locator('[data-item-id=filters]').click();
  await page.locator('[data-item-id=range-gt] input').fill('500');
  await page.keyboard.press('Enter');
  // Applying the filter closes the open group, so no records are left until it is opened again.
  await expect.poll(() => records.count()).toBe(0);
  await atRest();
  await toggle('Pune');
  // Of the 60 records of Pune, 35 have an amount above 500.
  expect(await records.count()).toBe(35);
  expect(requests().at(-1)).toMatchObject({ ...ofPune, FILTER1_FIELD: 'AMT', COLUMN_COUNT: '1' });
});

it('the user chooses by which columns the list is grouped, and none twice', async () => {
  const { frame, grid, requests } = await openGroups(grouped('2'), {
    FLD_TOOLS_LIST: 'gear',
  });
  const { page, atRest } = desk;
  // The selectors count their levels from 0, whereas the positions in the columns count from 1.
  const selector = (level: number) => frame.locator(`input[name=grouping${level}]`);
  const headers = () => grid.locator('th').allTextContents();
  async function choose(level: number, name: string): Promise<void> {
    await selector(level).click();
    await selector(level).press('ArrowDown');
    await page.getByRole('option', { name, exact: true }).click();
    await atRest();
  }
  // Columns used for grouping have no header of their own, so City and Amount are absent here.
  expect(await headers()).toEqual(['', 'Number', 'Due']);
  await choose(0, 'Amount (₹)');
  await page.getByText('Each column can group the records once.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  // The amount already groups the second level, so the choice is refused: the selector shows City
  // again and the first load remains the sole request.
  expect([await selector(0).inputValue(), requests().length]).toEqual(['City', 1]);

  await choose(1, 'Due');
  expect(requests()[1]).toMatchObject({ GROUPS: '{"COLUMN_IDS":["CITY","DUE"]}' });
  // Due has replaced the amount at the second level, so its header goes and that of the amount
  // returns.
  expect(await headers()).toEqual(['', 'Number', 'Amount (₹)']);

  const selectors = frame.locator('input[name^=grouping]');
  // Picks an entry of the menu for views, be it a view or the command that saves one.
  async function openView(entry: string): Promise<void> {
    await frame.getByRole('button', { name: 'Saved views' }).click();
    await page.getByRole('menu').getByText(entry, { exact: true }).click();
    await atRest();
  }
  await openView('Save view as');
  await page.getByLabel('Name').fill('Mine');
  await page.getByRole('button', { name: 'Save view', exact: true }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  // Two levels need two selectors. A higher count would mean that those of the previous view had
  // stayed.
  for (const view of ['V1', 'Mine']) {
    await openView(view);
    expect(await selectors.count()).toBe(2);
  }
});

it('open groups and the selectors leave nothing behind', async () => {
  const { frame, grid, toggle } = await openGroups(grouped('2'), { FLD_TOOLS_LIST: 'maximize' });
  const { page, atRest } = desk;
  const fullScreen = page.locator('.maxwindow');
  // Searches the whole page, unlike the test before, to count the selectors of the widget and the
  // full screen together: 2 and 2 make 4.
  const selectors = page.locator('input[name^=grouping]');
  await expectNoLeftovers(desk, async () => {
    await toggle('Pune');
    await grid.locator('.ag-inner-grid .x-grid3-row-expander').first().click();
    await atRest();
    // Closes the outer group while a group inside it is still open.
    await toggle('Pune');
    await frame.locator('[data-tool=maximize]').click();
    await expect.poll(() => selectors.count()).toBe(4);
    // The window closes while groups are open.
    await fullScreen.locator('.x-grid3-row-expander').first().click();
    await fullScreen.locator('.ag-inner-grid .x-grid3-row-expander').first().click();
    // Waits for the innermost records, so that the window closes with both levels filled.
    await fullScreen.locator('.ag-inner-grid-final tr[data-row-index]').first().waitFor();
    await fullScreen.locator('[data-tool=close]').click();
    await fullScreen.waitFor({ state: 'detached' });
    expect(await selectors.count()).toBe(2);
  });
});
