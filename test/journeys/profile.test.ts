/*
 * Runs the seller's profile through its summary, its step-by-step form and the check of a company
 * number. The first test goes from the summary into a step, back to the number and forward to the
 * submission, and meets a refusal and a success for both requests. The second changes the number
 * while its check is pending. The third replaces the server's record with a sparse one, and reads
 * what the summary makes of it. Each test opens its own app, which afterEach closes.
 */
import { afterEach, expect, it } from 'vitest';
import { listAnswer } from '#server/core/transport/envelopes';
import { type App, openApp } from './app';
import { pressInTurn } from './tapPause';

let app: App;
afterEach(() => app.close());

it('a seller opens a step from the summary, has a number checked and saves the profile', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server } = app;
  const press = (name: string) =>
    pressInTurn(page.getByRole('button', { name, exact: true }), 'tap');
  const field = (name: string) => page.locator(`input[name="${name}"]`);
  // Reads the message before the tap, while it is still in sight, then waits until the dialog is
  // hidden so that the next call can't read the same one. Runs of white space become one space, so
  // a heading and a message on separate lines compare as one string.
  async function closeDialog(): Promise<string> {
    const ok = page.getByRole('button', { name: 'OK', exact: true });
    // The selector ends in "dialog", so it also finds the role alertdialog.
    const dialog = page.locator('[role$="dialog"], dialog').filter({ has: ok }).last();
    const text = await dialog.innerText();
    await ok.tap();
    await dialog.waitFor({ state: 'hidden' });
    return text.replace(/\s+/g, ' ');
  }

  await app.startAtHome({}, '#WORKSPACE_ID=NEW_SELLER_DASHBOARD');
  await page.getByRole('link', { name: 'My profile' }).tap();
  await page.locator('[data-form-id=bank_details_form]').tap();
  await expect.poll(() => field('BANK_NAME').inputValue()).toBe('Sample Bank');
  expect(page.url()).toMatch(/WORKSPACE_ID=UPDATE_USER_PROFILE_WS.*&tabId=3/);

  // Tests the point 2 pixels inside the right edge at half height: for right 300, top 100 and
  // height 40 that is (298, 120). If the step is scrolled away or covered, another element or null
  // is found there, and contains returns false.
  const isStepInSight = () =>
    page.locator('.vq-wizard__steps .active').evaluate((step) => {
      const { right, top, height } = step.getBoundingClientRect();
      return step.contains(document.elementFromPoint(right - 2, top + height / 2));
    });
  await expect.poll(isStepInSight).toBe(true);

  // The bank details are step 3, so two steps back lead to the company number in step 1.
  await press('Previous');
  await page.getByText('Warehouse, North Yard, 7 Depot Road').waitFor();
  await press('Previous');
  await field('CIN_TXT_FLD').fill('U1');
  await press('Verify CIN');
  expect(await closeDialog()).toContain('Success');
  const check = { INPUT_ACTION: 'VERIFY_MCA_CIN', PAGE_CODE_TYPE: 'SELLERPROFILE', CIN: 'U1' };
  expect(server.requests.map(({ fields }) => fields)).toContainEqual(
    expect.objectContaining(check),
  );
  // This reply has no limit, while the one for SELLER_UPDATE below counts once, so that the second
  // Submit gets the server's usual answer.
  server.answer(check, { json: { REPLY_TYPE: 'ERROR', message: 'Unknown' } });
  await press('Verify CIN');
  expect(await closeDialog()).toContain('Update Faild Unknown');

  await press('Next');
  await expect.poll(isStepInSight).toBe(true);
  await press('Next');
  await field('BANK_NAME').fill('River Bank');
  const update = { INPUT_ACTION: 'SELLER_UPDATE' };
  server.answer(update, { json: { REPLY_TYPE: 'FAILURE', message: 'No' }, times: 1 });
  await press('Submit');
  expect(await closeDialog()).toContain('Update Faild No');
  await press('Submit');
  expect(await closeDialog()).toContain('Profile Updated Successfully.');
  await page.locator('.zav-screen').getByText('River Bank').waitFor();
});

it('a number that the seller changes during its check does not count as verified', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server, atRest } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=UPDATE_USER_PROFILE_WS&tabId=1');
  const verify = page.getByRole('button', { name: 'Verify CIN' });
  const number = page.locator('input[name="CIN_TXT_FLD"]');
  await number.fill('U1');
  const check = { INPUT_ACTION: 'VERIFY_MCA_CIN' };
  const release = server.hold(check);
  // Asked for before the tap, so that the request can't go by unnoticed.
  const asked = server.next(check);
  await pressInTurn(verify, 'tap');
  await asked;
  // The server is still checking U1 when the field changes to U2, so the answer that is released
  // next is about a number no longer in the field.
  await number.fill('U2');
  release();
  // count doesn't wait, so a dialog that was yet to open would be missed without this.
  await atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await pressInTurn(verify, 'tap');
  await page.getByRole('dialog').getByText('is verified').waitFor();
});

it('the summary leaves out empty pairs, and heads the cell "ITR-6" exactly when it shows', async () => {
  app = await openApp();
  const { page, server } = app;
  const texts = (selector: string) => page.locator(`.zav-screen ${selector}`).allTextContents();
  await app.startAtHome({}, '#WORKSPACE_ID=UPDATE_PROFILE_VQTPL_WS');
  await page.locator('.zav-screen').waitFor();
  expect((await texts('th')).slice(0, 2)).toEqual(['Assessment Year', 'ITR Type']);
  expect((await texts('td')).slice(0, 2)).toEqual(['2025-26', 'ITR-6']);

  // One name contains markup, and the tax entry has nothing but its year, so the page has to fill
  // gaps.
  const record = {
    entityDetails: [{ entityEnv: { dippNumber: '<b>7' } }],
    itrDetails: [{ assessmentYear: '2020-21' }],
  };
  server.answer(
    { WIDGET_ID: 'UPDATE_PROFILE_VQTPL_APP', INPUT_ACTION: 'INIT_DATA_ACTION' },
    { json: listAnswer([record], 1) },
  );
  await page.reload();
  await page.getByText('No address is on record.').waitFor();
  // Had the name been parsed as HTML, its text would be "7". The full "<b>7" shows that it was
  // escaped.
  expect(await texts('dd')).toEqual(['<b>7', '---']);
  expect(await texts('td')).toEqual(['2020-21', '--', '--', '--']);
  // Four heads for the four cells above, so each value stays under its own head.
  expect(await texts('th')).toHaveLength(4);
});
