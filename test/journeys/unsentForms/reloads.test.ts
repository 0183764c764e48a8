/*
 * Checks what happens to a filled form when the page is about to load anew. Two guards are at
 * work: a change of language goes through the app, which shows its own dialog, while a reload from
 * outside is met by the browser's own `beforeunload` question. The tests hold back answers of the
 * server to get into the moments between a request and its answer. `refuseToReload` tries a reload
 * and stays, after which the tests look at what survived.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { stayOnPage } from '../stayOnPage';
import { openForms, press, users } from './openForms';

it('another language, with which the page loads anew, takes a filled form only if the user agrees', async () => {
  const { page, question, open } = await openForms('seller1');
  const title = page.locator('input[name="TITLE"]');
  const language = page.getByRole('combobox', { name: 'Language' });
  await open('Fields');
  await title.fill('Chair');
  await language.selectOption('hi_IN');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  // After the refusal, the selection is back at the old language too, so it agrees with the page
  // that is still shown.
  expect([await title.inputValue(), await language.inputValue()]).toEqual(['Chair', 'en_US']);

  await language.selectOption('hi_IN');
  // The wait starts before the click. A load that ended sooner would otherwise be missed.
  const reloaded = page.waitForEvent('load');
  await question.getByRole('button', { name: 'OK' }).click();
  await reloaded;
});

it('a form that is filled while another language is on its way stays until the user agrees', async () => {
  const { page, question, open, server } = await openForms('seller1');
  const title = page.locator('input[name="TITLE"]');
  await open('Fields');
  const language = page.getByRole('combobox', { name: 'Language' });
  const change = { INPUT_ACTION: 'UPDATE_USER_PREF' };
  // Order matters: the request is caught and held before the language is chosen, so the form is
  // surely still empty when it goes out.
  const asked = server.next(change);
  const release = server.hold(change);
  await language.selectOption('hi_IN');
  await asked;
  await title.fill('Chair');
  // Only now does the app learn that the change went through. It has to look at the form again at
  // this point, because the text was typed after the request.
  release();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  expect(await title.inputValue()).toBe('Chair');

  // An emptied form has nothing to lose, so the second change loads the page without a question.
  await title.clear();
  const reloaded = page.waitForEvent('load');
  await language.selectOption('hi_IN');
  await reloaded;
});

it.each(users)(
  'the browser asks %s before the page loads anew with a filled form, but not if code does so after a press on a button there',
  async (user) => {
    const { page, open } = await openForms(user);
    const title = page.locator('input[name="TITLE"]');
    const questions: string[] = [];
    // Answers just the next dialog and notes its type, so it has to be set up again before each
    // attempt to leave.
    const watch = (handle: 'accept' | 'dismiss') =>
      page.once('dialog', (dialog) => {
        questions.push(dialog.type());
        return dialog[handle]();
      });
    await open('Fields');
    // A browser shows this question only on a page the user has interacted with, hence a real
    // click and real keys in place of `fill`.
    await title.click();
    await page.keyboard.type('Chair');
    // The two buttons differ in their place: HOME goes to the end of the body, NEXT right behind
    // the title field. Only a press on the latter may reload without a question.
    const link = '<button id="HOME" type="button" onclick="location.reload()">Home</button>';
    const ownButton =
      '<button id="NEXT" type="button" onclick="setTimeout(() => location.reload())">Next</button>';
    await page.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), link);
    await title.evaluate((field, html) => field.insertAdjacentHTML('afterend', html), ownButton);
    // A click into a field does not count as a press on a button of the form, so this reload still
    // has to be asked about. The timer lets `evaluate` return before the question blocks the page.
    const reloadByItself = async () => {
      await title.click();
      await page.evaluate('void setTimeout(() => location.reload())');
    };
    const stays = [
      () => page.reload(),
      reloadByItself,
      () => page.locator('#HOME').press('Enter'),
      ...(user === 'desk1' ? [() => page.goBack()] : []),
    ];
    for (const [index, leave] of stays.entries()) {
      watch('dismiss');
      // A refused step never ends.
      leave().catch(() => {});
      // Each refused attempt adds one question: the first must bring the count to 1, the second to
      // 2.
      await expect.poll(() => questions).toHaveLength(index + 1);
      expect(await title.inputValue()).toBe('Chair');
    }
    // The page stays when a link calls somebody.
    const call = '<a id="CALL" href="tel:1800">Call</a>';
    await page.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), call);
    await page.locator('#CALL').press('Enter');
    // No question is expected for NEXT. If one came, this would note it and let the page go, and
    // the count below would be too high by one.
    watch('accept');
    const reloaded = page.waitForEvent('load');
    await page.locator('#NEXT').press('Enter');
    await reloaded;
    expect([...new Set(questions)]).toEqual(['beforeunload']);
    // Equal to the number of refused attempts, four at the desk and three elsewhere, which leaves
    // none for NEXT.
    expect(questions).toHaveLength(stays.length);
  },
);

/** Refuses to load the page anew when the browser asks. */
const refuseToReload = (page: Page) =>
  stayOnPage(page, async () => {
    // A refused step never ends.
    page.reload().catch(() => {});
  });

it('after a link that only saves a file, the browser still asks before a reload takes a filled form', async () => {
  const { page, open, server } = await openForms('web1');
  await open('Fields');
  // The browser also stays on the page after this answer.
  server.answer({ path: '/report' }, { status: 204 });
  const link = '<a href="/report">Report</a>';
  await page.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), link);
  // The link is pressed before anything is typed. That press must not switch the guard off for the
  // text that follows.
  await page.getByRole('link', { name: 'Report' }).click();
  const title = page.locator('input[name="TITLE"]');
  await title.pressSequentially('Chair');
  await refuseToReload(page);
  expect(await title.inputValue()).toBe('Chair');
});

it('the browser asks before the page loads anew while a pickup is being booked', async () => {
  const { page, open, server } = await openForms('web1');
  await open('Sending');
  await press('button', 'Book a pickup')(page);
  await page.locator('input[name="CONTACT"]').last().fill('Ravi');
  const booking = { INPUT_ACTION: 'BOOK_PICKUP' };
  // With the answer held, the booking stays under way for as long as the reload is tried.
  const sent = server.next(booking);
  const release = server.hold(booking);
  await page.getByRole('button', { name: 'Save draft' }).click();
  await sent;
  await refuseToReload(page);
  release();
  // The message can only appear if the page and its request outlived the refused reload.
  await page.getByRole('dialog').filter({ hasText: 'draft is kept' }).waitFor();
});
