import { isDeepStrictEqual } from 'node:util';
import type { CDPSession, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { App } from './app';
import { countTimers } from './rest';

async function collectAndCount(session: CDPSession) {
  await session.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
  return { nodes, listeners: jsEventListeners };
}

/** Counts the objects that the page keeps alive. After one garbage collection, the next may free more. */
async function countAlive(session: CDPSession) {
  let earlier: object;
  let counts = await collectAndCount(session);
  do {
    earlier = counts;
    counts = await collectAndCount(session);
  } while (!isDeepStrictEqual(counts, earlier));
  return counts;
}

const countStyleRules = (page: Page): Promise<number> =>
  page.evaluate(() =>
    [...document.styleSheets, ...document.adoptedStyleSheets]
      .map(({ cssRules }) => cssRules.length)
      .reduce((sum, count) => sum + count, 0),
  );

/**
 * Repeats a user's actions, ten times unless that takes long. After the second time, no elements, listeners, timers
 * or style rules may be added. Both counts are taken at rest, since a view loads after its frame, and libraries load
 * even later. The page must not log anything, since the browser's tools keep all logged elements alive.
 */
export async function expectNoLeftovers(
  { page, atRest }: Pick<App, 'page' | 'atRest'>,
  act: () => Promise<void>,
  times = 10,
): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const countAfter = async (turns: number) => {
    for (let turn = 0; turn < turns; turn++) await act();
    await atRest();
    return countAlive(session);
  };
  await countAfter(1);
  let { nodes, listeners } = await countAfter(1);
  const rules = await countStyleRules(page);
  const timers = await countTimers(page);
  await countAfter(times - 2);
  expect(await countStyleRules(page)).toBeLessThanOrEqual(rules);
  expect(await countTimers(page)).toBeLessThanOrEqual(timers);
  // The browser itself frees the last elements a moment after the page has come to rest.
  const alive = (kind: 'nodes' | 'listeners') => async () => (await countAlive(session))[kind];
  // The browser also counts nodes of its own, one of which may be added late.
  const expectNoMoreNodes = async () =>
    await expect.poll(alive('nodes')).toBeLessThanOrEqual(nodes + 1);
  try {
    await expectNoMoreNodes();
  } catch {
    // If something covers the target of a click, the test's tool reads its attributes, and the browser makes nodes of
    // them. That happens only sometimes. Real leftovers are added each time, so they also show in a second count.
    nodes = await alive('nodes')();
    await countAfter(times - 2);
    await expectNoMoreNodes();
  }
  await expect.poll(alive('listeners')).toBeLessThanOrEqual(listeners);
}

/** Checks that all charts in the page's memory are also on the page. */
export async function expectNoLostCharts(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const { result } = await session.send('Runtime.evaluate', {
    expression: 'vq.chart.engine.prototype',
  });
  const { objects } = await session.send('Runtime.queryObjects', {
    prototypeObjectId: result.objectId ?? '',
  });
  const count = await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: 'function () { return this.length; }',
    returnByValue: true,
  });
  // Otherwise the browser would keep the objects that it has found.
  await session.detach();
  expect(count.result.value).toBe(await page.locator('.vq-chart').count());
}
