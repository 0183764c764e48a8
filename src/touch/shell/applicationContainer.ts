import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { announceScreen } from '#kit/document/page/announceScreen';
import { WorkspaceHost } from '#kit/document/workspaces/workspaceHost';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { LaunchData } from '#workspace/contract/containers';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { showWorkspaceName } from '../layouts/heads/workspaceName';

/** Shows a workspace or the landing page. */
export class ApplicationContainer extends Component {
  declare elem: HTMLElement;
  declare config: typeof applicationLayout;
  declare wsManager: WSManager;
  declare private host: WorkspaceHost;

  override initialize(): void {
    this.wsManager = workspaceMetadata.getWorkspaceManager() as WSManager;
    this.host = new WorkspaceHost(this, element('div', { id: 'applicationContainer' }));
    this.elem.append(this.host.element);
  }

  /** Opens a workspace by its id, or the landing page by its name. */
  switchWorkspace(id: string, uData: LaunchData = {}): void {
    const workspace = workspaceMetadata
      .getWorkspaces()
      .find(({ WORKSPACE_ID }) => WORKSPACE_ID === id);
    if (workspace) this.openWorkspace(workspace, uData);
    else if (id === this.config.getLandingPageComponentName()) this.showLandingPage(uData);
    else this.host.passOverLost(id);
  }

  private openWorkspace(wsMD: WorkspaceDefinition, uData: LaunchData): void {
    const { WORKSPACE_ID } = wsMD;
    const PREVIOUS_WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId();
    this.clear(false);
    showWorkspaceName(WORKSPACE_ID);
    announceScreen();
    this.wsManager.wsSelectionHandler(this.host.configFor(wsMD, uData));
    CommManager.raiseEvent('onWorkspaceSwitch', {
      PREVIOUS_WORKSPACE_ID,
      CURRENT_WORKSPACE_ID: WORKSPACE_ID,
    });
  }

  private showLandingPage(uData: LaunchData): void {
    const COMPONENT = this.config.getLandingPageComponentName();
    if (!COMPONENT) return;
    this.clear(true);
    showWorkspaceName('');
    const { config, host } = this;
    const criteria = { COMPONENT, APPLICATION_FW: 'JQM' };
    host.drawLandingPage(criteria, { uData, config, parentElem: host.element });
  }

  private clear(isForLandingPage: boolean): void {
    this.host.clear();
    workspaceMetadata.setCardMasterScreen(isForLandingPage);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
publish('vq.lib.AppContainer', ApplicationContainer);
