import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

it('a file that was sent with a quote by sealed requests opens from its preview', async () => {
  app = await openApp({ encryption: true }, { hasTouch: true });
  const { page } = app;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS', 'seller1');
  await page.getByText('Rows', { exact: true }).tap();
  await expect.poll(() => page.locator('[name="BUYER"]').inputValue()).not.toBe('');

  const chooser = page.waitForEvent('filechooser');
  await tap('Add Files');
  const buffer = Buffer.from('signed');
  await (await chooser).setFiles({ name: 'quote.pdf', mimeType: 'application/pdf', buffer });
  await tap('Send the quote');
  for (const text of ['Your quote is sent.', 'Files has been Uploaded successfully']) {
    const message = page.getByRole('dialog').filter({ hasText: text });
    // A second quick tap at the same point would count as part of a double tap.
    await message.getByRole('button', { name: 'OK' }).click();
    await message.waitFor({ state: 'detached' });
  }
  await page.getByText('Uploaded', { exact: true }).waitFor();

  await tap('Preview');
  await tap('quote.pdf');
  await expect
    .poll(() => page.evaluate(() => sessionStorage.getItem('phone.outbox')))
    .toContain('"name":"quote.pdf"');
});
