import { setTimeout } from 'node:timers/promises';
import type { BrowserContext, BrowserContextOptions, Locator, Route } from 'playwright-core';
import { expect } from 'vitest';
import type { Outgoing } from '#device/container/browser/outbox';
import { type Match, matches } from '#server/core/transport/matches';
import type { SampleRequest } from '#server/core/transport/request';
import {
  type SampleServer,
  type SampleServerOptions,
  startSampleServer,
} from '#server/sampleServer';
import { openPhone } from './app';

const noon = new Date('2026-03-10T12:00:00+05:30');

/**
 * Runs in the page, and moves its clock ahead. With the clock of the browser's tools, the page would never come to
 * rest.
 */
function setClockAhead(milliseconds: number): void {
  window.Date = class extends Date {
    constructor(...given: []) {
      super(...((given.length > 0 ? given : [Date.now()]) as []));
    }
    static override now = () => super.now() + milliseconds;
  } as DateConstructor;
}

/** Returns what a request asks for, whatever the values of its fields. */
function kindOf({ path, fields }: SampleRequest): string {
  const names = Object.keys(fields).filter((name) => /^INPUT_ACTION$|_ID$|API$/.test(name));
  return [path, ...names.map((name) => fields[name])].join(' ');
}

/** Waits until the element shows all texts. Each may be broken into several lines. */
export async function expectTexts(locator: Locator, ...texts: (string | RegExp)[]): Promise<void> {
  const shown = async () => (await locator.innerText()).replace(/\s+/g, ' ');
  for (const text of texts) await expect.poll(shown).toMatch(text);
}

/** Returns markup that runs a script if the app doesn't escape it. */
export const attack = (origin: string) => `<img src=x onerror="window.hit='${origin}'">`;

const wide = { width: 1280, height: 800 };

/** Opens a wide window of a browser without touch. */
export const desk: BrowserContextOptions = {
  viewport: wide,
  screen: wide,
  deviceScaleFactor: 1,
  hasTouch: false,
};

/** Waits until a window requests its page or document. Without a viewer the browser leaves the window blank. */
export async function nextAddress(context: BrowserContext): Promise<string> {
  const request = await context.waitForEvent('request', (one) => one.isNavigationRequest());
  return request.url();
}

export interface StageUser {
  userName?: string;
  /** These settings of the browser replace those of a phone in India. */
  browser?: BrowserContextOptions;
}

async function openFor(server: SampleServer, address: string, { userName, browser }: StageUser) {
  const contextOptions: BrowserContextOptions = {
    hasTouch: true,
    timezoneId: 'Asia/Kolkata',
    // The steps of an order's bar appear within seconds, and a busy machine needs as long to draw a sharp page.
    reducedMotion: 'reduce',
    deviceScaleFactor: 1,
    ...browser,
  };
  const app = await openPhone(server, contextOptions);
  const { context, page, atRest } = app;
  // The browser applies a page's first route only after a moment. With this one, later routes apply at once.
  await context.route('**/never-asked-for', (route) => route.abort());
  await context.addInitScript(setClockAhead, noon.getTime() - Date.now());
  await app.startAtHome({}, address, userName);
  // On a busy machine the start may take longer than the limit for coming to rest.
  await page.locator('[data-item-id="portlet"]:visible').first().waitFor();
  await atRest();

  /** Handles the app's requests until the returned function is called. Its own files still load. */
  async function handleRequests(handle: (route: Route) => Promise<void>) {
    const handled: Promise<void>[] = [];
    const handler = async (route: Route) => {
      const isForServer = route.request().method() === 'POST';
      handled.push(isForServer ? handle(route) : route.continue());
    };
    await context.route('**', handler);
    return async () => {
      await Promise.all(handled);
      await context.unroute('**', handler);
    };
  }

  const field = (itemId: string) => page.locator(`[name="${itemId}"]`);
  const button = (name: string) => page.getByRole('button', { name, exact: true });

  const tapAt = (x: number, y: number) =>
    contextOptions.hasTouch ? page.touchscreen.tap(x, y) : page.mouse.click(x, y);

  return {
    ...app,
    field,
    button,

    /** Types into fields of a form, and leaves each of them. */
    async type(entries: Record<string, string>): Promise<void> {
      for (const [itemId, text] of Object.entries(entries)) {
        await field(itemId).fill(text);
        await field(itemId).blur();
      }
    },

    /** Returns the fields of all matching requests so far, whoever has sent them. */
    sent: (match: Match) =>
      server.requests
        .filter((request) => matches(match, request, false))
        .map(({ fields }) => fields),

    /** Waits for a message with this text, and closes it. */
    async acknowledge(text: string): Promise<void> {
      const message = page.getByRole('dialog').filter({ hasText: text });
      await message.getByRole('button', { name: 'OK' }).click();
      await message.waitFor({ state: 'detached' });
    },

    /** Returns the names of the documents that the phone has shown, and switches back to the app. */
    async documents() {
      const names = await page.evaluate(() =>
        (JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]') as Outgoing[]).flatMap(
          (sent) => (sent.kind === 'document' ? sent.name : []),
        ),
      );
      // While a document's window is in front, the page only draws once a second.
      await page.bringToFront();
      return names;
    },

    /** Cuts the connection: all requests fail until the returned function is called. */
    cut: () => handleRequests((route) => route.abort()),

    /**
     * Taps twice at once. Answers wait until 300 ms after the second tap, however slow the machine is. The second tap
     * must neither repeat a request nor open a second window.
     */
    async tapTwice(control: Locator, untilDone: () => Promise<unknown> = atRest): Promise<void> {
      await control.click({ trial: true });
      const { x, y, width, height } = (await control.boundingBox()) ?? expect.fail('No control');
      const windows = page.getByRole('dialog');
      const shown = await windows.count();
      const earlier = server.requests.length;
      let noteTaps = () => {};
      const tapped = new Promise<void>((resolve) => {
        noteTaps = resolve;
      });
      const answerAtOnce = await handleRequests(async (route) => {
        await tapped;
        await setTimeout(300);
        await route.continue();
      });
      await tapAt(x + width / 2, y + height / 2);
      await tapAt(x + width / 2, y + height / 2);
      noteTaps();
      await untilDone();
      await answerAtOnce();
      const kinds = server.requests.slice(earlier).map(kindOf);
      expect(kinds).toEqual([...new Set(kinds)]);
      expect(await windows.count()).toBeLessThanOrEqual(shown + 1);
    },
  };
}

export interface Stage extends SampleServerOptions, StageUser {}

/** Opens the app at an address. For both server and page it is noon on 10 March 2026. */
export async function openScreen(address: string, { userName, browser, ...options }: Stage = {}) {
  const server = await startSampleServer({ now: noon, ...options });
  const first = await openFor(server, address, { userName, browser });
  const screens = [first];

  return {
    ...first,

    /** Opens the app for another user of the same server, in a browser context of its own. */
    async join(userName: string, address: string, browser?: BrowserContextOptions) {
      const screen = await openFor(server, address, { userName, browser });
      screens.push(screen);
      return screen;
    },

    /** Closes the screens of all users, and then the server. */
    async close() {
      try {
        await Promise.all(screens.map((screen) => screen.close()));
      } finally {
        await server.close();
      }
    },
  };
}

/** What one user sees and does. */
export type UserScreen = Awaited<ReturnType<typeof openFor>>;
