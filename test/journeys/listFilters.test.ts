/*
 * A user whose dates begin with the month filters a list by a date, then opens the filter again
 * from its tag and submits it unchanged. The form and the tag must show the user's format, while
 * the request carries the day first.
 */
import { afterEach, expect, it } from 'vitest';
import { type ListStage, openList } from './listStage';

let stage: ListStage;
afterEach(() => stage.close());

const setDateFormatJson = {
  datePositionOne: 'MM',
  dateSeparatorOne: '/',
  datePositionTwo: 'dd',
  dateSeparatorTwo: '/',
  datePositionThree: 'yyyy',
};

it.each(['PAGING', 'CLASSIC_GRID'])(
  'dates in the format of the user filter a %s list',
  async (viewType) => {
    stage = await openList({ viewType, options: { settings: { setDateFormatJson } } });
    const { list, rows, requests } = stage;
    const filtered = () => requests().filter(({ COLUMN_COUNT }) => COLUMN_COUNT);
    await expect.poll(() => rows.count()).toBe(10);

    await list.locator('.dropdown-toggle.flaticon-filter').click();
    await list.locator('[data-icn-action=filter] > [data-colid=DUE]').click();
    await list.locator('[data-colid=DUE][data-submenu=on]').click();
    const input = list.locator('[data-filter-form] input');
    // This is the 5th of June to the user, so the server must get 05/06/2026. Both numbers are
    // valid as a month, so a missed conversion would raise no error.
    await input.fill('06/05/2026');
    await list.locator('[data-action=submit]').click();
    await expect.poll(() => filtered().length).toBe(1);
    expect(filtered()[0]).toMatchObject({
      FILTER1_FIELD: 'DUE',
      FILTER1_CONSTRAINT: 'dtEquals',
      FILTER1_VALUE_DATE: '05/06/2026',
      start: '0',
    });

    const tag = list.locator('.vq-filterbadge .vq-badge__txt');
    await expect.poll(() => tag.innerText()).toContain('06/05/2026');
    await tag.click();
    expect(await input.inputValue()).toBe('06/05/2026');
    await list.locator('[data-action=submit]').click();
    await expect.poll(() => filtered().length).toBe(2);
    // If the date were converted once too often on the way back into the form, day and month would
    // be swapped here.
    expect(filtered()[1]).toEqual(filtered()[0]);
  },
);
