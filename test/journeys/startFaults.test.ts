import type { Request } from 'playwright-core';
import { afterAll, describe, it } from 'vitest';
import type { Match } from '#server/core/transport/matches';
import type { Reply } from '#server/core/transport/replies';
import { startSession } from '../startSession';
import { type App, openApp } from './app';

const faults: Record<string, Reply> = {
  'status 500': { status: 500 },
  'no body': { text: '' },
  'no answer': { silent: true },
  'not found': { status: 404 },
};

const timeLimit = 60_000;
const order = '.ws-list-row:has-text("CN-2026-")';
const message = ':is(dialog, [role="dialog"]):has(button)';
const mask = '[data-item-id="load-mask"]';

/** Returns the fields by which the server can tell this request from the others of a start. */
function matchOf(request: Request): Match {
  const { pathname, search } = new URL(request.url());
  const fields = [...new URLSearchParams(request.postData() ?? search)];
  const telling = fields.filter(([name]) => ['module', 'INPUT_ACTION'].includes(name));
  return { path: pathname, ...Object.fromEntries(telling) };
}

const nameOf = (match: Match) => Object.values(match).join(' ');

/** Opens a phone on which every start is like the first one after a sign-on. */
async function openPhone() {
  const app = await openApp({}, { deviceScaleFactor: 1 });
  const { server, context, page } = app;
  await startSession(context, server);
  await context.addInitScript(() => {
    if (location.protocol === 'about:') return;
    for (const key of Object.keys(localStorage)) {
      if (!key.startsWith('phone.')) localStorage.removeItem(key);
    }
    localStorage.setItem('appUrl', `${location.origin}/fulfilment/`);
  });
  // With a route, the browser keeps no files, so each start asks for all of them.
  await context.route('**/*', (route) => route.continue());
  await page.clock.install();
  const underWay = new Set<Request>();
  page.on('request', (request) => underWay.add(request));
  page.on('requestfinished', (request) => underWay.delete(request));
  page.on('requestfailed', (request) => underWay.delete(request));
  return { ...app, underWay };
}

type Phone = Awaited<ReturnType<typeof openPhone>>;

/** The page may never finish loading. */
const openHome = ({ server, page }: App) =>
  page.goto(`${server.url}/VQHome.html`, { waitUntil: 'commit' });

/** Returns all requests of a good start after that for its page, up to the first order. */
async function recordStart(): Promise<[string, Match][]> {
  const phone = await openPhone();
  const asked: Match[] = [];
  phone.page.on('request', (request) => {
    // The start does not wait for pictures, and the browser does not request them each time.
    const isPicture = request.resourceType() === 'image';
    if (!request.isNavigationRequest() && !isPicture) asked.push(matchOf(request));
  });
  await openHome(phone);
  await phone.page.locator(order).first().waitFor();
  const recorded = new Map(asked.map((match) => [nameOf(match), match]));
  await phone.close();
  return [...recorded];
}

/** Opening a phone takes longer than a start, so the cases reuse these. */
const idlePhones: Phone[] = [];

async function handOn(phone: Phone): Promise<void> {
  await phone.page.goto('about:blank');
  phone.underWay.clear();
  idlePhones.push(phone);
}

afterAll(() => Promise.all(idlePhones.map(({ server }) => server.close())));

/** Lets the time limit expire, but not while it would also end a request that the server does answer. */
async function outwait({ page, underWay }: Phone, silent: string): Promise<void> {
  const waiting = [...underWay].map((request) => nameOf(matchOf(request)));
  if (waiting.length > 0 && waiting.every((name) => name === silent)) {
    await page.clock.fastForward(timeLimit);
  }
}

async function outcome({ page }: Phone): Promise<string> {
  const count = (selector: string) => page.locator(selector).filter({ visible: true }).count();
  if ((await count(`${order}, ${message}`)) === 0) return 'a blank page';
  return (await page.locator(mask).count()) > 0 ? 'a mask' : 'the orders or a message';
}

describe.concurrent.each(await recordStart())('a start with a fault of %s', (name, match) => {
  it.for(Object.entries(faults))('%s', async ([, reply], { expect, onTestFinished }) => {
    const phone = idlePhones.pop() ?? (await openPhone());
    const endFault = phone.server.answer(match, reply);
    onTestFinished(() => {
      endFault();
      return handOn(phone);
    });
    await Promise.all([phone.server.next(match), openHome(phone)]);
    const look = async () => {
      if (reply.silent) await outwait(phone, name);
      return outcome(phone);
    };
    await expect.poll(look, { interval: 150, timeout: 180_000 }).toBe('the orders or a message');
  });
});
