import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

it('a file that was sent with a quote opens from its preview', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, context } = app;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS', 'seller1');
  await page.getByText('Rows', { exact: true }).tap();
  await expect.poll(() => page.locator('[name="BUYER"]').inputValue()).not.toBe('');

  const chooser = page.waitForEvent('filechooser');
  await tap('Add Files');
  const buffer = Buffer.from('signed');
  await (await chooser).setFiles({ name: 'quote.pdf', mimeType: 'application/pdf', buffer });
  await tap('Send the quote');
  await page.getByText('Your quote is sent.').waitFor();
  await tap('OK');
  await page.getByText('Uploaded', { exact: true }).waitFor();

  await tap('Preview');
  const answer = context.waitForEvent('response', (one) => one.url().includes('ExportServlet'));
  await tap('quote.pdf');
  expect((await answer).headers()['content-disposition']).toContain('quote.pdf');
});
