/*
 * Leaves a form by the controls that each account has, by keys, by the address and by links, and
 * checks that entered text is lost only with consent. The common pattern is to fill a field, take
 * the way out, answer Cancel, and find both form and text as they were; several tests then repeat
 * the way out and agree. The first test runs this pattern over a table of accounts and ways. The
 * others build the special cases themselves: a link in a message, a page of the marketplace, and
 * the desk's index, menu, dock and drawer.
 */
import { expect, it, onTestFinished } from 'vitest';
import { container } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { formWidgets } from '#server/features/formExamples/screens';
import { parcelList } from '#server/features/gallery/parcels';
import { openApp } from '../app';
import { desk } from '../marketStage';
import { goBack, openForms, press, pressPhonesKey, type Step, tabs, users } from './openForms';

/** The browser never ends a refused step, and a test that waited for it would wait out its limit. */
const enterAddress: Step = async (page) => {
  // Resolving the hash against the current address changes nothing but the fragment, so the
  // browser stays in the same document and the app gets to handle the change.
  const address = new URL('#WORKSPACE_ID=LISTS_WS', page.url()).href;
  // The promise is left alone on purpose, and its rejection is swallowed so that it does not
  // surface as an unhandled error in the run.
  page.goto(address).catch(() => {});
};

/**
 * The outer keys are accounts, and the inner ones are the words that the test's title shows. The
 * steps start to leave but do not wait for an outcome, because the question may hold them up.
 */
const waysOut: Record<string, Record<string, Step>> = {
  seller1: {
    'a tab': press(tabs, 'Steps'),
    'the menu': async (page) => {
      await press('.zav-head__menu')(page);
      await press('#menu_orders')(page);
    },
    'the logo': press('[data-item-id="vq_logo"]'),
    "the phone's back key": pressPhonesKey,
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

// Flattens the table into one test for each pair of account and way: 6 for seller1, 3 for desk1, 3
// for touch1 and 4 for web1, which makes 16.
it.each(
  Object.entries(waysOut).flatMap(([user, ways]) =>
    Object.entries(ways).map(([way, leave]) => ({ user, way, leave })),
  ),
)('$user loses what stands in a form by $way only if they agree', async ({ user, leave }) => {
  const { page, atRest, question, errors, open, place } = await openForms(user);
  const title = page.locator('input[name="TITLE"]');
  await open('Fields');
  await leave(page);
  // A field that was removed counts as hidden too, so this holds whether the app drops the form or
  // merely puts it out of sight.
  await title.waitFor({ state: 'hidden' });
  await atRest();
  // An untouched form must let the user go without a question.
  expect(await question.count()).toBe(0);

  await open('Fields');
  // Some ways change the address before the app can ask. The place is noted here so that the test
  // can tell that a refusal puts it back.
  const before = await place();
  await title.click();
  await page.keyboard.type('Chair');
  await leave(page);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  await atRest();
  expect([await title.inputValue(), await place()]).toEqual(['Chair', before]);

  // The same way is taken a second time, because a refusal must not use it up: it has to raise the
  // question again.
  await leave(page);
  // The button that agrees is labelled OK or Yes, so the pattern takes either.
  await question.getByRole('button', { name: /OK|Yes/ }).click();
  await title.waitFor({ state: 'hidden' });
  await atRest();
  // Agreeing must leave no dialog behind, and the whole round trip must not have caused an error
  // in the page.
  expect([await page.getByRole('dialog').count(), errors]).toEqual([0, []]);
});

it.each(users)(
  '%s loses what stands in a form by a link in a message only if they agree',
  async (user) => {
    const { page, question, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    await open('Fields');
    await title.fill('Chair');
    // The message is opened from within the page, above the filled form. Its link changes the hash
    // alone, so it leads to another workspace without loading a new document.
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

it('in a browser, a page of the marketplace takes the place of a filled form only if the user agrees', async () => {
  const app = await openApp({}, desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=UPDATE_USER_PROFILE_WS', 'office1');
  const phone = page.locator('[name=ALTERNATIVE_MOB_NUM]');
  await phone.waitFor();
  await atRest();
  // Filled only after the page has come to rest, so that late loading cannot touch the value that
  // is compared below.
  await phone.fill('9876543210');
  const market = page.getByRole('link', { name: 'Market', exact: true });
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await market.click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  expect(await phone.inputValue()).toBe('9876543210');
  await market.click();
  await question.getByRole('button', { name: 'OK' }).click();
  // This way out ends on another page, so the test waits for the new address and not for a field
  // to vanish.
  await page.waitForURL('**/market/**');
});

it('at the desk, a form stays beside an index, in a menu and in the dock until the user agrees', async () => {
  const list = parcelList('LIST', 'PAGING', { view: { VIEW_DISPLAY_NM: 'Parcels' } });
  // The form comes before the list among the children. The test counts on it being shown first,
  // since it waits for the title without choosing anything.
  const children = [...formWidgets.filter(({ id }) => id === 'PRODUCT_FORM_APP'), list];
  // Two containers hold the same two children. Their kind doubles as their id and as the name of
  // their workspace, which is why the dock's button is found as "SWITCH" below.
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
  // After a refusal the index must not mark the list as chosen while the form is still on show.
  expect(await parcels.getAttribute('aria-pressed')).toBe('false');
  const next = page.getByRole('button', { name: 'SWITCH', exact: true });
  await next.click();
  await keep();
  // Likewise, the dock must not mark the workspace that the user did not go to.
  expect(await next.getAttribute('aria-current')).toBeNull();
  await next.click();
  await question.getByRole('button', { name: 'OK' }).click();

  // The wait is for the container's tool and not for the title, because a title field also stood
  // in the workspace just left and could be mistaken for the new one.
  await page.locator('[data-tool=switchWidget]').waitFor();
  await atRest();
  // This is the other container's form, so it has to be filled anew before its menu can be tried.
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
  // Opens the drawer afresh for each move. It waits for rest but not for the workspace, so it also
  // returns when the question has stopped the move.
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
