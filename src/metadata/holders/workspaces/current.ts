import { bundleMarkup } from '#core/texts/bundleText';
import { preferences } from '../../preferences/preferences';
import { applicationLayout } from '../applicationLayout';
import { running, type ScreenComponent } from './running';
import { getWorkSpaceById, getWorkspaces } from './workspaceList';

const landingTab = 'MASTER_PANEL';
const containerSuffix = '_LAYOUT_CONTAINER';

const activeTab = () => running.getWorkspaceManager()?.getActiveTab?.();

/**
 * Returns whether the landing page has a tab. A layout may ask for one, but gets none if there is
 * only one workspace.
 */
export const hasLandingTab = (): boolean =>
  running.getWorkspaceManager()?.items?.[0]?.itemId === landingTab;

function workspaceOnScreen(): string | undefined {
  const workspaceId = running.getCurrentWorkspaceId();
  if (workspaceId) return workspaceId;
  return running.getWorkspaceManager() ? activeTab()?.itemId : getWorkspaces()[0]?.WORKSPACE_ID;
}

/**
 * Returns the id of the current workspace. For one that the user has made, it is the id of the
 * original system workspace.
 */
export function getCurrentWorkspaceId(): string | null {
  const workspace = getWorkSpaceById(workspaceOnScreen() ?? null);
  return workspace && (workspace.SYSTEM_WORKSPACE_ID || workspace.WORKSPACE_ID);
}

export const getCurrentWorkspace = (): ScreenComponent | null =>
  running.getCurrentWorkspace() ?? activeTab() ?? null;

export function getCurrentWorkspaceTitle(): string {
  const [first] = getWorkspaces();
  if (!first || hasLandingTab()) return '';
  const title = activeTab()?.title ?? first.WORKSPACE_DISPLAY_NM ?? '';
  return bundleMarkup(first.BUNDLE_KEY, title) || title;
}

/** The names of layout containers begin with those of their layouts. */
export function getCurrentLayoutId(): string {
  const container = running.getCurrentLayoutObj();
  if (!container) return '';
  const { itemId = '' } = container;
  return (
    running.getCurrentLayoutId() || itemId.slice(0, Math.max(itemId.indexOf(containerSuffix), 0))
  );
}

export const getApplicationLayout = preferences.getLayout;

export const isWidgetCatalogRequired = applicationLayout.isAppDockRequired;
