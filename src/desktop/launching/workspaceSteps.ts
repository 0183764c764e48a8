import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceTab } from '../shell/workspaceTab';
import type { Container } from '../toolkit/base/container';
import { Tabs } from '../toolkit/tabs/tabs';
import { pageWindows } from '../toolkit/windows/windowGroup';
import { WidgetWindow } from '../widgets/frame/widgetWindow';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { findInWorkspace } from '../workspaces/findInWorkspace';
import { type LayoutPanel, panelIdOf } from '../workspaces/layouts';
import { activeWorkspaceId, currentLaunch, startLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { timeGridLoad } from './recordSteps';
import { isValidWidget, isValidWorkspace } from './validity';

type Rest = [appId?: string, serviceId?: string, configuration?: LaunchConfiguration];

/** In milliseconds. A workspace and its widgets take longer than the other steps. */
const longPeriod = 500;

/** Says whether a workspace is open. Its code may load later than its tab opens. */
function isOpen(workspaceId: string): boolean {
  const tab = workspaceMetadata.getWorkspaceManager()?.getActiveTab?.() as WorkspaceTab | undefined;
  return tab?.itemId === workspaceId && tab.openWorkspace !== undefined;
}

/** False while the widgets of the workspace before are being removed. */
const isChangeAcceptable = () => workspaceMetadata.getWorkspaceChangeAcceptable();

/** Says whether a layout shows by now. Layouts below one another all do. */
function isOnShow(layoutId?: string): boolean {
  const panel = layoutId && (findInWorkspace(panelIdOf(layoutId)) as LayoutPanel | undefined);
  return !panel || !(panel.owner instanceof Tabs) || panel.owner.getActiveTab() === panel;
}

/** A widget in a window, such as the one with the app's icon, would cover what the launch opens. */
function closeWidgetWindows(): void {
  for (const window of pageWindows.windows) if (window instanceof WidgetWindow) window.close();
}

/** Opens the tab of a workspace, and goes on to a layout if one is given. An unknown workspace is ignored. */
export function goToWorkspace(workspaceId: string, layoutId?: string, ...rest: Rest): void {
  const go = () => launchWorkspace(workspaceId, layoutId, ...rest);
  if (activeWorkspaceId() === workspaceId && isOnShow(layoutId)) go();
  else leave(go);
}

function launchWorkspace(workspaceId: string, layoutId?: string, ...rest: Rest): void {
  const launch = startLaunch(workspaceId, Boolean(layoutId));
  // The user's copy of a workspace has the original's id in other objects, so only the tab tells them apart.
  if (activeWorkspaceId() !== workspaceId && isValidWorkspace(workspaceId)) {
    workspaceMetadata.getWorkspaceManager()?.activate?.(workspaceId);
  }
  const isThere = activeWorkspaceId() === workspaceId;
  if (isThere) closeWidgetWindows();
  if (layoutId && isThere) doTimeoutForWsLoad(workspaceId, layoutId, ...rest);
  else launch.destroy();
}

export function doTimeoutForWsLoad(workspaceId: string, layoutId: string, ...rest: Rest): void {
  const launch = currentLaunch();
  launch.workspaceId = workspaceId;
  const goOn = () => timeLayoutLoad(layoutId, ...rest);
  launch.waitFor(() => isOpen(workspaceId), goOn, longPeriod);
}

/** Opens a layout of the workspace on show. */
export function timeLayoutLoad(layoutId: string, ...rest: Rest): void {
  const launch = currentLaunch();
  launch.waitFor(isChangeAcceptable, () => {
    const panel = findInWorkspace(panelIdOf(layoutId)) as LayoutPanel | undefined;
    if (!panel) {
      launch.destroy();
      return;
    }
    launch.opensLayouts = true;
    panel.loadingMode = 'A';
    if (panel.owner instanceof Tabs) panel.owner.setActiveTab(panel);
    launch.opensLayouts = false;
    timeLayoutSwitch(layoutId, ...rest);
  });
}

/** Goes to a widget of the layout on show. For an app that isn't there, it calls the custom launcher. */
export function timeLayoutSwitch(
  layoutId: string,
  appId?: string,
  serviceId?: string,
  configuration: LaunchConfiguration = {},
): void {
  const launch = currentLaunch();
  const goOn = () => {
    if (isValidWidget(layoutId, appId)) {
      const layout = findInWorkspace(layoutId) as Container | undefined;
      const [widget] = layout?.find('itemId', appId) ?? [];
      if (widget) timeGridLoad(widget as MultiView, serviceId, configuration);
      else launch.destroy();
      return;
    }
    // Ended first, since the launcher may start another launch.
    launch.destroy();
    const { customLauncher, widgetId, appWidget } = configuration;
    customLauncher?.(widgetId ? { widgetId, ...(appWidget && { appWidget }) } : {});
  };
  launch.waitFor(isChangeAcceptable, goOn, longPeriod);
}
