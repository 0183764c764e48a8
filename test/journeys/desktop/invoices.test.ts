/*
 * Follows a user through the lists of the ledger: exporting filtered invoices, paying one from the
 * services beside the list, and counting selected entries. Each test starts on a fresh desk with
 * the Ledger tab open and goes on to a tab inside it. Payments and hidden columns therefore do not
 * carry over through the shared variable.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk();
  await desk.openTab('Ledger');
});
afterEach(() => desk.close());

it('a file of the invoices has the filter and the columns that the user sees', async () => {
  const { page, context, server, frame, openTab, atRest, errors } = desk;
  await openTab('Invoices');
  const grid = page.locator('#INVOICES_APP__GRID');
  await grid.getByText('INV-10000').waitFor();
  await atRest();
  const header = (id: string) => grid.locator(`th[data-column-id="${id}"]`);

  await header('BUYER').focus();
  // The last entry of the menu is the filter.
  for (const key of ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight']) await page.keyboard.press(key);
  // The keys above have moved the focus into the text box of the filter, so the typing goes there.
  // The wait begins before Enter sends the request.
  const filtered = server.next({ WIDGET_ID: 'INVOICES_APP', FILTER1_FIELD: 'BUYER' });
  await page.keyboard.type('Clinics');
  await page.keyboard.press('Enter');
  const filter = { FILTER1_CONSTRAINT: 'contains', FILTER1_VALUE_TXT: 'Clinics' };
  expect((await filtered).fields).toMatchObject(filter);
  await atRest();
  // Closes the menu, so that the next header can open its own.
  await page.keyboard.press('Escape');

  await header('DUE_DT').focus();
  await page.keyboard.press('Alt+ArrowDown');
  await page.getByRole('menuitem', { name: 'Columns' }).hover();
  await page.getByRole('menuitemcheckbox', { name: 'Due' }).click();
  // The first Escape closes the list of columns and the second the menu that holds it.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  expect(await header('DUE_DT').isVisible()).toBe(false);

  const opening = context.waitForEvent('page');
  const asking = server.next({ INPUT_ACTION: 'EXPORT_ACTION' });
  await frame('INVOICES_APP').locator('[data-tool=pin]').click();
  await page.getByRole('menuitem', { name: 'CSV', exact: true }).click();
  await opening;
  const { fields } = await asking;
  // The export has to repeat the filter that the list itself sent.
  expect(fields).toMatchObject({ ...filter, EXPORT_FORMAT: 'CSV' });
  // The column that was just hidden is named in this field.
  expect(fields._colProperties).toContain('DUE_DT');
  expect(errors).toEqual([]);
});

it('the menu of an open invoice fills the services beside the list, and a paid invoice leaves it', async () => {
  const { page, server, frame, openTab, atRest, errors } = desk;
  await openTab('Payments');
  const rows = page.locator('#OPEN_INVOICES_APP__GRID tr[data-row-index]');
  const services = frame('INVOICE_ACTIONS_APP');
  const hint = services.getByText('Open the menu of an invoice');
  await hint.waitFor();
  await rows.nth(1).waitFor();
  await atRest();
  // Takes the number, such as INV-09705, from the text of the second row. Without a match it is
  // undefined, and the next line fails before any comparison uses it.
  const [number] = /INV-\d+/.exec(await rows.nth(1).innerText()) ?? [];
  expect(number).toBeDefined();

  const pay = services.getByRole('button', { name: 'Pay', exact: true });
  // The menu of the third row fills the services; a plain click on the second row then has to
  // empty them.
  await rows.nth(2).click({ button: 'right' });
  await pay.waitFor();
  await rows.nth(1).click();
  // Otherwise the user would pay another invoice than the selected one.
  await hint.waitFor();
  expect(await pay.count()).toBe(0);

  await rows.nth(1).click({ button: 'right' });
  await expect.poll(() => rows.nth(1).getAttribute('aria-selected')).toBe('true');
  const paying = server.next({ INPUT_ACTION: 'PAY_INVOICE' });
  await pay.click();
  await page.getByRole('button', { name: 'Yes' }).click();
  // Proves that the payment is for the second row, although the third was the first to fill the
  // services.
  expect((await paying).fields.NUMBER).toBe(number);
  await page.getByText(`${number} is paid.`).waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await hint.waitFor();
  await atRest();
  // The text is read once, hence the wait for rest before it.
  expect(await page.locator('#OPEN_INVOICES_APP__GRID').innerText()).not.toContain(number);
  expect(errors).toEqual([]);
});

it('a button below the entries tells how many are selected', async () => {
  const { page, openTab, atRest } = desk;
  await openTab('Entries');
  const boxes = page.locator('#LEDGER_APP__GRID .x-grid3-row-checker');
  await boxes.nth(2).waitFor();
  await atRest();
  // Picks the first and third rows, so the count of 2 does not depend on neighbouring rows.
  for (const row of [0, 2]) await boxes.nth(row).click();
  await page.getByRole('button', { name: 'Count the selected' }).click();
  await page.getByText('2 entries are selected.').waitFor();
});
