/*
 * Follows a form through its sending and checks when it can be left. The server's answers are held
 * to stop the form at a chosen point: while the data is on its way, or while a file is still being
 * uploaded before it. The tests then try to leave and look at the messages, at the field and at
 * the requests the server has received. Once the answer is released, they check what the user is
 * told.
 */
import { setTimeout } from 'node:timers/promises';
import { expect, it } from 'vitest';
import { tapPause } from '../tapPause';
import { goBack, openForms, press, pressPhonesKey, tabs, users } from './openForms';

it.each(users)('%s leaves a form that was sent without a question', async (user) => {
  const { page, atRest, question, open } = await openForms(user);
  await open('Rows');
  const place = page.locator('input[name="PLACE"]').first();
  await place.fill('Agra');
  const papers = page.locator('[data-item-id="PAPERS"] input[type=file]').last();
  await papers.setInputFiles({
    name: 'quote.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('x'),
  });
  const send = page.getByRole('button', { name: 'Send the quote', exact: true });
  await send.click();
  await page.getByRole('dialog').filter({ hasText: 'Your quote is sent.' }).waitFor();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await atRest();
  // The touch screen has no tabs between the forms, so its user leaves for the landing page.
  const leave = user === 'touch1' ? press('.default_landing_page') : press(tabs, 'Steps');
  await leave(page);
  // Proves that the step has led away, so the count below is not taken too early.
  await place.waitFor({ state: 'hidden' });
  expect(await question.count()).toBe(0);
});

/** In the page, moves the clock ahead by more than half a minute. */
function waitLong(): void {
  // The function is run in the page and can use nothing from this module. The real clock is kept
  // before it is replaced, or the new function would call itself. A form sent 2 seconds ago now
  // seems to be 33 seconds old, while timers run on as before.
  const { now } = Date;
  Date.now = () => now.call(Date) + 31_000;
}

it.each(users)('%s can leave a form that is being sent only after half a minute', async (user) => {
  const { page, server, atRest, open } = await openForms(user);
  const input = page.locator('input[name="CONTACT"]').last();
  // Matches the texts of three messages, so that any of them appearing too early is noticed.
  const messages = page.getByRole('dialog').filter({ hasText: /lost|Logout|No answer/ });
  // The window looks different for each kind of user, so the cross is searched for in whichever
  // container holds the contact field.
  const cross = page
    .locator('.modal, dialog, .form-container')
    .filter({ has: page.locator('input[name="CONTACT"]') })
    .locator('.flaticon-close, [data-tool=close]');
  const close = async () => {
    // `force` skips Playwright's checks, so the click is made even if something lies over the
    // cross.
    if (await cross.last().isVisible()) await cross.last().click({ force: true });
  };
  await open('Sending');
  await press('button', 'Book a pickup')(page);
  await input.fill('Ravi');
  await input.blur();
  const saved = { INPUT_ACTION: 'BOOK_PICKUP' };
  const release = server.hold(saved);
  const sent = server.next(saved);
  await page.getByRole('button', { name: 'Save draft' }).click();
  await sent;
  // Each of these ways out must do nothing while the answer is outstanding: no message, and the
  // field keeps its text.
  for (const leave of [
    close,
    () => page.keyboard.press('Escape'),
    pressPhonesKey,
    ...(user === 'desk1' ? [] : [goBack]),
  ]) {
    await leave(page);
    // `count` does not wait, so a message gets this pause to show up before the check.
    await setTimeout(tapPause);
    expect([await messages.count(), await input.inputValue()]).toEqual([0, 'Ravi']);
  }
  // `fill` waits for a field that can be edited. Its timeout shows that the form cannot be changed
  // while it is being sent.
  await expect(input.fill('Mira', { timeout: 500 })).rejects.toThrow();
  await page.evaluate(waitLong);
  // The same key that had no effect before now closes the form, because the clock says that half a
  // minute has passed.
  await (user === 'desk1' ? page.keyboard.press('Escape') : pressPhonesKey(page));
  await input.waitFor({ state: 'detached' });
  const told = page.getByRole('dialog').filter({ hasText: 'No answer has arrived' });
  await told.getByRole('button', { name: 'OK' }).click();
  // The late answer arrives after the form is gone. The user still has to hear about the draft,
  // once, and no dialog may be left over.
  release();
  await page
    .getByRole('dialog')
    .filter({ hasText: /draft/i })
    .getByRole('button', { name: 'OK' })
    .click();
  await atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
});

// On the desktop, a window about the upload covers the page.
it.each(['seller1', 'touch1', 'web1'])(
  'nothing is sent while %s is asked whether to leave during an upload',
  async (user) => {
    const { page, server, atRest, open, question } = await openForms(user);
    const input = page.locator('input[name="CONTACT"]').last();
    const booking = { INPUT_ACTION: 'BOOK_PICKUP' };
    // Counts the bookings since the start of the test, so the number carries over from the first
    // round to the second.
    const bookings = () =>
      server.requests.filter(({ fields }) => fields.INPUT_ACTION === booking.INPUT_ACTION).length;
    const upload = { INPUT_ACTION: 'FILE_ATTACH_ACTION' };
    await open('Sending');
    // Stops between the upload and the booking: the user asks to leave while the file is on its
    // way, then the upload ends with the question still open. The booking must wait for the reply,
    // so none has been sent yet.
    const sendAndLeave = async () => {
      await press('button', 'Book a pickup')(page);
      await input.fill('Ravi');
      await input.blur();
      const papers = page.locator('[data-item-id="PAPERS"] input[type=file]').last();
      await papers.setInputFiles({
        name: 'list.pdf',
        mimeType: 'application/pdf',
        buffer: Buffer.from('x'),
      });
      const uploading = server.next(upload);
      const release = server.hold(upload);
      await page.getByRole('button', { name: 'Save draft' }).click();
      await uploading;
      await pressPhonesKey(page);
      await question.waitFor();
      release();
      await atRest();
      expect(bookings()).toBe(0);
    };
    await sendAndLeave();
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await input.waitFor({ state: 'detached' });
    await atRest();
    // The user has agreed to leave, so the booking is dropped for good and not merely delayed.
    expect(bookings()).toBe(0);

    await sendAndLeave();
    await question.getByRole('button', { name: /Cancel|No/ }).click();
    await page
      .getByRole('dialog')
      .filter({ hasText: /draft is kept/ })
      .waitFor();
    // The user stays this time, so the waiting booking goes out. The total of one shows that it
    // was sent once and that nothing from the first round followed.
    expect(bookings()).toBe(1);
  },
);
