/*
 * Opens forms as widgets and in windows, and checks what closing does to the text in them. Close
 * buttons and back keys must raise the question over a filled form, Cancel must keep the text, and
 * agreeing must remove the form. The same steps over an untouched form, or over a message above a
 * filled one, must pass without a question. The last test has no closing of the filled form at
 * all: a second window opens above it and goes again. Most tests run for several accounts, whose
 * user interfaces open and label things differently.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { goBack, openForms, press, pressPhonesKey, users } from './openForms';

it.each(['seller1', 'desk1'])(
  '%s closes a widget with what stands in it only if they agree',
  async (user) => {
    const { page, question, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    await open('Fields');
    await title.fill('Chair');
    const close = page.getByRole('button', { name: 'Close' }).first();
    await close.click();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await title.inputValue()).toBe('Chair');
    // The second click shows that the button still works after a refusal.
    await close.click();
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await title.waitFor({ state: 'detached' });
  },
);

it("one tap on a window's close button counts, although a message of its form moves the button", async () => {
  const { page, question, open } = await openForms('seller1');
  await open('Sending');
  await press('button', 'Book a pickup')(page);
  const dialog = page.getByRole('dialog', { name: 'Book a pickup' });
  // Typing key by key leaves the field focused, so the click on Close is also what takes the focus
  // away from it.
  await dialog.getByRole('textbox', { name: 'Contact' }).pressSequentially('12');
  // Clicked just once. If the message moved the button and the click were lost, the question would
  // not appear and the next line would time out.
  await dialog.getByRole('button', { name: 'Close' }).click();
  await question.getByRole('button', { name: 'OK' }).click();
  await dialog.waitFor({ state: 'detached' });
});

it('on touch screens, the back key closes a message above a filled form without a question', async () => {
  const { page, question, atRest, open } = await openForms('touch1');
  await open('Fields');
  await page.locator('input[name="TITLE"]').fill('Chair');
  await page.evaluate(() => {
    const dialog = new vq.Dialog({
      dialogType: 'MESSAGE',
      title: 'Message',
      message: 'Add a price',
      // The handler runs after the constant is set, so it can close the dialog that it belongs to.
      okHandler: () => dialog.close(),
    });
    dialog.show();
  });
  const message = page.getByRole('dialog').filter({ hasText: 'Add a price' });
  await message.waitFor();
  // One press may take away just the uppermost layer. The message goes, while the filled form
  // below stays and is not asked about.
  await goBack(page);
  await message.waitFor({ state: 'detached' });
  await atRest();
  expect(await question.count()).toBe(0);
  // With the message gone, the next press reaches the form itself, and now the question is due.
  await goBack(page);
  await question.waitFor();
});

const bookPickup = press('button', 'Book a pickup');

// Each row joins a back key with an account, a way to open a window, and a field by which the form
// in that window is known.
it.each([
  {
    key: "the phone's back key",
    pressBack: pressPhonesKey,
    user: 'seller1',
    field: 'TITLE',
    launch: (page: Page) => page.evaluate(() => vq.launch?.({ widgetId: 'PRODUCT_FORM_APP' })),
  },
  {
    key: "the phone's back key",
    pressBack: pressPhonesKey,
    user: 'web1',
    field: 'CONTACT',
    launch: bookPickup,
  },
  {
    key: "the browser's back key",
    pressBack: goBack,
    user: 'web1',
    field: 'CONTACT',
    launch: bookPickup,
  },
])(
  '$key closes a window with a filled form of $user only if they agree',
  async ({ pressBack, user, field, launch }) => {
    const { page, question, atRest, open } = await openForms(user);
    const input = page.getByRole('dialog').locator(`input[name="${field}"]`);
    // The window is opened twice, first to be closed untouched and then to be filled. Waiting for
    // rest lets the opening finish before a back key is pressed.
    const openWindow = async () => {
      await launch(page);
      await input.waitFor();
      await atRest();
    };
    await open('Sending');
    await openWindow();
    await pressBack(page);
    // Nothing was entered yet, so the first press closes the window at once. If a question came,
    // the field would stay and this wait would run out.
    await input.waitFor({ state: 'detached' });

    await openWindow();
    await input.fill('Chair');
    await pressBack(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await input.inputValue()).toBe('Chair');
    // A refused press must leave the window open to another press, which raises the question again
    // instead of leaving the page behind the window.
    await pressBack(page);
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await input.waitFor({ state: 'detached' });
  },
);

it.each(users)(
  '%s closes a window with a filled form by its close button only if they agree',
  async (user) => {
    const { page, question, atRest, open } = await openForms(user);
    await open('Rows');
    // The function runs in the page and cannot see the test's variables, so the id is declared
    // inside it. Accounts without an app launcher open the window by the other call.
    await page.evaluate(() => {
      const widgetId = 'PRODUCT_FORM_APP';
      if (vq.appLauncher) vq.appLauncher.launchApp({ appLaunchMode: 'popup', widgetId });
      else vq.launch?.({ widgetId });
    });
    // Chosen by the field inside it, so the question, which is a dialog as well, is not taken for
    // the window.
    const window = page.getByRole('dialog').filter({ has: page.locator('input[name="TITLE"]') });
    const title = window.locator('input[name="TITLE"]');
    await title.fill('Chair');
    const close = window.getByRole('button', { name: 'Close', exact: true }).first();
    await close.click();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await title.inputValue()).toBe('Chair');
    await atRest();
    await close.click();
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await title.waitFor({ state: 'detached' });
  },
);

it.each(users)(
  '%s keeps a window with a filled form when code opens another widget in a window',
  async (user) => {
    const { page, question, atRest, open, errors } = await openForms(user);
    await open('Sending');
    // The id goes in as an argument, because a function sent to the page does not carry the
    // variables around it.
    const show = (widgetId: string) =>
      page.evaluate((wanted) => {
        if (vq.appLauncher) {
          vq.appLauncher.launchApp({ appLaunchMode: 'popup', widgetId: wanted });
        } else vq.launch?.({ widgetId: wanted });
      }, widgetId);
    // Two windows are open at once further down, so each is told from the other by a field that
    // its form has: TITLE below, PLACE above.
    const title = page.getByRole('dialog').locator('input[name="TITLE"]');
    const upper = page.getByRole('dialog').filter({ has: page.locator('input[name="PLACE"]') });
    await show('PRODUCT_FORM_APP');
    await title.click();
    await page.keyboard.type('Chair');
    await show('QUOTE_FORM_APP');
    await upper.waitFor();
    await atRest();
    expect(await title.inputValue()).toBe('Chair');
    await upper.getByRole('button', { name: 'Close', exact: true }).first().click();
    await upper.waitFor({ state: 'detached' });
    await atRest();
    await title.click();
    // A click puts the cursor wherever it lands in the text, so End moves it behind "Chair" before
    // the last letter is typed.
    await page.keyboard.press('End');
    await page.keyboard.type('s');
    // "Chairs" proves more than that the text was kept: the lower form still takes keys after the
    // upper window has gone.
    expect([await title.inputValue(), await question.count(), errors]).toEqual(['Chairs', 0, []]);
  },
);
