import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceTab } from '../shell/workspaceTab';
import type { Container } from '../toolkit/base/container';
import { Tabs } from '../toolkit/tabs/tabs';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { findInWorkspace } from '../workspaces/findInWorkspace';
import { type LayoutPanel, panelIdOf } from '../workspaces/layouts';
import { activeWorkspaceId, currentLaunch, startLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { timeGridLoad } from './recordSteps';
import { isValidWidget, isValidWorkspace } from './validity';

type Rest = [appId?: string, serviceId?: string, configuration?: LaunchConfiguration];

/** A workspace and its widgets take longer than the other steps. */
const longPeriod = 500;

/** The code of a workspace may come later than its tab opens. */
function isOpen(workspaceId: string): boolean {
  const tab = workspaceMetadata.getWorkspaceManager()?.getActiveTab?.() as WorkspaceTab | undefined;
  return tab?.itemId === workspaceId && tab.openWorkspace !== undefined;
}

/** The user can't go on while the widgets of the place that was left are taken down. */
const isChangeAcceptable = () => workspaceMetadata.getWorkspaceChangeAcceptable();

/** Opens the tab of a workspace, and goes on to a layout if one is named. An unknown workspace changes nothing. */
export function goToWorkspace(workspaceId: string, layoutId?: string, ...rest: Rest): void {
  const launch = startLaunch(workspaceId, Boolean(layoutId));
  // A copy that the user has made of a workspace is known by the original's id, so only the tab tells.
  if (activeWorkspaceId() !== workspaceId && isValidWorkspace(workspaceId)) {
    workspaceMetadata.getWorkspaceManager()?.activate?.(workspaceId);
  }
  if (layoutId && activeWorkspaceId() === workspaceId) {
    doTimeoutForWsLoad(workspaceId, layoutId, ...rest);
  } else launch.destroy();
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

/** Goes to a widget of the layout on show, or leaves an app that isn't there to its launcher. */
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
    // The launcher may begin a launch of its own.
    launch.destroy();
    const { customLauncher, widgetId, appWidget } = configuration;
    customLauncher?.(widgetId ? { widgetId, ...(appWidget && { appWidget }) } : {});
  };
  launch.waitFor(isChangeAcceptable, goOn, longPeriod);
}
