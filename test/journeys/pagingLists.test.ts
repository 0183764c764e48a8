/*
 * Drives a list in the browser and compares the requests it sends with the rows it then shows.
 * Each test stores its stage in one shared variable, from which the helpers read the rows, the
 * requests and the list, and which is closed after the test. The helpers therefore work only once
 * openList has returned. The tests go from growing lists and lists of pages to groups and the menu
 * of a row.
 */
import { afterEach, expect, it } from 'vitest';
import { parcelColumns, parcels } from '#server/features/gallery/parcels';
import { type ListStage, openList } from './listStage';

let stage: ListStage;
afterEach(() => stage.close());

const itemId = (name: string) => stage.list.locator(`[data-item-id=${name}]`);
/**
 * Polls, because rows are drawn some time after the click. Tests wait for it before they read the
 * last request, so that they do not compare the one before.
 */
const rowCount = (count: number) => expect.poll(() => stage.rows.count()).toBe(count);
const lastRequest = () => stage.requests().at(-1);
const recordNo = (NO: string) => expect.objectContaining({ NO });

it('a growing list starts with a short page, and counts its records', async () => {
  stage = await openList({ viewType: 'PAGING' });
  await rowCount(10);
  expect(stage.requests()).toHaveLength(1);
  expect(lastRequest()).toMatchObject({
    INPUT_ACTION: 'INIT_DATA_ACTION',
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'P',
    WIDGET_ID: 'L1',
    VIEW_ID: 'V1',
    start: '0',
    limit: '10',
    sort: 'ALL',
    dir: '',
    currentPage: '1',
    nextPage: '2',
  });
  expect(await itemId('vq_pagingFoot_to').innerText()).toBe('10');
  expect(await itemId('vq_pagingFoot_total').innerText()).toBe('120');

  // Maps the start of each request to the rows shown afterwards. A click asks for 45 records from
  // where the list ends: 10 + 45 = 55, 55 + 45 = 100, and the last click gets just the 20 that
  // remain of 120. Object.entries yields such keys in ascending order and as strings, which is
  // also how the request carries them.
  const counts = { 10: 55, 55: 100, 100: 120 };
  for (const [start, count] of Object.entries(counts)) {
    await itemId('load_more').getByText('LBL_LOAD_MORE').click();
    await rowCount(count);
    expect(lastRequest()).toMatchObject({ start, limit: '45' });
  }
});

it('a list of pages starts with a short one, and tells which records it shows', async () => {
  stage = await openList({ viewType: 'LIST' });
  await rowCount(10);
  await itemId('load_next').click();
  await rowCount(45);
  expect(lastRequest()).toMatchObject({
    start: '10',
    limit: '45',
    currentPage: '1',
    previousPage: '1',
    nextPage: '2',
  });
  // The second page begins after the short first one, so it runs from record 11 to 10 + 45 = 55.
  expect(await itemId('vq_listFoot').innerText()).toMatch(/11 - 55 \S+ 120/);
});

it('a short second page can be reached', async () => {
  // Of 30 records the first page takes 10, which leaves 20 for the second: fewer than the 45 a
  // page can hold, but still to be offered.
  stage = await openList({ viewType: 'LIST', records: parcels.slice(0, 30) });
  await rowCount(10);
  await itemId('load_next').click();
  await rowCount(20);
  expect(await stage.rows.first().innerText()).toContain('N-011');
});

it('rows come in groups that the server makes', async () => {
  const grouping = { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' };
  stage = await openList({
    viewType: 'ADVGROUP',
    view: {
      FLD_COLUMN_LIST: parcelColumns.map((column) =>
        column.FLD_COLUMN_ID === 'CITY' ? { ...column, ...grouping } : column,
      ),
    },
    records: parcels.slice(0, 12).map((record, index) => ({
      ...record,
      NO: `R${index + 1}`,
      CITY: `C${index + 1}`,
    })),
  });
  const titles = stage.list.locator('[data-grouped-header=true]');
  // Every record has a city of its own, so 12 records make 12 groups. Opening the last one then
  // shows a single row, R12.
  await expect.poll(() => titles.count()).toBe(12);
  expect(lastRequest()).toMatchObject({ DATA_REQ_TYPE: 'GRPDATA' });
  await titles.last().locator('td[data-header-data]').click();
  await rowCount(1);
  expect(await titles.last().locator('+ tr').innerText()).toContain('R12');

  await stage.list.locator('.dropdown-toggle.flaticon-filter').click();
  await stage.list.locator('[data-icn-action=filter] [data-colid=NO] a').first().click();
  await stage.list.locator('#stringContains').fill('R1');
  await stage.list.locator('[data-action=submit]').click();
  // The click returns before the filtered request is sent, so the last request is polled until it
  // carries the filter. It still asks for groups, which shows that the server does the filtering
  // too.
  await expect.poll(lastRequest).toMatchObject({
    DATA_REQ_TYPE: 'GRPDATA',
    FILTER1_FIELD: 'NO',
    FILTER1_VALUE_TXT: 'R1',
  });
});

const action = (id: string) => ({ menu_id: id, display_key_nm: id, view_id: 'V1' });

it('a row offers what its record allows', async () => {
  stage = await openList({
    viewType: 'PAGING',
    view: { FLD_CONTEXT_ACTION_IND: 'Y' },
    menu: [{ child_nodes: [action('APPROVE'), action('DROP')] }],
    code: `
      VMHR.registerCondition('V1', ({ data }) => [data.CITY === 'Pune' ? 'APPROVE' : 'DROP']);
      for (const id of ['APPROVE', 'DROP']) {
        VMHR.registerHandler(id, ({ record }) => heard.push([id, record.data.NO]));
      }
    `,
  });
  await rowCount(10);
  // The comparisons below expect only the newest events, so this call clears away what opening the
  // list has raised.
  await stage.heard();
  await stage.rows.first().getByText('Pune').click({ button: 'right' });
  expect(await stage.heard()).toEqual([['contextclick', 'CITY', 'Pune', recordNo('N-001')]]);
  // A locator searches anew at each use, so this one serves for the menus of both rows.
  const entries = itemId('paging_context_menu_container').locator('[data-context-id]');
  expect(await entries.allInnerTexts()).toEqual(['APPROVE']);
  await entries.click();
  expect(await stage.heard()).toEqual([['APPROVE', 'N-001']]);
  // The second row is not in Pune, so the condition names the other action. This menu is opened by
  // the icon instead of a right click, and must obey the same condition.
  await stage.rows.nth(1).locator('[data-icon-action=context]').click();
  expect(await entries.allInnerTexts()).toEqual(['DROP']);
});
