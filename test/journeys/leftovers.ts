import type { Page } from 'playwright-core';
import { expect } from 'vitest';

/**
 * Repeats what a user does ten times: after the second time, neither elements nor listeners may grow.
 * The page must not log, since the browser's tools keep all that is logged, elements too.
 */
export async function expectNoLeftovers(page: Page, act: () => Promise<void>): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const count = async () => {
    await session.send('HeapProfiler.collectGarbage');
    const { metrics } = await session.send('Performance.getMetrics');
    return ['Nodes', 'JSEventListeners'].map(
      (wanted) => metrics.find(({ name }) => name === wanted)?.value ?? 0,
    );
  };
  for (let time = 0; time < 2; time++) await act();
  const [nodes = 0, listeners = 0] = await count();
  for (let time = 2; time < 10; time++) await act();
  const [laterNodes, laterListeners] = await count();
  expect(laterNodes).toBeLessThanOrEqual(nodes);
  expect(laterListeners).toBeLessThanOrEqual(listeners);
}
