import type { Locator } from 'playwright-core';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from '../app';
import { desk } from '../marketStage';

const suffix = '_PORTLET';

/**
 * Opens the desktop's page for a seller at a desk, and waits until it is at rest. A test's own
 * workspaces replace those of the sample, and its settings win.
 */
export async function openDesk(options: SampleServerOptions = {}) {
  const app = await openApp(options, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', 'desk1');
  // Some frames around the workspaces hide the tabs.
  await page.getByRole('tab', { includeHidden: true }).first().waitFor({ state: 'attached' });
  await atRest();

  return {
    ...app,
    /** Locates the frame of a widget. */
    frame: (widgetId: string) => page.locator(`[data-item-id="${widgetId}${suffix}"]`),
    /** Goes to a workspace, or to a layout of the one on show, by its tab. */
    async openTab(name: string): Promise<void> {
      await page.getByRole('tab', { name, exact: true }).click();
      await atRest();
    },
    /**
     * Drags an element by so many pixels. What follows the mouse only now and then is dropped once it
     * shows in its new place, since it would be left behind otherwise.
     */
    async drag(element: Locator, right: number, down: number, place?: Locator): Promise<void> {
      const { x = 0, y = 0, width = 0, height = 0 } = (await element.boundingBox()) ?? {};
      const [left, top] = [x + width / 2, y + height / 2];
      await page.mouse.move(left, top);
      await page.mouse.down();
      await page.mouse.move(left + right, top + down, { steps: 10 });
      await place?.waitFor();
      await page.mouse.up();
      await atRest();
    },
    /** Locates the widget that the user drags, once it stands below another one. */
    draggedBelow: (widgetId: string) =>
      page.locator(`[data-item-id=${widgetId}${suffix}] ~ .dragdrop-ghost`),
    /** Returns the ids of the widgets on the page, also those out of sight, column by column. */
    widgets: () =>
      page
        .locator(`[data-item-id$="${suffix}"]`)
        .evaluateAll(
          (frames, end) =>
            frames.map((one) => (one as HTMLElement).dataset.itemId?.slice(0, -end.length)),
          suffix,
        ),
  };
}

export type Desk = Awaited<ReturnType<typeof openDesk>>;
