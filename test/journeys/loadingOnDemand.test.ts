/*
 * These tests check when code and templates are fetched, when they run, and that nothing is
 * fetched twice. A listener collects the paths of the page's requests in a list that the tests
 * share, and a test may empty it to look at a later start alone. Templates are drawn inside the
 * page through its own manager, and their results come back as plain values.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
let asked: string[];

beforeEach(async () => {
  app = await openApp();
  asked = [];
  app.page.on('request', (request) => asked.push(new URL(request.url()).pathname));
});

afterEach(() => app.close());

const firstRow = () => app.page.locator('.ws-list-row').first().waitFor();

/** Holds the page's next timer of this length until the test releases it. */
const holdWait = (length: number) =>
  app.page.addInitScript((held) => {
    // The browser's own function is kept, since the replacement still needs it for all other
    // timers and for the release.
    const { setTimeout } = window;
    const waiting: (() => void)[] = [];
    let isHeld = true;
    Object.assign(window, {
      // A held timer gets a negative number, which can't be mistaken for the id of a real one, as
      // those are positive.
      setTimeout: (run: () => void, time: number, ...given: unknown[]) =>
        isHeld && time === held
          ? -waiting.push(() => setTimeout(run, 0, ...given))
          : setTimeout(run, time, ...given),
      // The hold ends before the waiting functions start, so that new timers of the same length
      // run as usual.
      endWait() {
        isHeld = false;
        for (const start of waiting) start();
      },
    });
  }, length);

it.each([
  [200, /shared\/\w+-first-/, 'globalThis.zav?.util'],
  [100, /shared\/phone-first-/, 'vq.lib.listTemplateView'],
  [300, /sellerorderfullfill_mobile_template\.js/, 'document.querySelector(".ws-list-row")'],
])('the wait of %i ms fetches %s, and runs nothing', async (length, file, signOfRun) => {
  // Only after a second start are the widget's metadata on the device, so the widget waits for them.
  await app.startAtHome();
  await firstRow();
  // The device stores the metadata a moment after they are used.
  await app.atRest();
  // The script takes effect only in pages that load later, so it has to come before the second
  // start.
  await holdWait(length);
  asked = [];
  await app.page.goto(`${app.server.url}/VQHome.html`);

  await expect.poll(() => asked.join('\n')).toMatch(file);
  // The file has been requested by now, but what its code would leave behind must be missing until
  // the wait ends.
  expect(await app.page.evaluate(`Boolean(${signOfRun})`)).toBe(false);
  await app.page.evaluate('endWait()');
  await firstRow();
  expect(await app.page.evaluate(`Boolean(${signOfRun})`)).toBe(true);
  expect(app.errors).toEqual([]);
});

it('a file that is read for its imports is not sent a second time', async () => {
  await app.startAtHome();
  await firstRow();
  await app.atRest();
  const reads = await app.page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ initiatorType, name }) => initiatorType === 'fetch' && name.endsWith('.js'))
      .map(({ name, transferSize }) => ({ name, transferSize })),
  );
  // Without any such read, the next check would pass for nothing. A transfer size of 0 means that
  // the file came from the cache.
  expect(reads.length).toBeGreaterThan(0);
  expect(reads.filter(({ transferSize }) => transferSize > 0)).toEqual([]);
});

it('any template can be drawn by its name: in the order of the calls, then at once', async () => {
  await app.startAtHome();
  await firstRow();
  const drawn = await app.page.evaluate(async () => {
    const create = () =>
      vq.templateManager.createTemplate(
        'dyv/dyv_workspace_container.vqtpl',
        {},
        vq.util.getFWTemplatePath(),
      );
    // Before the file has loaded there is no compiled template, so the first step is undefined.
    const steps: unknown[] = [create().getCompiledTemplate()];
    await new Promise<void>((done) => {
      create().getTemplate((markup) => steps.push(markup.includes('<')));
      create().getRawTpl((template) => steps.push(typeof template));
      create().getTemplate(() => done());
      steps.push('asked');
    });
    // The template is at hand now, so its callback runs within the call. If it came later, the
    // returned steps would lack the last entry.
    create().getTemplate(() => steps.push('at once'));
    return steps;
  });
  expect(drawn).toEqual([undefined, 'asked', true, 'function', 'at once']);
  // Five templates were created from this file, but it was requested once.
  expect(asked.filter((file) => file.includes('dyv_workspace_container'))).toHaveLength(1);
});

it('a list of templates is drawn in its order, though only the last is at hand', async () => {
  await app.startAtHome();
  await firstRow();
  const drawn = await app.page.evaluate(async () => {
    const draw = (files: string[]) =>
      new Promise<string[]>((done) => {
        const all: string[] = [];
        // The new length equals the number of files at the last markup, which ends the wait.
        vq.templateManager
          .createTemplate(files, {}, vq.util.getFWTemplatePath())
          .getTemplate((markup) => all.push(markup) === files.length && done(all));
      });
    // This first call brings the second file of the next list onto the device. Drawn as soon as it
    // was at hand, it would come first and give true, false.
    const [last] = await draw(['pictureForm.vqtpl']);
    const both = await draw(['dyv/dyv_workspace_container.vqtpl', 'pictureForm.vqtpl']);
    return both.map((markup) => markup === last);
  });
  expect(drawn).toEqual([false, true]);
});

// An unknown file is asked for once and draws nothing. Names that lead out of the template folder,
// written plainly or encoded, cause no request at all.
it.each([
  ['unknown.vqtpl', 1],
  ['../WSPACE_DYV.vqtpl', 0],
  ['%2e%2e/WSPACE_DYV.vqtpl', 0],
])('%s is drawn as nothing, after %i requests', async (file, requests) => {
  await app.startAtHome();
  await firstRow();
  const markup = await app.page.evaluate(
    (name) =>
      new Promise((show) =>
        vq.templateManager.createTemplate(name, {}, vq.util.getFWTemplatePath()).getTemplate(show),
      ),
    file,
  );
  expect(markup).toBe('');
  expect(asked.filter((one) => /unknown|WSPACE_DYV/.test(one))).toHaveLength(requests);
});
