/*
 * Checks two ways to put one child at a time into a frame: tabs, and a menu for switching.
 * `openBox` opens the desk, goes to the layout and hands back the desk's members together with a
 * locator for the frame, so a test can take what it needs from one object. The text "Nagpur" and
 * the drawings serve as signs of which child is there.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

/** Opens the layout of "Widgets in widgets" with this name, and locates the frame in it. */
async function openBox(layout: string, widgetId: string) {
  desk = await openDesk();
  await desk.openTab('Widgets in widgets');
  // No click is made for "Tabs", which is expected to be open already once the outer tab is.
  if (layout !== 'Tabs') await desk.openTab(layout);
  const box = desk.frame(widgetId);
  return {
    ...desk,
    box,
    // Reads the tools anew at each call and in the order of the page, because they change with the
    // child shown.
    tools: () =>
      box
        .locator('[data-tool]:visible')
        .evaluateAll((tools) => tools.map((tool) => (tool as HTMLElement).dataset.tool)),
  };
}

it('a widget with tabs has one child at a time, whose tools stand in the frame', async () => {
  const { page, server, openTab, atRest, errors, box, tools } = await openBox(
    'Tabs',
    'BOX_TAB_APP',
  );
  expect(await box.getByRole('tab').allInnerTexts()).toEqual([
    'Sales by city',
    'Orders by stage',
    'To do',
  ]);
  await box.getByText('Nagpur').waitFor();
  expect(await tools()).toContain('switchChart');

  await openTab('To do');
  await box.locator('dd').first().waitFor();
  expect(await tools()).not.toContain('switchChart');
  expect(await tools()).toContain('TODO_SORT__CUSTOM');
  // The tools of the child go before those of the frame, so closing keeps the last place.
  expect((await tools()).at(-1)).toBe('close');
  await expect.poll(() => box.locator('svg').count()).toBe(0);

  // Back and forth, faster than the child that was left ends.
  await box.getByRole('tab', { name: 'Sales by city' }).click();
  await box.getByRole('tab', { name: 'To do' }).click();
  await box.getByRole('tab', { name: 'Sales by city' }).click();
  await atRest();
  await box.getByText('Nagpur').waitFor();
  // A count of one shows that the quick changes did not leave a second copy of the child behind.
  expect(await box.getByText('Nagpur').count()).toBe(1);
  expect(await box.locator('dd').count()).toBe(0);

  let asked = false;
  // Watches in the background for a request that must not come. The empty second handler swallows
  // a rejection, which would otherwise count as unhandled, as the promise is not awaited.
  void server.next({ INPUT_ACTION: 'INIT_MULTI_HEADER_ACTION', WIDGET_ID: 'BOX_TAB_APP' }).then(
    () => {
      asked = true;
    },
    () => {},
  );
  // After a reload the box has to show its first child again without having sent that request.
  await page.reload();
  await atRest();
  await openTab('Widgets in widgets');
  await box.getByText('Nagpur').waitFor();
  expect(asked).toBe(false);
  expect(errors).toEqual([]);
});

it('the user switches to another widget by a menu, with keys alone', async () => {
  const { page, errors, box } = await openBox('Switch', 'BOX_SWITCH_APP');
  await box.getByText('Nagpur').waitFor();
  const title = box.getByRole('heading').first();
  expect(await title.innerText()).toBe('Sales by city');
  await box.locator('[data-tool=switchWidget]').focus();
  await page.keyboard.press('Enter');
  const entries = page.getByRole('menuitem');
  expect(await entries.allInnerTexts()).toEqual(['Sales by city', 'Orders by stage', 'To do']);
  // The first entry has the focus when the menu opens, so one step down reaches "Orders by stage".
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect.poll(() => title.innerText()).toBe('Orders by stage');
  await expect.poll(() => box.getByText('Nagpur').count()).toBe(0);
  expect(await box.locator('svg').count()).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});
