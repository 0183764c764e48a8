/*
 * Plays a seller's work with price requests, from the queues and their counts to editing,
 * approving, rejecting and deleting. Every test begins with the same walk through the menu to the
 * screen, which returns the app with locators for cards and tabs. Sample data can be replaced
 * through the options, as the test with unreadable data does. Several tests go on from one dialog
 * to the next, so they wait for the old state to vanish before they press a button that exists in
 * both.
 */
import { expect, it, onTestFinished } from 'vitest';
import { queueRecords, queues } from '#server/features/priceRequests/screens';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from './app';

async function openQueues(options?: SampleServerOptions) {
  const app = await openApp(options);
  onTestFinished(app.close);
  const { page } = app;
  await app.startAtHome();
  // The home page has to show its rows before the menu is used, and the first card then tells that
  // the queues have arrived.
  await page.locator('.ws-list-row').first().waitFor();
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'Dashboard' }).click();
  await page.getByRole('link', { name: 'Price requests' }).click();
  const cards = page.locator('.vq-request');
  await cards.first().waitFor();
  const tab = (name: string) => page.getByRole('tab', { name });
  const countOf = (name: string) => tab(name).locator('.tabs-count').textContent();
  return { ...app, cards, tab, countOf };
}

it('a seller whose device compiles the templates looks through the queues and deletes a draft', async () => {
  const settings = { setLoadCompiledTemplate: false };
  const { page, cards, tab, countOf, errors } = await openQueues({ settings });
  expect(await countOf('Drafts')).toBe('2');
  expect((await cards.first().innerText()).split(/\n+/)).toEqual(
    expect.arrayContaining(['PR-1008', 'Saved as Draft', 'Product: School bench']),
  );

  // Drafts come last because the deletion below goes on in that queue, and also to show that its
  // two cards return after the other tabs.
  const others = [
    ['Pending', 3, ['Review']],
    ['Processed', 2, ['View']],
    ['Rejected', 1, ['Edit', 'Delete']],
    ['Drafts', 2, ['Edit', 'Delete']],
  ] as const;
  for (const [name, count, buttons] of others) {
    await tab(name).click();
    // The cards change some time after the tap on the tab, so their number is polled first; the
    // count and the buttons are then read once.
    await expect.poll(() => cards.count()).toBe(count);
    expect(await countOf(name)).toBe(String(count));
    expect(await cards.first().getByRole('button').allInnerTexts()).toEqual(buttons);
  }
  // The width of the content minus the visible width: 0 means that the four tabs fit without
  // scrolling.
  const overflow = (strip: Element) => strip.scrollWidth - strip.clientWidth;
  expect(await page.getByRole('tablist').evaluate(overflow)).toBe(0);
  expect(await page.getByRole('tab').count()).toBe(4);

  const remove = cards.first().getByRole('button', { name: 'Delete' });
  const question = page.getByRole('dialog', { name: 'Warning' });
  // The first attempt is cancelled and the second confirmed. If cancelling deleted the draft, the
  // second click would hit the other card, and the reference number PR-1008 would not appear.
  await remove.click();
  await question.getByText('Do you really want to delete the request?').waitFor();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await remove.click();
  await question.getByRole('button', { name: 'OK' }).click();
  const result = page.getByRole('dialog', { name: 'SUCCESS' });
  await result.getByText('Reference No: PR-1008').waitFor();
  await result.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => cards.locator('strong').allInnerTexts()).toEqual(['PR-1007']);
  expect(await countOf('Drafts')).toBe('1');
  expect(errors).toEqual([]);
});

it('a seller who leaves the last check of a request can still change it', async () => {
  const { page, cards, errors } = await openQueues();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const edit = cards.filter({ hasText: 'School bench' }).getByRole('button', { name: 'Edit' });
  const reason = page.getByRole('textbox', { name: 'Reason' });
  await edit.click();
  await reason.fill('Dearer steel');
  await press('Submit');
  // The last check shows the reason without a text box. Waiting for the box to go makes sure that
  // Cancel is pressed in the check and not in the form.
  await reason.waitFor({ state: 'detached' });
  await press('Cancel');
  await edit.click();
  await expect.poll(() => reason.inputValue()).toBe('Dearer steel');
  await reason.fill('Dearer oak');
  await press('Submit');
  // A text search does not find what is typed into a text box, so this waits for the last check.
  // The first Submit leads there, and the second sends the request.
  await page.getByText('Dearer oak').waitFor();
  await press('Submit');
  await page.getByRole('dialog', { name: 'SUCCESS' }).getByText('Reference No: PR-1008').waitFor();
  expect(errors).toEqual([]);
});

it('an approved price shows at once among the published ones', async () => {
  const { page, cards, tab, errors } = await openQueues();
  const price = page.getByRole('row', { name: 'Ceiling fan' });
  await price.getByText('2,150.00').waitFor();
  await tab('Pending').click();
  await cards.filter({ hasText: 'Ceiling fan' }).getByRole('button', { name: 'Review' }).click();
  await page.getByRole('button', { name: 'Approve' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('dialog', { name: 'SUCCESS' }).getByRole('button', { name: 'OK' }).click();
  // The locator looks for the row again at each use, so it also finds one that has been redrawn.
  // The price has to go from 2,150.00 to 1,990.00 without a reload.
  await price.getByText('1,990.00').waitFor();
  expect(errors).toEqual([]);
});

it('whoever stays when the session ends keeps the reason for which they reject a request', async () => {
  const { page, cards, tab, server } = await openQueues();
  // Takes the last match in the document, because Playwright refuses to click when a name fits
  // several buttons, as it can while a dialog lies over the page.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
  const reason = page.getByRole('textbox', { name: 'Reason' });
  await tab('Pending').click();
  await cards.filter({ hasText: 'Ceiling fan' }).getByRole('button', { name: 'Review' }).click();
  await press('Reject');
  await reason.fill('The freight bill is missing');
  // Ends the session between typing and sending, so that the refusal meets a form with unsent
  // text.
  server.endSessions();
  await press('Submit');
  // The s flag lets the dots run across line breaks between the two sentences.
  const question = page.getByText(/Your session has ended.*Leave the form\?/s);
  await question.waitFor();
  await press('Cancel');
  await question.waitFor({ state: 'hidden' });
  await press('Reject');
  await expect.poll(() => reason.inputValue()).toBe('The freight bill is missing');
});

it('a request whose data cannot be read still shows', async () => {
  const { cards } = await openQueues({
    widgets: [
      {
        ...queues.drafts,
        // A lone brace is not valid JSON, so reading the data fails for each draft. The cards must
        // still show their numbers, just without the labelled lines.
        records: (_, context) =>
          queueRecords('DRAFT', context).map((record) => ({ ...record, MODEL_DATA: '{' })),
      },
    ],
  });
  await expect.poll(() => cards.locator('strong').allInnerTexts()).toEqual(['PR-1008', 'PR-1007']);
  expect(await cards.locator('p:has(b)').count()).toBe(0);
});

it('the menu of a published price launches a request about it', async () => {
  const { page, atRest } = await openQueues();
  const row = page.getByRole('row', { name: 'Ceiling fan' });
  // Scrolling closes a menu, so it has to end before the tap.
  await row.scrollIntoViewIfNeeded();
  await atRest();
  // The promise is not awaited here, since it is fulfilled only by the click further down. The
  // replacement has to be in place before that click; it hands over the arguments and launches
  // nothing.
  const launched = page.evaluate(
    () =>
      new Promise((resolve) => {
        vq.modeler.launch = (...given) => resolve(given);
      }),
  );
  await row.locator('[data-icon-action="context"]').click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  // The call must have exactly these three arguments, though the objects may hold more properties
  // than are named.
  expect(await launched).toMatchObject([
    'PRICE_CHANGE',
    'VIEW',
    { LIVE_MODE: 'EDIT', RECORD_DATA: { PRODUCT: 'Ceiling fan' } },
  ]);
});
