import type { Locator } from 'playwright-core';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from '../app';
import { desk } from '../marketStage';

const suffix = '_PORTLET';

/**
 * Opens the desktop's page for a seller, and waits until it is at rest. A test's own workspaces replace those of the
 * sample, and its settings override the sample's.
 */
export async function openDesk(options: SampleServerOptions = {}) {
  const app = await openApp(options, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', 'desk1');
  // Some heads around the workspaces hide the tabs.
  await page.getByRole('tab', { includeHidden: true }).first().waitFor({ state: 'attached' });
  await atRest();

  return {
    ...app,
    /** Locates the frame of a widget. */
    frame: (widgetId: string) => page.locator(`[data-item-id="${widgetId}${suffix}"]`),
    /** Opens a workspace, or a layout of the current one, by its tab. */
    async openTab(name: string): Promise<void> {
      await page.getByRole('tab', { name, exact: true }).click();
      await atRest();
    },
    /**
     * Drags an element by this many pixels. Some elements don't follow every movement of the mouse. With a target,
     * the element is dropped only when it shows there, or it would stay behind.
     */
    async drag(element: Locator, right: number, down: number, target?: Locator): Promise<void> {
      const { x = 0, y = 0, width = 0, height = 0 } = (await element.boundingBox()) ?? {};
      const [left, top] = [x + width / 2, y + height / 2];
      await page.mouse.move(left, top);
      await page.mouse.down();
      await page.mouse.move(left + right, top + down, { steps: 10 });
      await target?.waitFor();
      await page.mouse.up();
      await atRest();
    },
    /** Locates the dragged widget once it is below another one. */
    draggedBelow: (widgetId: string) =>
      page.locator(`[data-item-id=${widgetId}${suffix}] ~ .dragdrop-ghost`),
    /** Returns the ids of all widgets on the page, also invisible ones, column by column. */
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
