/*
 * Pays by bank transfer from the supplier's form and keeps a note there, and checks what the
 * server is sent and what the user is told. The hook before each test leads to that form.
 * openTransfer then opens the window and returns its fields, its actions and the two dialogs that
 * may answer it. The transfers are numbered in turn, from T-1001, which lets a test see whether
 * money was sent once or twice.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

// Leaves each test with an empty list of errors, so the checks at the end of a test judge its own
// steps.
beforeEach(async () => {
  desk = await openDesk();
  await desk.openTab('Forms');
  await desk.openTab('Supplier');
  // The first screen has lists, which the desktop doesn't draw yet.
  desk.errors.length = 0;
});
afterEach(() => desk.close());

async function openTransfer() {
  const { page } = desk;
  await page.getByRole('button', { name: 'Bank transfer' }).click();
  const transfer = page.getByRole('dialog', { name: 'Bank transfer' });
  const field = (name: string) => transfer.getByRole('textbox', { name, exact: true });
  const send = () => transfer.getByRole('button', { name: 'Send' }).click();
  const fill = async (amount: string) => {
    await field('Payee').fill('Asha');
    // End moves to the last bank in the list, so no name of a bank is needed here.
    await transfer.getByRole('combobox', { name: 'Bank', exact: true }).press('End');
    await field('Pay on').click();
    // The calendar stands outside the window, so it is sought in the whole page.
    await page.locator('.vq-date-picker .x-date-today').click();
    await field('Amount in rupees').fill(amount);
  };
  const refusal = page.getByRole('dialog', { name: 'Please check' });
  const confirmation = page.getByRole('dialog', { name: 'Confirmation' });
  return { transfer, field, send, fill, refusal, confirmation };
}

it('a seller pays by bank transfer, and learns what became of it', async () => {
  const { page, server, errors } = desk;
  const { transfer, field, send, fill, refusal, confirmation } = await openTransfer();
  await send();
  // These are the four fields that fill() sets. 'Paid parcel' is not among them, and a transfer
  // goes through without it, as the next test shows.
  expect(await transfer.locator('[aria-invalid=true]').count()).toBe(4);

  await fill('600000');
  await send();
  // nth counts from zero, so this waits for the second reason, and the count after it rules out a
  // third.
  await refusal.getByRole('listitem').nth(1).waitFor();
  expect(await refusal.getByRole('listitem').count()).toBe(2);
  await refusal.getByRole('button', { name: 'OK' }).click();
  // A refusal keeps what was entered, so the next attempt changes the amount and the parcel alone.
  expect(await field('Payee').inputValue()).toBe('Asha');

  await field('Amount in rupees').fill('5000');
  await field('Paid parcel').fill('N-013');
  // Leaving the field may start work in the page, so the test waits for rest before it sends.
  await field('Paid parcel').press('Tab');
  await desk.atRest();
  await send();
  const failure = page.getByRole('dialog', { name: 'Error' });
  await failure.getByText('N-013').waitFor();
  // Closing the error is what withdraws the transfer, so the wait for that request is set up
  // before the click.
  const withdrawing = server.next({ INPUT_ACTION: 'WITHDRAW_TRANSFER' });
  await failure.getByRole('button', { name: 'Close' }).last().click();
  expect((await withdrawing).fields).toMatchObject({ INPUT_REFERENCE_NO: 'N-013' });

  await field('Paid parcel').fill('N-014');
  await field('Paid parcel').press('Tab');
  await desk.atRest();
  const saving = server.next({ INPUT_ACTION: 'SAVE_TRANSFER_ACTION' });
  await send();
  // The amount goes out in two forms: 5000 becomes '5000.00' and, with a separator, '5,000.00'.
  expect((await saving).fields).toMatchObject({
    AMOUNT: '5000.00',
    AMOUNT_AMT: '5,000.00',
    PARCEL: 'N-014',
  });
  await confirmation.getByText('T-1001').waitFor();
  await confirmation.getByRole('button', { name: 'Close' }).click();
  // Closing the confirmation also takes away the window of the transfer.
  await transfer.waitFor({ state: 'detached' });
  expect(errors).toEqual([]);
});

it('money whose transfer got no answer is not sent again from the same window', async () => {
  const { page, server } = desk;
  const { transfer, send, fill, refusal } = await openTransfer();
  await fill('5000');
  // One answer gets lost, although the server has booked the transfer: the refusal below names it
  // as T-1001.
  server.answer({ INPUT_ACTION: 'SAVE_TRANSFER_ACTION' }, { lost: true, times: 1 });
  await send();
  const lost = page.getByRole('dialog').filter({ hasText: 'this may have gone through' });
  await lost.getByRole('button', { name: 'OK' }).click();
  await lost.waitFor({ state: 'detached' });
  await send();
  await refusal.getByText('Your money is on its way already, as T-1001.').waitFor();
  await refusal.getByRole('button', { name: 'OK' }).click();
  await transfer.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling asks for a confirmation on top of the window, so the last dialog is the one to
  // answer.
  await page.getByRole('dialog').last().getByRole('button', { name: 'OK' }).click();
  await transfer.waitFor({ state: 'detached' });

  // A new window may send again. Its number is T-1002, so the second attempt in the old window
  // booked nothing.
  const next = await openTransfer();
  await next.fill('5000');
  await next.send();
  await next.confirmation.getByText('T-1002').waitFor();
});

it('a note is kept when its menu closes', async () => {
  const { page, server, errors } = desk;
  const note = page.getByRole('textbox', { name: 'Your note' });
  const open = () => page.getByRole('button', { name: 'Notes' }).click();
  await open();
  // The note is saved when the menu closes, not while it is typed, so the wait must be ready
  // before Escape.
  const saving = server.next({ INPUT_ACTION: 'SAVE_NOTE' });
  await note.fill('Pay Asha');
  await page.keyboard.press('Escape');
  expect((await saving).fields.MESSAGE).toBe('Pay Asha');
  // The old text box has to be gone first, so the value read below comes from the menu that is
  // opened anew.
  await note.waitFor({ state: 'detached' });
  await desk.atRest();
  await open();
  expect(await note.inputValue()).toBe('Pay Asha');
  expect(errors).toEqual([]);
});
