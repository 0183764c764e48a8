/*
 * Drags the bars between columns and checks the widths that result, first on a container made for
 * the test and then on the desk itself. beforeEach switches resizable columns on in the menu,
 * which loads the page again, so the tests start once the desk is back and at rest.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk();
  ({ page } = desk);
  await page.getByRole('button', { name: 'Look' }).click();
  // Waiting starts before the click, so that the load can't be missed.
  const loaded = page.waitForEvent('load');
  await page.getByRole('menuitemcheckbox', { name: 'Resizable columns' }).click();
  await loaded;
  await desk.frame('DESK_CONTACTS_APP').waitFor();
  await desk.atRest();
});

afterEach(() => desk.close());

it('a column that grows takes its width from the next ones, and leaves each enough', async () => {
  /** Adds three columns in front of the others. The second one may need a width. */
  const draw = (neededWidth?: number) =>
    page.evaluate(`
      globalThis.container?.destroy();
      container = new vq.layout.threecolumn({
        width: 1000,
        proportion: [50, 25, 25],
        style: 'position: fixed; inset-block-start: 300px',
        renderTo: document.body,
      });
      columns = container.items[0].items;
      columns[1].resizeWidth = ${neededWidth};
    `);
  const widths = () => page.evaluate('columns.map((column) => column.getWidth())');
  const bars = page.locator('.vq-widgetcontainer').last().getByRole('separator');
  await draw();
  // The shares of 1000 are 500, 250 and 250, and the first two columns are 5 narrower than theirs.
  expect(await widths()).toEqual([495, 245, 250]);
  await desk.drag(bars.first(), 100, 0);
  // The first column gains 100 and the second loses them, from 245 to 145. The third isn't
  // touched, as its neighbour had enough to give.
  expect(await widths()).toEqual([595, 145, 250]);
  await draw(245);
  await desk.drag(bars.last(), 500, 0);
  // The bar is pulled by 500 but moves by 150: the last column shrinks from 250 to 100 and stops
  // there, and the second grows from 245 to 395.
  expect(await widths()).toEqual([495, 395, 100]);
});

it('a widget can be dropped in the free room below a column that the user has narrowed', async () => {
  const todo = desk.frame('DESK_TODO_APP');
  const width = () => todo.evaluate((frame) => frame.clientWidth);
  const before = await width();
  await desk.drag(page.locator('.vq-split-bar'), -200, 0);
  expect(await width()).toBe(before - 200);
  const contacts = page.getByText('Contacts', { exact: true });
  await desk.drag(contacts, -600, 250, desk.draggedBelow('DESK_TODO_APP'));
  // Contacts now comes right after the widget below which it was dropped, and before the figures.
  const widgets = ['DESK_TODO_APP', 'DESK_CONTACTS_APP', 'DESK_FIGURES_APP'];
  expect(await desk.widgets()).toEqual(widgets);
});
