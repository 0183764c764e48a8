/*
 * Checks that code and styles of one binding stay out of pages with another. Some tests look up
 * which sources the app's own files reach, and one loads the app's modules from "www". The others
 * use a small app with two bindings, which is built once into a temporary folder before the tests.
 * They share one browser, but each opens its own context, so that no page sees what another has
 * loaded.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Browser } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest';
import { appBuild, appFolders } from '../../vite.config';
import { builtFiles } from './builtFiles';
import { launchBrowser, openPackage } from './package';

let browser: Browser;
/**
 * Gets a unique name, so that runs at the same time don't overwrite each other's build.
 */
const folder = mkdtempSync(path.join(tmpdir(), 'bindings-'));

beforeAll(async () => {
  const settings = appBuild({
    modules: 'test/bindings/modules',
    pages: 'test/bindings/pages',
    bindings: ['test/bindings/first', 'test/bindings/second'],
    layers: ['test/bindings/lower', 'test/bindings/first', 'test/bindings/second'],
    outDir: folder,
    sourceMaps: path.join(folder, 'maps'),
  });
  // Without this setting, Vite would also read the project's own config file and merge it into
  // these settings.
  await build({ ...settings, configFile: false });
  browser = await launchBrowser();
});

afterAll(async () => {
  // The browser is missing if the build has failed. The folder still has to go then.
  await browser?.close();
  rmSync(folder, { recursive: true });
});

const app = builtFiles(appFolders);

/**
 * Follows a file to what it loads, and returns the folders of bindings from which at least one
 * source comes. The slash at the end keeps "src/phone" from matching a folder whose name merely
 * starts like that.
 */
function bindingsIn(file: string): string[] {
  const sources = app.sourcesOf(app.reachedFrom(file));
  return appFolders.bindings.filter((one) =>
    sources.some((source) => source.startsWith(`${one}/`)),
  );
}

it('no page or module of the app gets the code of two bindings', () => {
  // Proves that the search finds a binding where there is one. Otherwise the empty list below
  // could also come from a search that finds nothing.
  expect(bindingsIn('js/VQHome.js')).toEqual(['src/phone']);
  expect([...app.pages, ...app.modules].filter((file) => bindingsIn(file).length > 1)).toEqual([]);
});

it('the modules that every binding loads get the code of none', () => {
  // Matches WSPACE_ORDERS_WS.js, but no name that goes on with DYV or ZUV after "WSPACE_".
  const isForAll = /\/(VQ_\w+|FORM\w+|IMPL_COMPILED_TEMPLATE|WSPACE_(?!DYV|ZUV)\w+)\.js$/;
  const modules = app.modules.filter((file) => isForAll.test(file));
  expect(modules).toContain('fulfilment/module/WSPACE_ORDERS_WS.js');
  expect(modules.filter((file) => bindingsIn(file).length > 0)).toEqual([]);
});

it.each([
  ['first', 'second'],
  ['second', 'first'],
])('a page with the %s binding runs no code of the %s one', async (binding) => {
  const context = await browser.newContext();
  const page = await openPackage(context, folder);
  await page.addScriptTag({ type: 'module', url: `js/${binding}.js` });
  await page.waitForFunction('globalThis.viewportAfter');
  expect(await page.evaluate(`viewportAfter('${binding}_LISTS')`)).toEqual({ binding });
  expect(await page.evaluate("viewportAfter('SHARED')")).toEqual({ binding });
  expect(await page.evaluate(() => ({ ...document.body.dataset }))).toEqual({
    [binding]: 'has run',
    shared: 'has run',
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
  // Comes first and alone, because the next line needs its global VLCR. The two modules after it
  // have to find the same registry, not load a second one.
  await load('VQ_CORE');
  await page.evaluate(() => VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, class Registered {}));
  await Promise.all([load('VQ_CONTROLLERS'), load('FORMATTER')]);
  const found = await page.evaluate(() => [
    VLCR.getCmp({ VIEW_TYPE: 'VIEWPORT' })?.name,
    vq === varnel && vq === wux,
  ]);
  expect(found).toEqual(['Registered', true]);
  expect(fetched.filter((file) => file === 'VQ_CORE.js')).toHaveLength(1);
  // Compares bare file names, so two files of the same name in different folders would count as
  // one loaded twice.
  expect(new Set(fetched).size).toBe(fetched.length);
  await context.close();
});

describe.each([
  ['first', 'second'],
  ['second', 'first'],
])('the styles of a page with the %s binding', (binding, other) => {
  async function openPage() {
    const context = await browser.newContext();
    onTestFinished(() => context.close());
    const page = await openPackage(context, folder);
    await page.addStyleTag({ url: `styles/${binding}.css` });
    // Loads the modules one by one in the given order, on which the tests of the layers depend.
    // Without arguments, it loads just the binding's entry.
    const load = async (...modules: string[]) => {
      await page.evaluate(`import('/js/${binding}.js').then(() => {})`);
      for (const module of modules) await page.evaluate(`viewportAfter('${module}')`);
    };
    const styleOf = (property: string) =>
      page.evaluate(
        (name) => getComputedStyle(document.body).getPropertyValue(name).trim(),
        property,
      );
    return { page, load, styleOf };
  }

  it("hold the first screen's before any script runs, and no later screen's", async () => {
    const { load, styleOf } = await openPage();
    expect(await styleOf(`--${binding}-viewport`)).toBe('styled');
    await load();
    expect(await styleOf(`--${binding}-list`)).toBe('');
  });

  it("hold a module's as soon as its code can draw", async () => {
    const { page, load } = await openPage();
    await load();
    // Draws in the same step in which the import ends, so styles that arrive any later fail the
    // test.
    const drawn = `import('/fulfilment/module/${binding}_LISTS.js').then(() => drawList())`;
    expect(await page.evaluate(drawn)).toBe('styled');
  });

  it(`hold none of the ${other} binding's`, async () => {
    const { page, load } = await openPage();
    await load(`${binding}_LISTS`, `${binding}_FORMS`, 'SHARED', 'BOXES');
    const rules = await page.evaluate(() =>
      [...document.styleSheets]
        .flatMap((sheet) => [...sheet.cssRules].map((rule) => rule.cssText))
        .join(),
    );
    expect(rules).toContain(`--${binding}-list`);
    expect(rules).not.toContain(`--${other}-`);
  });

  it.each([
    ['before', [`${binding}_LISTS`, 'BOXES']],
    ['after', ['BOXES', `${binding}_LISTS`]],
  ])("let the binding's rule win when it loads %s a lower layer's", async (_when, modules) => {
    const { load, styleOf } = await openPage();
    await load(...modules);
    // Shows that the lower layer's styles have arrived. Without them, the binding's rule would win
    // unopposed.
    expect(await styleOf('--box')).toBe('styled');
    expect(await styleOf('--winner')).toBe(binding);
  });
});
