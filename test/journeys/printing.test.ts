/*
 * Prints from the app in two ways, through the list's own tool and through pages that read their
 * data from the window that opened them, and reads the result as text. Each test first opens the
 * workspace with the lists and so fills the shared app, on which the helper that opens a print
 * page relies. The cases differ by user, office1 for the browser and seller1 for the phone, and by
 * what is printed: lists, groups, forms, charts or plain markup. Failed requests and pages opened
 * without data are covered as well.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Outgoing } from '#device/container/browser/outbox';
import { parcels } from '#server/features/gallery/parcels';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

let app: App;
afterEach(() => app.close());

const screen = { width: 1280, height: 800 };

async function openLists(userName: string): Promise<App> {
  app = await openApp({}, { viewport: screen, screen, deviceScaleFactor: 1 });
  await app.startAtHome({}, '#WORKSPACE_ID=LISTS_WS', userName);
  return app;
}

/** Sorts a list by the amounts, the largest first, and returns the control that prints it. */
async function sortToPrint(page: Page, widgetId: string): Promise<Locator> {
  const frame = widgetFrame(page, widgetId);
  await frame.getByText('N-001').first().waitFor();
  // The first click sorts upwards, with N-001 on top, and the second downwards, with N-120 on top.
  for (const first of ['N-001', 'N-120']) {
    await frame.locator('th[data-column-linked=AMT] [data-action=column-sorter]').click();
    // The first row was the same before, and the list changes its order only after the answer.
    await app.atRest();
    await frame.locator('[data-grid-records]').first().getByText(first).waitFor();
  }
  return frame.locator('[data-item-id=portlet_printTool]');
}

const textsIn = (page: Page, selector: string) => page.locator(selector).allInnerTexts();

/**
 * The amounts grow with the numbers, so the largest first means the parcels backwards. Reversing
 * works in place, but on the new array that map returns, so the shared parcels keep their order.
 */
const bySize = parcels.map(({ NO }) => NO).reverse();

it.each(['CLASSIC_GRID_LIST_APP', 'PAGING_LIST_APP'])(
  'in a browser all rows of %s print in their order',
  async (widgetId) => {
    const { page, context, errors } = await openLists('office1');
    const printTool = await sortToPrint(page, widgetId);
    // Listening starts before the click, because the page could open before a later wait began.
    const opening = context.waitForEvent('page');
    await printTool.click();
    const printed = await opening;
    await printed.locator('table').waitFor();
    expect(printed.url()).toContain('/JqtbsPrint.html?');
    expect(await textsIn(printed, 'td:first-child')).toEqual(bySize);
    expect(await textsIn(printed, 'tbody tr:first-child td')).toEqual([
      'N-120',
      'Agra',
      '1,200.00',
      '05/06/2026',
    ]);
    await printed.getByText('Total Number of records : 120').waitFor();
    expect(errors).toEqual([]);
  },
);

it('the phone prints all rows at once, and tells when it cannot load them', async () => {
  const { page, context, server, errors } = await openLists('seller1');
  const printTool = await sortToPrint(page, 'PAGING_LIST_APP');
  const opening = context.waitForEvent('page');
  await printTool.click();
  const sent = (): Promise<Outgoing[]> =>
    page.evaluate(() => JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]'));
  await expect.poll(async () => (await sent()).length).toBe(1);
  const [printed] = await sent();
  // Collects the numbers from the markup in the order in which they stand, so a missing, repeated
  // or misplaced row fails the comparison.
  expect(String(printed?.markup).match(/N-\d{3}/g)).toEqual(bySize);
  expect(await textsIn(await opening, 'td:first-child')).toEqual(bySize);
  expect(errors).toEqual([]);

  server.answer({ INPUT_ACTION: 'PRINT_ACTION' }, { status: 500 });
  await printTool.click();
  await page.getByRole('dialog').getByText('The system could not answer').waitFor();
  // The outbox still holds the first print and nothing else, so the failed one has handed nothing
  // over.
  expect(await sent()).toHaveLength(1);
});

/** Stores the data for printing like a screen, and opens the page that prints them. */
async function openPrint(file: string, subject: string, params = '{}'): Promise<Page> {
  // The subject and the parameters are source text, put into the script as they are. That way they
  // can hold functions, which JSON could not carry. The global is set before the window opens, so
  // the new page finds it in its opener.
  const opening = app.context.waitForEvent('page');
  await app.page.evaluate(`
    globalThis.QGPM = { SUBJECT: ${subject}, params: ${params} };
    open('${file}?elementIdForConfirmationMsg=SUBJECT');
  `);
  return opening;
}

const preview = (model: string) => openPrint('PrintTemplate.html', model);

it('the preview prints lists, groups and forms', async () => {
  const { page, context, server } = await openLists('office1');
  await widgetFrame(page, 'PAGING_LIST_APP').getByText('N-001').waitFor();
  // Set on the context, the script also runs in the windows that open later, and there before
  // their own scripts.
  await context.addInitScript(() => {
    // Without a printer the browser reports no end of the printing, so the form's window records what it has printed.
    window.print = () => {
      Object.assign(opener, { printed: document.body.textContent });
      dispatchEvent(new Event('afterprint'));
    };
  });
  const list = `{
    getMode: () => 'grid',
    storeParamGrid: { WIDGET_ID: 'PAGING_LIST_APP', PAGE_CODE_TYPE: 'VDF_CODE', start: 45 },
    gridTitle: '<b>Parcels</b>',
    columnHeadersGrid: ['Number', 'Amount'],
    columnHeaderIDGrid: ['NO', 'AMT'],
    columnDataTypeGrid: ['string', 'float'],
  }`;
  const printed = await preview(list);
  // The title is data, so its tags have to appear as text instead of making it bold.
  await printed.getByText('<b>Parcels</b>').waitFor();
  // The stored parameters start at record 45, yet all rows print, from N-001 on. toReversed makes
  // a copy, which leaves the shared array as the other tests expect it.
  expect(await textsIn(printed, 'td:first-child')).toEqual(bySize.toReversed());

  server.answer({ INPUT_ACTION: 'PRINT_ACTION' }, { status: 500 });
  await (await preview(list)).getByText('The system could not answer').waitFor();

  // An entry holds the cells of a group and, if it has one, its title: the second gives the
  // heading Group Shipped. Entities are decoded, so the cell reads Rao & Sons.
  const groups = await preview(`{
    getMode: () => undefined,
    columnHeaders: ['Number'],
    collapseData: [[['N-1']], [['Rao &amp; Sons'], 'Shipped']],
    primarilyGroupedBy: 'New',
    lastUpdatedAsOf: 'As&nbsp;of today',
  }`);
  await groups.getByText('Group Shipped').waitFor();
  expect(await textsIn(groups, 'td')).toEqual(['N-1', 'Rao & Sons']);
  expect(await groups.getByText('As of today').count()).toBe(2);

  // Covers what a form can hold: an unchosen Select prints as two dashes, while a quantity of 0
  // stays 0 and does not count as empty. The two prefixed keys print their values without the key,
  // and of the markup only the text Signed is compared.
  const form = await preview(`{
    getMode: () => 'form',
    getPageHeader: () => 'Delivery note',
    getFieldSets: () => [{
      getSectionTitle: () => 'Goods',
      getFields: () => [{ getFields: () => [
        { 'Packed by': 'Select', Quantity: 0 },
        { QUORVEL_LABEL_note: 'Handle with care' },
        { QUORVEL_HTML_LABEL_sign: '<i onclick="x()">Signed</i>' },
      ] }],
    }],
  }`);
  // The window closes itself after printing, perhaps before this line is reached, and waiting for
  // an event that has passed would fail. The printed text is therefore read from the opener, which
  // stays.
  if (!form.isClosed()) await form.waitForEvent('close');
  expect(await page.evaluate('printed')).toMatch(
    /Delivery note\s*Goods\s*Packed by\s*--\s*Quantity\s*0\s*Handle with care\s*Signed/,
  );
});

it('a chart prints as a picture, and markup without its scripts', async () => {
  const { page } = await openLists('office1');
  await widgetFrame(page, 'PAGING_LIST_APP').getByText('N-001').waitFor();
  const view = `{ md: { VIEW_MD: { FLD_VIEW_TYPE: 'CHART', VIEW_DISPLAY_NM: 'Sales' } } }`;
  const drawing = '<div><svg width="30" height="20"></svg></div>';
  const showing = (HTMLDATA: string) =>
    openPrint('JqtbsPrint.html', view, JSON.stringify({ HTMLDATA }));
  const chart = await showing(drawing);
  // The drawing has to turn into an image of the same width, 30. An image that has not loaded yet
  // reports 0, hence the polling.
  const picture = chart.locator('#print-content img');
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBe(30);
  const markup = await showing('<b onclick="x()">None sold</b>');
  const text = markup.getByText('None sold');
  // The handler is dropped while the element and its text stay, so markup keeps its look but runs
  // nothing.
  expect(await text.evaluate((element) => element.outerHTML)).toBe('<b>None sold</b>');
});

it('a page that the app has not opened says so', async () => {
  const { page, server } = await openLists('office1');
  for (const file of ['PrintTemplate.html', 'JqtbsPrint.html']) {
    // Going straight to the address leaves the page without an opener and so without data; it has
    // to say so instead of staying blank.
    await page.goto(`${server.url}/${file}`);
    await page.getByText('Open this page from the app.').waitFor();
  }
});
