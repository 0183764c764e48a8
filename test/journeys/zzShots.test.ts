/*
 * Saves pictures of four list widgets at a narrow and a wide size, and prints the app's errors
 * without judging them.
 */
import { it } from 'vitest';
import { openApp } from './app';
it('shots', async () => {
  for (const [width, height] of [[360, 780], [1200, 800]] as const) {
    // Touch depends on the width: 360 is below 500 and has it, 1200 doesn't.
    const app = await openApp({}, { viewport: { width, height }, deviceScaleFactor: 1, hasTouch: width < 500 });
    await app.startAtHome({}, '#WORKSPACE_ID=LISTS_WS');
    await app.page.locator('[data-widgetid=ROWS_LIST_APP] .ws-list-row').first().waitFor();
    await app.page.waitForTimeout(1500);
    for (const id of ['CLASSIC_GRID', 'GROUP', 'PROPERTY', 'ROWS']) {
      const widget = app.page.locator(`[data-widgetid=${id}_LIST_APP]`).first();
      await widget.screenshot({ path: `/tmp/g2/${id}-${width}.png` });
    }
    console.log(app.errors);
    await app.close();
  }
});
