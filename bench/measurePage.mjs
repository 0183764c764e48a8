import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findBrowser } from '../scripts/browser.mjs';

const types = { html: 'text/html', js: 'text/javascript', css: 'text/css' };

async function serveBuild() {
  const server = createServer(async ({ url = '' }, response) => {
    const body = await readFile(`build/bench${url}`).catch(() => '');
    response.setHeader('Content-Type', types[url.split('.').at(-1)] ?? 'text/plain');
    response.end(body);
  }).listen(0, 'localhost');
  await new Promise((resolve) => server.on('listening', resolve));
  return server;
}

/** Prints one line of a table. */
export const line = (...cells) => console.log(`| ${cells.join(' | ')} |`);

/**
 * Builds a page, opens it like a slow phone or computer, and returns what its global `measure` returns. The page
 * can have a real key pressed by calling `pressKey`.
 */
export async function measurePage(input, { tries, browserArguments = [], isPhone = true }) {
  const { values: options } = parseArgs({
    options: {
      tries: { type: 'string', default: String(tries) },
      slowdown: { type: 'string', default: '4' },
    },
  });

  process.chdir(new URL('..', import.meta.url).pathname);
  await build({ configFile: 'bench/vite.config.ts', build: { rolldownOptions: { input } } });

  const browser = await chromium.launch({ executablePath: findBrowser(), args: browserArguments });
  const server = await serveBuild();
  try {
    const page = await browser.newPage(
      isPhone
        ? { viewport: { width: 360, height: 780 }, isMobile: true, hasTouch: true }
        : { viewport: { width: 1280, height: 800 } },
    );
    // The browser would hand each line of the log to this program, which takes time that no user waits for.
    await page.addInitScript(() => Object.assign(console, { log() {}, info() {}, debug() {} }));
    const failure = new Promise((_, reject) => page.on('pageerror', reject));
    await page.exposeFunction('pressKey', (key) => page.keyboard.press(key));
    await Promise.race([page.goto(`http://localhost:${server.address().port}/${input}`), failure]);
    await Promise.race([page.waitForFunction('globalThis.measure !== undefined'), failure]);
    const session = await page.context().newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: Number(options.slowdown) });
    const results = await Promise.race([page.evaluate(`measure(${options.tries})`), failure]);
    console.log(`Medians of ${options.tries} tries, processor slowed ${options.slowdown} times\n`);
    return results;
  } finally {
    await browser.close();
    server.close();
  }
}
