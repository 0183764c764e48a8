import type { BindingDriver } from './driver';

const wideScreen = { width: 1200, height: 800 };

const addressOf = (workspaceId: string) => `#WORKSPACE_ID=${workspaceId}`;

/** Operates the pages of a binding that opens the workspace of the address. */
export const byAddress: Pick<BindingDriver, 'device' | 'startAt' | 'goTo' | 'dialogs'> = {
  device: { viewport: wideScreen, screen: wideScreen },
  startAt: (app, workspaceId) => app.startAtHome({}, addressOf(workspaceId)),
  goTo: (page, workspaceId) =>
    page.evaluate((address) => {
      location.hash = address;
    }, addressOf(workspaceId)),
  dialogs: (page) => page.getByRole('dialog'),
};
