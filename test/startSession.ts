import type { BrowserContext } from 'playwright-core';
import type { SampleServer } from '#server/sampleServer';

/** Signs a user on in all windows of a browser, without the pages for it, and returns the cookie of the session. */
export async function startSession(
  context: BrowserContext,
  server: SampleServer,
  userName?: string,
): Promise<string> {
  const cookie = server.signOn(userName);
  const [name = '', value = ''] = cookie.split('=');
  await context.addCookies([{ name, value, url: server.url }]);
  return cookie;
}
