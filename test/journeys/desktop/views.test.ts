/*
 * Follows the views of one chart: which view opens, what choosing another one asks of the server,
 * and what the user sees when the answer fails, comes late or gives no right to the records. The
 * tests steer the server before they act, by replacing or holding back answers that they pick out
 * by a few fields. Then they compare the title and the number of charts in the frame with the
 * requests that went out.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { header } from '#server/core/transport/envelopes';
import { cities as cityWidget } from '#server/features/charts/screens';
import { tapPause } from '../tapPause';
import { type Desk, openDesk } from './deskStage';

const widgetId = 'SALES_BY_CITY_APP';
const system = 'Sales by city';
const saved = 'Largest first';

/**
 * These three name just the fields that tell a request apart. They serve to steer the server as
 * well as to count requests, which may carry more fields.
 */
const viewRequest = { INPUT_ACTION: 'INIT_VIEW', WIDGET_ID: widgetId };
const headerRequest = { INPUT_ACTION: 'INIT_HEADER_ACTION', WIDGET_ID: widgetId };
const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: widgetId };

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk();
});
afterEach(() => desk.close());

const title = () => desk.frame(widgetId).getByRole('heading').first();
/**
 * An svg without text, such as a plain drawing, does not count as a chart.
 */
const charts = () => desk.frame(widgetId).locator('svg:has(text)');

const requests = (wanted: Record<string, string>) =>
  desk.server.requests.filter(({ fields }) =>
    Object.entries(wanted).every(([name, value]) => fields[name] === value),
  );

/** Reads the cities from left to right. */
const cities = async () =>
  (await charts().locator('text').allTextContents()).filter((text) => /^[A-Z][a-z]+$/.test(text));

async function choose(view: string): Promise<void> {
  await desk.frame(widgetId).locator('[data-tool=pref]').click();
  await desk.page.getByRole('menuitemradio', { name: view }).click();
}

/** Does the same with the keyboard. The menu starts at the current view. */
async function chooseByKeys(down: number): Promise<void> {
  await desk.page.waitForTimeout(tapPause);
  await desk.frame(widgetId).locator('[data-tool=pref]').press('Enter');
  await desk.page.getByRole('menuitemradio').first().waitFor();
  // Zero steps choose the current view again, and one step the entry after it.
  for (let step = 0; step < down; step += 1) await desk.page.keyboard.press('ArrowDown');
  await desk.page.waitForTimeout(tapPause);
  await desk.page.keyboard.press('Enter');
}

it('a chart opens in its frame, and the workspace is ready once', async () => {
  await desk.page.evaluate(() => {
    // Object.assign returns the page's global object itself, so the listener raises a global
    // `readyCount`, which the test reads by name later. It must be registered before the tab
    // opens, or the event could pass unseen.
    const counter = Object.assign(globalThis, { readyCount: 0 });
    vq.listview.listviewrenderermap.registerListener('workspaceready', () => {
      counter.readyCount += 1;
    });
  });
  await desk.openTab('Sales charts');
  expect(await title().textContent()).toBe(system);
  expect(await charts().count()).toBe(1);
  // The header is asked for first. The comparison of the others with a list of one also fixes
  // their number, so exactly one request for data follows.
  const [first, ...others] = requests({ WIDGET_ID: widgetId });
  expect(first?.fields).toMatchObject({
    ...headerRequest,
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'VARNEL',
    __LISTVIEW_REQUEST: 'Y',
  });
  expect(others.map(({ fields }) => fields)).toMatchObject([dataRequest]);
  expect(await desk.page.evaluate('readyCount')).toBe(1);
  // The whole of the other chart below is also visible.
  const isWhole = (frame: Element): boolean => {
    // Tests a point just inside the lower left corner: with x at 100 and the bottom at 700, it is
    // (120, 698). If something covers it, or it is off the screen, the result is false.
    const { x, bottom } = frame.getBoundingClientRect();
    return frame.contains(document.elementFromPoint(x + 20, bottom - 2));
  };
  expect(await desk.frame('ORDERS_BY_STAGE_APP').evaluate(isWhole)).toBe(true);
  expect(desk.errors).toEqual([]);
});

it('a view that fails can be chosen again, and opens at the next visit', async () => {
  await desk.openTab('Sales charts');
  // Fails one request; the next one gets the usual answer.
  desk.server.answer(viewRequest, { status: 500, times: 1 });
  await choose(saved);
  const dialog = desk.page.getByRole('dialog');
  await dialog.getByText('The server did not answer as it should. Please try again.').waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
  // After the failure, the earlier view keeps its title and its chart.
  expect([await title().textContent(), await charts().count()]).toEqual([system, 1]);
  await choose(saved);
  await expect.poll(() => title().textContent()).toBe(saved);
  // The second choice asks the server again, so the failure was not kept as the answer.
  expect(requests(viewRequest)).toHaveLength(2);
  await desk.page.reload();
  await desk.atRest();
  await desk.openTab('Sales charts');
  await expect.poll(() => title().textContent()).toBe(saved);
  // The first city from the left proves that the order of the saved view is back, and not just its
  // title.
  await expect.poll(async () => (await cities())[0]).toBe('Dehradun');
});

it('only the newest choice shows', async () => {
  await desk.openTab('Sales charts');
  const letThrough = desk.server.hold(viewRequest);
  // Goes on when the request has arrived and the keys are done, so the next choice is made while
  // the answer is held.
  await Promise.all([desk.server.next(viewRequest), chooseByKeys(1)]);
  // The saved view has not come yet, so the menu still starts at the system's view, and zero steps
  // choose that.
  await chooseByKeys(0);
  letThrough();
  await desk.atRest();
  expect([await title().textContent(), await charts().count()]).toEqual([system, 1]);
});

it.each([
  ['a saved view as default has the rights of its origin', 'Y'],
  ['a view without the right to its origin shows no records', 'N'],
])('%s', async (_, IS_ENTITLED) => {
  // Takes the view out of the metadata, to build a saved one that names the original as its
  // origin.
  const { VIEW_MD, ...rest } = cityWidget.metadata;
  // The user's own view is the default and is allowed in both rows. The entry of its origin alone
  // differs, so that right decides the outcome.
  const value = {
    ...rest,
    VIEW_MD: {
      ...VIEW_MD,
      VIEW_ID: 'MINE',
      VIEW_DISPLAY_NM: saved,
      SYSTEM_VIEW_ID: VIEW_MD.VIEW_ID,
    },
    VIEWS_LIST: [
      { VIEW_ID: VIEW_MD.VIEW_ID, DEFAULT_VIEW_IND: 'N', OD_USER_NO: '-1', IS_ENTITLED },
      { VIEW_ID: 'MINE', DEFAULT_VIEW_IND: 'Y', OD_USER_NO: 'desk1', IS_ENTITLED: 'Y' },
    ],
  };
  // Must be in place before the tab opens, since opening it asks for the header.
  desk.server.answer(headerRequest, { json: { ...header, response: { value } } });
  await desk.openTab('Sales charts');
  const isEntitled = IS_ENTITLED === 'Y';
  expect(await title().textContent()).toBe(saved);
  expect(await charts().count()).toBe(isEntitled ? 1 : 0);
  // Without the right, the data is not even asked for, while the title of the view still shows.
  expect(requests(dataRequest)).toHaveLength(isEntitled ? 1 : 0);
  const text = await desk.frame(widgetId).textContent();
  expect(text?.includes('You may not see this list')).toBe(!isEntitled);
  // The tool for choosing a view stays in both cases, so the user can still go to another one.
  await desk.frame(widgetId).locator('[data-tool=pref]').waitFor();
});
