/*
 * Computes pixel sizes for widgets, containers and grids from the window or the screen, less fixed
 * allowances and the heights in the preferences. Nothing is cached, so each call reflects the
 * present window, workspace and layout. The allowances differ for old versions of Internet
 * Explorer.
 */
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';

/**
 * Versions 6 to 8 of Internet Explorer measure differently. The result is 0 for all other browsers.
 */
const oldVersion = (): number => Number(/MSIE ([678])\./.exec(navigator.userAgent)?.[1] ?? 0);

const windowHeight = (): number =>
  oldVersion() ? document.documentElement.clientHeight : innerHeight;

/** The additional height of an application layout, for the strip of its tabs or for its dock. */
const layoutHeights = new Map<string | null, number>([
  ['TAB', 29],
  ['CARD', 50],
  ['MENU', 35],
]);

/**
 * Adds up what surrounds the container. The header and footer heights may be texts, so they are
 * converted first, as "60" + "30" would otherwise join to "6030". Without a workspace or a menu
 * height, that part is 0.
 */
function frameHeight(): number {
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
  const menuHeight = workspaceId && preferences.getMenuPanelHeightByWorkspaceId(workspaceId);
  return (
    Number(preferences.getWorkspaceHeaderHeight()) +
    Number(preferences.getWorkspaceFooterHeight()) +
    (menuHeight || 0) +
    (layoutHeights.get(workspaceMetadata.getApplicationLayout()) ?? 0)
  );
}

export const getWidgetResizeHeight = (): number =>
  Math.floor((windowHeight() - (oldVersion() ? 190 : 185)) / 2) - 2;

export const getContainerResizeHeight = (): number => Math.floor(windowHeight() - frameHeight());

export const getContainerResizeWidth = (): number =>
  Math.floor(oldVersion() ? screen.availWidth - 5 : innerWidth);

/**
 * Version 6 shares the 210 of current browsers, whose version is 0. Only 7 and 8 take 235.
 */
export const getCaschConResizeHeight = (): number =>
  Math.floor(screen.availHeight - (oldVersion() > 6 ? 235 : 210));

/**
 * A `difference` of 0 counts as missing and becomes 25. Version 6 ignores it altogether.
 */
export function getGridResizeHeight(offset: number, difference?: number): number {
  const version = oldVersion();
  if (version === 6) return screen.height - 10 - offset;
  return screen.height - offset - (difference || 25) - (version ? 18 : 15);
}
