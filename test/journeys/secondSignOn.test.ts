/*
 * Checks what becomes of typed work when the session under an open form is replaced or ends.
 * `openSending` brings the app of a given user to the forms and returns shortcuts for its buttons
 * and fields. A test then changes the session behind the page, with `signOnElsewhere` or
 * `server.endSessions`, and presses on. The same user can finish the step after a new sign-on,
 * while another user's session gets a message instead of the form. Where a session has ended, the
 * test must first answer the app's message in a way that keeps the page, and only then sign on
 * again.
 */
import { expect, it, onTestFinished } from 'vitest';
import { proofFor } from '#server/testClient';
import { startSession } from '../startSession';
import { openApp } from './app';
import { desk } from './marketStage';
import { stayOnPage } from './stayOnPage';

/** Opens the forms for sending in all bindings. */
async function openSending(userName: string, encryption: boolean) {
  const isOnPhone = userName === 'seller1' || userName === 'touch1';
  const app = await openApp({ encryption }, isOnPhone ? { hasTouch: true } : desk);
  // Registered right after opening, so that the app is closed even if a later step of the setup
  // fails.
  onTestFinished(app.close);
  const { context, page, server, atRest } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS', userName);
  await atRest();
  // The exact name keeps "Book" from also matching "Book a pickup". The last match is taken
  // because a form or message opened later can repeat a name that is already on the screen.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
  const openTab = (hasText: string) =>
    page.locator('[role=tab], .vq-web-layouts button', { hasText }).first().click();
  // For desk1 the tab "Sending" lies within "Forms", so the order of these two steps matters.
  if (userName === 'desk1') await openTab('Forms');
  // Touch screens show all forms at once.
  if (userName !== 'touch1') await openTab('Sending');
  return {
    ...app,
    press,
    // Opens a new form each time, so a test can call it again after a booking.
    async fillIn() {
      await press('Book a pickup');
      await page.locator('[name=CONTACT]').last().fill('Ravi');
      // `selectOption` works on a native select only; the list for desk1 is made of separate
      // options and has to be opened first.
      const city = page.getByRole('combobox', { name: /^City/ }).last();
      if (userName === 'desk1') {
        await city.click();
        await page.getByRole('option', { name: 'Agra' }).click();
      } else await city.selectOption('Agra');
    },
    /** Signs on as another window of the browser would, and returns the token of the new session. */
    async signOnElsewhere(name: string): Promise<string> {
      // Pages of one context share their cookies, so the open page meets the new session with its
      // next request while it still holds the old token.
      const cookie = await startSession(context, server, name);
      return proofFor(server, cookie)._asywnmb;
    },
  };
}

const papers = { name: 'papers.pdf', mimeType: 'application/pdf', buffer: Buffer.from('x') };

const users = ['seller1', 'desk1', 'touch1', 'web1'];

// Four users times two settings give eight cases, from seller1 unsealed and seller1 sealed to web1
// sealed.
it.each(users.flatMap((user) => [false, true].map((isSealed) => ({ user, isSealed }))))(
  'what $user has typed outlasts a second sign-on, but never goes out in the name of another user, sealed: $isSealed',
  async ({ user, isSealed }) => {
    const { page, press, fillIn, signOnElsewhere, server, errors } = await openSending(
      user,
      isSealed,
    );
    await fillIn();
    // Files go out before the form, and so are refused in its place.
    if (!isSealed) await page.locator('input[type=file]').last().setInputFiles(papers);
    // The same user again: the booking below has to succeed without a question, and without an
    // error in the page.
    await signOnElsewhere(user);
    await press('Book');
    await page.getByText('Your pickup is booked as BK-0001.').waitFor();
    await press('OK');
    expect(errors).toEqual([]);

    await fillIn();
    // The token of seller2 marks the requests that went out in that name, which are counted below.
    const token = await signOnElsewhere('seller2');
    await press('Book');
    await page.getByText('Another user has signed on in this browser').waitFor();
    // The app only asks who that is.
    const inOtherName = server.requests.filter(({ fields }) => fields._asywnmb === token);
    // The whole list is compared, so a booking or an upload under this token would fail the test,
    // as would a second question about the user.
    expect(inOtherName.map(({ fields }) => fields.INPUT_ACTION)).toEqual(['APP_DETAILS']);
    await press('OK');
    // The address reached at the end depends on the user's kind of app, so either one is accepted.
    await page.waitForURL(/index\.html|SESSION_EXPIRE/);
  },
);

it('a document opens in the session of the second sign-on, but never in that of another user', async () => {
  const { context, page, press, signOnElsewhere } = await openSending('web1', false);
  // Local storage is shared by the windows of an origin, so the open page finds the new name there
  // as well as the new session.
  const signOn = async (name: string) => {
    await signOnElsewhere(name);
    await page.evaluate((answer) => localStorage.setItem('response', answer), name);
  };
  await press('Book a pickup');
  await page.locator('[name=CONTACT]').fill('Ravi');
  await signOn('web1');
  // The new window can open before the press has returned, so the wait for it starts first.
  const [document] = await Promise.all([context.waitForEvent('page'), press('Print')]);
  await document.getByText('Ravi').waitFor();
  // Closed so that the comparison at the end can expect the app's page alone.
  await document.close();
  await signOn('seller1');
  await press('Print');
  await page.getByText('Another user has signed on in this browser').waitFor();
  // The refused print has left no window behind.
  expect(context.pages()).toEqual([page]);
});

it('with sealed requests, two windows of one session go on side by side', async () => {
  const { context, page, press, fillIn, server } = await openSending('seller1', true);
  // Set up before the second window loads; its request shows that this window has got as far as
  // talking to the server.
  const started = server.next({ INPUT_ACTION: 'SYNC_METADATA' });
  const other = await context.newPage();
  await other.goto(page.url());
  await started;
  await fillIn();
  await press('Book');
  await page.getByText('Your pickup is booked as BK-0001.').waitFor();
  // One exchange for each window. A third would mean that the booking in the first window had to
  // repeat its own after the second one started.
  const exchanges = server.requests.filter(({ path }) => path.endsWith('/hs'));
  expect(exchanges).toHaveLength(2);
});

it.each(['desk1', 'web1'])(
  'in a browser, %s can stay in a form when the session ends, sign on in another window and go on',
  async (user) => {
    const { page, press, fillIn, signOnElsewhere, server } = await openSending(user, false);
    await fillIn();
    server.endSessions();
    await press('Book');
    // The session was gone when the booking went out, and the app cannot tell whether it arrived,
    // so it says so instead of simply asking for a sign-on.
    await page.getByText('your last step may have gone through').waitFor();
    // The press is handed over as a function, so that `stayOnPage` can act before OK is pressed.
    await stayOnPage(page, () => press('OK'));
    await signOnElsewhere(user);
    await press('Book');
    await page.getByText('Your pickup is booked as BK-0001.').waitFor();
    await press('OK');
    await press('Log out');
    // Once the booking has succeeded the form no longer counts as unsaved, so the question must
    // come without that warning.
    const question = await page.getByText('Do you want to log out?').innerText();
    expect(question).not.toContain('may not be saved');
  },
);

it.each(['desk1', 'web1'])(
  'in a browser, %s reads that the session has ended before the question about a form that was only checked',
  async (user) => {
    const { page, press, signOnElsewhere, server } = await openSending(user, false);
    await press('Request a payout');
    await page.locator('[name=ACCOUNT]').last().fill('200300');
    await page.locator('[name=AMOUNT]').last().fill('350');
    server.endSessions();
    await press('Pay');
    // "Pay" only checks the form here, so nothing can have gone through and the message leaves out
    // that doubt.
    await page.getByText('Your session has ended. Please sign on again.').waitFor();
    await stayOnPage(page, () => press('OK'));
    await signOnElsewhere(user);
    await press('Pay');
    await page.getByText('Check and confirm').waitFor();
  },
);

it.each(['seller1', 'touch1'])(
  'in the app, %s is asked before the end of the session takes along a form, and can stay and go on',
  async (user) => {
    const { page, press, fillIn, signOnElsewhere, server } = await openSending(user, false);
    await fillIn();
    // With a file attached the upload is what meets the ended session, and the question has to
    // come for that as well.
    await page.locator('input[type=file]').last().setInputFiles(papers);
    server.endSessions();
    // The s flag lets the pattern run across line breaks between the two sentences. A locator
    // searches anew at each use, so this one serves both rounds.
    const question = page.getByText(/Your session has ended.*Leave the form\?/s);
    await press('Book');
    await question.waitFor();
    await press('Cancel');
    // The dialog has to be gone before "Book" is pressed again, or the wait for the answer could
    // start on the old state.
    await question.waitFor({ state: 'hidden' });
    await signOnElsewhere(user);
    await press('Book');
    await page.getByText('Your pickup is booked as BK-0001.').waitFor();
    await press('OK');

    // The second round takes the other answer, and leaving the form leads to the start page.
    await fillIn();
    server.endSessions();
    await press('Book');
    await question.waitFor();
    await press(user === 'touch1' ? 'Yes' : 'OK');
    await page.waitForURL('**/index.html');
  },
);

it('whoever starts without the server is asked, too, when their session has ended meanwhile', async () => {
  const { page, context, press, fillIn, atRest, server } = await openSending('seller1', false);
  // The device then has the form.
  await press('Book a pickup');
  await atRest();
  // The empty pattern names no field, so every request is dropped until `reconnect()` is called.
  const reconnect = server.answer({}, { drop: true });
  await page.reload();
  await page.getByText('The system could not answer.').waitFor();
  await press('OK');
  await fillIn();
  // The session ends while the page is still cut off, so the app learns of it only after the
  // connection is back.
  server.endSessions();
  reconnect();
  const question = page.getByText(/Your session has ended.*Leave the form\?/s);
  // Going offline and online again raises the browser's own events, which prompt the app to try
  // the server without a press.
  await context.setOffline(true);
  await context.setOffline(false);
  await question.waitFor();
  await press('Cancel');
  // "Cancel" keeps the form but brings no session back, so the next press has to raise the same
  // question.
  await press('Book');
  await question.waitFor();
  await press('OK');
  await page.waitForURL('**/index.html');
});

it.each(['seller1', 'touch1'])(
  'in the app, %s can go on with a payment if the session ends before its last step has opened',
  async (user) => {
    const { page, press, signOnElsewhere, server } = await openSending(user, false);
    await press('Request a payout');
    await page.locator('[name=ACCOUNT]').last().fill('200300');
    await page.locator('[name=AMOUNT]').last().fill('350');
    await press('Pay');
    await page.getByText('Check and confirm').waitFor();
    // The check has passed and the last step is not open yet, so the first "Confirm" is the
    // request that fails.
    server.endSessions();
    await press('Confirm');
    await page.getByText('Your session has ended').waitFor();
    await press('Cancel');
    await signOnElsewhere(user);
    // This "Confirm" repeats the refused step and opens the field for the code; the one after it
    // books the payout.
    await press('Confirm');
    await page.locator('[name=KEY_OTP]').last().fill('123456');
    await press('Confirm');
    await page.getByText('Your payout is booked as BK-0001.').waitFor();
  },
);

it('the preview of a product opens for whoever has stayed when the session ended', async () => {
  const { page, press, signOnElsewhere, server } = await openSending('touch1', false);
  await page.locator('[name=TITLE]').fill('Fan');
  // `press` would take the last button of this name, but the first one is needed, before and after
  // the new sign-on.
  const preview = page.getByRole('button', { name: 'Preview', exact: true }).first();
  server.endSessions();
  await preview.click();
  await page.getByText('Your session has ended').waitFor();
  await press('Cancel');
  await signOnElsewhere('touch1');
  await preview.click();
  await page.getByText('Fan', { exact: true }).waitFor();
});

it('whoever stays in the mail of a form when the session ends can send it, and then the form', async () => {
  const { page, press, fillIn, signOnElsewhere, server } = await openSending('touch1', false);
  await fillIn();
  await press('Send by e-mail');
  await page.getByText('Send to somebody else').click();
  await page.locator('[name=ALTERNATE_ID_TEXT]').fill('ravi@example.com');
  // The mail lies over a form that is filled in but not sent, so two pieces of work depend on the
  // answer to the question.
  server.endSessions();
  await press('Send');
  await page.getByText('Your session has ended').waitFor();
  await press('Cancel');
  await signOnElsewhere('touch1');
  await press('Send');
  await page.getByText('SUCCESS').waitFor();
  // Closes the message about the mail, after which the form below must still hold what was typed.
  await press('OK');
  await press('Book');
  await page.getByText('Your pickup is booked as BK-0001.').waitFor();
});

it('a note that its user closes as the session ends goes out the next time, also unchanged', async () => {
  const { page, press, signOnElsewhere, server } = await openSending('desk1', false);
  const note = page.getByRole('textbox', { name: 'Your note' });
  /** The note gets the focus once it is drawn, and is only stored when that leaves it. */
  const open = async () => {
    await press('Notes');
    await page.locator('textarea:focus').waitFor();
  };
  const close = async () => {
    // Escape takes the focus out of the note, which stores it; the wait makes sure that the next
    // opening draws it afresh.
    await page.keyboard.press('Escape');
    await note.waitFor({ state: 'hidden' });
  };
  await page.getByRole('tab', { name: 'Supplier' }).click();
  await open();
  await note.fill('Call Pune');
  server.endSessions();
  await close();
  await page.getByText('your last step may have gone through').waitFor();
  await stayOnPage(page, () => press('OK'));
  await signOnElsewhere('desk1');
  // Nothing is typed this time. A note that was sent only after a change would stay unsaved here.
  await open();
  // Set up before closing, since closing is what sends the note.
  const saved = server.next({ INPUT_ACTION: 'SAVE_NOTE' });
  await close();
  expect((await saved).fields.MESSAGE).toBe('Call Pune');
});
