/*
 * Takes the code of the first server out of the guide itself, runs it and walks through it with a
 * browser, so the guide's text is what is being tested. The guide is read once, and its examples
 * are found by section heading and language; renaming a heading there breaks the lookup here. The
 * server's code comes from one section, and the answer to the metadata sync from another.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { expect, it, onTestFinished } from 'vitest';
import { launchBrowser } from './package';

const guide = readFileSync('docs/real-server.md', 'utf8');

/** Returns the examples of one section in one language, as one text. */
const example = (heading: string, language: string): string => {
  // The text after the heading is cut at the next heading of the same level. An unknown heading
  // gives an empty text, not an error.
  const [, section = ''] = guide.split(`\n## ${heading}\n`);
  const [text = ''] = section.split('\n## ');
  // The flag m ties ^ and $ to single lines, and s lets the code run over several. Blocks in
  // another language are dropped, and the rest are joined in the guide's order.
  return [...text.matchAll(/^```(\w+)\n(.*?)^```$/gms)]
    .flatMap(([, name, code]) => (name === language ? code : []))
    .join('\n');
};

async function startFirstServer(): Promise<string> {
  const code = example('1. A first server', 'js');
  const server = spawn(process.execPath, ['--input-type=module', '--eval', code], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  onTestFinished(() => void server.kill());
  const [address] = await once(server.stdout, 'data');
  return String(address).trim();
}

it("the guide's first server signs a user on, shows a screen, and changes it with the sync", async () => {
  const address = await startFirstServer();
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const context = await browser.newContext({ hasTouch: true });
  await context.route('**/Hybrid.xml', async (route) => {
    const response = await route.fetch();
    const settings = await response.text();
    await route.fulfill({ response, body: settings.replaceAll('http://localhost:8080', address) });
  });
  const page = await context.newPage();
  await page.goto(address);
  await page.getByRole('button', { name: 'Proceed to Login' }).tap();
  const goods = page.locator('[data-widgetid="HELLO_APP"] p');
  await expect.poll(() => goods.allInnerTexts()).toEqual(['Lamps', 'Chairs']);

  await context.route('**/WidgetControllerServlet', (route) =>
    route.request().postData()?.includes('INPUT_ACTION=SYNC_METADATA')
      ? route.fulfill({ contentType: 'application/json', body: example('3. The sync', 'json') })
      : route.fallback(),
  );
  // The sync's answer applies to the next start, so the reload must come after the route is set.
  await page.reload();
  await expect.poll(() => goods.allInnerTexts()).toEqual(['Lamps in stock', 'Chairs in stock']);

  await context.clearCookies();
  await page.reload();
  await page.getByRole('button', { name: 'Proceed to Login' }).waitFor();
});
