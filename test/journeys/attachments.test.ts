/*
 * Follows one file through the app with encryption on: it is chosen in a form, uploaded, and
 * opened from the preview. The end is read from the phone's outbox in the session storage.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

it('a file that was uploaded for a quote by sealed requests opens from its preview', async () => {
  app = await openApp({ encryption: true }, { hasTouch: true });
  const { page } = app;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS', 'seller1');
  await page.getByText('Rows', { exact: true }).tap();
  // The form is ready once its buyer is filled in.
  await expect.poll(() => page.locator('[name="BUYER"]').inputValue()).not.toBe('');

  // Starts waiting before the tap, or the event could be missed.
  const chooser = page.waitForEvent('filechooser');
  await tap('Add Files');
  const buffer = Buffer.from('signed');
  await (await chooser).setFiles({ name: 'quote.pdf', mimeType: 'application/pdf', buffer });
  await tap('Preview');
  await tap('quote.pdf');
  await expect
    .poll(() => page.evaluate(() => sessionStorage.getItem('phone.outbox')))
    .toContain('"name":"quote.pdf"');
});
