/*
 * Presses back and forward in a browser, and checks which screen comes up and whether filled
 * forms, windows, notices and unanswered requests hold the user. Most tests start with
 * openScreens, which opens the first screen by its address and the others through the hash, so
 * that the history behind the last screen is known. A step in the history ends at its own time, so
 * texts and addresses are mostly polled, and atRest separates steps that must not overlap. Each
 * test opens its own app, which closes when the test finishes.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { beforeHome, openApp } from './app';
import { historyButtons } from './historyButtons';
import { desk } from './marketStage';
import { pressInTurn } from './tapPause';

const question = 'What you entered will be lost.';
/**
 * Decides by the start of the name alone: "seller1" and "touch1" get a touch screen, while "web1"
 * and "office1" get the settings of desk. A new user for phones needs one of the two prefixes.
 */
const isOnPhone = (user: string) => /^(seller|touch)/.test(user);

/** Starts the app on one screen, and opens others after it. */
async function openScreens(user: string, ...screens: string[]) {
  const app = await openApp({}, isOnPhone(user) ? { hasTouch: true } : desk);
  // Registered before anything else can fail, so the app also closes when a later step throws.
  onTestFinished(app.close);
  const { page, atRest } = app;
  const [first = '', ...others] = screens;
  await app.startAtHome({}, `#WORKSPACE_ID=${first}`, user);
  await atRest();
  const buttons = await historyButtons(page);
  const { read } = buttons;
  /** Waits until the page shows a text, or no longer. */
  const showsText = (text: string, isShown = true) =>
    expect.poll(() => read(`document.body.innerText.includes('${text}')`)).toBe(isShown);
  // Looks for the id anywhere in the hash, so further parameters don't matter. A longer id that
  // begins with the same letters would match too.
  const showsScreen = (id: string) =>
    expect.poll(() => read<string>('location.hash')).toContain(`WORKSPACE_ID=${id}`);
  /** Runs what the user does between two steps in the history. */
  async function open(id: string) {
    // The function runs in the page and can't see the variables of the test, so the id goes in as
    // an argument. The name of the parameter becomes the key of the hash.
    await page.evaluate((WORKSPACE_ID) => vq.HashManager?.setHash({ WORKSPACE_ID }), id);
    await atRest();
  }
  // One after another, as the order makes the history. After FORMS_WS, LISTS_WS and REPORTS_WS,
  // the user stands at REPORTS_WS and one step back leads to LISTS_WS.
  for (const id of others) await open(id);
  return { ...app, ...buttons, showsText, showsScreen, open };
}

/**
 * The exact name keeps "Book" from also finding "Book a pickup". If several buttons share a name,
 * the last one in the document counts.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

it('on touch screens, two quick presses of the back button keep a filled form, and ask', async () => {
  const { page, press, showsText, atRest } = await openScreens('touch1', 'LISTS_WS', 'FORMS_WS');
  await button(page, 'Book a pickup').tap();
  const contact = page.locator('input[name="CONTACT"]');
  await contact.fill('Ravi');
  const address = page.url();
  await press('back');
  await press('back');
  await showsText(question);
  // Polled, so that an address which changes for a moment and then returns doesn't fail the test.
  await expect.poll(() => page.url()).toBe(address);
  await button(page, 'Cancel').tap();
  await atRest();
  expect(await contact.inputValue()).toBe('Ravi');
});

it.each(['seller1', 'touch1'])(
  '%s stays at a filled form, also if quick presses lead past the first screen',
  async (user) => {
    const stage = await openScreens(user, 'LISTS_WS', 'FORMS_WS');
    const { page, pressAtOnce, showsText, atRest } = stage;
    const title = page.locator('input[name="TITLE"]').first();
    await title.fill('Chair');
    const address = page.url();
    // Dismissing the browser's own question about leaving means to stay. Once a listener is there,
    // Playwright leaves the answer to it, and the page would hang without one.
    page.on('dialog', (leaving) => void leaving.dismiss());
    // Only LISTS_WS was opened before the form, so three steps ask for more than the screens
    // opened here can take.
    for (let count = 0; count < 3; count++) await pressAtOnce('back');
    await showsText(question);
    await expect.poll(() => page.url()).toBe(address);
    await atRest();
    expect(await title.inputValue()).toBe('Chair');
  },
);

it.each(['seller1', 'web1'])('%s can go forward from a form on the first screen', async (user) => {
  const stage = await openScreens(user, 'FORMS_WS', 'LISTS_WS');
  const { page, press, showsText, showsScreen } = stage;
  // Leads back to the form, which was opened first, and leaves LISTS_WS ahead as the target of the
  // forward button.
  await press('back');
  const title = page.locator('input[name="TITLE"]').first();
  await title.fill('Chair');
  await title.click();
  await press('forward');
  await showsText(question);
  await button(page, 'OK').click();
  await title.waitFor({ state: 'hidden' });
  await showsScreen('LISTS_WS');
});

it('two presses at once close the side menu, and skip no screen', async () => {
  // Three screens make a skipped one visible. From REPORTS_WS, one press has to go to the menu, so
  // the second can lead to LISTS_WS at most. Ending at FORMS_WS would mean that both presses moved
  // the user.
  const stage = await openScreens('seller1', 'FORMS_WS', 'LISTS_WS', 'REPORTS_WS');
  const { page, pressAtOnce, showsText, atRest } = stage;
  await pressInTurn(page.locator('.zav-head__menu'), 'tap');
  await showsText('Support desk');
  for (let count = 0; count < 2; count++) await pressAtOnce('back');
  await showsText('Support desk', false);
  await atRest();
  // The browser may have counted the second press from the screen that the first one didn't reach.
  expect(page.url()).toMatch(/WORKSPACE_ID=(REPORTS|LISTS)_WS/);
});

it.each(['seller1', 'web1', 'touch1'])(
  '%s keeps what stands in a form after two presses of the forward button',
  async (user) => {
    // The form stands between two lists, so that after one step back there is a screen ahead to
    // which the forward button can lead.
    const stage = await openScreens(user, 'LISTS_WS', 'FORMS_WS', 'LISTS_WS');
    const { page, press, showsText, showsScreen, atRest } = stage;
    await press('back');
    await showsScreen('FORMS_WS');
    await atRest();
    // Touch screens ask after each step back whether to log out.
    if (user === 'touch1') await button(page, 'Cancel').tap();
    const title = page.locator('input[name="TITLE"]').first();
    await title.fill('Chair');
    await press('forward');
    await showsText(question);
    // The second press comes while the question is still open. It must neither count as a yes nor
    // take the question away.
    await press('forward');
    await showsScreen('FORMS_WS');
    await showsText(question);
    expect(await title.inputValue()).toBe('Chair');
    await button(page, user === 'touch1' ? 'Yes' : 'OK').click();
    await title.waitFor({ state: 'hidden' });
    await showsScreen('LISTS_WS');
  },
);

it.each(['seller1', 'web1', 'touch1'])(
  '%s stays at a quote until its answer, whatever they press',
  async (user) => {
    const { page, press, server, read, atRest } = await openScreens(user, 'LISTS_WS', 'FORMS_WS');
    if (user !== 'touch1') await page.getByText('Rows', { exact: true }).first().click();
    await page.locator('input[name="PLACE"]').first().fill('Agra');
    const papers = page.locator('[data-item-id="PAPERS"] input[type=file]').last();
    const file = { name: 'quote.pdf', mimeType: 'application/pdf', buffer: Buffer.from('x') };
    await papers.setInputFiles(file);
    await atRest();
    // Both are set up before the click. Otherwise the answer could arrive before the first press,
    // or the request could pass before anyone waits for it.
    const release = server.hold({ INPUT_ACTION: 'SEND_QUOTE' });
    const asked = server.next({ INPUT_ACTION: 'SEND_QUOTE' });
    await button(page, 'Send the quote').click();
    await asked;
    const address = page.url();
    // The address is checked after each press, so that a later press can't hide that an earlier
    // one has moved the user.
    for (let count = 0; count < 3; count++) {
      await press('back');
      await expect.poll(() => read('location.href')).toBe(address);
    }
    release();
    await page.getByText('Your quote is sent.').waitFor();
  },
);

it('a user of touch screens who leaves a pickup without its answer reads that it may be booked', async () => {
  const stage = await openScreens('touch1', 'LISTS_WS', 'FORMS_WS');
  const { page, press, server, read, showsText, atRest } = stage;
  await button(page, 'Book a pickup').tap();
  await page.locator('input[name="CONTACT"]').fill('Ravi');
  await page.locator('select[name="CITY"]').last().selectOption('Agra');
  await atRest();
  const release = server.hold({ INPUT_ACTION: 'BOOK_PICKUP' });
  const asked = server.next({ INPUT_ACTION: 'BOOK_PICKUP' });
  await button(page, 'Book').tap();
  await asked;
  const address = page.url();
  await press('back');
  await press('back');
  await expect.poll(() => read('location.href')).toBe(address);
  // Moves the page's clock 31 seconds ahead without waiting: where it read 5,000 ms, it now reads
  // 36,000. Timers that are already set keep their pace. The braces keep the name "now" out of the
  // page's global scope.
  await read('{ const { now } = Date; Date.now = () => now() + 31_000; }');
  await press('back');
  await showsText('this may have gone through');
  // The answer is held until the text has been read, so the text can't be a result of the answer.
  release();
});

it.each(['seller1', 'web1', 'office1', 'touch1'])(
  'the back button closes a window of %s, and then leads from screen to screen',
  async (user) => {
    // The middle screen differs from the lists around it. So the hash tells a press that closes
    // the window, and stays at LISTS_WS, from one that leads a screen back.
    const middle = user === 'office1' ? 'ORDERS_WS' : 'FORMS_WS';
    const stage = await openScreens(user, 'LISTS_WS', middle, 'LISTS_WS');
    const { page, press, showsText, showsScreen, atRest } = stage;
    await page.evaluate(() => {
      const texts = { title: 'Message', message: 'Add a price' };
      // May name the dialog before the next line creates it, because it runs only when the user
      // presses OK.
      const close = () => dialog.close();
      const dialog = new vq.Dialog({ dialogType: 'MESSAGE', ...texts, okHandler: close });
      dialog.show();
    });
    await showsText('Add a price');
    await press('back');
    await showsText('Add a price', false);
    await showsScreen('LISTS_WS');
    await press('back');
    await showsScreen(middle);
    await atRest();
  },
);

it('the back button closes the side menu and leaves the screen below, also the first one', async () => {
  const { page, press, showsText, showsScreen } = await openScreens('seller1', 'LISTS_WS');
  const openMenu = async () => {
    await pressInTurn(page.locator('.zav-head__menu'), 'tap');
    await showsText('Support desk');
  };
  await openMenu();
  await press('back');
  await showsText('Support desk', false);
  await showsScreen('LISTS_WS');
  await openMenu();
  await pressInTurn(page.locator('#menu_dashboard'), 'tap');
  await showsScreen('NEW_SELLER_DASHBOARD');
  await openMenu();
  await press('back');
  await showsText('Support desk', false);
  await showsScreen('NEW_SELLER_DASHBOARD');
  // One press is enough to get from the dashboard to LISTS_WS. If opening the menu had left a step
  // of its own in the history, this press would end at the dashboard again.
  await press('back');
  await showsScreen('LISTS_WS');
});

it('the back button asks before it leaves the app from a workspace that a card has opened', async () => {
  const { page, press, showsText, atRest } = await openScreens('touch1', 'LISTS_WS');
  const home = page.locator('.default_landing_page');
  await home.tap();
  // Each round begins and ends on the landing page, since the cards are found there. The tap on
  // "home" at the end prepares the next round.
  for (const name of ['Payments', 'Windows']) {
    await page.locator('.workspaceIconBlock', { hasText: name }).tap();
    await atRest();
    await press('back');
    await showsText('Do you want to log out?');
    await button(page, 'Cancel').tap();
    await atRest();
    expect(await page.locator('#HEADER_DIV').innerText()).toContain(name);
    await home.tap();
  }
});

it('a browser that reports steps only afterwards comes back to the workspace that a card has opened', async () => {
  const { page, context, startAtHome, atRest, close } = await openApp({}, { hasTouch: true });
  onTestFinished(close);
  // Takes the Navigation API away, with which a page can learn of a step before it happens.
  // Scripts like this run when a page loads, so it has to be added before startAtHome. That is why
  // this test doesn't use openScreens.
  await context.addInitScript(() => Reflect.deleteProperty(window, 'navigation'));
  await startAtHome({}, '', 'touch1');
  await page.locator('.workspaceIconBlock', { hasText: 'Payments' }).tap();
  await atRest();
  await page.evaluate(() => history.back());
  await page.getByText('Do you want to log out?').waitFor();
  await button(page, 'Cancel').tap();
  await atRest();
  expect(await page.locator('#HEADER_DIV').innerText()).toContain('Payments');
});

it('a notice that opens by itself at the start stays until the user answers it', async () => {
  const { page, press, showsText, read } = await openScreens('seller2', 'NEW_SELLER_DASHBOARD');
  const title = page.getByText('Show-cause notices');
  await title.tap();
  const address = page.url();
  // A second press shows that the first one hasn't used up what keeps the notice open.
  for (let count = 0; count < 2; count++) {
    await press('back');
    await expect.poll(() => read('location.href')).toBe(address);
    await showsText('Show-cause notices');
  }
});

it.each(['seller1', 'web1', 'touch1'])(
  'after the end of the session, one step back leads %s past all screens',
  async (user) => {
    const { page, context, atRest, errors } = await openScreens(
      user,
      'LISTS_WS',
      'FORMS_WS',
      'LISTS_WS',
    );
    // Without its cookies, the browser no longer belongs to the session. The app finds out when
    // the next change of the hash makes it ask the server.
    await context.clearCookies();
    await page.evaluate(() => vq.HashManager?.setHash({ WORKSPACE_ID: 'FORMS_WS' }));
    // Several answers report the end, and each of them opens the same page, which breaks off the one before.
    await expect.poll(() => page.url()).toMatch(/index\.html|SESSION_EXPIRE/);
    // A step back during a page load would compete with it, so the last of the openings has to end
    // first.
    await atRest();
    // Three screens and the page for the end of the session have been opened by now, yet a single
    // step has to reach the page from before the start.
    await page.goBack();
    expect(page.url()).toContain(beforeHome);
    expect(errors).toEqual([]);
  },
);
