/*
 * Follows a paged list of 120 parcels through loading, scrolling, sorting, failure, answers from
 * business code, the full screen and use as a lookup. The tests get the list from openList, which
 * starts a desk, waits for the first rows and returns helpers bound to that list. They then
 * compare the rows in the page with the requests that the server has recorded. Canned answers are
 * given to the server after the list has opened, so they apply to a later load and not to the
 * first one.
 */
import { afterEach, expect, it } from 'vitest';
import { type Form, form, item } from '#server/builders/forms';
import { formWidget, type View, type Widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { header } from '#server/core/transport/envelopes';
import { parcelList } from '#server/features/gallery/parcels';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

/** In pixels, and higher than any list here. */
const end = 100_000;

/**
 * Serves two purposes: it picks the requests for which the server gets a canned answer, and its
 * action tells requests for records from others in the log.
 */
const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'L1' };

/** Records the steps of a load that call business code. */
const log = `
  globalThis.heard = [];
  for (const name of ['beforeDataLoad', 'afterDataLoad', 'beforeload', 'aftertemplateload']) {
    VWEH.registerHandler('L1', name, () => void heard.push(name));
  }
`;

let desk: Desk;
afterEach(() => desk.close());

interface Around {
  forms?: Form[];
  /** Widgets below the list. */
  beside?: Widget[];
}

/** Opens the list of parcels as the only widget of its workspace, with some business code. */
async function openList(code = '', view: View = {}, { forms = [], beside = [] }: Around = {}) {
  // The given view is spread last, so a test can add to the default view or replace its VIEW_ID.
  const widget = parcelList('L1', 'PAGING', { view: { VIEW_ID: 'V1', ...view } });
  const widgets = [widget, ...beside];
  desk = await openDesk({
    forms,
    widgets,
    workspaces: [workspace('WS1', [layout('LAYOUT1', widgets)])],
    modules: { WSPACE_WS1: code },
  });
  const { page, server } = desk;
  const grid = page.locator('#L1__GRID');
  const box = grid.locator('.vq-grid-box');
  const rows = grid.locator('tr[data-row-index]');
  // The list may only request its records after the tabs have come to rest.
  await rows.first().waitFor();
  await desk.atRest();
  return {
    grid,
    /** The list draws its invisible rows two frames after the others. */
    rows,
    // The locator is bound to the grid of the list, so headers of a lookup or a full screen
    // elsewhere in the page don't match.
    headerOf: (id: string) => grid.locator(`th[data-column-id=${id}]`),
    /** Returns the numbers of the parcels in the list. */
    numbers: () => grid.locator('td[data-column-id=NO]').allTextContents(),
    /** Returns the requests for records so far. */
    requests: () =>
      server.requests
        .map(({ fields }) => fields)
        .filter(({ INPUT_ACTION }) => INPUT_ACTION === dataRequest.INPUT_ACTION),
    /** Scrolls the list, and returns how far that was possible. */
    async scroll(pixels: number): Promise<number> {
      // The browser limits scrollTop to the range that exists. Adding 100,000 therefore leads to
      // the bottom, and the value read back is the real position, not the sum.
      const top = await box.evaluate(async (element, down) => {
        element.scrollTop += down;
        const reached = element.scrollTop;
        // The page is told of the scrolling in its next frame.
        await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
        return reached;
      }, pixels);
      // A scroll may start a request, so the position is only returned once the desk has settled
      // and callers can count rows at once.
      await desk.atRest();
      return top;
    },
    scrollTop: () => box.evaluate((element) => element.scrollTop),
  };
}

it('a list asks for its records, and for more as the user scrolls', async () => {
  const { grid, rows, requests, scroll, scrollTop } = await openList(log);
  await expect.poll(() => rows.count()).toBe(45);
  const [first] = requests();
  expect(first).toMatchObject({
    __LISTVIEW_REQUEST: 'Y',
    PAGE_CODE_TYPE: 'VDF_CODE',
    ...dataRequest,
    PRODUCT_NAME: 'P',
    INPUT_FUNCTION_CODE: 'F',
    INPUT_SUB_PRODUCT: 'S',
    VIEW_ID: 'V1',
    forceCallbacks: 'true',
  });
  // A partial match ignores further fields, so the absence of a start needs a check of its own.
  expect(first).not.toHaveProperty('start');
  const steps = ['beforeDataLoad', 'afterDataLoad', 'beforeload', 'aftertemplateload'];
  // The last step runs a moment after the rows are drawn.
  await expect.poll(() => desk.page.evaluate('heard')).toEqual(steps);
  await expect.poll(() => grid.locator('.vq-toolbar').textContent()).toMatch(/1 - \d+ of 120$/i);

  // Pages have 45 records: 45 + 45 makes 90, the 30 that remain make 120, and the third scroll
  // finds nothing more.
  for (const count of [90, 120, 120]) {
    const top = await scroll(end);
    await expect.poll(() => rows.count()).toBe(count);
    // New rows are added below, so the position reached before the load must still hold after it.
    expect(await scrollTop()).toBe(top);
  }
  // The third and fourth scrolls together add a single request, the one from 120. Once that has
  // brought no records, the list stops asking.
  await scroll(end);
  await expect
    .poll(() => requests().map(({ start, limit }) => [start, limit]))
    .toEqual([
      [undefined, undefined],
      ['45', '45'],
      ['90', '45'],
      ['120', '45'],
    ]);
  expect(desk.errors).toEqual([]);
});

it('a click on a header sorts the list on the server, from the first record on', async () => {
  const { headerOf, numbers, requests, scroll, scrollTop } = await openList();
  // Without this scroll the position would be 0 from the start, and the check below couldn't show
  // that sorting goes back to the top.
  await scroll(end);
  for (const [dir, first] of [
    ['ASC', 'N-001'],
    ['DESC', 'N-120'],
  ]) {
    await headerOf('AMT').click();
    await desk.atRest();
    // A sorted load names its start as 0, whereas the first load of a list leaves it out.
    expect(requests().at(-1)).toMatchObject({ sort: 'AMT', dir, start: '0' });
    expect([(await numbers())[0], await scrollTop()]).toEqual([first, 0]);
  }
  expect(desk.errors).toEqual([]);
});

it('after a page that has failed, the next scroll asks for it again', async () => {
  const { rows, requests, scroll } = await openList();
  await expect.poll(() => rows.count()).toBe(45);
  // Just one request fails, so the same page can succeed when it is asked for again.
  desk.server.answer(dataRequest, { status: 500, times: 1 });
  await scroll(end);
  const dialog = desk.page.getByRole('dialog');
  expect(await dialog.count()).toBe(1);
  await dialog.getByRole('button', { name: 'OK' }).click();
  // The failure must keep the 45 rows and take the mask away, or the user couldn't scroll on.
  expect([await rows.count(), await desk.page.locator('.vq-mask').count()]).toEqual([45, 0]);
  // The list already stands at its lower end, where scrolling down would move nothing. Five pixels
  // up cause a scroll event and are still close enough to the end to ask for the page from 45
  // again.
  await scroll(-5);
  expect(await rows.count()).toBe(90);
  expect(requests().map(({ start }) => start)).toEqual([undefined, '45', '45']);
});

/** Business code answers the first load with this before it returns. */
const answering = (response: object) => `
  let isAnswered = false;
  VWEH.registerHandler('L1', 'beforeDataLoad', (widgetId, store, state, answer) => {
    if (!isAnswered) answer.call(store, { response: ${JSON.stringify(response)} });
    isAnswered = true;
  });
`;

/** Presses the button below the list. */
async function reload(): Promise<void> {
  await desk.page.locator('#L1__GRID .vq-toolbar button').click();
  await desk.atRest();
}

it('business code answers in place of the server, which has the next answer', async () => {
  const value = { ALL_RECORDS: [{ NO: 'X-9' }], TOTAL_COUNT: 1 };
  const { numbers, rows, requests } = await openList(answering({ cancelLoad: true, value }));
  // With cancelLoad the answer of the business code is the whole load, so no request reaches the
  // server.
  expect([await numbers(), requests().length]).toEqual([['X-9'], 0]);
  // The handler has used up its single answer, so this load goes to the server and becomes request
  // number one.
  await reload();
  await expect.poll(() => rows.count()).toBe(45);
  expect(requests()).toHaveLength(1);
  expect(desk.errors).toEqual([]);
});

it('records of business code stand below those of the server', async () => {
  const value = { ALL_RECORDS: [{ NO: 'N-001', CITY: 'Goa' }, { NO: 'X-9' }], TOTAL_COUNT: 2 };
  // NO identifies a record: N-001 is in both answers, X-9 is new, so 45 + 2 - 1 gives 46 rows.
  const merge = { dataMerge: true, syncMode: true, uniqueColumn: 'NO', value };
  const { rows, requests, scroll } = await openList(answering(merge));
  await expect.poll(() => rows.count()).toBe(46);
  // Of the two records N-001 the one of the server wins: its city is Pune, while business code has
  // sent Goa.
  expect(await rows.first().textContent()).toContain('Pune');
  expect(await rows.last().textContent()).toContain('X-9');
  expect(await desk.page.locator('.vq-mask').count()).toBe(0);
  await scroll(end);
  // The next page starts at 45 and not at 46, because the extra record isn't one of the server's.
  expect(requests().at(-1)).toMatchObject({ start: '45' });
  expect(desk.errors).toEqual([]);
});

it('a list tells why the user may not see its records', async () => {
  // Texts are replaced by their keys, so the message can be recognised without its wording.
  const { grid, rows } = await openList('VRB.getFWBundleValue = (key) => key;');
  // The answer holds a reason but no records, which must empty the list that was filled before.
  const value = { ADDITIONAL_DATA: { ENTL_ERROR: 'NOT_YOURS' } };
  desk.server.answer(dataRequest, { json: { ...header, response: { value } } });
  await reload();
  expect([await rows.count(), await grid.textContent()]).toEqual([
    0,
    expect.stringContaining('L1_ENTL_ERROR'),
  ]);
});

it('a list in the full screen has rows of its own, and leaves nothing behind', async () => {
  const { rows } = await openList('', { FLD_TOOLS_LIST: 'maximize' });
  const fullScreen = desk.page.locator('.maxwindow');
  await expectNoLeftovers(desk, async () => {
    await desk.frame('L1').locator('[data-tool=maximize]').click();
    await expect.poll(() => fullScreen.locator('tr[data-row-index]').count()).toBe(45);
    await fullScreen.locator('[data-tool=close]').click();
    await fullScreen.waitFor({ state: 'detached' });
  });
  // Closing the full screen removes its own rows and leaves the 45 of the list in place.
  expect(await rows.count()).toBe(45);
  expect(desk.errors).toEqual([]);
});

it('a lookup of a form shows the records that fit, or all, and closes with a click on one', async () => {
  // The field looks up its values in list L1, and its text is matched against the column CITY.
  const town = item('TOWN', 'LOOKUP', { widgetId: 'L1', dsKeyColumnId: 'CITY' });
  const address = form('ADDRESS', [town]);
  // Selecting a record doesn't fill the field by itself here: this handler copies the city of the
  // record into TOWN, which the last check relies on.
  const { requests } = await openList(
    `VFLR.registerListener('ADDRESS', class {
      constructor({ fm }) {
        this.registerHandlers = () =>
          fm.registerHandler(VFEC.AFTER_SELECT, 'TOWN', (form, event, id, record) =>
            fm.model.setValue('TOWN', record.CITY));
      }
    });`,
    {},
    { forms: [address], beside: [formWidget('ADDRESS_APP', address)] },
  );
  const { page, atRest } = desk;
  const field = desk.frame('ADDRESS_APP').getByRole('textbox');
  await field.fill('Pu');
  await page.getByRole('button', { name: 'Search' }).click();
  await atRest();
  const lookup = page.getByRole('dialog');
  const records = lookup.locator('tr[data-row-index]');
  const cities = records.locator('[data-column-id=CITY]');
  await lookup.getByText(/of 60$/).waitFor();
  // Until then a mask keeps the headers from getting the focus.
  await atRest();
  // The set folds equal cities into one, so this holds only if each row drawn is from Pune.
  expect(new Set(await cities.allTextContents())).toEqual(new Set(['Pune']));

  // The last entry of the menu is the filter, with the text of the field.
  await lookup.locator('th[data-column-id=CITY]').focus();
  // The keys open the menu of the header, step up from its first entry round to the last, and
  // enter the filter.
  for (const key of ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight']) await page.keyboard.press(key);
  const filter = page.locator('[data-item-id=range-def] input');
  expect(await filter.inputValue()).toBe('Pu');
  // A click on the entry itself switches the filter off, which brings the total from 60 back to
  // 120.
  await page.locator('[data-item-id=filters]').click();
  for (const _menu of ['filter', 'header']) await page.keyboard.press('Escape');
  await lookup.getByText(/of 120$/).waitFor();
  const left = Object.keys(requests().at(-1) ?? {});
  // Switching the filter off must also remove its fields from the request, not just empty them.
  expect(left.filter((name) => /^FILTER1_|COLUMN_COUNT/.test(name))).toEqual([]);
  await records.nth(1).getByText('Agra').click();
  await expect.poll(() => records.count()).toBe(0);
  expect(await field.inputValue()).toBe('Agra');
});
