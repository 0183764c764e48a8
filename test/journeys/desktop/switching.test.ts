/*
 * Checks widgets that hold other widgets: how they change from one child to the next, what they
 * show without children, and what remains of a child that has gone. Each test opens its own desk
 * into the shared `desk`, mostly through openTabs, and the hook afterwards also fails a test whose
 * page reported errors. The tests tell the children apart by what they draw: 'Nagpur' and an svg
 * belong to the sales chart, dd elements to the to-do list.
 */
import { afterEach, expect, it } from 'vitest';
import { container } from '#server/builders/widgets';
import { boxes } from '#server/features/desk/containers';
import { audit } from '#server/features/desk/widgets';
import type { SampleServerOptions } from '#server/sampleServer';
import { expectNoLeftovers, expectNoLostCharts } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

/** Opens "Widgets in widgets", whose first widget has tabs. */
async function openTabs(options: SampleServerOptions = {}) {
  desk = await openDesk(options);
  await desk.openTab('Widgets in widgets');
  return desk.frame('BOX_TAB_APP');
}

it('a widget with tabs has one child at a time, whose tools stand in the frame', async () => {
  // The app requests them itself, and then stores them on the device.
  const box = await openTabs({ widgets: boxes.map((one) => ({ ...one, sync: 'never' })) });
  const { page, server, openTab, atRest } = desk;
  // Reads the names anew at each call and skips hidden tools, because the set in the frame changes
  // with the child.
  const tools = () =>
    box
      .locator('[data-tool]:visible')
      .evaluateAll((shown) => shown.map((tool) => (tool as HTMLElement).dataset.tool));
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
  // The child's tools go before the frame's own, so 'close' stays last whichever child shows.
  expect((await tools()).at(-1)).toBe('close');
  // Polled, since the chart of the earlier child may take a moment to go.
  await expect.poll(() => box.locator('svg').count()).toBe(0);

  // Switches back and forth, faster than the earlier child can end.
  await box.getByRole('tab', { name: 'Sales by city' }).click();
  await box.getByRole('tab', { name: 'To do' }).click();
  await box.getByRole('tab', { name: 'Sales by city' }).click();
  await atRest();
  await box.getByText('Nagpur').waitFor();
  // The sales chart was chosen twice in a row of three clicks. A count of two would mean that both
  // choices had drawn a child, and a dd below that the list in between had stayed.
  expect(await box.getByText('Nagpur').count()).toBe(1);
  expect(await box.locator('dd').count()).toBe(0);

  await page.reload();
  await atRest();
  await openTab('Widgets in widgets');
  await box.getByText('Nagpur').waitFor();
  // The list of requests spans both loads of the page, so a single entry means that the reload
  // used the header stored on the device.
  const asked = server.requests.filter(
    ({ fields }) =>
      fields.INPUT_ACTION === 'INIT_MULTI_HEADER_ACTION' && fields.WIDGET_ID === 'BOX_TAB_APP',
  );
  expect(asked).toHaveLength(1);
});

it('a tab that is left before its widget has come stays empty', async () => {
  desk = await openDesk();
  const { page, server, atRest } = desk;
  const request = { INPUT_ACTION: 'INIT_HEADER_ACTION', WIDGET_ID: 'SALES_BY_CITY_APP' };
  // The answer is held back and the arrival of the request awaited, so the switch to 'To do' is
  // certain to fall between the two. Both must be set up before the click that causes the request.
  const release = server.hold(request);
  const asked = server.next(request);
  await page.getByRole('tab', { name: 'Widgets in widgets' }).click();
  await asked;
  const box = desk.frame('BOX_TAB_APP');
  const left = box.locator('.vq-child-place[data-item-id=SALES_BY_CITY_APP] .vq-panel');
  // The panel is already in its place while the answer is pending, so its later absence means that
  // it was removed.
  expect(await left.count()).toBe(1);
  await box.getByRole('tab', { name: 'To do' }).click();
  await expect.poll(() => left.count()).toBe(0);
  release();
  await atRest();
  // Checked again after the release, because the late answer must not bring the panel back into
  // the tab that was left.
  expect(await left.count()).toBe(0);
  await box.locator('dd').first().waitFor();
});

// Each row has the end of the test's name, the children of the container and the text expected in
// their place. The container replaces the usual widgets, so nothing else can supply a tab.
it.each([
  ['no widgets', [], 'There are no widgets here'],
  ['only widgets that the user may not see', [audit], 'You may not see these widgets'],
])('a widget that holds %s says so', async (_, children, text) => {
  const box = await openTabs({ widgets: [container('BOX_TAB_APP', 'TAB', children)] });
  await box.getByText(text).waitFor();
  expect(await box.getByRole('tab').count()).toBe(0);
});

it('the user switches to another widget by a menu, with keys alone', async () => {
  await openTabs();
  await desk.openTab('Switch');
  const { page } = desk;
  const box = desk.frame('BOX_SWITCH_APP');
  await box.getByText('Nagpur').waitFor();
  // A locator looks for its element at each use, so the same one reads the new title after the
  // switch.
  const title = box.getByRole('heading').first();
  expect(await title.innerText()).toBe('Sales by city');
  await box.locator('[data-tool=switchWidget]').focus();
  await page.keyboard.press('Enter');
  const entries = page.getByRole('menuitem');
  expect(await entries.allInnerTexts()).toEqual(['Sales by city', 'Orders by stage', 'To do']);
  // The menu starts at its first entry, so one step down from 'Sales by city' reaches 'Orders by
  // stage'.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect.poll(() => title.innerText()).toBe('Orders by stage');
  await expect.poll(() => box.getByText('Nagpur').count()).toBe(0);
  // Both children are charts, so an svg proves something only after 'Nagpur' has gone: by then it
  // belongs to the new child.
  await expect.poll(() => box.locator('svg').count()).toBeGreaterThan(0);
});

it('widgets that hold others leave nothing behind, and no chart outlives its widget', async () => {
  await openTabs();
  const { page } = desk;
  const chart = page.locator('.vq-chart svg:visible').first();
  // 'Tabs' comes last because the step after the loop needs a tab inside the widget, 'Orders by
  // stage'. That click adds the eighth chart to the seven of the loop.
  const layouts = ['Cards', 'Switch', 'Index', 'Explorer', 'Stack', 'Columns', 'Tabs'];
  const openAll = async () => {
    for (const layout of layouts) {
      await page.getByRole('tab', { name: layout, exact: true }).click();
      await chart.waitFor();
    }
    await page.getByRole('tab', { name: 'Orders by stage' }).click();
    await chart.waitFor();
  };
  // Each time opens eight charts, so a few times tell enough.
  await expectNoLeftovers(desk, openAll, 5);
  await expectNoLostCharts(page);
});
