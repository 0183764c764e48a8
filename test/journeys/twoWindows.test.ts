/*
 * Checks how two or three windows of one browser share a session: activity in one keeps another
 * signed on, and an old window can't end the session of the user who came after. The first window
 * is opened by start, which also sets the shared app that the other helpers and afterEach use, so
 * it has to run first. Logouts are judged by the requests that the sample server has recorded.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { startSession } from '../startSession';
import { type App, openApp } from './app';
import { watchWork } from './rest';

let app: App;

afterEach(() => app.close());

const minute = 60_000;

const untilOpen = (page: Page) =>
  page
    .locator('[data-item-id$="ortlet" i]:visible, .workspaceIconBlock:visible, .subNav:visible')
    .first()
    .waitFor();

async function start(userName: string, options: SampleServerOptions = {}) {
  app = await openApp(options, { hasTouch: true });
  // The clock must be replaced before the app loads, or its timers would run on real time and
  // fastForward wouldn't reach them.
  if (options.settings) await app.context.clock.install();
  // The timers of the new clock are seen only if they are watched after its installation.
  const { atRest } = await watchWork(app.page);
  await app.startAtHome({ response: 'of the first' }, '', userName);
  await untilOpen(app.page);
  return { page: app.page, atRest };
}

/** Opens the app in another window of the same browser. */
async function openSecond(userName?: string) {
  const { context, server } = app;
  const page = await context.newPage();
  const { atRest } = await watchWork(page);
  // With a user name, someone else signs in with the same browser, so the windows share the new
  // session. localStorage belongs to the origin, so a page of the server is opened first to put
  // the entry there before the app starts.
  if (userName) {
    await startSession(context, server, userName);
    await page.goto(`${server.url}/Hybrid.xml`);
    await page.evaluate(() => localStorage.setItem('response', 'of the second'));
  }
  await page.goto(`${server.url}/VQHome.html`);
  await untilOpen(page);
  return { page, atRest };
}

const idleTimes = {
  setIdleSessionTimeoutInSeconds: 10 * minute,
  setMaxInactiveInterval: 15 * minute,
};

const logouts = () =>
  app.server.requests.filter(({ fields }) => fields.transactionCode === 'logout').length;

const question = (page: Page) => page.getByText(/Stay signed in|Do you want to stay/);

/** On the desktop, only requests count as activity. */
const request = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<unknown>((complete) => vq.ajax({ params: {}, complete, failureMessage: false })),
  );
const tap = (page: Page) => page.touchscreen.tap(2, 770);

it.each([
  ['seller1', tap],
  ['desk1', request],
  ['touch1', tap],
])('%s stays signed on in a forgotten window while working in another', async (userName, act) => {
  const forgotten = await start(userName, { settings: idleTimes });
  const used = await openSecond();
  const { clock } = app.context;
  // At the desk, a widget that still loads counts as activity, too, and so do the alerts after each request.
  await forgotten.atRest();
  await used.atRest();
  // Each step is shorter than the idle time of 10 minutes, but the three make 18. Without word
  // from the used window, the forgotten one would ask during the second step.
  await clock.fastForward(6 * minute);
  await act(used.page);
  await used.atRest();
  await clock.fastForward(6 * minute);
  await act(used.page);
  await used.atRest();
  await clock.fastForward(6 * minute);
  expect(await question(forgotten.page).count()).toBe(0);

  // The last activity was at minute 12, so minute 23 is 11 minutes later: past the 10 of the
  // question, short of the 15 of the inactive interval.
  await clock.fastForward(5 * minute);
  await question(forgotten.page).waitFor();
  await used.page.getByRole('button', { name: 'Yes', exact: true }).click();
  await question(forgotten.page).waitFor({ state: 'detached' });
  await clock.fastForward(2 * minute);
  expect([await question(forgotten.page).count(), logouts()]).toEqual([0, 0]);
});

it.each(['seller1', 'desk1', 'touch1', 'web1'])(
  'where the session ends with the page, that of %s lasts until the last window closes',
  async (userName) => {
    const settings = { setInvalidateSessionOnBrowserClose: 'Y' };
    const { page: first } = await start(userName, { settings });
    const { page: second } = await openSecond();
    const { page: third } = await openSecond();
    await third.close();
    // To the page, a reload looks like being closed, but the session has to outlive it.
    await second.reload();
    await untilOpen(second);
    await request(first);
    expect([first.url(), logouts()]).toEqual([second.url(), 0]);

    // The wait begins before the windows close, so that the request can't be missed.
    const ended = app.server.next({ transactionCode: 'logout' });
    // The browser closes its windows together.
    await Promise.all([first.close(), second.close()]);
    await ended;
  },
);

it.each([
  ...['seller1', 'desk1', 'touch1', 'web1'].map((userName) => [userName, 'vq.logoutSuccess()']),
  // The menu on the phone logs out at the sign-on server, and the head of wide pages has a link.
  ['seller1', 'logoutSuccess()'],
  ['office1', `document.querySelector('a[href$="logout.jsp"]').click()`],
])(
  "the window that %s has left open doesn't log the next user out by %s",
  async (userName, logOut) => {
    const { page: former, atRest } = await start(userName);
    await atRest();
    // The second user signs in after the first window has loaded, so that window still belongs to
    // the former user when it logs out.
    const { page: present } = await openSecond('seller2');
    await former.evaluate(logOut);
    await former.waitForURL('**/index.html');
    expect(logouts()).toBe(0);
    await present.reload();
    await untilOpen(present);
    expect(await present.evaluate('localStorage.response')).toBe('of the second');
  },
);

it("the link to a seller's profile doesn't log the next user out", async () => {
  const { page: former, atRest } = await start('seller1');
  await atRest();
  const json_data = { payload: { aadhaar_number: '123' } };
  app.server.answer(
    { INPUT_ACTION: 'GET_CONTRACT_HASH' },
    { json: { status: 'success', json_data } },
  );
  // With void, evaluate doesn't wait for the signing to end.
  await former.evaluate(`void proceedToeSign('CN-2026-0001')`);
  const link = former.getByRole('link', { name: 'your profile' });
  await link.waitFor();
  await openSecond('seller2');
  await link.tap();
  await former.waitForURL('**/index.html');
  expect(app.server.requests.filter(({ path }) => path.endsWith('logout.jsp'))).toEqual([]);
});
