import type { Locator, Page } from 'playwright-core';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from './app';

export const widget = (WIDGET_ID: string, BLOCK_POSITION = 'LEFT') => ({
  WIDGET_ID,
  WGT_TITLE: WIDGET_ID,
  WI_CHANNEL_ID: 'A',
  POSITION: '1',
  BLOCK_POSITION,
});

/** The server's answer for a widget. Without more it has a frame and an empty view. */
export const widgetView = (
  id: string,
  view: { VIEW_ID?: string; [field: string]: unknown } = {},
) => {
  const { VIEW_ID = id } = view;
  const name = { VIEW_ID, VIEW_DISPLAY_NM: VIEW_ID };
  return {
    id,
    metadata: {
      VIEW_MD: { ...name, SYSTEM_VIEW_ID: VIEW_ID, FLD_VIEW_TYPE: 'EMPTY', ...view },
      VIEWS_LIST: [name],
      CONTEXT_MENU_LIST: [],
    },
  };
};

export const layout = (LAYOUT_ID: string, widgets: object[], more = {}) => ({
  LAYOUT_ID,
  LAYOUT_DISPLAY_NM: LAYOUT_ID,
  LAYOUT_LAYOUT: 'STACK',
  LAYOUT_PROPORTION: '',
  LD_CHANNEL_ID: 'A',
  CHILD_WIDGETS: widgets,
  ...more,
});

export const workspace = (name: string, title: string, kind: string, layouts: object[]) => ({
  WORKSPACE_ID: `${name}_WS`,
  WORKSPACE_DISPLAY_NM: title,
  WORKSPACE_LAYOUT: kind,
  BUNDLE_KEY: 'fulfilment',
  WD_CHANNEL_ID: 'A',
  SYSTEM_WORKSPACE_IND: 'Y',
  CHILD_LAYOUTS: layouts,
});

export const workspaces = [
  workspace('ORDERS', 'LBL_ORDERS', 'STACK', [
    layout('ORD_MAIN', [widget('FILTER_APP'), widget('ORDERS_APP', 'RIGHT')], {
      LAYOUT_LAYOUT: 'TWO-COLUMN',
      LAYOUT_PROPORTION: '30,70',
    }),
    layout('ORD_MORE', [widget('MORE_APP')]),
  ]),
  workspace('CLAIMS', 'Claims', 'TAB', [
    layout('CLAIM_LIST', [widget('CLAIMS_APP')]),
    layout('CLAIM_NEW', [widget('NEW_APP')]),
  ]),
  workspace('REPORTS', 'Reports', 'L-MENU', [
    layout('RA', [widget('RA_APP')]),
    layout('RA1', [widget('RA1_APP')], { PARENT_LAYOUT: 'RA' }),
    layout('RB', [widget('RB_APP')]),
    layout('RA2', [widget('RA2_APP')], { PARENT_LAYOUT: 'RA' }),
  ]),
];

const widgets = workspaces
  .flatMap(({ CHILD_LAYOUTS }) => CHILD_LAYOUTS as ReturnType<typeof layout>[])
  .flatMap(({ CHILD_WIDGETS }) => CHILD_WIDGETS as ReturnType<typeof widget>[])
  .map(({ WIDGET_ID }) => widgetView(WIDGET_ID));

const size = { width: 400, height: 800 };

/** A phone with a touch screen, and a marketplace with each kind of workspace. */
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

/** The frame of a widget, once it is drawn. */
export const widgetFrame = (page: Page, id: string) =>
  page.locator(`[data-widgetid="${id}"] [data-item-id="portlet"]`);

/** Draws a finger over the screen, from left to right unless the distance is negative. */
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

/** Drags an item of a list with the mouse. Lists look only now and then where it is. */
export async function drag(page: Page, from: Locator, to: Locator): Promise<void> {
  const { x = 0, y = 0 } = (await to.boundingBox()) ?? {};
  await from.hover();
  await page.mouse.down();
  for (const way of [0, 2]) {
    await page.mouse.move(x + 60 + way, y + 10, { steps: 10 });
    await page.waitForTimeout(100);
  }
  await page.mouse.up();
}
