import type { Browser, BrowserContextOptions } from 'playwright-core';
import { expect, TestRunner } from 'vitest';

import {
  type SampleServer,
  type SampleServerOptions,
  startSampleServer,
} from '#server/sampleServer';
import { startSession } from '../startSession';
import { faultsOf } from './faults';
import { launchBrowser } from './package';
import { watchWork } from './rest';

/** The phone's answers in all journeys. */
const phone = {
  device: {
    container: '1.0.0',
    model: 'A&B 1',
    platform: 'Android',
    uuid: 'uuid-1',
    version: '10.1',
    manufacturer: 'Acme',
  },
  uniqueId: 'dev-1',
  app: { version: '2.0.1', name: 'Zav', packageName: 'org.example.zav' },
  pushToken: ' tok ',
};

/** Any file of the server gives access to its storage. The landing page would take as long as the start. */
export const beforeHome = '/Hybrid.xml';

const size = { width: 360, height: 780 };

/** The browser for all test files of this process. It ends together with the process. */
let browser: Browser | undefined;

/** Opens a phone with the app for one of the server's users. */
export async function openPhone(server: SampleServer, contextOptions: BrowserContextOptions = {}) {
  browser ??= await launchBrowser();
  const context = await browser.newContext({
    viewport: size,
    screen: size,
    deviceScaleFactor: 3,
    // Moving pictures would take a quarter of the start's time.
    reducedMotion: 'reduce',
    ignoreHTTPSErrors: true,
    ...contextOptions,
  });
  await context.addInitScript((answers) => {
    if (location.protocol === 'about:') return;
    for (const [name, answer] of Object.entries(answers)) {
      localStorage.setItem(`phone.${name}`, JSON.stringify(answer));
    }
  }, phone);
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text());
  });

  TestRunner.getCurrentTest()?.context.onTestFailed(() => {
    if (errors.length > 0) console.error(['The page has logged:', ...errors].join('\n'));
  });

  const { atRest, isAtRest } = await watchWork(page);

  return {
    server,
    context,
    page,
    /** The errors of the app's page so far. */
    errors,
    /** Waits until nothing more happens on the page without the user. */
    atRest,
    /** Opens the landing page. */
    start: () => page.goto(server.url),
    /** Starts a session without the pages for it, and opens the home page with this web storage. */
    async startAtHome(stored: Record<string, string> = {}, address = '', userName?: string) {
      const { url } = server;
      await startSession(context, server, userName);
      await page.goto(url + beforeHome);
      const settings = { appServer: url, appUrl: `${url}/fulfilment/`, theme: 'fulfilment' };
      await page.evaluate((entries) => Object.assign(localStorage, entries), {
        ...settings,
        ...stored,
      });
      await page.goto(`${url}/VQHome.html${address}`);
    },
    /** Closes the phone. If its last screen has settled, it must have no faults. */
    async close() {
      // A test may end while an answer is held back, or after it has closed the page.
      const faults = await isAtRest()
        .then((isSettled) => (isSettled ? faultsOf(page) : []))
        .catch(() => []);
      await context.close();
      expect(faults).toEqual([]);
    },
  };
}

/** Opens a phone with the app and starts a marketplace for it, with the test's own feature. */
export async function openApp(
  options: SampleServerOptions = {},
  contextOptions: BrowserContextOptions = {},
) {
  const server = await startSampleServer(options);
  const phone = await openPhone(server, contextOptions);
  return {
    ...phone,
    async close() {
      try {
        await phone.close();
      } finally {
        await server.close();
      }
    },
  };
}

export type App = Awaited<ReturnType<typeof openApp>>;
