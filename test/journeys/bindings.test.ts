import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Browser } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { appBuild } from '../../vite.config';
import { launchBrowser, openPackage } from './package';

let browser: Browser;
const folder = mkdtempSync(path.join(tmpdir(), 'bindings-'));

beforeAll(async () => {
  const settings = appBuild('test/bindings/modules', 'test/bindings/pages', folder);
  await build({ ...settings, configFile: false });
  browser = await launchBrowser();
});

afterAll(async () => {
  await browser?.close();
  rmSync(folder, { recursive: true });
});

it.each([
  ['first', 'second'],
  ['second', 'first'],
])('a page with the %s binding runs no code of the %s one', async (binding) => {
  const context = await browser.newContext();
  const page = await openPackage(context, folder);
  await page.addScriptTag({ type: 'module', url: 'js/page.js' });
  await page.waitForFunction('globalThis.viewportAfter');
  expect(await page.evaluate(`viewportAfter('${binding}_LISTS')`)).toEqual({ binding });
  expect(await page.evaluate(() => ({ ...document.body.dataset }))).toEqual({
    [binding]: 'has run',
  });
  await context.close();
});

it('a class registered by one module is found by the others, and each file loads once', async () => {
  const context = await browser.newContext();
  const page = await openPackage(context, path.resolve('www'));
  const fetched: string[] = [];
  page.on('request', (request) => fetched.push(path.basename(request.url())));
  const load = (id: string) =>
    page.addScriptTag({ type: 'module', url: `fulfilment/module/${id}.js` });
  await load('VQ_CORE');
  await page.evaluate(() => VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, class Registered {}));
  await Promise.all([load('VQ_CONTROLLERS'), load('FORMATTER')]);
  const found = await page.evaluate(() => [
    VLCR.getCmp({ VIEW_TYPE: 'VIEWPORT' })?.name,
    vq === varnel && vq === wux,
  ]);
  expect(found).toEqual(['Registered', true]);
  expect(fetched.filter((file) => file === 'VQ_CORE.js')).toHaveLength(1);
  expect(new Set(fetched).size).toBe(fetched.length);
  await context.close();
});
