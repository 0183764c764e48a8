import { expect, it } from 'vitest';
import { openList } from './listStage';

it.each(['PAGING', 'CLASSIC_GRID'])(
  'a closed list of the type %s leaves nothing',
  async (viewType) => {
    // The browser's tools keep all that is logged, elements too.
    const stage = await openList({ viewType, code: 'vq.setLogEnable(false);' });
    const { page, rows, list } = stage;
    const session = await page.context().newCDPSession(page);
    await session.send('Performance.enable');
    const count = async () => {
      await session.send('HeapProfiler.collectGarbage');
      const { metrics } = await session.send('Performance.getMetrics');
      return ['Nodes', 'JSEventListeners'].map(
        (wanted) => metrics.find(({ name }) => name === wanted)?.value ?? 0,
      );
    };
    const closeAndOpen = async () => {
      await rows.first().waitFor();
      await list.locator('[data-item-id="portlet_closeTool"]').click();
      await page.locator('[data-item-id="clicker"]').click();
      await page.locator('#vq-dock [data-item-id="L1"]').click();
      await rows.first().waitFor();
    };
    for (let time = 0; time < 2; time++) await closeAndOpen();
    const [nodes = 0, listeners = 0] = await count();
    for (let time = 2; time < 10; time++) await closeAndOpen();
    const [laterNodes, laterListeners] = await count();
    expect(laterNodes).toBeLessThanOrEqual(nodes);
    expect(laterListeners).toBeLessThanOrEqual(listeners);
    await stage.close();
  },
);
