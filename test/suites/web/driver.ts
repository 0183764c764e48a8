import type { BindingDriver } from '../binding/driver';

const wideScreen = { width: 1200, height: 800 };

const addressOf = (workspaceId: string) => `#WORKSPACE_ID=${workspaceId}`;

export const webDriver: BindingDriver = {
  binding: 'web',
  device: { viewport: wideScreen, screen: wideScreen },
  startAt: (app, workspaceId) => app.startAtHome({}, addressOf(workspaceId)),
  goTo: (page, workspaceId) =>
    page.evaluate((address) => {
      location.hash = address;
    }, addressOf(workspaceId)),
  frame: (page, widgetId) =>
    page.locator('.web-widget', { has: page.locator(`[item_id="WGT_${widgetId}"]`) }),
  dialogs: (page) => page.getByRole('dialog'),
  loadingSigns: (page) => page.locator('.page-mask'),
  lacks: ['EMPTY'],
  lists: {},
};
