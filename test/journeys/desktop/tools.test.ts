/*
 * Uses the tools in a widget's frame as a user would, by mouse and by keys: changing the chart,
 * moving the tools between menu and bar, opening widgets in windows, and enlarging or closing a
 * frame. The hook before each test opens a new desk, and the short helpers below look up the sales
 * chart in it. The hook after it checks that the page reported no errors. Menus and windows are
 * sought in the whole page, since they stand outside the frame that opened them.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectNoLeftovers, expectNoLostCharts } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk();
  ({ page } = desk);
});

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

/**
 * These are functions because `desk` has no value until the hook has run, and gets another for
 * each test.
 */
const sales = () => desk.frame('SALES_BY_CITY_APP');
const tool = (name: string) => sales().locator(`[data-tool=${name}]`);
const chart = () => sales().locator('svg');
const choose = (name: string) => page.getByRole('menuitem', { name }).click();

it('a chart turns into a table and another type, and is customised', async () => {
  await desk.openTab('Sales charts');
  await tool('switchView').click();
  await sales().getByRole('cell', { name: 'Pune' }).waitFor();
  // The same tool leads back, so the second click must turn the table into a chart again.
  await tool('switchView').click();
  await chart().waitFor();
  await tool('switchChart').click();
  // Keeps the markup as a string, so it still describes the columns once the chart has become a
  // pie.
  const columns = await chart().innerHTML();
  await page.getByRole('menuitemradio', { name: 'Pie 2D' }).click();
  await desk.atRest();
  expect(await chart().innerHTML()).not.toBe(columns);
  await tool('switchChart').click();
  // The menu is opened a second time to see whether it marks the new type as the current one.
  const pie = page.getByRole('menuitemradio', { name: 'Pie 2D' });
  await expect.poll(() => pie.getAttribute('aria-checked')).toBe('true');
  await page.keyboard.press('Escape');

  await tool('chartCustomizeTool__CUSTOM').click();
  const panel = page.getByRole('dialog', { name: 'Customise' });
  await panel.waitFor();
  await page.keyboard.press('Escape');
  await panel.waitFor({ state: 'hidden' });
  // Enter opens the panel again only if closing it gave the focus back to the tool.
  await page.keyboard.press('Enter');
  await panel.getByText('City', { exact: true }).dblclick();
  // Chosen by position, so the test depends on the second entry of this list being a filter that
  // keeps 'Pune' and drops 'Cuttack'.
  await panel.getByRole('combobox', { name: 'Filter' }).selectOption({ index: 1 });
  await panel.getByRole('textbox').fill('Pune');
  // Read while the text box still has the focus, which the click on 'Apply' takes away.
  expect(await page.evaluate('FormFieldFocused')).toBe(true);
  await panel.getByRole('button', { name: 'Apply' }).click();
  await panel.waitFor({ state: 'hidden' });
  await expect.poll(() => chart().getByText('Cuttack').count()).toBe(0);
});

it('the tools stand in a menu or in a bar', async () => {
  await desk.openTab('Sales charts');
  await tool('pin').click();
  await choose('Show as toolbar');
  expect(await tool('pin').isVisible()).toBe(false);
  // The tool that opens the menu is gone in the bar, so the way back is a button of the bar
  // itself.
  await sales().getByRole('button', { name: 'Show as menu' }).click();
  expect(await tool('pin').isVisible()).toBe(true);
  // Counts visible bars alone, so a hidden one may remain in the page.
  expect(await sales().getByRole('toolbar').filter({ visible: true }).count()).toBe(0);
});

it('each tool stands in the title bar for a user who wants it so', async () => {
  await page.getByRole('button', { name: 'Look' }).click();
  // The choice reloads the page. The wait starts before the click, and the workspace has to be
  // opened again afterwards.
  const loaded = page.waitForEvent('load');
  await page.getByRole('menuitemcheckbox', { name: 'Tools in a row' }).click();
  await loaded;
  await desk.openTab('Sales charts');
  const names = () =>
    sales()
      .locator('[data-tool]:visible')
      .evaluateAll((tools) => tools.map((one) => one.ariaLabel));
  // The order counts as well as the names. Polling gives the tools time to appear after the
  // workspace opens.
  await expect
    .poll(names)
    .toEqual([
      ...['Collapse', 'Full screen', 'Help', 'Excel', 'PDF', 'CSV', 'Refresh', 'Print'],
      ...['Customize your Chart', 'Close'],
    ]);
});

it('a widget that is found by its name opens in a window, and a form as from the menu', async () => {
  const field = page.getByPlaceholder('Find a widget or a form');
  await field.fill('stage');
  await page.getByRole('option', { name: 'Orders by stage' }).click();
  const window = page.getByRole('dialog', { name: 'Orders by stage' });
  await window.locator('svg').waitFor();
  await window.locator('[data-tool=pin]').waitFor();
  await window.locator('[data-tool=close]').click();
  // The window must have left the page, because the next steps look for a dialog without giving
  // its name.
  await window.waitFor({ state: 'detached' });

  // Only the script of another workspace draws this widget.
  await field.fill('colleagues');
  await page.getByRole('option', { name: 'From colleagues' }).click();
  await page.getByRole('dialog').getByText('Asha is away this week.').waitFor();
  await page.keyboard.press('Escape');

  // The form opens in a page of its own, so the wait is on the context and begins before the
  // choice.
  const opening = desk.context.waitForEvent('page');
  await field.fill('note');
  await page.getByRole('option', { name: 'Delivery note' }).click();
  await (await opening).waitForURL(/PrintTemplate\.html\?elementId.*=DELIVERY_NOTE/);
});

it('a maximised chart asks for nothing, and leaves nothing behind', async () => {
  await desk.openTab('Sales charts');
  // The chart has its data before the requests are counted, so its first data request stays out of
  // the comparison below.
  await chart().waitFor();
  const window = page.locator('.maxwindow');
  const before = desk.server.requests.length;
  // The steps are repeated, so they end as they began, with the chart back in its frame.
  await expectNoLeftovers(desk, async () => {
    await tool('maximize').click();
    await window.locator('svg').waitFor();
    await window.locator('[data-tool=close]').click();
    await window.waitFor({ state: 'detached' });
    await chart().waitFor();
  });
  await expectNoLostCharts(page);
  // Takes just the requests made since the count. Others may be among them, but none for data: the
  // enlarged chart uses what is already there.
  const actions = desk.server.requests.slice(before).map(({ fields }) => fields.INPUT_ACTION);
  expect(actions).not.toContain('INIT_DATA_ACTION');
});

it('a frame closes to its title bar, and its lower edge makes it smaller', async () => {
  const todo = desk.frame('DESK_TODO_APP');
  // A frame without a box counts as 0, so the polls below always compare numbers.
  const heightOf = async () => (await todo.boundingBox())?.height ?? 0;
  const toggle = todo.locator('[data-tool=toggle]');
  const edge = todo.locator('.vq-resizer');
  const open = await heightOf();
  await toggle.click();
  await expect.poll(heightOf).toBeLessThan(40);
  await toggle.click();
  // Opening must restore the exact height from before, not merely a larger one.
  await expect.poll(heightOf).toBe(open);
  // The edge takes the focus, so the arrow keys can resize the frame without a mouse.
  await edge.focus();
  await page.keyboard.press('ArrowUp');
  await expect.poll(heightOf).toBeLessThan(open);
});
