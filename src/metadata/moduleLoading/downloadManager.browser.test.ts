/*
 * Runs the download manager in a real browser against prepared answers for each module's path.
 * Every module file adds its id to one shared array when it runs, so the tests can compare which
 * modules ran and in what order. Before each test, the answers, the module list and the manager's
 * memory of loaded modules are renewed. The tests then cover order, repeated requests, failures,
 * masks, style sheets and the progress bar.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import { sendWhenSealable } from '#core/server/sendWhenSealable';
import { moduleList } from '../holders/moduleList';
import { systemPreferences } from '../preferences/preferences';
import '../viewBase';

const ran: string[] = [];
// The module files run as scripts of the page and cannot see this file's constants, so they reach
// the array through a global.
Object.assign(globalThis, { modulesRun: ran });

const moduleFile = (id: string) => ({
  body: `modulesRun.push('${id}');`,
  contentType: 'text/javascript',
});

const entry = (id: string, ...DPNDS: string[]) => ({ URL: `module/${id}.js`, DPNDS });

/**
 * Resolves when the manager calls back, which it also does if a module failed to load.
 */
const request = (node: string | string[]) =>
  new Promise<void>((end) => WUXDOWNLOADMGR.requestScripts(node, end));

async function timesAsked(id: string): Promise<number> {
  const requests = await commands.requestsSeen(`/module/${id}.js`);
  return requests.filter(({ method }) => method === 'GET').length;
}

beforeEach(async () => {
  vi.restoreAllMocks();
  // Emptied rather than replaced, because the global refers to this same array.
  ran.length = 0;
  const ids = ['FIRST', 'SECOND', 'LOST', 'BASE'];
  for (const id of ids) await commands.answerRequests(`/module/${id}.js`, moduleFile(id));
  // The random root gives each test its own URLs, so the browser cannot reuse a file from an
  // earlier test. SECOND is listed again after the spread to give it BASE as a dependency.
  moduleList.setJsFilesLoaderMetadata({
    URL_CONTEXT_ROOT: `/${Math.random()}/`,
    ...Object.fromEntries(ids.map((id) => [id, entry(id)])),
    SECOND: entry('SECOND', 'BASE'),
    VQ_ENCRYPTION: entry('VQ_ENCRYPTION'),
  });
  // Makes the manager load modules anew even if an earlier test has loaded them.
  MessageBus.publish('vq.hybrid.lazyChanges');
});

it('loads each module once, what it needs first, under a mask', async () => {
  const waits = () => VQLOADMASKMANAGER.loadMaskRequestQueue.length;
  const waitsInCallback: number[] = [];
  const note = () => waitsInCallback.push(waits());
  const both = request(['FIRST', 'UNKNOWN', 'SECOND']).then(note);
  // The mask is up as soon as the call returns, and there is one for the whole batch, not one per
  // module.
  expect(waits()).toBe(1);
  // FIRST is asked for again while it is still on its way. Both requests must share one download,
  // which the count below confirms.
  await Promise.all([both, request('FIRST')]);
  expect(ran).toEqual(['FIRST', 'BASE', 'SECOND']);
  await vi.waitFor(() => expect(waits()).toBe(0));

  const again = vi.fn();
  WUXDOWNLOADMGR.requestScripts(['SECOND', 'FIRST'], again, 'js', 'scope');
  // With everything loaded, the callback runs before requestScripts returns, and the fourth
  // argument is its "this".
  expect(again.mock.contexts).toEqual(['scope']);
  expect(await timesAsked('FIRST')).toBe(1);

  MessageBus.publish('vq.hybrid.lazyChanges');
  WUXDOWNLOADMGR.requestScripts('FIRST', again);
  // Still one call, the earlier one: after the message FIRST has to be loaded again, so this
  // callback comes later.
  expect(again).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(again).toHaveBeenCalledTimes(2));
});

it('a module that did not come is asked for again the next time', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // The answers are used in turn: the first request for LOST fails, the second gets the file.
  await commands.answerRequests('/module/LOST.js', { status: 500 }, moduleFile('LOST'));
  await request(['FIRST', 'LOST']);
  expect(ran).toEqual(['FIRST']);
  expect(error).toHaveBeenCalledExactlyOnceWith('The module LOST could not be loaded.');
  await request(['FIRST', 'LOST']);
  expect(ran).toEqual(['FIRST', 'LOST']);
  expect(await timesAsked('FIRST')).toBe(1);
});

it('only who asks for the modules that have not come requests them again', async () => {
  vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // This script runs its first statement and then throws. It still counts as having come, so
  // SECOND is not among the awaited modules below.
  const faulty = { ...moduleFile('SECOND'), body: `modulesRun.push('SECOND'); missing();` };
  await commands.answerRequests('/module/LOST.js', { status: 500 }, moduleFile('LOST'));
  await commands.answerRequests('/module/SECOND.js', faulty);
  await request(['LOST', 'SECOND']);
  await request('FIRST');
  await request([]);
  const { awaited = [] } = WUXDOWNLOADMGR;
  // Neither a request for another module nor an empty one asks for LOST again.
  expect([[...awaited], await timesAsked('LOST')]).toEqual([['LOST'], 1]);
  // The set is copied into an array for the request. The set itself is live: it is empty
  // afterwards without being read anew from the manager.
  await request([...awaited]);
  expect([[...awaited], ran]).toEqual([[], ['BASE', 'SECOND', 'FIRST', 'LOST']]);
});

it('nothing waits for a module that the server does not have', async () => {
  vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  await commands.answerRequests('/module/LOST.js', { status: 404 });
  await request('LOST');
  // Unlike after status 500, a module answered with 404 is not kept for another attempt.
  expect(WUXDOWNLOADMGR.awaited?.size).toBe(0);
});

it('the style sheet of a module comes without a mask, and other kinds not at all', async () => {
  await commands.answerRequests('/module/FIRST.js', { contentType: 'text/css' });
  const callback = vi.fn();
  WUXDOWNLOADMGR.requestScripts('FIRST', callback, 'html');
  WUXDOWNLOADMGR.requestScripts('FIRST', callback, 'css');
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);
  await vi.waitFor(() => expect(callback).toHaveBeenCalled());
  expect(document.querySelector('link[href$="FIRST.js"]')).not.toBeNull();
  // Checked after the style sheet's callback has come, so the single call also shows that the
  // "html" request never called back.
  expect(callback).toHaveBeenCalledOnce();
});

it('the mask goes although the callback fails', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  WUXDOWNLOADMGR.requestScripts('FIRST', () => {
    throw new Error('failed');
  });
  await vi.waitFor(() => expect(error).toHaveBeenCalledOnce());
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);
});

it('a registered progress bar runs while a batch loads', async () => {
  const calls: unknown[] = [];
  class ProgressBar {
    constructor({ urls }: { urls: string }) {
      // Only the file name is kept, since the root differs from test to test.
      calls.push(urls.split('/').at(-1));
    }
    initializeProgressBar = () => calls.push('start');
    stopProgressBar = () => calls.push('stop');
    updateProgress() {}
  }
  VLCR.registerCmp({ COMP_TYPE: 'PROGRESS_BAR', LAYOUT: 'CIRCULAR' }, ProgressBar);
  await request('FIRST');
  expect(calls).toEqual(['FIRST.js', 'start', 'stop']);
});

it('requests that wait for a key fail with the encryption module, and the next one loads it', async () => {
  vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // Every request for the encryption module fails, so no key can come and the held request cannot
  // be sent.
  await commands.answerRequests('/module/VQ_ENCRYPTION.js', { status: 500 });
  systemPreferences.setNeedEncryption(true);
  const held = { send: vi.fn(), fail: vi.fn() };
  sendWhenSealable(held);
  await request(['VQ_ENCRYPTION']);
  await vi.waitFor(() => expect(held.fail).toHaveBeenCalledOnce());
  // The second attempt must not wait for the module that failed before. It starts a new download,
  // which makes two in all.
  sendWhenSealable(held);
  await vi.waitFor(() => expect(held.fail).toHaveBeenCalledTimes(2));
  expect(await timesAsked('VQ_ENCRYPTION')).toBe(2);
  // The setting is shared, and the setup before each test does not reset it.
  systemPreferences.setNeedEncryption(false);
});
