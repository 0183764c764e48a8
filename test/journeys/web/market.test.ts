/*
 * Goes through the marketplace as a user would: it opens each workspace, compares offers, reads
 * orders, rates suppliers, edits the price list and walks back through the history. openWebPage
 * starts nearly every test and gives a page with helpers, while a separate client plays a second
 * window where data or settings have to change behind the page. `drawn` waits until the widgets
 * have content, and the tests that roam over many screens rely on it. Prices get the closest look:
 * refusals, a failed save and an ended session must each leave them marked as unsaved.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { amountFormats } from '#server/core/startUp/formats';
import { openClient } from '#server/testClient';
import { startSession } from '../../startSession';
import { openApp } from '../app';
import { expectNoLeftovers } from '../leftovers';
import { desk } from '../marketStage';
import { stayOnPage } from '../stayOnPage';
import { openWebPage } from './stage';

/**
 * Returns the titles of the widgets that show nothing else. A drawing counts as content, and a widget in a tab stays empty
 * until that opens.
 */
const emptyWidgets = () =>
  [...document.querySelectorAll('.web-widget:not([tab-index])')]
    .map((widget) => ({ widget, title: widget.querySelector('h1')?.textContent ?? '' }))
    .filter(({ widget, title }) => !widget.textContent.replace(title, '').trim())
    .filter(({ widget }) => !widget.querySelector('canvas, svg'))
    .map(({ title }) => title);

/** Matches the key of a text that the server lacks. */
const keyPattern = /\b(LBL_\w+|[A-Z]+_[A-Z_]+)\b/g;

const narrow = { width: 768, height: 1024 };
const wide = { width: 1200, height: 800 };

/** Waits until each widget of the page shows something. */
async function drawn(page: Page, name: string): Promise<void> {
  // Without a first widget the list of empty ones would be empty as well, and the poll would pass
  // on a blank page.
  await page.locator('.web-widget').first().waitFor();
  await expect.poll(() => page.evaluate(emptyWidgets), { message: name }).toEqual([]);
}

it('every workspace shows all its widgets, and names everything', async () => {
  const { page, tabs, openTab, errors } = await openWebPage('Orders');
  const look = async (name: string) => {
    await drawn(page, name);
    const text = await page.locator('body').innerText();
    // Soft expectations let the walk go on, so that one run names each screen with a problem.
    expect.soft(text.match(keyPattern), name).toBeNull();
    const isTooWide = () => document.documentElement.scrollWidth > innerWidth;
    for (const size of [narrow, wide]) {
      await page.setViewportSize(size);
      const message = `${name} at ${size.width} px`;
      // Charts adapt to the width of the page a moment later.
      await expect.poll(() => page.evaluate(isTooWide), { message }).toBe(false);
    }
    // Taking the errors out of the shared list ties them to the screen just looked at, and leaves
    // an empty list for the next one.
    expect.soft(errors.splice(0), name).toEqual([]);
  };
  const names = await tabs.getByRole('link').allInnerTexts();
  expect(names).toHaveLength(7);
  for (const name of names) {
    await openTab(name);
    await look(name);
    // The first layout is on show already when the workspace opens.
    for (const layout of (await page.locator('.vq-web-layouts button').all()).slice(1)) {
      await layout.click();
      await look(`${name}, ${await layout.innerText()}`);
    }
  }
});

it('a tile opens its offer, whose picture can be magnified, and ticked offers are compared', async () => {
  const { page, server, press, acknowledge, errors } = await openWebPage('Catalogue');
  await press('Steel cupboard');
  const offer = page.getByRole('dialog');
  await offer.getByText('Deccan Furniture, Nagpur').waitFor();
  await offer.getByAltText('Steel cupboard, from near').click();
  const picture = offer.getByAltText('Steel cupboard', { exact: true });
  // A click on the view "from near" swaps the main picture at 480 px, and hovering then brings the
  // same view at 1200 px.
  await expect.poll(() => picture.getAttribute('src')).toContain('view=close&width=480');
  await picture.hover();
  const magnified = page.locator('.web-zoom');
  expect(await magnified.getAttribute('src')).toContain('view=close&width=1200');
  await offer.getByRole('button', { name: 'Close', exact: true }).click();
  await magnified.waitFor({ state: 'detached' });

  const boxes = page.getByRole('checkbox', { name: 'Compare' });
  await boxes.first().check();
  await page.getByRole('link', { name: 'Page 3', exact: true }).click();
  // Page 3 holds one box, and check() fails on several matches, so the test waits until the boxes
  // of the first page are gone.
  await expect.poll(() => boxes.count()).toBe(1);
  await boxes.check();
  // The seller changes the prices in another window.
  const seller = openClient(server, 'web1');
  const { response } = await seller.send('INIT_DATA_ACTION / VDF_CODE', {
    WIDGET_ID: 'PRICE_LIST_APP',
  });
  // Each price becomes 300 after the catalogue was loaded, so 300 in the comparison proves that it
  // does not use the old prices.
  const prices = response.value.ALL_RECORDS.map((price: object) => ({ ...price, NET_PRICE: 300 }));
  await seller.send('SAVE_PRICES / SUPPLIERS', { PRICES: JSON.stringify(prices) });
  await page.locator('[data-button-id="COMPARE"]').click();
  await page.getByText('Copier paper by Sample Traders: ₹ 300').waitFor();
  await acknowledge('Office chair by Sample Traders: ₹ 300.00');
  expect(errors).toEqual([]);
});

it('an order shows what the list holds of it, also among the latest ones', async () => {
  const { page, errors } = await openWebPage('Orders');
  const order = page.getByRole('dialog');
  const close = () => order.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('link', { name: 'CN-2026-0004' }).click();
  await order.getByText('4 × Office chair, ₹ 10,000.00').waitFor();
  await close();
  await page.getByRole('link', { name: 'Catalogue' }).click();
  await page.getByRole('button', { name: 'CN-2026-0004' }).click();
  await order.getByText('Waiting for your payment').waitFor();
  await close();
  expect(errors).toEqual([]);
});

it('a supplier leads to its offers, and the crumb leads back', async () => {
  const { page, input, press, acknowledge, errors } = await openWebPage('Suppliers');
  await page.getByText('Bright Electricals', { exact: true }).first().click();
  const offers = page.locator('.catalog-item-wrapper');
  await expect.poll(() => offers.count()).toBe(4);
  // Four offers in all and four by this supplier: the list holds no one else's.
  expect(await offers.filter({ hasText: 'Bright Electricals' }).count()).toBe(4);
  await page.locator('.CRUMBS').getByText('Suppliers').click();
  const rate = async (supplier: string) => {
    await page.getByRole('row', { name: supplier }).getByText('Rate', { exact: true }).click();
    const question = page.getByRole('dialog', { name: `Rate ${supplier}` });
    await question.getByRole('combobox').selectOption('Often late');
    await press('OK');
  };
  await rate('Sample Traders');
  await acknowledge('You cannot rate your own firm.');
  await rate('Quick Supplies');
  await acknowledge('Your rating of Quick Supplies is saved.');
  await page.getByRole('row', { name: 'Quick Supplies Surat SP SP' }).waitFor();
  await page.getByText('Call', { exact: true }).first().click();
  const phone = page.getByRole('link', { name: '020 5550 0101' });
  expect(await phone.getAttribute('href')).toBe('tel:02055500101');
  await press('OK');

  await page.getByRole('textbox', { name: 'Price, ' }).first().fill('100');
  await press('Add a row');
  // The price of 100 gives a cell with 118.00, which must be there although a row was added after
  // typing.
  await page.getByRole('cell', { name: '118.00' }).waitFor();
  const articles = page.getByRole('textbox', { name: 'Article' });
  expect(await articles.count()).toBe(7);
  await articles.last().fill('Desk');
  await page.getByRole('checkbox', { name: 'Office chair' }).check();
  await press('Remove rows');
  await expect.poll(() => articles.count()).toBe(6);
  const next = page.getByRole('button', { name: 'Next', exact: true });
  // The position is noted to show that the button stays put when the step changes.
  const place = await next.boundingBox();
  await next.click();
  await page.getByText('2. Compare').waitFor();
  expect(await next.boundingBox()).toEqual(place);
  // Desk was typed into the added row, so its presence shows that step two works with the rows as
  // edited.
  expect(await input('Article').inputValue()).toBe('Desk');
  expect(errors).toEqual([]);
});

// Each row gives a format, then the text typed, the text shown after saving, the example in the
// message and a number in the other format. With INDIA, 3,100 is saved and shown as 3,100.00,
// while 3.100,50 must be refused and not read as some other price.
it.each([
  ['INDIA', '3,100', '3,100.00', '2,500', '3.100,50'],
  ['EUROPE', '3.100', '3.100,00', '2.500', '3,100.50'],
])(
  'the price list is saved as a whole, or says which row is wrong (%s)',
  async (format, ...texts) => {
    const [typed, shown, example, foreign] = texts as [string, string, string, string];
    const settings = amountFormats[format];
    const { page, openTab, press, acknowledge, errors } = await openWebPage('Suppliers', {
      settings,
    });
    const price = page.getByRole('textbox', { name: 'Price, ' }).first();
    await press('Remove rows');
    await acknowledge('Tick the rows that you want to remove.');
    for (const wrong of ['abc', foreign]) {
      await price.fill(wrong);
      await press('Save');
      await acknowledge(`Office chair: Enter a price, such as ${example}.`);
      // The refusal puts the focus into the field with the wrong price, so the user can correct it
      // at once.
      expect(await price.evaluate((field) => field === document.activeElement)).toBe(true);
    }
    await price.fill(typed);
    await press('Save');
    await acknowledge('Your price list is saved.');
    await openTab('Catalogue');
    // The dots in the pattern match either separator, so it fits 3,100.00 as well as 3.100,00.
    await page
      .getByText(/3.100.00/)
      .first()
      .waitFor();
    await openTab('Suppliers');
    await expect.poll(() => price.inputValue()).toBe(shown);
    expect(errors).toEqual([]);
  },
);

it('a window saves its price list also after the user has chosen another format in the next one', async () => {
  const { page, server, openTab, press, acknowledge } = await openWebPage('Orders');
  // This client signs on as the same user and saves EUROPE, where the comma separates decimals.
  // The page was opened before that, so 3,100 typed there in its earlier format must still be
  // accepted.
  const next = openClient(server, 'web1');
  const JSON_DATA = JSON.stringify({ DATE_FORMAT: 'dd/MM/yyyy', AMOUNT_FORMAT: 'EUROPE' });
  await next.send('SAVE_FORMATS / USER_PREF_CODE', { JSON_DATA });
  await next.get('/fulfilment/MetadataServlet?module=PREFERENCES');
  await openTab('Suppliers');
  await page.getByRole('textbox', { name: 'Price, ' }).first().fill('3,100');
  await press('Save');
  await acknowledge('Your price list is saved.');
});

it('changed prices are only left without a question once the server has taken them', async () => {
  const { page, server, openTab, press, acknowledge } = await openWebPage('Suppliers');
  const price = page.getByRole('textbox', { name: 'Price, ' }).first();
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const leave = () => page.locator('.subNav').getByRole('link', { name: 'Catalogue' }).click();
  // Tries to leave and cancels the question. It fails if no question comes, so each call asserts
  // that the prices still count as unsaved.
  const stay = async () => {
    await leave();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'detached' });
  };
  await price.fill('abc');
  await press('Save');
  await acknowledge('Enter a price');
  await stay();
  await price.fill('3,100');
  const refusal = { OD_STATUS: 'FAILURE', OD_STATUS_DESC: 'The list is closed today.' };
  // The made-up answer is limited to a single save, so the saves after it meet their own condition
  // and not this refusal.
  server.answer({ INPUT_ACTION: 'SAVE_PRICES' }, { json: refusal, times: 1 });
  await press('Save');
  await acknowledge(refusal.OD_STATUS_DESC);
  await stay();
  server.answer({ INPUT_ACTION: 'SAVE_PRICES' }, { status: 500, times: 1 });
  await press('Save');
  await acknowledge('this may have gone through');
  await stay();

  // Whoever presses "Save" once more before they have signed on again keeps the prices, too.
  server.endSessions();
  // The second round shows that a repeated failure does not mark the prices as saved.
  for (const _ of ['first', 'second']) {
    await press('Save');
    await stayOnPage(page, () => acknowledge('your last step may have gone through'));
  }
  await startSession(page.context(), server, 'web1');
  await stay();
  await press('Save');
  await acknowledge('Your price list is saved.');
  await openTab('Catalogue');
  // Once the save is confirmed, openTab gets through to the Catalogue with no question.
  expect(await question.count()).toBe(0);
});

it('a price that is changed right after the start is not left without a question, either', async () => {
  const app = await openApp({}, desk);
  onTestFinished(app.close);
  const { page, startAtHome } = app;
  // On a slow line, the code that follows the first screen comes much later.
  await page.addInitScript(() => {
    // An init script runs before the page's own scripts, so they find the replaced setTimeout from
    // the start. The original is kept for the other timers.
    const { setTimeout: start } = window;
    // Timers of exactly 2000 ms are never started and get 0 in place of an id; others run as
    // usual.
    const startShort = (run: () => void, delay = 0, ...given: unknown[]) =>
      delay === 2000 ? 0 : start(run, delay, ...given);
    Object.assign(window, { setTimeout: startShort });
  });
  await startAtHome({}, '#WORKSPACE_ID=SUPPLIERS_WS', 'web1');
  await page.getByRole('textbox', { name: 'Price, ' }).first().fill('3,100');
  await page.locator('.subNav').getByRole('link', { name: 'Catalogue' }).click();
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'detached' });
});

it('however long the name of a supplier is, the page keeps its width', async () => {
  // One name is 420 characters long with spaces where lines can break, the other 200 letters with
  // none, so both wrapping and unbreakable text are tried.
  const [name, word] = ['Weavers of the hills '.repeat(20), 'W'.repeat(200)];
  const editAnswer = (text: string) =>
    text.replaceAll('Himal Woollens', name).replaceAll('Sample Traders', word);
  const { page, openTab, atRest } = await openWebPage('Suppliers', { editAnswer });
  const expectWidth = async () => {
    await atRest();
    const widths = await page
      .locator('html')
      .evaluate(({ scrollWidth, clientWidth }) => [scrollWidth, clientWidth]);
    expect(widths[0]).toBe(widths[1]);
  };
  await page.locator('option', { hasText: name }).waitFor({ state: 'attached' });
  await expectWidth();
  await openTab('Catalogue');
  await page.locator('dd', { hasText: word }).waitFor();
  await expectWidth();
});

it.each([
  ['Catalogue', 'Suppliers'],
  ['Sales charts', 'Marketplace forms'],
  ['Lists', 'Forms'],
])('%s and %s leave nothing behind, however often the user changes', async (...names) => {
  const { page, openTab, atRest } = await openWebPage('Orders');
  await page.evaluate('vq.setLogEnable(false)');
  // One round opens both screens and waits until each is drawn, so that what is left behind comes
  // from complete screens.
  await expectNoLeftovers({ page, atRest }, async () => {
    for (const name of names) {
      await openTab(name);
      await drawn(page, name);
    }
  });
});

it('the back key closes an offer, on the first screen too, and only then leaves the screen', async () => {
  const { page, press, openTab, atRest } = await openWebPage('Catalogue');
  const offer = page.getByRole('dialog');
  const closeByKey = async () => {
    await press('Steel cupboard');
    await offer.getByText('Deccan Furniture, Nagpur').waitFor();
    await atRest();
    // Address and scroll position are noted with the offer open; the back key must remove the
    // dialog and change neither.
    const before = await page.evaluate('[location.href, scrollY]');
    await page.goBack();
    await offer.waitFor({ state: 'detached' });
    await atRest();
    expect(await page.evaluate('[location.href, scrollY]')).toEqual(before);
    await page.getByRole('button', { name: 'Steel cupboard' }).waitFor();
  };
  // At this point no other screen has been visited; the second call comes after two changes of
  // tab.
  await closeByKey();
  await openTab('Orders');
  await openTab('Catalogue');
  await closeByKey();
  // With no offer open, the same key now leaves the Catalogue for Orders, the tab opened before
  // it.
  await page.goBack();
  await page.getByRole('link', { name: 'CN-2026-0004' }).waitFor();
});
