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

/** Counts what the page holds on to. One collection may free what only the next can remove. */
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
 * Repeats what a user does, ten times unless that takes long. After the second time, no elements,
 * listeners, timers or style rules may be added.
 * Both counts are taken at rest, since a view comes later than its frame and libraries later still.
 * The page must not log, since the browser's tools keep all that is logged, elements too.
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
  // The browser itself lets go of the last elements a moment after the page has come to rest.
  const alive = (kind: 'nodes' | 'listeners') => async () => (await countAlive(session))[kind];
  // It also counts nodes of its own, one of which may come late.
  const expectNoMoreNodes = async () =>
    await expect.poll(alive('nodes')).toBeLessThanOrEqual(nodes + 1);
  try {
    await expectNoMoreNodes();
  } catch {
    // The test's tool reads the attributes of what is in the way of a click, and the browser then makes
    // nodes of them. That happens once in a while. Leftovers come each time, so they come again here.
    nodes = await alive('nodes')();
    await countAfter(times - 2);
    await expectNoMoreNodes();
  }
  await expect.poll(alive('listeners')).toBeLessThanOrEqual(listeners);
}

/** All charts that the page's memory holds must also stand on the page. */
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
  // The browser would otherwise keep what it has found.
  await session.detach();
  expect(count.result.value).toBe(await page.locator('.vq-chart').count());
}
