/*
 * Checks that what a user has typed into a form is not lost without their agreement, be it by
 * navigation, closing, a reload or a second widget. A table of steps for four users supplies many
 * of the tests, and openForms starts the app for one of them and returns the helpers to reach a
 * form and to see the question. The usual course is to fill the form, try to leave, refuse the
 * question, compare, and then agree. Waiting with atRest between the steps lets the app finish, so
 * that a count of zero dialogs means something.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { container } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { formWidgets } from '#server/features/formExamples/screens';
import { parcelList } from '#server/features/gallery/parcels';
import { openApp } from './app';
import { desk } from './marketStage';
import { tapPause } from './tapPause';

type Step = (page: Page) => Promise<unknown>;

/**
 * Returns a step instead of clicking at once, so that the table below can hold steps before there
 * is a page. The text may be just a part of the element's text, and the first of several hits is
 * clicked.
 */
const press =
  (selector: string, hasText?: string): Step =>
  (page) =>
    page.locator(selector, { hasText }).first().click();

const tabs = '[role=tab], .vq-web-layouts button';

/** The browser reports a refused step back as an error, if the step waits for its end. */
const goBack: Step = (page) => page.evaluate('void setTimeout(() => history.back())');

/** The browser reports a refused address as an error, too. */
const enterAddress: Step = (page) =>
  page.goto(new URL('#WORKSPACE_ID=LISTS_WS', page.url()).href).catch(() => undefined);

/**
 * The names of the ways become part of the test titles. The order matters: the test about sent
 * forms takes the first way of each user. The phone's and the browser's back key of seller1 are
 * also looked up by their names for other users, so renaming them breaks those tests.
 */
const waysOut: Record<string, Record<string, Step>> = {
  seller1: {
    'a tab': press(tabs, 'Steps'),
    'the menu': async (page) => {
      await press('.zav-head__menu')(page);
      await press('#menu_orders')(page);
    },
    'the logo': press('[data-item-id="vq_logo"]'),
    "the phone's back key": (page) =>
      page.evaluate(() => void document.dispatchEvent(new Event('backbutton'))),
    "the browser's back key": goBack,
    "the browser's address": enterAddress,
  },
  desk1: {
    'a tab': press(tabs, 'Steps'),
    'another workspace': press(tabs, 'Lists'),
    'the logo': press('.cardlogo-con a'),
  },
  touch1: {
    'the landing page': press('.default_landing_page'),
    'the menu': async (page) => {
      await press('.default_navigation_button')(page);
      await press('#panelPageMenu button', 'Lists')(page);
    },
    "the browser's address": enterAddress,
  },
  web1: {
    'a tab': press(tabs, 'Steps'),
    'another workspace': press('.subNav a', 'Lists'),
    "the browser's back key": goBack,
    "the browser's address": enterAddress,
  },
};

const isOnPhone = (user: string) => user === 'seller1' || user === 'touch1';

async function openForms(user: string) {
  const app = await openApp({}, isOnPhone(user) ? { hasTouch: true } : desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  // All but desk1 begin in another workspace, so open has to switch to the forms by the address,
  // and the back key has an earlier place to return to.
  await app.startAtHome({}, user === 'desk1' ? '' : '#WORKSPACE_ID=LISTS_WS', user);
  await atRest();
  return {
    ...app,
    question: page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' }),
    /** Opens a tab of the forms. Touch screens show them all at once. */
    async open(tab: string) {
      // The desk is switched by its own button, the others by the hash. Without the pause that
      // follows, the tab could be looked for in the workspace that is being left.
      if (user === 'desk1') await press(tabs, 'Forms')(page);
      else await page.evaluate(() => vq.HashManager?.setHash({ WORKSPACE_ID: 'FORMS_WS' }));
      await atRest();
      if (user !== 'touch1') await press(tabs, tab)(page);
      await atRest();
    },
    /** What tells the user where they are. */
    place: () =>
      page.evaluate(() => [
        location.hash,
        ...Array.from(
          document.querySelectorAll('[aria-selected=true], [aria-current]'),
          ({ textContent }) => textContent,
        ),
      ]),
  };
}

it.each(
  Object.entries(waysOut).flatMap(([user, ways]) =>
    Object.entries(ways).map(([way, leave]) => ({ user, way, leave })),
  ),
)('$user loses what stands in a form by $way only if they agree', async ({ user, leave }) => {
  const { page, atRest, question, errors, open, place } = await openForms(user);
  const title = page.locator('input[name="TITLE"]');
  // First the empty form: leaving it must not raise the question, otherwise the later checks would
  // prove nothing about what was typed.
  await open('Fields');
  await leave(page);
  await title.waitFor({ state: 'hidden' });
  await atRest();
  expect(await question.count()).toBe(0);

  await open('Fields');
  // Taken before anything is typed, so that the state after a refused step can be compared with
  // it. A step back or a new address changes the hash before the app can ask, and this has to be
  // undone too.
  const before = await place();
  await title.click();
  await page.keyboard.type('Chair');
  await leave(page);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  await atRest();
  expect([await title.inputValue(), await place()]).toEqual(['Chair', before]);

  // The same step again: a refusal must not stop the user from leaving later.
  await leave(page);
  await question.getByRole('button', { name: /OK|Yes/ }).click();
  await title.waitFor({ state: 'hidden' });
  await atRest();
  expect([await page.getByRole('dialog').count(), errors]).toEqual([0, []]);
});

it.each(Object.keys(waysOut))(
  '%s loses what stands in a form by a link in a message only if they agree',
  async (user) => {
    const { page, question, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    await open('Fields');
    await title.fill('Chair');
    // The link carries only a hash, so following it doesn't load the page anew; the app has to
    // notice the change itself.
    await page.evaluate(() => {
      const message = '<a href="#WORKSPACE_ID=LISTS_WS">Our offers</a>';
      new vq.Dialog({ dialogType: 'MESSAGE', title: 'Message', message }).show();
    });
    await page.getByRole('link', { name: 'Our offers' }).click();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await title.inputValue()).toBe('Chair');
  },
);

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
  await dialog.getByRole('textbox', { name: 'Contact' }).pressSequentially('12');
  // The click takes the focus from the field, which can bring up a message about the entry and
  // shift the button while it is pressed. One click must be enough all the same.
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
      okHandler: () => dialog.close(),
    });
    dialog.show();
  });
  const message = page.getByRole('dialog').filter({ hasText: 'Add a price' });
  await message.waitFor();
  // The message takes the first step back; the second one reaches the form and raises the
  // question.
  await goBack(page);
  await message.waitFor({ state: 'detached' });
  await atRest();
  expect(await question.count()).toBe(0);
  await goBack(page);
  await question.waitFor();
});

const phonesKey = "the phone's back key";
const bookPickup = press('button', 'Book a pickup');

it.each([
  {
    key: phonesKey,
    user: 'seller1',
    field: 'TITLE',
    launch: (page: Page) => page.evaluate(() => vq.launch?.({ widgetId: 'PRODUCT_FORM_APP' })),
  },
  { key: phonesKey, user: 'web1', field: 'CONTACT', launch: bookPickup },
  { key: "the browser's back key", user: 'web1', field: 'CONTACT', launch: bookPickup },
])(
  '$key closes a window with a filled form of $user only if they agree',
  async ({ key, user, field, launch }) => {
    const { page, question, atRest, open } = await openForms(user);
    const pressBack = waysOut.seller1?.[key] as Step;
    const input = page.getByRole('dialog').locator(`input[name="${field}"]`);
    const openWindow = async () => {
      await launch(page);
      await input.waitFor();
      await atRest();
    };
    await open('Sending');
    await openWindow();
    // Nothing is filled in yet, so the window closes at once. It is opened anew afterwards, which
    // also shows that the closed one leaves nothing in the way.
    await pressBack(page);
    await input.waitFor({ state: 'detached' });

    await openWindow();
    await input.fill('Chair');
    await pressBack(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await input.inputValue()).toBe('Chair');
    await pressBack(page);
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await input.waitFor({ state: 'detached' });
  },
);

it.each(Object.keys(waysOut))(
  '%s closes a window with a filled form by its close button only if they agree',
  async (user) => {
    const { page, question, atRest, open } = await openForms(user);
    await open('Rows');
    await page.evaluate(() => {
      const widgetId = 'PRODUCT_FORM_APP';
      if (vq.appLauncher) vq.appLauncher.launchApp({ appLaunchMode: 'popup', widgetId });
      else vq.launch?.({ widgetId });
    });
    // The question is a dialog as well, so the window is found by its field; otherwise the close
    // button could be looked for in the wrong one.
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

it.each(Object.keys(waysOut))(
  '%s keeps a window with a filled form when code opens another widget in a window',
  async (user) => {
    const { page, question, atRest, open, errors } = await openForms(user);
    await open('Sending');
    const show = (widgetId: string) =>
      page.evaluate((wanted) => {
        if (vq.appLauncher) {
          vq.appLauncher.launchApp({ appLaunchMode: 'popup', widgetId: wanted });
        } else vq.launch?.({ widgetId: wanted });
      }, widgetId);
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
    // Typing at the end shows that the lower window can be used again and not just seen: Chair
    // becomes Chairs, with no question on the way.
    await title.click();
    await page.keyboard.press('End');
    await page.keyboard.type('s');
    expect([await title.inputValue(), await question.count(), errors]).toEqual(['Chairs', 0, []]);
  },
);

it('another language, with which the page loads anew, takes a filled form only if the user agrees', async () => {
  const { page, question, open } = await openForms('seller1');
  const title = page.locator('input[name="TITLE"]');
  const language = page.getByRole('combobox', { name: 'Language' });
  await open('Fields');
  await title.fill('Chair');
  await language.selectOption('hi_IN');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  // The list has already changed when the question comes, so a refusal has to set it back to the
  // language in use.
  expect([await title.inputValue(), await language.inputValue()]).toEqual(['Chair', 'en_US']);

  await language.selectOption('hi_IN');
  const reloaded = page.waitForEvent('load');
  await question.getByRole('button', { name: 'OK' }).click();
  await reloaded;
});

it.each(Object.keys(waysOut))('%s leaves a form that was sent without a question', async (user) => {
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
  // The first way of the user: the landing page for touch1, a tab for the others. What was sent
  // must no longer count as an entry that could be lost.
  const [leave] = Object.values(waysOut[user] ?? {});
  await leave?.(page);
  await place.waitFor({ state: 'hidden' });
  expect(await question.count()).toBe(0);
});

it('at the desk, a form stays beside an index, in a menu and in the dock until the user agrees', async () => {
  const list = parcelList('LIST', 'PAGING', { view: { VIEW_DISPLAY_NM: 'Parcels' } });
  // Both containers get the same two children, a form and a list, so that showing the list would
  // take the form away.
  const children = [...formWidgets.filter(({ id }) => id === 'PRODUCT_FORM_APP'), list];
  const boxes = ['INDEXED', 'SWITCH'].map((kind) => container(kind, kind, children));
  const workspaces = boxes.map((box) =>
    workspace(`${box.id}_WS`, [layout(`${box.id}_LAYOUT`, [box])], {
      WORKSPACE_DISPLAY_NM: box.id,
    }),
  );
  const settings = { setApplicaionLayout: 'APP' };
  const app = await openApp({ widgets: [list, ...boxes], workspaces, settings }, desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  await app.startAtHome({}, '', 'desk1');
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const title = page.locator('input[name="TITLE"]');
  // Refuses the question and checks that the entry is still there. It is used for the index, the
  // dock and the menu, and expects that the form was filled with Chair before.
  const keep = async () => {
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await title.inputValue()).toBe('Chair');
  };

  await title.waitFor();
  await atRest();
  await title.fill('Chair');
  const parcels = page.getByRole('button', { name: 'Parcels', exact: true });
  await parcels.click();
  await keep();
  // After a refusal, the button must not look as if its widget were shown.
  expect(await parcels.getAttribute('aria-pressed')).toBe('false');
  const next = page.getByRole('button', { name: 'SWITCH', exact: true });
  await next.click();
  await keep();
  expect(await next.getAttribute('aria-current')).toBeNull();
  await next.click();
  await question.getByRole('button', { name: 'OK' }).click();

  await page.locator('[data-tool=switchWidget]').waitFor();
  await atRest();
  await title.fill('Chair');
  await page.locator('[data-tool=switchWidget]').click();
  await page.getByRole('menu').getByText('Parcels').first().click();
  await keep();
});

it('at the desk, the drawer with the workspaces closes a filled form only if the user agrees', async () => {
  const app = await openApp({ settings: { setApplicaionLayout: 'MENU' } }, desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  await app.startAtHome({}, '', 'desk1');
  // The drawer has to be opened for each change, as the names of the workspaces stand in it.
  const go = async (workspaceName: string) => {
    await page.getByRole('button', { name: 'Menu', exact: true }).click();
    await page.getByRole('button', { name: workspaceName, exact: true }).click();
    await atRest();
  };

  await atRest();
  await go('Forms');
  const title = page.locator('input[name="TITLE"]');
  await title.fill('Chair');
  await go('Notices');
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await title.inputValue()).toBe('Chair');
});

/** In the page, moves the clock ahead by more than half a minute. */
function waitLong(): void {
  // The function is sent to the page as text, so it can use nothing from outside. The old function
  // is kept first, since the new one would otherwise call itself without end. The step of 31,000
  // ms is just over the 30 seconds after which a form may be left.
  const { now } = Date;
  Date.now = () => now.call(Date) + 31_000;
}

it.each(Object.keys(waysOut))(
  'the browser asks %s before it loads the page anew with a filled form, but not if code does so',
  async (user) => {
    const { page, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    const questions: string[] = [];
    // A listener serves for one dialog, so it is set anew before each step. A dialog with a
    // listener blocks the page until it is accepted or dismissed.
    const watch = (handle: 'accept' | 'dismiss') =>
      page.once('dialog', (dialog) => {
        questions.push(dialog.type());
        return dialog[handle]();
      });
    await open('Fields');
    await title.click();
    await page.keyboard.type('Chair');
    // For desk1, the step back counts as leaving the page as well, so this user has two steps to
    // refuse and the others have one.
    const stays = [() => page.reload(), ...(user === 'desk1' ? [() => page.goBack()] : [])];
    for (const [index, leave] of stays.entries()) {
      watch('dismiss');
      // A refused step never ends.
      leave().catch(() => {});
      // Polling takes the place of waiting for the step, and the expected count grows by one with
      // each round.
      await expect.poll(() => questions).toHaveLength(index + 1);
      expect(await title.inputValue()).toBe('Chair');
    }
    // The page stays when a link calls somebody.
    const call = '<a id="CALL" href="tel:1800">Call</a>';
    await page.evaluate((link) => document.body.insertAdjacentHTML('beforeend', link), call);
    await page.locator('#CALL').press('Enter');
    // The listener is there in case a question does come: it would be recorded, and the count at
    // the end would be above the two of desk1 or the one of the others.
    watch('accept');
    const reloaded = page.waitForEvent('load');
    // The delay lets evaluate return before the reload takes its page away.
    await page.evaluate('void setTimeout(() => location.reload())');
    await reloaded;
    expect([...new Set(questions)]).toEqual(['beforeunload']);
    expect(questions).toHaveLength(stays.length);
  },
);

it.each(Object.keys(waysOut))(
  '%s can leave a form that is being sent only after half a minute',
  async (user) => {
    const { page, server, atRest, open } = await openForms(user);
    const pressBack = waysOut.seller1?.["the phone's back key"] as Step;
    const input = page.locator('input[name="CONTACT"]').last();
    const messages = page.getByRole('dialog').filter({ hasText: /lost|Logout|No answer/ });
    const cross = page
      .locator('.modal, dialog, .form-container')
      .filter({ has: page.locator('input[name="CONTACT"]') })
      .locator('.flaticon-close, [data-tool=close]');
    // If no close button is visible, this step does nothing. With force, the click is made even if
    // something covers the button.
    const close = async () => {
      if (await cross.last().isVisible()) await cross.last().click({ force: true });
    };
    await open('Sending');
    await press('button', 'Book a pickup')(page);
    await input.fill('Ravi');
    await input.blur();
    const saved = { INPUT_ACTION: 'BOOK_PICKUP' };
    // The answer is held back before the form is sent, so the app stays in the sending state until
    // release is called. Waiting for sent makes sure that the request is really on its way.
    const release = server.hold(saved);
    const sent = server.next(saved);
    await page.getByRole('button', { name: 'Save draft' }).click();
    await sent;
    for (const leave of [
      close,
      () => page.keyboard.press('Escape'),
      pressBack,
      ...(user === 'desk1' ? [] : [goBack]),
    ]) {
      await leave(page);
      // This is the timer of Node.js that returns a promise. The pause follows each try, so that
      // the next one counts as a separate press and a late message would be seen.
      await setTimeout(tapPause);
      expect([await messages.count(), await input.inputValue()]).toEqual([0, 'Ravi']);
    }
    // While the form is being sent, its field can't be changed either. The short limit keeps the
    // expected failure from taking long.
    await expect(input.fill('Mira', { timeout: 500 })).rejects.toThrow();
    await page.evaluate(waitLong);
    await (user === 'desk1' ? page.keyboard.press('Escape') : pressBack(page));
    await input.waitFor({ state: 'detached' });
    const told = page.getByRole('dialog').filter({ hasText: 'No answer has arrived' });
    await told.getByRole('button', { name: 'OK' }).click();
    // The answer comes after the form is gone. The user is still told about the draft, and closing
    // that message must leave no dialog open.
    release();
    await page
      .getByRole('dialog')
      .filter({ hasText: /draft/i })
      .getByRole('button', { name: 'OK' })
      .click();
    await atRest();
    expect(await page.getByRole('dialog').count()).toBe(0);
  },
);
