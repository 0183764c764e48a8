/*
 * Seeds the browser with an httpOnly cookie, which page scripts can neither read nor delete, and
 * polls until the login page leaves nothing but the session cookie.
 */
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from './app';

it('the login page clears the cookies of an earlier user, hidden ones too', async () => {
  const app = await openApp();
  onTestFinished(app.close);
  const { context, page, server } = app;
  await app.start();
  await context.addCookies([{ name: 'EARLIER', value: '1', url: server.url, httpOnly: true }]);
  await page.goto(`${server.url}/login.html`);
  const cookieNames = async () => (await context.cookies()).map(({ name }) => name);
  await expect.poll(cookieNames).toEqual(['JSESSIONID']);
});
