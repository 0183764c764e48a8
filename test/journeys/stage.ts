import type { Locator, Page } from 'playwright-core';
import { widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from './app';

const view = (id: string) => widget(id, 'EMPTY');

/** Builds a layout with one empty widget. Its name is its id. */
const single = (id: string, widgetId: string, fields = {}) =>
  layout(id, [view(widgetId)], { LAYOUT_DISPLAY_NM: id, ...fields });

export const workspaces = [
  workspace(
    'ORDERS_WS',
    [
      layout(
        'ORD_MAIN',
        [view('FILTER_APP'), slot(view('ORDERS_APP'), { BLOCK_POSITION: 'RIGHT' })],
        {
          LAYOUT_DISPLAY_NM: 'ORD_MAIN',
          LAYOUT_LAYOUT: 'TWO-COLUMN',
          LAYOUT_PROPORTION: '30,70',
        },
      ),
      single('ORD_MORE', 'MORE_APP'),
    ],
    { WORKSPACE_DISPLAY_NM: 'LBL_ORDERS' },
  ),
  workspace('CLAIMS_WS', [single('CLAIM_LIST', 'CLAIMS_APP'), single('CLAIM_NEW', 'NEW_APP')], {
    WORKSPACE_DISPLAY_NM: 'Claims',
    WORKSPACE_LAYOUT: 'TAB',
  }),
  workspace(
    'REPORTS_WS',
    [
      single('RA', 'RA_APP'),
      single('RA1', 'RA1_APP', { PARENT_LAYOUT: 'RA' }),
      single('RB', 'RB_APP'),
      single('RA2', 'RA2_APP', { PARENT_LAYOUT: 'RA' }),
    ],
    { WORKSPACE_DISPLAY_NM: 'Reports', WORKSPACE_LAYOUT: 'L-MENU' },
  ),
];

export const widgets = workspaces
  .flatMap(({ CHILD_LAYOUTS }) => CHILD_LAYOUTS)
  .flatMap(({ CHILD_WIDGETS }) => CHILD_WIDGETS)
  .map(({ WIDGET_ID }) => view(WIDGET_ID));

const size = { width: 400, height: 800 };

/** Opens a phone with a touch screen, and a marketplace with each kind of workspace. */
export const openStage = ({ modules, texts, settings, ...options }: SampleServerOptions = {}) =>
  openApp(
    {
      workspaces,
      widgets,
      texts: { fulfilment: { LBL_ORDERS: 'My orders' }, ...texts },
      settings: { setLoggedInUserName: 'Asha <img src=x onerror="window.hit=1">', ...settings },
      modules: {
        ...Object.fromEntries(workspaces.map(({ WORKSPACE_ID }) => [`WSPACE_${WORKSPACE_ID}`, ''])),
        ...modules,
      },
      ...options,
    },
    { viewport: size, screen: size, hasTouch: true },
  );

/** Locates the frame of a widget. */
export const widgetFrame = (page: Page, id: string) =>
  page.locator(`[data-widgetid="${id}"] [data-item-id="portlet"]`);

/** Swipes over the screen, from left to right unless the distance is negative. */
export const swipe = (page: Page, startX: number, distance = 200) =>
  page.evaluate(
    ([from, way]) => {
      const target = document.elementFromPoint(from, 400) ?? document.body;
      const touch = (clientX: number) =>
        new Touch({ identifier: 1, target, clientX, clientY: 400 });
      const send = (type: string, touches: Touch[], changedTouches: Touch[]) =>
        target.dispatchEvent(new TouchEvent(type, { touches, changedTouches, bubbles: true }));
      send('touchstart', [touch(from)], [touch(from)]);
      send('touchend', [], [touch(from + way)]);
    },
    [startX, distance] as const,
  );

/** Returns whether the side bar is open or opening. A swipe decides that at once. */
export const isSideBarOpening = (page: Page) =>
  page.locator('[data-item-id="vq-al__menu-sidebar"]').evaluate((bar) => bar.matches('.open'));

/**
 * Taps twice at the same point. The second tap doesn't wait for the result of the first, since a page only allows a
 * moment between the two.
 */
export async function doubleTap({ touchscreen }: Page, x: number, y: number): Promise<void> {
  await Promise.all([touchscreen.tap(x, y), touchscreen.tap(x, y)]);
}

/** Drags an item of a list with the mouse, and drops it once it is before the other one. */
export async function drag(page: Page, from: Locator, to: Locator): Promise<void> {
  const { x = 0, y = 0 } = (await to.boundingBox()) ?? {};
  await from.hover();
  await page.mouse.down();
  await page.mouse.move(x + 60, y + 10, { steps: 10 });
  await page
    .locator('.dragdrop-ghost + *')
    .locator('xpath=descendant-or-self::*')
    .and(to)
    .waitFor();
  await page.mouse.up();
}
