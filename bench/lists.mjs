import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findBrowser } from '../scripts/browser.mjs';

const { values: options } = parseArgs({
  options: {
    tries: { type: 'string', default: '7' },
    slowdown: { type: 'string', default: '4' },
  },
});

process.chdir(new URL('..', import.meta.url).pathname);
await build({ configFile: 'bench/vite.config.ts' });

const types = { html: 'text/html', js: 'text/javascript', css: 'text/css' };
const server = createServer(async ({ url = '' }, response) => {
  const body = await readFile(`build/bench${url}`).catch(() => '');
  response.setHeader('Content-Type', types[url.split('.').at(-1)] ?? 'text/plain');
  response.end(body);
}).listen(0, 'localhost');
await new Promise((resolve) => server.on('listening', resolve));

const line = (...cells) => console.log(`| ${cells.join(' | ')} |`);

const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  const viewport = { width: 360, height: 780 };
  const page = await browser.newPage({ viewport, isMobile: true, hasTouch: true });
  const failure = new Promise((_, reject) => page.on('pageerror', reject));
  await page.goto(`http://localhost:${server.address().port}/bench/lists.html`);
  await Promise.race([page.waitForFunction('globalThis.measure !== undefined'), failure]);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: Number(options.slowdown) });
  const results = await Promise.race([page.evaluate(`measure(${options.tries})`), failure]);

  console.log(`Medians of ${options.tries} tries, processor slowed ${options.slowdown} times\n`);
  line('List', 'Step', 'Ours, ms', 'Tabulator, ms', 'Ratio');
  line('---', '---', '---:', '---:', '---:');
  for (const { list, step, own, peer } of results) {
    line(list, step, own.toFixed(0), peer.toFixed(0), (own / peer).toFixed(2));
  }
} finally {
  await browser.close();
  server.close();
}
