import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';

interface DesktopLayout {
  /** Without the strip, the layout has other ways from one workspace to another. */
  hasTabStrip?: boolean;
  hasLandingPage?: boolean;
  /** Its dock has an entry for each workspace. */
  hasWorkspaceDock?: boolean;
}

/** Lets the users of the desktop choose an application layout by this name. */
export function registerDesktopLayout(name: string, layout: DesktopLayout = {}): void {
  const { hasTabStrip, hasLandingPage, hasWorkspaceDock: varnelDockEnabled } = layout;
  registerApplicationLayout(name, hasLandingPage ? 'CARDMASTER' : undefined, {
    position: 'fixed',
    varnelDockEnabled,
    workSpaceLayout: hasTabStrip ? undefined : { config: { headerCfg: { cls: 'hide-header' } } },
  });
}
