/*
 * Drives the guides' example as a real server process in a real browser, from signing on through
 * lists, a form and logging out to a changed template and a lost session. The first journey is one
 * long chain in which each step starts from the screen that the step before has left, so the order
 * matters. The second test talks to the server with plain requests and no browser. The third
 * compares the guide's text with the module on disk.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { expect, it, onTestFinished } from 'vitest';
import { launchBrowser } from './package';
import { pressInTurn } from './tapPause';

/**
 * Port 0 lets the system choose a free port, so the address is known only once the server prints
 * it. The first chunk of its output is taken as the whole address, so the server must print
 * nothing before it. Its errors go straight to the test's own output, and the process is killed
 * when the test finishes.
 */
async function startExample(): Promise<string> {
  const server = spawn(process.execPath, ['docs/example/server.mjs'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  onTestFinished(() => void server.kill());
  const [address] = await once(server.stdout, 'data');
  return String(address).trim();
}

it("the guides' example signs a user on, lists and saves, shows the marketplace's widgets, and ends its session", async () => {
  const address = await startExample();
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const context = await browser.newContext({
    hasTouch: true,
    viewport: { width: 390, height: 780 },
  });
  // The settings name port 8080, while this server listens on a port chosen at its start. Only the
  // body is rewritten on its way to the page; status and headers come from the real response.
  await context.route('**/Hybrid.xml', async (route) => {
    const response = await route.fetch();
    const settings = await response.text();
    await route.fulfill({ response, body: settings.replaceAll('http://localhost:8080', address) });
  });
  const page = await context.newPage();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const text = (content: string) => page.getByText(content, { exact: true });
  // The wait for the new window has to begin before the tap, or a window that opens quickly would
  // be missed. It needs a page that shows the login button, so it works again after logging out.
  const signOn = async (name: string) => {
    const [window] = await Promise.all([
      context.waitForEvent('page'),
      button('Proceed to Login').tap(),
    ]);
    await window.getByLabel('Name').fill(name);
    await window.getByRole('button').tap();
  };
  await page.goto(address);
  await signOn('Asha');

  for (const [widget, content] of Object.entries({
    ORDERS_APP: 'R. Mehta, Public Works',
    COUNT_APP: 'Products count in Zav',
    UNPAID_APP: '4,200',
    DELIVERY_APP: '81,000',
    BIDS_APP: '120 chairs',
  })) {
    await page.locator(`[data-widgetid="${widget}"]`).getByText(content).waitFor();
  }

  await text('CN-1').first().tap();
  await text('Download contract').first().waitFor();
  // The opened contract has to survive a reload, so the same text is awaited on both sides of it.
  await page.reload();
  await text('Download contract').first().waitFor();
  expect(await text('Order').and(page.locator('[role="tab"]')).count()).toBe(0);

  await text('Stock').first().tap();
  await text('Displaying 1 - 20 of 5000').waitFor();
  await button('Filter').tap();
  await button('Last sold').tap();
  await text('last days').tap();
  await page.getByRole('textbox', { name: 'Last number of days' }).fill('30');
  await button('Search').tap();
  // The articles were sold one by one on the last 400 days, and today's also counts.
  await text('Displaying 1 - 20 of 403').waitFor();
  await page.locator('[data-item-id="list_clearFilterTool"]').tap();
  await text('Displaying 1 - 20 of 5000').waitFor();
  await button('Sort, Price').tap();
  await text('Lamp 901').waitFor();
  await button('Filter').tap();
  await button('Name').tap();
  await page.getByRole('textbox').fill('table 4998');
  await button('Search').tap();
  await text('Table 4998').tap();
  // A price of 0 counts as missing: saving is refused with a message, and the form stays open
  // behind it.
  await page.getByRole('textbox', { name: 'Price' }).fill('0');
  await button('Save').tap();
  await text('The price is missing.').waitFor();
  await button('OK').tap();
  await button('Cancel').tap();
  await text('Leave the form? What you entered will be lost.').waitFor();
  // The form and the question on top of it both have a Cancel button. The last one belongs to the
  // question, so the form stays open and takes the next price.
  await button('Cancel').last().tap();
  await page.getByRole('textbox', { name: 'Price' }).fill('12.5');
  await button('Save').tap();
  await text('Saved.').waitFor();
  await button('OK').tap();
  await text('12.50').waitFor();

  // The user's name can be a button or a link, and either one opens the way to logging out.
  await button('Asha')
    .or(page.getByRole('link', { name: 'Asha' }))
    .tap();
  await page.getByRole('link', { name: 'Log out' }).tap();
  await pressInTurn(button('Yes'), 'tap');
  await text('You are logged out.').waitFor();
  await pressInTurn(button('OK'), 'tap');
  await page.waitForURL('**/index.html');
  await signOn('Ravi');
  await text('Sold so far').waitFor();

  const TEMPLATE_CONFIG = '{{#each records}}<p>{{count}} sold</p>{{/each}}';
  const value = { VIEW_MD: { VIEW_ID: 'COUNT_APP', FLD_VIEW_TYPE: 'TEMPLATE', TEMPLATE_CONFIG } };
  const METADATA = [{ type: 'WIDGET', data: [{ id: 'COUNT_APP', value }] }];
  // Only the metadata sync gets the made-up answer, which replaces the template of COUNT_APP.
  // Other requests to the same address, also those without a body, fall through to the example
  // server, so the number 12 still comes from there.
  await context.route('**/WidgetControllerServlet', (route) =>
    route.request().postData()?.includes('INPUT_ACTION=SYNC_METADATA')
      ? route.fulfill({ json: { response: { value: { METADATA, SYNC_TIME: 'next' } } } })
      : route.fallback(),
  );
  await page.reload();
  await text('12 sold').waitFor();

  await context.clearCookies();
  await page.reload();
  await button('Proceed to Login').waitFor();
});

it("the guides' example outlasts requests of strangers, and gives no session to their pages", async () => {
  const address = await startExample();
  const post = (path: string, headers = {}) =>
    fetch(`${address}/fulfilment/${path}`, { method: 'POST', headers });
  expect((await fetch(`${address}//`)).status).toBe(404);
  expect(await (await post('LoginServlet')).json()).toEqual({ logout: 'session_timedout' });
  const returnAddress = encodeURIComponent(`${address}/fulfilment/sdauth?a=1`);
  const signOn = `${address}/VAVIZU/oauth/doLogin?user=Asha&redirect_uri=${returnAddress}`;
  // fetch follows the redirects, so the final address is the return address with the code added to
  // its query.
  const code = new URL((await fetch(signOn)).url).searchParams.get('code');
  const start = async (Origin: string) => (await post(`sdauth?code=${code}`, { Origin })).status;
  // The calls run in turn with one and the same code. The foreign origin gets 403 first, and the
  // server's own origin then still gets 200, so a refused attempt must not use up the code.
  expect([await start('http://localhost:1'), await start(address)]).toEqual([403, 200]);
});

it('the guide has the module of the example as it stands', () => {
  // The whole module must occur in the guide character by character, so each change to the module
  // has to be copied there too.
  const guide = readFileSync('docs/list-and-form.md', 'utf8');
  expect(guide).toContain(readFileSync('docs/example/scripts/WSPACE_STOCK_WS.js', 'utf8'));
});
