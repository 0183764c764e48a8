/*
 * Uses shortcuts to open a tab and to pay an invoice, and watches which tab is current. The test
 * assigns the desk, and the teardown expects it to have no errors before closing it.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

it('a shortcut pays the oldest invoice, and one in the menu opens the ledger', async () => {
  desk = await openDesk();
  const { page, openTab, atRest } = desk;
  const current = page.locator('.wstab[aria-selected=true]');
  await page.getByRole('button', { name: 'Ledger', exact: true }).click();
  await expect.poll(() => current.innerText()).toBe('Ledger');

  // Leaves the Ledger tab, so that its return below is the effect of the payment.
  await openTab('Shortcuts');
  await page.getByRole('button', { name: 'Pay the oldest invoice' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByText('Book the payment of INV-09702').waitFor();
  await dialog.getByRole('button', { name: 'Yes' }).click();
  await dialog.getByText('INV-09702 is paid.').waitFor();
  await expect.poll(() => current.innerText()).toBe('Ledger');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await atRest();
  const list = page.locator('#OPEN_INVOICES_APP__GRID');
  // An empty list would also lack the paid invoice, so another one has to be visible first.
  await list.getByText('INV-09705').waitFor();
  expect(await list.getByText('INV-09702').count()).toBe(0);
});
