/*
 * Runs the loader in a real page against prepared answers. Each script that runs adds its own path
 * to a shared list, so the tests can see what ran and in which order. The loader's state lasts for
 * the whole file, so the tests use different paths.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { untilRequested } from '#test/waiting';
import { type BatchParameters, scriptLoader } from './scriptLoader';

const contentType = 'text/javascript';
const order: string[] = [];
// The loaded scripts are not part of this module and can reach the list only as a global.
Object.assign(globalThis, { scriptOrder: order });

const answer = (path: string, more = {}) =>
  commands.answerRequests(path, {
    body: `scriptOrder.push(${JSON.stringify(path)});`,
    contentType,
    ...more,
  });

/**
 * Resolves with the parameters that the loader hands to the completion, which is where failures
 * are reported.
 */
const load = (addresses: string | string[], parameters?: BatchParameters) =>
  new Promise<BatchParameters>((end) => scriptLoader.js(addresses, end, 'head', parameters));

beforeEach(() => {
  vi.restoreAllMocks();
  // The list is emptied in place, because the scripts hold on to this same array through the
  // global.
  order.length = 0;
  vi.spyOn(LOGGER, 'info').mockImplementation(() => {});
});

it('two batches share a script that is under way, and both end although a callback fails', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  await answer('/shared.js');
  // The batch counts two files, but both wait for one element. Its callback therefore runs once,
  // at the second report, and its error must not keep the report from the batch below.
  scriptLoader.js(['/shared.js', '/shared.js'], () => {
    throw new Error('failed');
  });
  await load('/shared.js');
  expect(document.querySelectorAll('script[src="/shared.js"]')).toHaveLength(1);
  expect(error).toHaveBeenCalledOnce();
});

it('our files run in the order of their list, and a foreign one holds up none', async () => {
  await answer('/late.js', { held: true });
  await answer('/early.js');
  await answer('/maps', { held: true });
  // The address contains a comma, so it is passed in an array. As a text it would be split into
  // two files.
  const maps = load(['https://maps.example/maps?libs=a,b']);
  const ours = load('/late.js,,/early.js');
  // Once the second file has been requested, only the order of the list can still keep it from
  // running before the held one.
  await untilRequested('/early.js');
  await commands.releaseAnswers('/late.js');
  await ours;
  expect(order).toEqual(['/late.js', '/early.js']);
  await commands.releaseAnswers('/maps');
  await maps;
  expect(order.at(-1)).toBe('/maps');
  expect(await commands.requestsSeen('/maps')).toHaveLength(1);
});

it('names what did not come, and asks for it again in the next batch', async () => {
  await commands.answerRequests('/lost.js', { status: 500 }, { body: '', contentType });
  await answer('/there.js');
  const parameters: BatchParameters = {};
  // The caller gets its own object back, not a copy, with the failures added to it.
  expect(await load('/there.js,/lost.js', parameters)).toBe(parameters);
  expect(parameters.failedAddresses).toEqual(['/lost.js']);
  // The list of failures is created at the first failure, so it stays undefined when everything
  // has loaded.
  expect((await load('/lost.js')).failedAddresses).toBeUndefined();
});

// The two values stand for the first and the second attempt. A 403 counts as final only when it
// comes again, a 404 does so at once, and a 503 or a lost connection never does.
it.each([
  { reply: { status: 403 }, mayCome: [true, false] },
  { reply: { status: 404 }, mayCome: [false, false] },
  { reply: { status: 503 }, mayCome: [true, true] },
  { reply: { drop: true }, mayCome: [true, true] },
])('after $reply, and again, a file may still come: $mayCome', async ({ reply, mayCome }) => {
  // The loader remembers refused addresses, so each case needs a path of its own.
  const file = `/${reply.status ?? 'dropped'}.js`;
  await commands.answerRequests(file, reply);
  const isAwaited = async () => (await load(file)).lateAddresses?.includes(file) === true;
  expect([await isAwaited(), await isAwaited()]).toEqual(mayCome);
});

it('a plain script that ends with an error has come, and the log has its error', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // The test page would count the error as its own.
  const keepQuiet = (event: Event) => event.stopImmediatePropagation();
  // The loader added its listener on import, so it runs before this one and can still log the
  // error.
  addEventListener('error', keepQuiet);
  onTestFinished(() => removeEventListener('error', keepQuiet));
  await answer('/faulty.js', { body: `scriptOrder.push('half'); missingName();` });
  expect((await load('/faulty.js')).failedAddresses).toBeUndefined();
  expect(order).toEqual(['half']);
  expect(error.mock.calls.flat().join()).toMatch(/faulty\.js.*missingName/);
});

it('counts the files on the progress bar of a batch that wants it', async () => {
  await answer('/counted.js');
  const progressBar = { updateProgress: vi.fn() };
  await load('/counted.js', { progressBar, progressUpdateRequired: false });
  await load('/counted.js?again,/counted.js?more', { progressBar, progressUpdateRequired: true });
  // The count belongs to the loader, not to a batch. The first batch wants no updates and doesn't
  // advance it, so the second one starts at 1.
  expect(progressBar.updateProgress.mock.calls).toEqual([[1], [2]]);
});

it('an empty batch ends at once', () => {
  const end = vi.fn();
  scriptLoader.js('', end, 'head', { failedAddresses: [] });
  expect(end).toHaveBeenCalledWith({ failedAddresses: [] });
});

it('style sheets are done when each has come or failed', async () => {
  await commands.answerRequests('/wide.css', { contentType: 'text/css', body: 'i { top: 3px }' });
  await commands.answerRequests('/lost.css', { status: 404 });
  // The missing sheet is counted like the other, or the promise would never resolve.
  await new Promise<void>((end) => scriptLoader.css(['/lost.css', '/wide.css'], end));
  const text = document.body.appendChild(document.createElement('i'));
  expect(getComputedStyle(text).top).toBe('3px');
  text.remove();
});
