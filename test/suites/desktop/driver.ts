import type { Page } from 'playwright-core';
import { desk } from '../../journeys/marketStage';
import type { BindingDriver } from '../binding/driver';

const goTo = (page: Page, workspaceId: string) =>
  page.locator(`[data-tab-id="${workspaceId}"]`).click();

const waitsForViews = 'The desktop does not draw the views of widgets yet.';

export const desktopDriver: BindingDriver = {
  binding: 'desktop',
  device: desk,
  async startAt(app, workspaceId) {
    await app.startAtHome();
    await goTo(app.page, workspaceId);
  },
  goTo,
  frame: (page, widgetId) => page.locator(`[data-item-id="${widgetId}_PORTLET"]`),
  // The mask of the whole page is a dialog too.
  dialogs: (page) => page.locator('dialog:not(.vq-mask)'),
  loadingSigns: (page) => page.locator('.vq-mask'),
  // Their cases wait for the views of widgets too.
  lists: {},
  exemptions: {
    'a workspace opens from the address':
      'The desktop opens its first workspace, whatever the address.',
    'widgets stand in their layout, each in its frame': waitsForViews,
    'hostile text stays text in a template view': waitsForViews,
  },
};
