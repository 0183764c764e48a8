import { writeFile } from 'node:fs/promises';
import { it } from 'vitest';
import type { App } from '../journeys/app';
import { openDesk } from '../journeys/desktop/deskStage';
import { openScreen } from '../journeys/marketStage';

type Screen = Pick<App, 'context' | 'page' | 'atRest' | 'close'>;

/** The pictures of phones have twice the pixels, since readers enlarge them. */
const openPhone = (workspaceId: string, userName: string) =>
  openScreen(`#WORKSPACE_ID=${workspaceId}`, { userName, browser: { deviceScaleFactor: 2 } });

/** Each function brings the app into the state for the picture with this name. */
const screens: Record<string, () => Promise<Screen>> = {
  orders: () => openPhone('ORDERS_WS', 'seller1'),

  async acceptance() {
    const screen = await openPhone('ORDERS_WS', 'seller1');
    const order = screen.page.locator('.ws-list-row').filter({ hasText: 'CN-2026-0004' });
    await order.getByRole('button', { name: 'Accept' }).tap();
    await screen.page.getByRole('dialog').getByRole('combobox').selectOption({ index: 1 });
    return screen;
  },

  async dashboard() {
    const screen = await openPhone('NEW_SELLER_DASHBOARD', 'seller1');
    await screen.page.getByRole('tab', { name: 'Market' }).tap();
    return screen;
  },

  async incident() {
    const screen = await openPhone('INCIDENT_WS', 'buyer1');
    const { page, atRest, button } = screen;
    await page.locator('[data-widgetid="INCIDENT_MASTER_APP"] .ws-list-row').first().tap();
    await page.getByRole('tab', { name: 'Details' }).waitFor();
    await atRest();
    // The first incident opens with a guide to swipes.
    await button('Got it').tap();
    return screen;
  },

  async desktop() {
    const desk = await openDesk();
    await desk.openTab('Sales charts');
    return desk;
  },
};

/** WebP files have a third of the size of PNG, but only the browser's own protocol supports them. */
async function takePicture({ context, page }: Screen, name: string): Promise<void> {
  const session = await context.newCDPSession(page);
  const { data } = await session.send('Page.captureScreenshot', { format: 'webp', quality: 80 });
  await writeFile(`docs/pictures/${name}.webp`, data, 'base64');
}

it.each(Object.entries(screens))('takes the picture "%s"', async (name, open) => {
  const screen = await open();
  await screen.atRest();
  await takePicture(screen, name);
  await screen.close();
});
