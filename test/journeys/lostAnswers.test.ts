/*
 * Checks, for a table of actions that store or start something, what the user reads when the
 * server's answer doesn't tell the outcome. A step names its user and address, prepares the screen
 * with `approach`, and then sends the request in question with `press`. The test at the end
 * prepares the screen once but presses once for each useless answer. So `press` must work again
 * after a message has been closed, without a second `approach`.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import type { Match } from '#server/core/transport/matches';
import { type App, openApp } from './app';
import { desk } from './marketStage';
import { photo } from './photo';
import { pressInTurn } from './tapPause';

/** Answers that don't say whether the server has done what it was asked for. */
const answers = ['{}', '{"success":"tr'];

/** A step that stores or starts something without a form of the framework's own. */
interface Step {
  userName?: string;
  address?: string;
  /** Goes to the last control. */
  approach?(app: App): Promise<unknown>;
  press(page: Page): Promise<unknown>;
  request: Match;
  /** What the user reads, if it isn't the usual text. */
  told?: string;
}

const lost = 'this may have gone through';
const tryAgain = 'The system could not answer. Please try again.';

/**
 * Where several buttons share the name, the last in the document counts, such as one in a window
 * that was added later.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const click = (name: string) => (page: Page) => pressInTurn(button(page, name), 'click');

async function openReport({ page, atRest }: App): Promise<void> {
  await page.locator('[data-item-value="Orders"]').click();
  await atRest();
  await page.locator('[name="REPORT_NAME"]').fill('Sales');
}

/** On a phone the form's buttons are in a menu. */
const chooseButton = (buttonId: string) => async (page: Page) => {
  // The menu has to be open first, as only a visible button counts below.
  await pressInTurn(page.locator('.vq-report-form .vq-bbar-small__more'), 'click');
  await page.locator(`[data-item-id=${buttonId}]:visible`).click();
};

const openTabs =
  (...names: string[]) =>
  async ({ page, atRest }: App) => {
    // The tabs are opened one after the other, as a later name may belong to a tab inside the one
    // before it.
    for (const name of names) {
      await page.getByRole('tab', { name, exact: true }).click();
      await atRest();
    }
  };

const openViews = (entry: string) => async (app: App) => {
  // `openTabs` only returns a function, so the second call, with the app, does the work.
  await openTabs('Ledger', 'Invoices')(app);
  const frame = app.page.locator('[data-item-id="INVOICES_APP_PORTLET"]');
  await frame.getByRole('button', { name: 'Saved views' }).click();
  await app.page.getByRole('menu').getByText(entry, { exact: true }).click();
  await app.atRest();
};

const atDesk = { userName: 'desk1' };

/**
 * The keys complete the test's title. `request` selects the call that gets the useless answer, and
 * leaves the server's other answers as they are.
 */
const steps: Record<string, Step> = {
  'a profile': {
    address: '#WORKSPACE_ID=UPDATE_USER_PROFILE_WS&tabId=3',
    press: click('Submit'),
    request: { INPUT_ACTION: 'SELLER_UPDATE' },
  },
  'the check of a number': {
    address: '#WORKSPACE_ID=UPDATE_USER_PROFILE_WS&tabId=1',
    approach: ({ page }) => page.locator('[name=CIN_TXT_FLD]').fill('U1'),
    press: click('Verify CIN'),
    request: { INPUT_ACTION: 'VERIFY_MCA_CIN' },
    told: tryAgain,
  },
  'a report': {
    address: '#WORKSPACE_ID=INF_REPORT',
    approach: openReport,
    press: chooseButton('BTN_SAVE_EDIT'),
    request: { INPUT_ACTION: 'SAVE_REPORT' },
  },
  'the run of a report': {
    address: '#WORKSPACE_ID=INF_REPORT',
    approach: openReport,
    press: chooseButton('BTN_RUN'),
    request: { INPUT_ACTION: 'RUN_REPORT' },
  },
  'a notice': {
    userName: 'seller2',
    press: (page) => pressInTurn(page.locator('.acknowledge').first(), 'click'),
    request: { INPUT_ACTION: 'SCN_ACK_UPDATE' },
  },
  'a bank transfer': {
    ...atDesk,
    // Fills in the whole form, so that no empty field can hold back the request.
    async approach(app) {
      const { page } = app;
      await openTabs('Forms', 'Supplier')(app);
      await button(page, 'Bank transfer').click();
      const field = (name: string) => page.getByRole('textbox', { name, exact: true });
      await field('Payee').fill('Asha');
      await page.getByRole('combobox', { name: 'Bank', exact: true }).press('End');
      await field('Pay on').click();
      await page.locator('.vq-date-picker .x-date-today').click();
      await field('Amount in rupees').fill('5000');
    },
    press: click('Send'),
    request: { INPUT_ACTION: 'SAVE_TRANSFER_ACTION' },
  },
  'a note': {
    ...atDesk,
    approach: openTabs('Forms', 'Supplier'),
    // Opens the note itself, because Escape closes it and the next answer needs it again. The
    // current time makes the text differ from the last one, so that there is a change to send.
    async press(page) {
      await button(page, 'Notes').click();
      await page.getByRole('textbox', { name: 'Your note' }).fill(String(Date.now()));
      await page.keyboard.press('Escape');
    },
    request: { INPUT_ACTION: 'SAVE_NOTE' },
    // The next change sends the whole note again.
    told: tryAgain,
  },
  'a workspace': {
    ...atDesk,
    async approach({ page, atRest }) {
      await button(page, 'New workspace').click();
      await atRest();
      const card = page.locator('.vq-store-card', { hasText: 'Latest invoices' });
      await card.getByRole('button', { name: 'Add' }).click();
      await page.locator('[data-item-id=propertyPanel]').getByRole('textbox').fill('My corner');
    },
    press: (page) => pressInTurn(page.locator('[data-item-id=storeBtnAction]'), 'click'),
    request: { INPUT_ACTION: 'ACTION_APPSTORE_SAVE' },
  },
  'a view': {
    ...atDesk,
    async approach(app) {
      await openViews('Save view as')(app);
      await app.page.keyboard.type('Mine');
    },
    press: click('Save view'),
    request: { INPUT_ACTION: 'PREF_SAVE_ACTION' },
  },
  'the preferences of a view': {
    ...atDesk,
    async approach(app) {
      await openViews('Preferences')(app);
      await button(app.page, 'Save as new view').click();
      await app.page.getByLabel('Name').last().fill('Large');
    },
    press: click('OK'),
    request: { INPUT_ACTION: 'PREF_SAVE_NEW_ACTION' },
  },
  'a favourite': {
    ...atDesk,
    async approach(app) {
      await openTabs('Shortcuts')(app);
      await button(app.page, 'Add apps').click();
      await app.page.getByRole('checkbox', { name: 'Ledger' }).press('Space');
    },
    press: click('Save'),
    request: { INPUT_ACTION: 'ADD_APPS' },
  },
  'a picture': {
    ...atDesk,
    async approach({ page }) {
      await page.locator('#picedit').click();
      await page.locator('input[type=file]').setInputFiles(photo);
    },
    press: click('Upload Picture'),
    request: { imgHandle: 'STORE_USER_IMAGE' },
  },
};

it.each(Object.entries(steps))(
  'the user learns that no answer says what became of %s',
  async (_, step) => {
    const { userName, address, approach, press, request, told = lost } = step;
    // Steps that spread `atDesk` get a wide window without touch; the others, with another user or
    // none, run on a touch screen.
    const app = await openApp({}, userName === atDesk.userName ? desk : { hasTouch: true });
    onTestFinished(app.close);
    const { page, server, atRest } = app;
    await app.startAtHome({}, address, userName);
    // A slow start could exceed the time limit for coming to rest, so the first button is awaited
    // before that.
    await page.getByRole('button').first().waitFor();
    await atRest();
    await approach?.(app);
    await atRest();
    const dialogs = page.getByRole('dialog');
    // An `approach` may leave a window of its own open, which must survive the message: with one
    // window before, there must be one after.
    const open = await dialogs.count();
    // The empty object can be parsed but says nothing, while the other text breaks off inside a
    // string and isn't valid JSON.
    for (const text of answers) {
      // The answer must be in place before the press. It is taken back at the end of the round, so
      // that the next text is the only one that applies.
      const undo = server.answer(request, { text });
      await press(page);
      const message = dialogs.filter({ hasText: told });
      await message.getByRole('button', { name: 'OK', exact: true }).click();
      await message.waitFor({ state: 'detached' });
      await atRest();
      expect(await dialogs.count()).toBe(open);
      undo();
    }
  },
);
