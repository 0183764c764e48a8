/*
 * Drives forms and a chart in a real page and compares what the user sees with what the server is
 * asked for. Before each test a desk opens with three widgets, each in a workspace of its own; the
 * last two tests close that desk and open one with the default content instead. Where a click
 * leads to a request or a new page, the test starts waiting before it clicks. The shared variable
 * holds the current desk, which is closed after each test.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { form, item, mandatory } from '#server/builders/forms';
import { column, formWidget, xColumn, yColumn } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { cities, cityChart } from '../chartStage';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

const address = form('ADDRESS_FORM', [
  mandatory('NAME', 'TEXT', { plainLbl: 'Name' }),
  item('CITY', 'TEXT', { plainLbl: 'City' }),
]);
/**
 * The display name comes back as windowTitle in the exported data, so the first test depends on
 * it.
 */
const widget = formWidget('ADDRESS_APP', address, {
  VIEW_DISPLAY_NM: 'Address',
  FLD_TOOLS_LIST: 'pdf,maximize',
});

/**
 * Builds one choice of the date filter, with the day before the month, as in 30/06/2026. The
 * column id ties it to the DUE column of the chart; the extra fields come last and would win over
 * the others.
 */
const range = (FROM_DATE: string, TO_DATE: string, more = {}) => ({
  FROM_DATE,
  TO_DATE,
  COLUMN_ID: 'DUE',
  ...more,
});
/**
 * All records are due on 05/07/2026, which lies within July and outside June, the default range.
 * The two ranges share no day, so the dates in a request tell which one was applied.
 */
const chart = cityChart('CITIES', {
  records: cities.map((city) => ({ ...city, DUE: '05/07/2026' })),
  view: {
    FLD_COLUMN_LIST: [xColumn('CITY'), yColumn('AMT'), column('DUE', 'date')],
    FLD_GLOBAL_DATE_FILTER_IND: 'Y',
    FLD_POSSIBLE_DATE_FILTERS: [
      range('01/06/2026', '30/06/2026', { DISPLAY_NM: 'June', IS_DEFAULT_FILTER: 'Y' }),
      range('01/07/2026', '31/07/2026', { DISPLAY_NM: 'July' }),
    ],
  },
});
/** The app requests this form when it opens. */
const late = form('LATE_FORM', [item('STREET', 'TEXT', { plainLbl: 'Street' })], { sync: 'never' });
const lateWidget = formWidget('LATE_APP', late, { FLD_TOOLS_LIST: 'pdf' });

let desk: Desk;

// The first test types into the address without choosing a tab, so FORMS_WS has to be the
// workspace that is open at the start. The other two workspaces open when their tab is clicked.
beforeEach(async () => {
  desk = await openDesk({
    forms: [address, late],
    widgets: [widget, chart, lateWidget],
    workspaces: [
      workspace('FORMS_WS', [layout('FORMS', [widget])]),
      workspace('CITIES_WS', [layout('CITIES', [chart])]),
      workspace('LATE_WS', [layout('LATE', [lateWidget])]),
    ],
  });
});
afterEach(() => desk.close());

it('what a user enters stays in the full screen and goes into the document', async () => {
  const { page, context, frame, server, errors } = desk;
  const city = page.getByRole('textbox', { name: 'City' });
  await city.fill('Pune');
  await frame('ADDRESS_APP').locator('[data-tool=maximize]').click();
  const fullScreen = page.locator('.maxwindow');
  expect(await fullScreen.getByRole('textbox', { name: 'City' }).inputValue()).toBe('Pune');
  await fullScreen.getByRole('textbox', { name: 'Name' }).fill('Asha');
  await fullScreen.locator('[data-tool=close]').click();
  // Playwright refuses to read a value when a locator matches several boxes, and the locator for
  // the city searches the whole page. The window therefore has to be gone before the next line.
  await fullScreen.waitFor({ state: 'detached' });
  expect(await city.inputValue()).toBe('Pune');

  // Both waits begin before the click, as an event or a request that came earlier would be missed.
  const opening = context.waitForEvent('page');
  const asking = server.next({ INPUT_ACTION: 'EXPORT_FORM_ACTION' });
  await frame('ADDRESS_APP').locator('[data-tool=pin]').click();
  await page.getByRole('menuitem', { name: 'PDF', exact: true }).click();
  await opening;
  const { fields } = await asking;
  // The data is JSON text whose keys join the form and the item with three bars. The name was
  // typed in the full screen and the city in the widget, so both places have to feed one document.
  // A missing field becomes empty text, which fails to parse and so fails the test.
  expect(JSON.parse(fields.EXPORT_DATA ?? '')).toMatchObject({
    windowTitle: 'Address',
    SVC: {
      'ADDRESS_FORM|||NAME': { screenViewData: 'Asha' },
      'ADDRESS_FORM|||CITY': { screenViewData: 'Pune' },
    },
  });
  expect(errors).toEqual([]);
});

it('a form that is not there yet has nothing to export', async () => {
  const { page, frame, server, errors } = desk;
  // The hold has to be in place before the tab is clicked, because opening the app is what
  // requests the form.
  const release = server.hold({ INPUT_ACTION: 'INIT_FORM_HEADER_ACTION', FORM_ID: 'LATE_FORM' });
  await page.getByRole('tab', { name: 'LATE_WS' }).click();
  await frame('LATE_APP').locator('[data-tool=pin]').click();
  await page.getByRole('menuitem', { name: 'PDF', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Error' });
  // The answer is released after the message has appeared; released sooner, the form could arrive
  // before the export and there would be no error to see.
  await dialog.waitFor();
  release();
  await dialog.getByRole('button', { name: 'OK' }).click();
  // The failed export must not stop the form from appearing once its answer comes.
  await page.getByRole('textbox', { name: 'Street' }).waitFor();
  expect(errors).toEqual([]);
});

it('a chart has its date filter above it, and asks for the days that the user chooses', async () => {
  const { page, frame, server, errors } = desk;
  // Takes a wait that has already begun and returns the first and last day of the requested range.
  const days = async (asking: ReturnType<typeof server.next>) => {
    const { fields } = await asking;
    return [fields.FILTER_DATE_VALUE_DATE, fields.FILTER_DATE_VALUE_DATE2];
  };
  const request = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'CITIES' };
  const first = server.next(request);
  await page.getByRole('tab', { name: 'CITIES_WS' }).click();
  expect(await days(first)).toEqual(['01/06/2026', '30/06/2026']);

  const list = page.getByRole('combobox', { name: 'Range' });
  await list.waitFor();
  // The positions are measured once, so the layout has to have settled.
  await desk.atRest();
  const drawing = frame('CITIES').locator('.vq-chart-panel');
  const [above, below] = [await list.boundingBox(), await drawing.boundingBox()];
  // The lower edge of the list may touch the drawing but not overlap it: a list at 100 with a
  // height of 22 needs a drawing that starts at 122 or lower. If either has no box, the sum or the
  // limit is NaN and the check fails.
  expect(Number(above?.y) + Number(above?.height)).toBeLessThanOrEqual(Number(below?.y));
  await list.click();
  await page.getByRole('option', { name: 'July' }).click();
  // This wait starts after July is chosen, so it is the Apply button that has to send the request.
  const second = server.next(request);
  await page.getByRole('button', { name: 'Apply' }).click();
  expect(await days(second)).toEqual(['01/07/2026', '31/07/2026']);
  await drawing.getByText('Pune').waitFor();
  expect(errors).toEqual([]);
});

it("a form in the place of a widget asks before it closes, and gives back the widget's size", async () => {
  // The desk from the setup is closed here, since the next line overwrites the variable and the
  // teardown would reach just the new desk.
  await desk.close();
  desk = await openDesk();
  const { page, frame, openTab, atRest } = desk;
  await openTab('Forms');
  await openTab('Sending');
  const widget = frame('SENDING_FORM_APP');
  const opener = widget.getByRole('button', { name: 'Book a pickup here' });
  const before = await widget.boundingBox();
  await opener.click();
  const contact = widget.getByRole('textbox', { name: 'Contact' });
  await contact.waitFor();
  await atRest();
  expect(await opener.isVisible()).toBe(false);
  expect((await widget.boundingBox())?.height).toBeGreaterThan(before?.height ?? 0);
  // The form has already got the focus.
  await page.keyboard.type('Asha');
  expect(await contact.inputValue()).toBe('Asha');

  // The form now holds typed text, so Escape brings up a question. Cancel has to keep the form and
  // its text; OK has to close it.
  await page.keyboard.press('Escape');
  const question = page.getByRole('dialog');
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await contact.inputValue()).toBe('Asha');
  // Pressing the key through the locator focuses the box first, so it does not matter where the
  // dialog left the focus.
  await contact.press('Escape');
  await question.getByRole('button', { name: 'OK' }).click();
  await opener.waitFor();
  // Compares position as well as width and height, so the widget may not have moved either.
  expect(await widget.boundingBox()).toEqual(before);
});

it('a form with all kinds of fields leaves nothing behind', async () => {
  await desk.close();
  desk = await openDesk();
  const { page, openTab } = desk;
  await openTab('Forms');
  await openTab('Sending');
  // The scripts of the form container are loaded before the measured steps, so that their first
  // loading is not part of them.
  await page.evaluate(() => {
    const modules = vq.downloadProvider.getMergedArray(['FORM_CONTAINER']);
    return new Promise<void>((resolve) => WUXDOWNLOADMGR.requestScripts(modules, resolve));
  });
  const window = page.locator('.vq-form-window');
  await expectNoLeftovers(desk, async () => {
    // If the container is absent, this does nothing and the wait for the title fails instead.
    await page.evaluate(() => WUXFORMCONTAINER?.getWindowByFormId('PRODUCT_FORM', 'PREVIEW_CONT'));
    await window.getByRole('textbox', { name: 'Title' }).waitFor();
    await desk.atRest();
    await window.locator('[data-item-id="Close"]').click();
    await window.waitFor({ state: 'detached' });
  });
});
