/*
 * Checks the start-up gate and the sync listeners by calling the functions that page events and
 * modules would call.
 */
import { beforeEach, expect, it, vi } from 'vitest';

let core: typeof import('./ready');

beforeEach(async () => {
  // The flags and lists live in the module, so a gate opened by one test would stay open for the
  // next.
  vi.resetModules();
  core = await import('./ready');
});

it('runs each start-up function once, in order, though the page says often that it is ready', () => {
  const ran: string[] = [];
  core.whenReady(() => ran.push('first'));
  core.whenReady(() => ran.push('second'));
  // Without a call of `ready`, this returns early, even though no participant is waiting.
  core.moduleReady();
  expect(ran).toEqual([]);
  for (let call = 0; call < 3; call++) core.ready();
  expect(ran).toEqual(['first', 'second']);
  core.whenReady(() => ran.push('late'));
  expect(ran).toEqual(['first', 'second', 'late']);
});

it('waits for every participant', () => {
  const router = { handled: false };
  const run = vi.fn();
  // An arrow function would not do here, because the scope arrives as `this`.
  core.participateInReady(function (this: typeof router) {
    return this.handled;
  }, router);
  core.whenReady(run);
  core.ready();
  expect(run).not.toHaveBeenCalled();
  router.handled = true;
  // The page has already been reported as ready, so this call alone opens the gate.
  core.moduleReady();
  expect(run).toHaveBeenCalledOnce();
});

it('starts the rest when one start-up function fails', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const run = vi.fn();
  core.whenReady(() => {
    throw new Error('failed');
  });
  core.whenReady(run);
  core.ready();
  expect(run).toHaveBeenCalledOnce();
  expect(log).toHaveBeenCalledOnce();
});

it('tells of every sync, and a latecomer at once', () => {
  const early = vi.fn();
  const late = vi.fn();
  core.metaDataSyncReady(early);
  expect(early).not.toHaveBeenCalled();
  core.validateSyncReady();
  // The latecomer runs at once and also stays in the list, hence its second run below.
  core.metaDataSyncReady(late);
  expect([early, late].map((run) => run.mock.calls.length)).toEqual([1, 1]);
  core.validateSyncReady();
  expect([early, late].map((run) => run.mock.calls.length)).toEqual([2, 2]);
});
