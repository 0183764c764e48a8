import type { Page } from 'playwright-core';

/** Refuses to leave when the browser asks. The press that raises its question ends only once that is answered. */
export async function stayOnPage(page: Page, press: () => Promise<unknown>): Promise<void> {
  const asked = page
    .waitForEvent('dialog', { timeout: 5000 })
    .then((question) => question.dismiss());
  await press();
  await asked;
}
