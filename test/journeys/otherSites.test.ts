/*
 * Checks how the app's pages get on with pages it does not control. The first test starts a second
 * sample server as another site, whose page frames the app, opens it in a window and posts forms
 * to it; the opened window must keep both its address and its user. The second test puts a page
 * with a body-swapping script at the app's own origin and follows a link from there to the app,
 * which must arrive with its styles.
 */
import { expect, onTestFinished, test } from 'vitest';
import { htmlType } from '#server/core/transport/answer';
import { startSampleServer } from '#server/sampleServer';
import { openApp } from './app';

test('another site on the same host neither shows the app, nor acts in it', async () => {
  const app = await openApp();
  onTestFinished(app.close);
  const { context, server } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=CATALOGUE_WS', 'web1');
  await app.page.getByText('What the market offers').waitFor();
  const home = `${server.url}/VQWeb.html`;
  const form = (path: string, name: string, value: string) =>
    `<form method="post" action="${server.url}${path}"><button name="${name}" value="${value}">${name}</button></form>`;
  const body = `
    <iframe src="${home}"></iframe>
    <button onclick="opened = window.open('${home}#WORKSPACE_ID=LISTS_WS')">Open</button>
    ${form('/fulfilment/LoginServlet', 'transactionCode', 'logout')}
    ${form('/VAVIZU/oauth/doLogin', 'loginid', 'buyer1')}`;
  // The browser gives it the app's cookies, since these hold for all ports of a host.
  const other = await startSampleServer({
    routes: {
      '/other': () => ({
        type: htmlType,
        body,
        headers: { 'Cross-Origin-Opener-Policy': 'unsafe-none' },
      }),
    },
  });
  onTestFinished(other.close);
  const bait = await context.newPage();
  const visit = () => bait.goto(`${other.url}/other`);

  await visit();
  expect(bait.frames()[1]?.url()).not.toContain(server.url);
  const opening = context.waitForEvent('page');
  await bait.getByText('Open').click();
  const opened = await opening;
  await opened.getByText('Parcels').first().waitFor();
  // The button's inline handler has stored the window in the global `opened` of the other page, so
  // this goes through the very reference that window.open returned. Waiting for the app to rest
  // matters, as a late navigation could otherwise follow the check of the address.
  await bait.evaluate(`opened.location = '${home}#WORKSPACE_ID=FORMS_WS'`);
  await app.atRest();
  expect(opened.url()).toBe(`${home}#WORKSPACE_ID=LISTS_WS`);

  for (const name of ['transactionCode', 'loginid']) {
    // Submitting a form leaves the other site's page, so it has to be opened again before the
    // second button can be found.
    await visit();
    await bait.getByRole('button', { name }).click();
    await bait.getByText('There is no such page').waitFor();
  }
  // The open window could go on showing what it had loaded before the two posts, so only a reload
  // tells whether the session has outlived them.
  await opened.reload();
  await opened.getByText('Asha Rao').waitFor();
});

/** Opens a link as Turbo does: it replaces the body, unless the next page forbids that. */
const turbo = `<script>
  addEventListener('click', async (event) => {
    const { href } = event.target;
    event.preventDefault();
    const text = await (await fetch(href)).text();
    const next = new DOMParser().parseFromString(text, 'text/html');
    const control = next.querySelector('meta[name="turbo-visit-control"]');
    if (control?.content === 'reload') location.href = href;
    else document.body.replaceWith(next.body);
  });
</script>`;

test.each(['index.html', 'login.html', 'VQWeb.html'])(
  'a link on a site that changes its pages with Turbo opens %s with its styles',
  async (name) => {
    const { page, server, close } = await openApp();
    onTestFinished(close);
    const body = `${turbo}<a href="/${name}">Market</a>`;
    // Answering under the server's address gives the page the app's origin, so its script may
    // fetch the linked page and read it.
    await page.route('**/home', (route) => route.fulfill({ contentType: 'text/html', body }));
    await page.goto(`${server.url}/home`);
    await page.getByRole('link', { name: 'Market' }).click();
    // The page at /home has no style sheets, and a swapped body leaves the old head in place. The
    // count therefore rises once the link has led to a full load.
    await page.waitForFunction('document.styleSheets.length', null, { timeout: 5000 });
  },
);
