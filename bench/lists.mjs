import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findBrowser } from '../scripts/browser.mjs';

process.chdir(new URL('..', import.meta.url).pathname);
await build({ configFile: 'bench/vite.config.ts' });

const types = { html: 'text/html', js: 'text/javascript', css: 'text/css' };
const server = createServer(async ({ url = '' }, response) => {
  const body = await readFile(`build/bench${url}`).catch(() => '');
  response.setHeader('Content-Type', types[url.split('.').at(-1)] ?? 'text/plain');
  response.end(body);
}).listen(0, 'localhost');
await new Promise((resolve) => server.on('listening', resolve));

const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage({ viewport: { width: 1200, height: 800 } });
page.on('pageerror', (error) => console.error(error));
await page.goto(`http://localhost:${server.address().port}/bench/lists.html`);
const session = await page.context().newCDPSession(page);

const milliseconds = (time) => `${time.toFixed(1)} ms`;
for (const rate of [1, 4]) {
  await session.send('Emulation.setCPUThrottlingRate', { rate });
  const steps = await page.evaluate('measure(7)');
  console.log(rate === 1 ? '\nAt full speed' : `\nSlowed ${rate} times`);
  console.table(
    Object.fromEntries(
      Object.entries(steps).map(([step, { own, peer }]) => [
        step,
        { ours: milliseconds(own), tabulator: milliseconds(peer), ratio: (own / peer).toFixed(2) },
      ]),
    ),
  );
}
await browser.close();
server.close();
