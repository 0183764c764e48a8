/*
 * Checks what a browser that has one build of the app open does once the server delivers another.
 * Two builds that differ by one line, and a folder with the files of both, are prepared once; the
 * server reads from a link, and pointing that link elsewhere in the middle of a test stands for a
 * release. The tests share this link, so it is set back to the first build before each of them.
 * Whether the new build runs is read from a global variable that its changed module sets.
 */
import { cpSync, mkdtempSync, readdirSync, rmSync, symlinkSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { build } from 'vite';
import { afterAll, beforeAll, beforeEach, expect, it, onTestFinished } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { appBuild, appFolders, ownScripts } from '../../vite.config';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { beforeHome, openApp } from './app';

const folder = mkdtempSync(path.join(tmpdir(), 'builds-'));
const first = path.join(folder, 'first');
const second = path.join(folder, 'second');
/** The second build with the files of the first one, as the guide asks for. */
const both = path.join(folder, 'both');
/** What the server delivers. */
const delivered = path.join(folder, 'delivered');

/**
 * The server is given the path of the link, so it needs no restart when the target changes.
 * Removing the link leaves the build behind it untouched, and force lets the first call pass, when
 * there is no link yet.
 */
function deliver(build: string): void {
  rmSync(delivered, { force: true });
  symlinkSync(build, delivered);
}

/** Browsers keep a file for a tenth of its age if the server doesn't say how long. */
function makeOld(build: string): void {
  // File times are in seconds here, while Date.now() counts milliseconds. With an age of
  // 31,536,000 seconds, a tenth is about 36 days, so the browser may use its copy without asking
  // for the whole test.
  const lastYear = Date.now() / 1000 - 365 * 24 * 3600;
  for (const file of readdirSync(build, { recursive: true, encoding: 'utf8' }))
    utimesSync(path.join(build, file), lastYear, lastYear);
}

beforeAll(async () => {
  for (const copy of [first, second]) cpSync(appFolders.outDir, copy, { recursive: true });
  const folders = { ...appFolders, outDir: second, sourceMaps: path.join(folder, 'maps') };
  const settings = appBuild(folders, ownScripts);
  const changed = {
    name: 'change-one-line',
    transform: {
      filter: { id: /src\/core\/root\.ts$/ },
      // The added line makes the content of this module differ and leaves a mark that the tests
      // can look for.
      handler: (code: string) => ({
        code: `${code}\nglobalThis.isSecondBuild = true;`,
        map: null,
      }),
    },
  };
  await build({ ...settings, configFile: false, plugins: [changed, settings.plugins] });
  // The second build is copied last, so where both have a file of the same name, the one of the
  // second build stays.
  for (const one of [first, second]) cpSync(one, both, { recursive: true });
  // Copying gives the files a new time, so this has to come after the last copy.
  for (const one of [first, second, both]) makeOld(one);
});

afterAll(() => rmSync(folder, { recursive: true }));

beforeEach(() => deliver(first));

const users = [
  ['seller1', phoneDriver],
  ['desk1', desktopDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
] as const;

async function open([, driver]: (typeof users)[number], options?: SampleServerOptions) {
  const app = await openApp({ packageFolder: delivered, ...options }, driver.device);
  onTestFinished(app.close);
  const { page, atRest } = app;
  return {
    ...app,
    async hasStarted() {
      await page.waitForFunction(() => globalThis.vq?.workspace?.metadata?.getCurrentWorkspaceId());
      await atRest();
    },
    isSecondBuild: () => page.evaluate(() => 'isSecondBuild' in globalThis),
    goTo: (workspaceId: string) => driver.goTo(page, workspaceId),
    field: page.getByRole('textbox').first(),
    question: driver.dialogs(page).filter({ hasText: 'There is a new version of the app.' }),
  };
}

async function start(user: (typeof users)[number], options?: SampleServerOptions) {
  const app = await open(user, options);
  await app.startAtHome({}, '', user[0]);
  await app.hasStarted();
  return app;
}

it.each(users)(
  '%s goes on with the build of the page while its files are there',
  async (...user) => {
    const { page, hasStarted, isSecondBuild, goTo, field, errors } = await start(user);
    // From here on, a reload gets the second build, while a running page still finds the files of
    // the first.
    deliver(both);
    await goTo('FORMS_WS');
    await field.waitFor();
    expect([await isSecondBuild(), errors]).toEqual([false, []]);
    await page.reload();
    await hasStarted();
    expect(await isSecondBuild()).toBe(true);
  },
);

it.each(users)(
  '%s can load the new version when the files of the old one are gone',
  async (...user) => {
    const { page, atRest, hasStarted, isSecondBuild, goTo, field, question } = await start(user, {
      isPlainFileServer: true,
    });
    deliver(second);
    await goTo('FORMS_WS');
    await question.getByRole('button', { name: 'No' }).click();
    expect(await isSecondBuild()).toBe(false);
    // A refusal holds for this one step: the question must not come back by itself, but the next
    // workspace asks again.
    await atRest();
    expect(await question.count()).toBe(0);
    await goTo('REPORTS_WS');
    await question.getByRole('button', { name: 'Yes' }).click();
    await page.waitForFunction(() => 'isSecondBuild' in globalThis);
    await hasStarted();
    await goTo('FORMS_WS');
    await field.waitFor();
  },
);

it('the user is asked before an entry is lost with the page', async () => {
  const { page, isSecondBuild, goTo, field, question } = await start(['seller1', phoneDriver]);
  await goTo('FORMS_WS');
  await field.fill('Lamp');
  deliver(second);
  const loadNewVersion = async () => {
    // A script of the server needs another part of the app.
    await page.evaluate(() => WUXDOWNLOADMGR.requestScripts('MV_CHART'));
    await question.getByRole('button', { name: 'Yes' }).click();
  };
  await loadNewVersion();
  const warning = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await warning.getByRole('button', { name: 'Cancel' }).click();
  expect([await field.inputValue(), await isSecondBuild()]).toEqual(['Lamp', false]);
  await loadNewVersion();
  await warning.getByRole('button', { name: 'OK' }).click();
  await page.waitForFunction(() => 'isSecondBuild' in globalThis);
});

it.each(users)(
  '%s starts although the browser has kept the pages of the old build',
  async (...user) => {
    // The app must not start before the old pages are in the browser's cache, so this test uses
    // open and starts the app itself after the switch.
    const { page, server, startAtHome, hasStarted, isSecondBuild, errors } = await open(user, {
      isPlainFileServer: true,
    });
    await page.goto(server.url + beforeHome);
    const pages = ['VQHome.html', 'VQTouch.html', 'VQWeb.html', 'VQ_Home.jsp'];
    await page.evaluate((files) => Promise.all(files.map((file) => fetch(file))), pages);
    deliver(second);
    await startAtHome({}, '', user[0]);
    await hasStarted();
    expect(await isSecondBuild()).toBe(true);
    // The old page has come from the browser.
    expect(errors.join()).toContain('404');
  },
);

it('a module of another build does not run, and the user reads that there is one', async () => {
  const { page, isSecondBuild, question } = await start(['seller1', phoneDriver]);
  deliver(second);
  // As a string, the import reaches the browser unchanged by the tool that runs the tests.
  const loading = page.evaluate(`import('/fulfilment/module/MV_CHART.js')`);
  await expect(loading).rejects.toThrow('another build');
  expect(await isSecondBuild()).toBe(false);
  await question.waitFor();
  expect(await page.evaluate(() => vq.systempreferences?.getFramework())).toBe('jqtbs');
});
