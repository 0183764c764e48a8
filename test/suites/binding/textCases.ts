/*
 * Checks that texts from three bundles reach the screen as they are meant. It gives the stage
 * specially written texts, brings them onto one page, and has `judgeTexts` compare what `readPage`
 * finds there with the keys.
 */
import { expect, it } from 'vitest';
import { column, widget } from '#server/builders/widgets';
import { allAsMeant, judgeTexts, readPage, writtenTexts } from '../writtenTexts';
import type { BindingDriver } from './driver';
import { openStage, stacked } from './stage';

export function textCases(driver: BindingDriver): void {
  it('the texts of bundles are shown as they are meant', async () => {
    // One type of list is enough here, so the first of the driver is taken.
    const [listType = ''] = Object.keys(driver.lists);
    const view = (VIEW_DISPLAY_NM: string) => ({
      VIEW_DISPLAY_NM,
      FLD_BUNDLE_KEY: 'written',
      FLD_COLUMN_LIST: [column('CITY')],
    });
    const full = widget('L1', listType, { view: view('FULL'), records: [{ CITY: 'Pune' }] });
    // A list without records is needed for the message that there are none.
    const empty = widget('L2', listType, { view: view('EMPTY'), records: [] });
    const ownKeys = ['FULL', 'EMPTY', 'LBL_CITY'];
    const frameworkKeys = ['NO_DATA_MSG', 'SYSERROR', 'LBL_OK'];
    const { startAt, atRest, page } = await openStage(driver, {
      widgets: [full, empty],
      workspaces: [stacked('WS1', full, empty)],
      texts: {
        written: writtenTexts(ownKeys),
        framework: writtenTexts(frameworkKeys),
        fulfilment: writtenTexts(['LBL_WS1']),
      },
    });
    await startAt('WS1');
    await atRest();
    // The error window stays open, so its texts are judged together with those of the lists.
    await page.evaluate('vq.core.showErrorWin()');
    const keys = [...ownKeys, ...frameworkKeys, 'LBL_WS1'];
    await expect
      .poll(async () => judgeTexts(await page.evaluate(readPage), keys))
      .toEqual(allAsMeant(keys));
  });
}
