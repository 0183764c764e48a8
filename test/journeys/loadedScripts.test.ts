import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { expect, it } from 'vitest';
import { openApp } from './app';

const limit = 250;

it('the scripts up to the first order are light', async () => {
  const app = await openApp();
  const weights = new Map<string, number>();
  const reading: Promise<unknown>[] = [];
  app.context.on('response', (response) => {
    const { pathname } = new URL(response.url());
    if (!pathname.endsWith('.js') || weights.has(pathname)) return;
    weights.set(pathname, 0);
    reading.push(
      response.body().then((body) => weights.set(pathname, gzipSync(body).length / 1024)),
    );
  });
  await app.start();
  const opened = app.page.waitForEvent('popup');
  await app.page.getByRole('button', { name: 'Proceed to Login' }).click();
  await (await opened).getByRole('button', { name: 'Sign on' }).click();
  await app.page.locator('.ws-list-row').first().waitFor();
  await Promise.all(reading);
  await app.close();
  const total = [...weights.values()].reduce((sum, weight) => sum + weight, 0);
  const files = [...weights]
    .sort(([, one], [, other]) => other - one)
    .map(([file, weight]) => `${weight.toFixed(1)} ${file}`);
  expect(total, `KB after gzip:\n${files.join('\n')}`).toBeLessThanOrEqual(limit);
});

const folder = 'www/fulfilment/module';
const imported = /(?:from|import)\s*\(?["'](\.[^"']+\.js)["']/g;

/** All source files that the browser gets with a built file. */
function sourcesOf(file: string, seen = new Set<string>()): string[] {
  if (seen.has(file)) return [];
  seen.add(file);
  const folderOf = path.dirname(file);
  const next = [...readFileSync(file, 'utf8').matchAll(imported)].flatMap(([, name = '']) =>
    sourcesOf(path.join(folderOf, name), seen),
  );
  // Only the builder's own helper has no map.
  if (!existsSync(`${file}.map`)) return next;
  const { sources } = JSON.parse(readFileSync(`${file}.map`, 'utf8')) as { sources: string[] };
  return [...sources.map((source) => path.join(folderOf, source)), ...next];
}

it.each(['VQ_READY', 'WSPACE_ORDERS_WS'])('%s serves every binding', (id) => {
  const sources = sourcesOf(`${folder}/${id}.js`);
  expect(sources.some((source) => source.startsWith('src/marketplace/'))).toBe(true);
  expect(sources.filter((source) => source.startsWith('src/phone/'))).toEqual([]);
});
