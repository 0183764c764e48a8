/*
 * Opens lists of three kinds, a table, groups and a template, and operates them as a user would.
 * Each test gets its own stage from openList, then compares the rows on the page with the requests
 * sent and the events heard. Reading the events also clears them, so a test calls heard once
 * before the step whose events it wants to see alone.
 */
import { afterEach, expect, it } from 'vitest';
import { column } from '#server/builders/widgets';
import { parcelColumns, parcels } from '#server/features/gallery/parcels';
import { type ListStage, openList, untilRowEvent } from './listStage';

let stage: ListStage;
afterEach(() => stage.close());

/**
 * Twenty letters without a space cannot wrap between words, so three such columns make the table
 * too wide for a phone.
 */
const wideText = 'abcdefghijklmnopqrst';

it('a table that does not fit becomes cards, and a table again', async () => {
  stage = await openList({
    viewType: 'CLASSIC_GRID',
    view: {
      FLD_COLUMN_LIST: [...parcelColumns, ...['C1', 'C2', 'C3'].map((id) => column(id))],
    },
    records: parcels.map((record) => ({ ...record, C1: wideText, C2: wideText, C3: wideText })),
  });
  const { page, rows, list, requests, heard } = stage;
  await expect.poll(() => rows.count()).toBe(10);
  expect(await list.locator('th[data-column-linked]').count()).toBe(7);
  const size = { width: 360, height: 800 };
  await page.setViewportSize(size);
  // Ten rows of seven columns give 70 values.
  await expect.poll(() => list.locator('.vq-listview-val').count()).toBe(70);
  // Columns count from zero, so 1 means City. In a card the style must reach both the label and
  // the value.
  const mark = `{ selector: 'COLUMN', columnIndex: [1], className: 'own' }`;
  await page.evaluate(`vq.widgets.getWidget('L1').setStyle(${mark})`);
  expect(await list.locator('.own').allInnerTexts()).toEqual(
    parcels.slice(0, 10).flatMap(({ CITY }) => ['City', CITY]),
  );
  expect(await rows.count()).toBe(10);
  expect(requests()).toHaveLength(1);

  await heard();
  // The first step asked for ten rows. The next one starts at row 10 with a limit of 45, and 45
  // rows then show.
  await list.locator('[data-paginate=next]').click();
  await expect.poll(() => rows.count()).toBe(45);
  expect(requests().at(-1)).toMatchObject({ start: '10', limit: '45', currentPage: '2' });
  // A positive position means that the longer list has not scrolled its first row off the top.
  expect((await rows.first().boundingBox())?.y).toBeGreaterThan(0);
  expect(await heard()).toEqual([['aftertemplateload']]);

  // A new order starts again from the first ten rows, so the count falls from 45 to 10.
  await list.locator('.dropdown-toggle.sort-ind').click();
  await list.locator('[data-action=sortformobile][data-colid=AMT]').click();
  await expect.poll(() => rows.count()).toBe(10);
  expect(requests().at(-1)).toMatchObject({ sort: 'AMT', dir: 'ASC', start: '0', limit: '10' });

  await page.setViewportSize({ ...size, width: 1200 });
  await list.locator('th[data-column-linked=AMT]').waitFor();
  // The three requests are the first load, the next page and the sort. Changing the width adds
  // none.
  expect(requests()).toHaveLength(3);
});

it('rows come in groups that the phone makes', async () => {
  stage = await openList({
    viewType: 'GROUP',
    view: { FLD_GROUPING_COLUMNS: ['CITY'], FLD_INIT_GROUP_STAGE: 'EFA' },
    records: parcels.slice(0, 4),
  });
  const { list, rows } = stage;
  // Rows of closed groups are left out. At first only Pune is open, with N-001 and N-003; opening
  // Agra adds N-002 and N-004.
  const shown = () => rows.filter({ visible: true }).locator('[data-item-id=NO]').allInnerTexts();
  await expect.poll(shown).toEqual(['N-001', 'N-003']);
  expect(await list.locator('.group-title').allInnerTexts()).toEqual(['Pune', 'Agra']);
  await list.locator('[data-grouped-header] a').nth(1).click();
  expect(await shown()).toEqual(['N-001', 'N-003', 'N-002', 'N-004']);
  // The grouping column has no heading in the table, yet the filter menu must still offer it.
  expect(await list.locator('th[data-column-linked=CITY]').count()).toBe(0);
  await list.locator('.dropdown-toggle.flaticon-filter').click();
  expect(await list.locator('[data-icn-action=filter] [data-colid=CITY]').first().isVisible()).toBe(
    true,
  );

  await list.locator('[data-icn-action=filter] [data-colid=NO] a').first().click();
  await list.locator('#stringContains').fill('zzz');
  await list.locator('[data-action=submit]').click();
  await list.getByText('NO_DATA_MSG').waitFor();
  expect(await list.locator('.group-title').count()).toBe(0);
});

it('rows come from a template', async () => {
  // The template shows the value of the record's first column but names CITY as its column. The
  // text is therefore N-001, while a click on it reports CITY with Pune.
  stage = await openList({
    viewType: 'CLASSIC_GRID',
    view: {
      TEMPLATE_ID: 'T1',
      TEMPLATE_CONFIG:
        '&lt;p data-single-click="true" data-column-id="CITY"&gt;{{record.0.VALUE}}&lt;&bsol;p&gt;',
    },
  });
  const { page, list, heard, requests } = stage;
  const rows = list.locator('.ws-list-row');
  await expect.poll(() => rows.count()).toBe(10);
  const text = rows.first().locator('p');
  expect(await text.innerText()).toBe('N-001');
  await heard();
  await text.click();
  // The cell's event comes before the row's, so the list is read only after the row's event.
  await untilRowEvent(page);
  const record = expect.objectContaining({ NO: 'N-001', CITY: 'Pune' });
  expect(await heard()).toEqual([
    ['cellclick', 'CITY', 'Pune', record],
    ['rowclick', '0', record],
  ]);
  await text.dblclick();
  await untilRowEvent(page);
  // A double click must not be reported as single clicks too.
  expect((await heard()).map(([name]) => name)).toEqual(['celldblclick', 'rowdblclick']);

  await list.locator('.dropdown-toggle.flaticon-up-down-arrow2').click();
  const sortMenu = list.locator('[data-icn-action=sort]');
  // The directions are in a submenu, so the pointer rests on City before DESC is clicked.
  await sortMenu.getByText('City').hover();
  await sortMenu.locator('[data-colid=CITY][data-submenu=DESC]').click();
  await expect.poll(() => requests().at(-1)).toMatchObject({ sort: 'CITY', dir: 'DESC' });
  await list.getByText('LBL_SORTED_BY').waitFor();

  await list.locator('.dropdown-toggle.flaticon-filter').click();
  await list.locator('[data-icn-action=filter] [data-colid=CITY] a').first().click();
  await list.locator('#stringContains').fill('zzz');
  await list.locator('[data-action=submit]').click();
  await list.getByText('NO_DATA_MSG').waitFor();
  expect(await rows.count()).toBe(0);
});
