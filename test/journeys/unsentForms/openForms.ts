import type { Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { openApp } from '../app';
import { desk } from '../marketStage';

export type Step = (page: Page) => Promise<unknown>;

export const press =
  (selector: string, hasText?: string): Step =>
  (page) =>
    page.locator(selector, { hasText }).first().click();

export const tabs = '[role=tab], .vq-web-layouts button';

/** What a phone's app hears of its back key. */
export const pressPhonesKey: Step = (page) =>
  page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));

/** The browser reports a refused step back as an error, if the step waits for its end. */
export const goBack: Step = (page) => page.evaluate('void setTimeout(() => history.back())');

/** One user of each binding. */
export const users = ['seller1', 'desk1', 'touch1', 'web1'];

const isOnPhone = (user: string) => user === 'seller1' || user === 'touch1';

/** Opens the sample's forms as a user of one of the bindings. */
export async function openForms(user: string) {
  const app = await openApp({}, isOnPhone(user) ? { hasTouch: true } : desk);
  onTestFinished(app.close);
  const { page, atRest } = app;
  await app.startAtHome({}, user === 'desk1' ? '' : '#WORKSPACE_ID=LISTS_WS', user);
  await atRest();
  return {
    ...app,
    question: page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' }),
    /** Opens a tab of the forms. Touch screens show them all at once. */
    async open(tab: string) {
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
