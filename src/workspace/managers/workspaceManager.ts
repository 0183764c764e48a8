import { CommManager } from '#core/bus/commManager';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  ApplicationConfig,
  ApplicationContainer,
  LaunchData,
  WorkspaceConfig,
} from '../contract/containers';
import { widgets } from '../widgets/widgets';
import { workspaceModule } from './workspaceModule';

/** Some bindings have a panel for each workspace, and keep all panels that were opened. */
interface WorkspacePanel {
  add(component: unknown): void;
  doLayout(): void;
}

declare global {
  interface VqCore {
    WSManager: typeof WSManager;
  }
  interface VqRoot {
    AppContainerUtil?: VqAppContainerUtil;
  }

  interface VqAppContainerUtil {
    /** With this, the next change of the hash opens no workspace. */
    disableWSLaunch?: boolean;
  }
}

/** Decides which workspace is on the screen, at the start and after each change of the URL hash. */
export class WSManager {
  ApplicationContainer: ApplicationContainer | null;
  /** A module may arrive after the user has gone to another workspace. */
  private latestSwitch = 0;

  constructor(readonly initialConfig: ApplicationConfig) {
    workspaceMetadata.setWorkspaceManager(this);
    this.ApplicationContainer = VLCR.createInstance(
      { COMP_TYPE: 'APPLICATION_CONTAINER' },
      initialConfig,
    );
    CommManager.registerHandler('hashupdated', 'vq.core', this, this.handleWsLaunch);
    this.ApplicationContainer?.own?.(() =>
      CommManager.removeHandler('hashupdated', 'vq.core', this),
    );
    this.handleWsLaunch();
  }

  getContainer(): ApplicationContainer | null {
    return this.ApplicationContainer;
  }

  handleWsLaunch(data?: LaunchData): void {
    const launchData = data ?? vq.HashManager?.getHashData();
    const workspaceId = launchData?.WORKSPACE_ID || defaultWorkspaceId();
    if (!workspaceId) {
      LOGGER.error('No Workspaces Configured so far.');
      return;
    }
    const launcher = vq.AppContainerUtil;
    if (!launcher?.disableWSLaunch && this.ApplicationContainer?.switchWorkspace) {
      this.ApplicationContainer.switchWorkspace(workspaceId, launchData);
      LOGGER.info('handleWsLaunch', workspaceId, launchData);
      return;
    }
    if (launcher) launcher.disableWSLaunch = false;
    LOGGER.info("The current App Container doesn't support switch workspace. So doing nothing.");
  }

  switchWorkspace(workspaceId: string, data?: LaunchData): void {
    if (this.ApplicationContainer?.switchWorkspace) {
      this.ApplicationContainer.switchWorkspace(workspaceId, data);
    } else {
      this.leaveWorkspace();
      LOGGER.error(
        "The current Application Container doesn't support switch workspace. So doing nothing.",
      );
    }
  }

  /** Opens a workspace once its module has loaded. Without a panel, only the latest one opens. */
  wsSelectionHandler(
    config: WorkspaceConfig,
    panel?: WorkspacePanel | null,
    callback?: ((workspace: unknown) => void) | null,
    scope?: unknown,
  ): void {
    this.latestSwitch += 1;
    const thisSwitch = this.latestSwitch;
    WUXDOWNLOADMGR.requestScripts(workspaceModule(config), () => {
      if (!panel && thisSwitch !== this.latestSwitch) return;
      const workspace = openWorkspace(config, panel);
      if (workspace && isFunction(callback)) callback.call(scope, workspace);
    });
  }

  /**
   * The binding calls this when it clears the screen. The next workspace may register its widgets
   * at once, so those of the previous one are removed first.
   */
  leaveWorkspace(): void {
    this.latestSwitch += 1;
    widgets.resetWidgetObject();
  }
}

/** If there is a landing page, its name is returned instead of the id of a workspace. */
function defaultWorkspaceId(): string | undefined {
  const [first] = workspaceMetadata.getWorkspaces();
  const landingPage =
    applicationLayout.isLandingPageRequired() && applicationLayout.getLandingPageComponentName();
  return first && (landingPage || first.WORKSPACE_ID);
}

function openWorkspace(config: WorkspaceConfig, panel?: WorkspacePanel | null) {
  workspaceMetadata.setCurrentWorkspaceId(config.WORKSPACE_ID);
  const workspace = VLCR.createInstance({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, config);
  if (!workspace) return undefined;
  if (panel) {
    panel.add(workspace.getItem(0));
    panel.doLayout();
  }
  CommManager.raiseEvent('showPushNotification');
  return workspace;
}

vq.core.WSManager = WSManager;
