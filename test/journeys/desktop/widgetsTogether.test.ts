/*
 * Checks widgets that hold other widgets on the desktop: charts in regions, lists in regions, a
 * stack, and an index beside a chart. Each test puts the desk it opens into one shared variable,
 * through `open` or directly, and the hook after each test reads the collected errors from it
 * before closing it. Layout is judged by measured boxes, so a test waits for the desk to come to
 * rest before it measures again.
 */
import { afterEach, expect, it } from 'vitest';
import { child, container } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

/**
 * Fills the shared desk, then opens the outer tab before the inner one, because `tab` is looked
 * for inside "Widgets in widgets".
 */
const open = async (tab: string, settings = {}) => {
  desk = await openDesk({ settings });
  await desk.openTab('Widgets in widgets');
  await desk.openTab(tab);
};

/** Returns the height of the chart of a widget. */
const chartHeight = async (widgetId: string) => {
  const chart = desk.page
    .locator(`[data-item-id="${widgetId}"] .vq-chart svg`)
    .filter({ visible: true });
  // A chart without a box counts as 0 instead of throwing, so a chart that vanished shows up as a
  // failed comparison of heights.
  return Math.round((await chart.boundingBox())?.height ?? 0);
};

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

it('with the lower region closed, both charts grow alike, and shrink again', async () => {
  await open('Explorer');
  const heights = () => Promise.all(['SALES_BY_CITY_APP', 'ORDERS_BY_STAGE_APP'].map(chartHeight));
  const [before = 0, beside = 0] = await heights();
  const side = desk.page.locator('[data-region="east"]');
  const title = side.getByRole('heading', { name: 'Orders by stage' });
  // The tools leave enough space for the title in the narrow region.
  expect(await title.evaluate((one) => one.scrollWidth - one.clientWidth)).toBe(0);
  const foot = desk.page.locator('[data-region="south"]');
  await foot.getByRole('button', { name: 'Collapse' }).press('Enter');
  await desk.atRest();
  const [grown = 0, grownBeside = 0] = await heights();
  expect(grown).toBeGreaterThan(before + 80);
  // Equal growth is the rule, not equal height: if the first chart goes from 200 to 300, a
  // neighbour of 180 must end at 280.
  expect(grownBeside - beside).toBe(grown - before);
  // The thin bar has the focus now, and shows which widget is closed.
  await expect.poll(() => desk.page.locator('.vq-thin-bar').innerText()).toBe('To do');
  await desk.page.keyboard.press('Enter');
  await desk.atRest();
  expect(await heights()).toEqual([before, beside]);
});

it('a list fills its region, whatever the user closes or resizes', async () => {
  const lists = ['2', '4'].map((position) => parcelList(`LIST${position}`, 'PAGING'));
  // The last character of the id serves as the position, so LIST2 goes to '2' and LIST4 to '4'.
  const places = lists.map((list) => child(list, { POSITION: list.id.at(-1) }));
  const box = container('BOX', 'EXPLORER', places);
  desk = await openDesk({
    widgets: [box, ...lists],
    workspaces: [workspace('WS1', [layout('LAYOUT1', [box])])],
  });
  const { page, atRest } = desk;
  async function expectFilled(): Promise<void> {
    await atRest();
    // Lower edges are compared after rounding: a fraction of a pixel is mostly forgiven, but a
    // list that ends short of its region or runs past it is not.
    const ends = ['[data-region="center"]', '#LIST2__GRID'].map((selector) =>
      page.locator(selector).evaluate((one) => Math.round(one.getBoundingClientRect().bottom)),
    );
    const [region, list] = await Promise.all(ends);
    expect(list).toBe(region);
  }
  for (const name of ['Collapse', 'Expand']) {
    await page.locator('[data-region="south"]').getByRole('button', { name }).click();
    await expectFilled();
  }
  await page.setViewportSize({ width: 1280, height: 1100 });
  await expectFilled();
});

it('a stack shows all widgets, and of one without a right only the reason', async () => {
  await open('Stack');
  const stack = desk.frame('BOX_STACK_APP');
  await expect.poll(() => stack.locator('.vq-view-place').count()).toBe(4);
  const audit = stack.locator('.vq-view-place[data-item-id="AUDIT_APP"]');
  // The whole text is compared, so anything shown beside the title and the reason would fail here.
  await expect.poll(() => audit.innerText()).toBe('Audit\nYou may not see this list');
});

it.each([
  ['left to right', false],
  ['right to left', true],
])('written from %s, the index stands where reading begins, and opens a widget', async (_, rtl) => {
  await open('Index', { setLangDirectionRTL: rtl });
  const frame = desk.frame('BOX_INDEXED_APP');
  const entry = frame.locator('.btn-SALES_BY_CITY_APP');
  expect(await entry.getAttribute('class')).toContain('x-btn-pressed');
  const index = await entry.boundingBox();
  const chart = await frame.locator('.vq-chart').boundingBox();
  // One comparison serves both rows: the index must lie to the right of the chart exactly when
  // `rtl` is true.
  expect((index?.x ?? 0) > (chart?.x ?? 0)).toBe(rtl);
  await frame.getByRole('button', { name: 'To do' }).press('Enter');
  await frame.getByText('Accept or decline').first().waitFor();
  await desk.atRest();
  expect(await frame.locator('.vq-chart').count()).toBe(0);
  expect(await entry.getAttribute('class')).not.toContain('x-btn-pressed');
});
