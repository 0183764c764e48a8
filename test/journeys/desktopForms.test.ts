/*
 * Follows what a user types into a form from the normal frame to the full screen, back again, and
 * into the data sent for a PDF. The form and its widget are built once, while every test gets a
 * desk of its own.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { form, item, mandatory } from '#server/builders/forms';
import { formWidget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { type Desk, openDesk } from './deskStage';

const address = form('ADDRESS_FORM', [
  mandatory('NAME', 'TEXT', { plainLbl: 'Name' }),
  item('CITY', 'TEXT', { plainLbl: 'City' }),
]);
/**
 * The tools listed here are the ones the test uses: one leads to the PDF entry, the other to the
 * full screen.
 */
const widget = formWidget('ADDRESS_APP', address, {
  VIEW_DISPLAY_NM: 'Address',
  FLD_TOOLS_LIST: 'pdf,maximize',
});

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk({
    forms: [address],
    widgets: [widget],
    workspaces: [workspace('FORMS_WS', [layout('FORMS', [widget])])],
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
  // The field is read again after the full screen has left the page, so the locator for City
  // cannot match two fields.
  await fullScreen.waitFor({ state: 'detached' });
  expect(await city.inputValue()).toBe('Pune');

  // Both waits start before the click that causes the window and the request, since either could
  // come at once.
  const opening = context.waitForEvent('page');
  const asking = server.next({ INPUT_ACTION: 'EXPORT_FORM_ACTION' });
  await frame('ADDRESS_APP').locator('[data-tool=pin]').click();
  await page.getByRole('menuitem', { name: 'PDF', exact: true }).click();
  await opening;
  const { fields } = await asking;
  // A missing field becomes an empty string, which `JSON.parse` rejects, so the test fails here
  // with a syntax error.
  expect(JSON.parse(fields.EXPORT_DATA ?? '')).toMatchObject({
    windowTitle: 'Address',
    SVC: {
      'ADDRESS_FORM|||NAME': { screenViewData: 'Asha' },
      'ADDRESS_FORM|||CITY': { screenViewData: 'Pune' },
    },
  });
  expect(errors).toEqual([]);
});
