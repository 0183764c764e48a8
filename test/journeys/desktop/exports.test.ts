/*
 * Checks that the exports of a chart agree with what the chart shows, by comparing the fields of
 * each request with the filter and the view in use. Opening the charts yields the desk with
 * helpers on top: one picks a tool from the chart's menu, and the others use it to filter or to
 * catch the page in which a result opens. The tests also cover the cases in which a tool must ask
 * for nothing, and a print after another user has signed on.
 */
import { afterEach, expect, it } from 'vitest';
import { startSession } from '../../startSession';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

async function openCharts() {
  // Kept in the outer variable as well as returned with the helpers, because the hook closes the
  // desk through that variable.
  desk = await openDesk();
  const { page, context, frame, openTab, atRest, server } = desk;
  await openTab('Sales charts');
  const choose = async (tool: string) => {
    await frame('SALES_BY_CITY_APP').locator('[data-tool=pin]').click();
    await page.getByRole('menuitem', { name: tool, exact: true }).click();
  };
  return {
    ...desk,
    choose,
    /** Shows only the cities whose names contain this text. */
    async filterBy(city: string): Promise<void> {
      await choose('Filter…');
      await page.getByRole('textbox', { name: 'City contains' }).fill(city);
      await page.keyboard.press('Enter');
      await atRest();
    },
    /** Uses a tool whose result opens in a window of its own, and returns the request. */
    async open(tool: string) {
      // Both waits begin before the tool is chosen, as the new page and its request may come in
      // either order. Awaiting them one after the other loses nothing, since a promise keeps its
      // result.
      const opening = context.waitForEvent('page');
      const asking = server.next({ INPUT_ACTION: 'EXPORT_ACTION' });
      await choose(tool);
      const opened = await opening;
      const { fields } = await asking;
      return { opened, fields };
    },
  };
}

it('a chart is filtered by a city, and its files and its page for print show the same', async () => {
  const { page, server, filterBy, open, choose, frame, atRest, errors } = await openCharts();
  // Set up before the filter is applied, or the request for the filtered records could be missed.
  const asking = server.next({ INPUT_ACTION: 'INIT_DATA_ACTION' });
  await filterBy('Pune');
  const filter = { FILTER1_CONSTRAINT: 'contains', FILTER1_VALUE_TXT: 'Pune' };
  expect((await asking).fields).toMatchObject(filter);
  const chart = frame('SALES_BY_CITY_APP');
  await chart.getByText('Pune').waitFor();
  // Counting does not wait, so the absence of a city proves something only after the filtered
  // chart has appeared.
  expect(await chart.getByText('Nagpur').count()).toBe(0);
  // Enter has not pressed the focused tool a second time.
  expect(await page.getByRole('menu').count()).toBe(0);

  // The pattern accepts any id of a view that is not empty.
  const view = { WIDGET_ID: 'SALES_BY_CITY_APP', VIEW_ID: expect.stringMatching(/./) };
  expect((await open('CSV')).fields).toMatchObject({
    ...view,
    ...filter,
    PAGE_CODE_TYPE: 'VDF_CODE',
    EXPORT_FORMAT: 'CSV',
    _asywnmb: expect.stringMatching(/./),
  });
  expect((await open('PDF')).fields).toMatchObject({
    PAGE_CODE_TYPE: 'VECTOR_EXPORT',
    EXPORT_FORMAT: 'VECTORPDF',
    HTMLDATA: expect.stringContaining('<svg'),
  });
  const { opened, fields } = await open('Print');
  expect(fields).toMatchObject({ ...view, EXPORT_FORMAT: 'IMAGE', TYPE: 'PRINT' });
  await opened.getByRole('cell', { name: 'Pune' }).waitFor();
  expect(await opened.getByRole('cell', { name: 'Nagpur' }).count()).toBe(0);

  // The pages of the exports have opened over the desk, so it comes back to the front before its
  // tools are used again.
  await page.bringToFront();
  await chart.locator('[data-tool=switchView]').click();
  await chart.getByRole('table').waitFor();
  // The same tool now takes another way. For the drawn chart it sent the drawing itself as SVG and
  // asked for VECTORPDF; for the table it asks for PDF with the page code VDF_CODE.
  expect((await open('PDF')).fields).toMatchObject({
    PAGE_CODE_TYPE: 'VDF_CODE',
    EXPORT_FORMAT: 'PDF',
  });

  await page.bringToFront();
  await choose('Filter…');
  await page.getByRole('button', { name: 'Clear', exact: true }).click();
  await atRest();
  await chart.getByText('Nagpur').waitFor();
  expect(errors).toEqual([]);
});

it('nothing is asked for without records, nor while the system only simulates', async () => {
  const { page, server, filterBy, choose } = await openCharts();
  await filterBy('Nowhere');
  // Taken after the filter has loaded, so the slice at the end holds only requests caused by the
  // three tools. Each of them must end in a message instead.
  const before = server.requests.length;
  const dismiss = async (text: string) => {
    const message = page.getByRole('dialog').filter({ hasText: text });
    await message.getByRole('button', { name: 'OK' }).click();
    // The message has to be gone before the next tool is chosen, since it would still lie over the
    // page.
    await message.waitFor({ state: 'detached' });
  };
  await choose('CSV');
  await dismiss('CSV: there are no records.');
  await choose('Print');
  await dismiss('Print: there are no records.');
  // Turns the simulation on in the running page. The filter still leaves no records, so this also
  // shows that the message about the simulation comes before the one about missing records.
  await page.evaluate(() => {
    Object.assign(vq.systempreferences as object, { isSimulationModeOperation: () => true });
  });
  await choose('PDF');
  await dismiss('This does not work in the simulation.');
  expect(server.requests.slice(before)).toEqual([]);
});

it('an export gets the records of its own user, or none', async () => {
  const { open, choose, page, context, server } = await openCharts();
  await startSession(context, server, 'desk1');
  const { opened } = await open('Print');
  await opened.getByRole('cell', { name: 'Pune' }).waitFor();
  await startSession(context, server, 'seller2');
  await page.bringToFront();
  // Only the tool is chosen here, without waiting for a new page: the result is expected in the
  // page that the first print opened.
  await choose('Print');
  await opened.getByText('Please sign on').waitFor();
  expect(await opened.getByRole('cell').count()).toBe(0);
});
