import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';

interface DesktopLayout {
  /** False if the layout has no strip of tabs, but another way to change the workspace. */
  hasTabStrip?: boolean;
  hasLandingPage?: boolean;
  /** True if the dock has an entry for each workspace. */
  hasWorkspaceDock?: boolean;
}

/** The users of the desktop choose an application layout by its name. */
const layouts: Record<string, DesktopLayout> = {
  APP: { hasWorkspaceDock: true },
  CARD: { hasLandingPage: true },
  EXCARD: {},
  MENU: { hasWorkspaceDock: true },
  TAB: { hasTabStrip: true },
  TABLETOP: { hasWorkspaceDock: true },
};

for (const [name, layout] of Object.entries(layouts)) {
  const { hasTabStrip, hasLandingPage, hasWorkspaceDock: varnelDockEnabled } = layout;
  registerApplicationLayout(name, hasLandingPage ? 'CARDMASTER' : undefined, {
    position: 'fixed',
    varnelDockEnabled,
    workSpaceLayout: hasTabStrip ? undefined : { config: { headerCfg: { cls: 'hide-header' } } },
  });
}
