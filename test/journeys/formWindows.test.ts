/*
 * Checks how forms in windows are left, and what then becomes of the text, the files and the
 * requests under way. `openSending` brings a user to the place where the forms open and returns
 * helpers that act on the last match in the page, since windows can lie above each other. Some
 * forms are opened by the app's own buttons, others by scripts that are kept here as text and
 * evaluated in the page. `waysBack` holds the ways out by name, so that one test can run through
 * them.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from './app';
import { hurry } from './hurry';
import { desk } from './marketStage';

const users = ['seller1', 'desk1', 'touch1', 'web1'];

/**
 * Decides both how the app is opened and whether `press` taps or clicks. The two have to agree,
 * because Playwright's `tap` throws in a context without touch.
 */
const isOnPhone = (user: string) => user === 'seller1' || user === 'touch1';

/** Opens the sample's forms that are sent from windows. */
async function openSending(user: string) {
  const app = await openApp({}, isOnPhone(user) ? { hasTouch: true } : desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  await app.startAtHome({}, user === 'desk1' ? '' : '#WORKSPACE_ID=FORMS_WS', user);
  await atRest();
  // desk1 starts without the address of the workspace, so it gets there by a tab once the page is
  // at rest.
  if (user === 'desk1') await page.getByRole('tab', { name: 'Forms' }).click();
  if (user !== 'touch1')
    await page.locator('[role=tab], .vq-web-layouts button', { hasText: 'Sending' }).click();
  await atRest();
  const press = (name: string) =>
    page.getByRole('button', { name, exact: true }).last()[isOnPhone(user) ? 'tap' : 'click']();
  return {
    ...app,
    press,
    field: (itemId: string) => page.locator(`input[name="${itemId}"]`).last(),
    question: page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' }),
  };
}

it.each(users)('%s leaves a form by Cancel after half a minute without an answer', async (user) => {
  const { page, server, press, field } = await openSending(user);
  await press('Book a pickup');
  await field('CONTACT').fill('Ravi');
  await field('CONTACT').blur();
  await hurry(page);
  // Keeps back the answer to the draft until `release` is called. Meanwhile Cancel has to bring
  // the notice and remove the form. The late answer must still reach the user, in a dialog of its
  // own, although the form is gone.
  const release = server.hold({ INPUT_ACTION: 'BOOK_PICKUP' });
  await press('Save draft');
  await press('Cancel');
  await page.getByRole('dialog').filter({ hasText: 'No answer has arrived' }).waitFor();
  await field('CONTACT').waitFor({ state: 'detached' });
  await press('OK');
  release();
  await page.getByRole('dialog').filter({ hasText: /draft/i }).waitFor();
});

/** Runs in the page, as a script that shows a form in a window. */
const showForm = `{
  const form = new vq.form.FormManager({ formId: 'PICKUP_FORM' });
  new vq.Window({ title: 'Pickup', items: form.getFormView() }).show();
}`;

/**
 * None of these waits until the form has closed; that is left to the tests. The browser's step
 * starts from a timer, so `evaluate` returns before the page begins to move.
 */
const waysBack: Record<string, (page: Page) => Promise<unknown>> = {
  "the phone's back key": (page) =>
    page.evaluate(() => void document.dispatchEvent(new Event('backbutton'))),
  "the browser's back key": (page) => page.evaluate('void setTimeout(() => history.back())'),
  Cancel: (page) => page.getByRole('button', { name: 'Cancel', exact: true }).last().click(),
};

// Three users times three ways make nine runs, each with a name such as 'seller1 loses … by
// Cancel'.
it.each(
  ['seller1', 'touch1', 'web1'].flatMap((user) =>
    Object.keys(waysBack).map((way) => ({ user, way })),
  ),
)(
  '$user loses what stands in the form of a script by $way only if they agree',
  async ({ user, way }) => {
    const { page, field, question, atRest } = await openSending(user);
    await page.evaluate(showForm);
    await field('CONTACT').fill('Ravi');
    await page.keyboard.press('Tab');
    await waysBack[way]?.(page);
    await atRest();
    // For web1 the two back keys must change nothing, so the part below, which answers the
    // question, runs for that user with Cancel alone.
    if (user === 'web1' && way !== 'Cancel') {
      // There, the window has no close button, so only Cancel leads out.
      expect([await question.count(), await field('CONTACT').inputValue()]).toEqual([0, 'Ravi']);
      return;
    }
    // The user first refuses, and the text must stay, then takes the same way again and agrees.
    // Waiting for the question to vanish keeps the second attempt from meeting the first one's
    // dialog.
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await field('CONTACT').inputValue()).toBe('Ravi');
    await atRest();
    await waysBack[way]?.(page);
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await field('CONTACT').waitFor({ state: 'detached' });
  },
);

it.each(['seller1', 'touch1', 'web1'])(
  "%s closes a script's window by Cancel without a question if its form only looks something up",
  async (user) => {
    const { page, press, field, question, atRest } = await openSending(user);
    // `$&` puts back the matched text, so the script now passes `formId: 'PICKUP_FORM', isFilter:
    // true`. Text is typed here too, and still no question may come.
    await page.evaluate(showForm.replace("'PICKUP_FORM'", '$&, isFilter: true'));
    await field('CONTACT').fill('Ravi');
    await page.keyboard.press('Tab');
    await press('Cancel');
    await atRest();
    // `count` looks once and doesn't wait, so it has to follow `atRest`, or a question that comes
    // a little later would go unnoticed.
    expect([await question.count(), await field('CONTACT').count()]).toEqual([0, 0]);
  },
);

/** Runs in the page. No script has registered what the exit action does. */
const showWithoutExit = `{
  const form = new vq.form.FormManager({ formId: 'PAYOUT_FORM' });
  WUXFORMCONTAINER.getWindowByFormObj(form, 'PAYOUT_CONT', { EXIT_ACTION: 'CUSTOM' });
}`;

it.each(['touch1', 'web1'])(
  'the back key of %s closes a form whose own way out is missing, and leaves the one below it',
  async (user) => {
    const { page, press, field, atRest } = await openSending(user);
    await press('Book a pickup');
    await field('CONTACT').waitFor();
    // Puts a second form above the pickup form, so that one step back has two forms it could
    // close. ACCOUNT must go and CONTACT must stay.
    await page.evaluate(showWithoutExit);
    await field('ACCOUNT').waitFor();
    await atRest();
    await waysBack["the browser's back key"]?.(page);
    await field('ACCOUNT').waitFor({ state: 'detached' });
    expect(await field('CONTACT').isVisible()).toBe(true);
  },
);

it.each(['seller1', 'touch1', 'web1'])(
  'the booking of %s goes out without a file that is removed meanwhile',
  async (user) => {
    const { page, server, press, field } = await openSending(user);
    await press('Book a pickup');
    await field('CONTACT').fill('Ravi');
    const form = page.locator('.form-container, .vq-form-container').last();
    await form.locator('select[name="CITY"]').selectOption('Agra');
    const file = { name: 'papers.pdf', mimeType: 'application/pdf', buffer: Buffer.from('x') };
    await form.locator('input[type=file]').last().setInputFiles(file);
    const upload = { INPUT_ACTION: 'FILE_ATTACH_ACTION' };
    // The upload is held, and both `next` calls listen before Book is pressed. `sent` shows that
    // the upload is under way, and only then is the file removed and the answer released. In
    // another order the file might be gone before its upload, or the booking sent before the
    // removal.
    const release = server.hold(upload);
    const sent = server.next(upload);
    const booked = server.next({ INPUT_ACTION: 'BOOK_PICKUP' });
    await press('Book');
    await sent;
    await form.getByRole('button', { name: /papers.pdf/ }).click();
    release();
    expect((await booked).fields.JSON_DATA).not.toContain('papers.pdf');
    await page.getByRole('dialog').filter({ hasText: 'Your pickup is booked as' }).waitFor();
  },
);
