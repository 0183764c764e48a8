/*
 * Follows records on their way between forms and lists: a parcel picked in a lookup, a list that
 * becomes part of a form's document, and drafts that are saved in a window and opened again from a
 * list. The hook opens a new desk at the workspace of forms before each test, and a test goes on
 * from there by tabs. The helpers look up the shared desk when they are called, so they act on the
 * desk of the running test. Each test ends by checking that the app has collected no errors.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk();
  await desk.openTab('Forms');
});
afterEach(() => desk.close());

const button = (name: string) => desk.page.getByRole('button', { name, exact: true });
const field = (name: string) => desk.page.getByRole('textbox', { name, exact: true });

it('a form has a parcel from a lookup and a list inside it, which its document shows', async () => {
  const { page, context, server, frame, atRest, errors } = desk;
  const form = frame('PRODUCT_FORM_APP');
  for (const name of ['Delivery', 'Your market']) {
    await form.getByRole('group', { name, exact: true }).locator('[data-tool=toggle]').click();
  }
  const products = form.locator('#LISTED_PRODUCTS_APP__GRID');
  // Waits for a record of the inner list, so that the list has made its own request before the
  // form is exported.
  await products.getByRole('gridcell', { name: 'Wall clock', exact: true }).waitFor();

  const parcel = field('Parcel with a sample');
  // Part of a number is enough: the lookup takes it over as a filter and opens with 10 parcels,
  // among them N-013.
  await parcel.fill('N-01');
  // Goes through the parent of the input, so it is the button beside this very field that gets
  // pressed.
  await parcel.locator('..').getByRole('button').click();
  const lookup = page.getByRole('dialog');
  await lookup.getByText(/of 10$/).waitFor();
  await lookup.getByRole('gridcell', { name: 'N-013', exact: true }).click();
  await lookup.waitFor({ state: 'detached' });
  expect(await parcel.inputValue()).toBe('N-013');
  await atRest();

  // Both waits are set up before the menu is used, since the page and the request may arrive
  // before the click resolves.
  const opening = context.waitForEvent('page');
  const asking = server.next({ INPUT_ACTION: 'EXPORT_FORM_ACTION' });
  // The list inside the form may have such a tool too, and the first one in the document belongs
  // to the form.
  await form.locator('[data-tool=pin]').first().click();
  await page.getByRole('menuitem', { name: 'PDF', exact: true }).click();
  await opening;
  // The server has made this part of the document from the list's own request.
  const listPart = '"exportFileName":"exports/LISTED_PRODUCTS_APP';
  expect((await asking).fields.EXPORT_DATA).toContain(listPart);
  expect(errors).toEqual([]);
});

it('the list of bookings follows its date filter', async () => {
  const { page, server, frame, openTab, atRest, errors } = desk;
  await openTab('Sending');
  const bookings = frame('BOOKINGS_APP');
  await bookings.getByRole('combobox', { name: 'Range' }).click();
  await page.getByRole('option', { name: 'Last month' }).click();
  const asking = server.next({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'BOOKINGS_APP' });
  await bookings.getByRole('button', { name: 'Apply' }).click();
  // Last month begins on its first day whenever the test runs, so only the day is compared.
  expect((await asking).fields.FILTER_DATE_VALUE_DATE).toMatch(/^01\//);
  await atRest();
  expect(errors).toEqual([]);
});

it('a draft of a pickup opens from the list as it was saved, and is booked in its place', async () => {
  const { page, openTab, errors } = desk;
  await openTab('Sending');
  await button('Book a pickup').click();
  // The text contains an entity and something like a tag, and has to come back letter by letter.
  // Decoded once too often, the entity would return as a bare ampersand; encoded once too often,
  // it would grow longer.
  await field('Contact').fill('Ravi &amp; <b>');
  await button('Save draft').click();
  await page.getByText('Your draft is kept as BK-0001.').waitFor();
  await button('OK').click();
  await page.getByRole('gridcell', { name: 'Draft' }).click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Show the booking' }).click();
  // The window can show its fields before the draft's values have arrived, so the value is polled.
  await expect.poll(() => field('Contact').inputValue()).toBe('Ravi &amp; <b>');
  await page.getByRole('combobox', { name: 'City' }).click();
  await page.getByRole('option', { name: 'Agra' }).click();
  await button('Book').click();
  await page.getByText('Your pickup is booked as BK-0001.').waitFor();
  await button('OK').click();
  await page.getByRole('gridcell', { name: 'Booked' }).waitFor();
  // The booking has the number of the draft, and a single cell shows it. A second one would mean
  // that the draft was left beside its booking.
  expect(await page.getByRole('gridcell', { name: 'BK-0001' }).count()).toBe(1);
  expect(errors).toEqual([]);
});

it('a new price request stands among the drafts, and then its change', async () => {
  const { page, openTab, errors } = desk;
  await openTab('Sending');
  await button('Ask for a new price').click();
  await field('Product').fill('Garden hose');
  await field('Reason').fill('Rubber costs more');
  await button('Save draft').click();
  await page.getByText('Your draft is saved').waitFor();
  await button('OK').click();
  await openTab('Price requests');
  // The row is searched anew at each use, so the same locator also finds it after the list has
  // changed.
  const draft = page.getByRole('row').filter({ hasText: 'Garden hose' });
  await draft.getByRole('gridcell').last().click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await expect.poll(() => field('Product').inputValue()).toBe('Garden hose');
  await field('Reason').fill('Rubber costs less');
  await button('Save draft').click();
  await button('OK').click();
  // The new reason has to appear in the row of the same product, which shows that the list follows
  // the change without being opened again.
  await draft.getByText('Rubber costs less').waitFor();
  expect(errors).toEqual([]);
});
