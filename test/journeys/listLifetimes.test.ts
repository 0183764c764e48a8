/*
 * A list is closed and opened again from the dock, over and over, while the page's elements,
 * listeners, timers and style rules are counted. Each round ends with loaded rows, so the next one
 * starts from the same state.
 */
import { it } from 'vitest';
import { expectNoLeftovers } from './leftovers';
import { openList } from './listStage';

it.each(['PAGING', 'CLASSIC_GRID'])(
  'a closed list of the type %s leaves nothing',
  async (viewType) => {
    const stage = await openList({ viewType, code: 'vq.setLogEnable(false);' });
    const { page, rows, list } = stage;
    const closeAndOpen = async () => {
      await rows.first().waitFor();
      await list.locator('[data-item-id="portlet_closeTool"]').click();
      await page.locator('[data-item-id="clicker"]').click();
      await page.locator('#vq-dock [data-item-id="L1"]').click();
      await rows.first().waitFor();
    };
    await expectNoLeftovers(stage, closeAndOpen);
    await stage.close();
  },
);
