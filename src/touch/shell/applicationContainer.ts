import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { stringToBoolean } from '#core/values/flags';
import { $ } from '#kit/document/jquery';
import { ownElement } from '#kit/document/ownElement';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { LaunchData } from '#workspace/contract/containers';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { showPlaceName } from '../layouts/heads/placeName';

/** Holds what is on screen: a workspace or the landing page. */
export class ApplicationContainer extends Component {
  declare elem: HTMLElement;
  declare config: typeof applicationLayout;
  declare private wsManager: WSManager;
  declare private block: HTMLElement;

  override initialize(): void {
    this.wsManager = workspaceMetadata.getWorkspaceManager() as WSManager;
    this.block = document.createElement('div');
    this.block.id = 'applicationContainer';
    this.elem.append(this.block);
    ownElement(this, this.block);
  }

  /** The name of the landing page may stand in place of a workspace id. */
  switchWorkspace(placeId: string, uData: LaunchData = {}): void {
    const workspace = workspaceMetadata
      .getWorkspaces()
      .find(({ WORKSPACE_ID }) => WORKSPACE_ID === placeId);
    if (workspace) this.openWorkspace(workspace, uData);
    else if (placeId === this.config.getLandingPageComponentName()) this.showLandingPage(uData);
    else LOGGER.error(`There is no workspace ${placeId}.`);
  }

  private openWorkspace(wsMD: WorkspaceDefinition, uData: LaunchData): void {
    const { WORKSPACE_ID, SYSTEM_WORKSPACE_IND } = wsMD;
    const PREVIOUS_WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId();
    this.leavePlace(false);
    showPlaceName(WORKSPACE_ID);
    this.wsManager.wsSelectionHandler({
      elem: this.block,
      appContainerConfig: this,
      WORKSPACE_ID,
      SYSTEM_WORKSPACE_IND,
      wsMD,
      uData,
    });
    CommManager.raiseEvent('onWorkspaceSwitch', {
      PREVIOUS_WORKSPACE_ID,
      CURRENT_WORKSPACE_ID: WORKSPACE_ID,
    });
  }

  private showLandingPage(uData: LaunchData): void {
    const COMPONENT = this.config.getLandingPageComponentName();
    if (!COMPONENT) return;
    this.leavePlace(true);
    showPlaceName('');
    const page = VLCR.createInstance(
      { COMPONENT, APPLICATION_FW: 'JQM' },
      {
        parentElem: this.block,
        elem: this.block,
        appContainer: this,
        config: this.config,
        isDesignSet: stringToBoolean(systemPreferences.getDesignVarnelInd()),
        wsArr: workspaceMetadata.getWorkspaces(),
        uData,
      },
    );
    page?.getLandingDOM?.();
  }

  /** What has left the screen must not answer for the next place, whoever opens that. */
  private leavePlace(isForLandingPage: boolean): void {
    this.wsManager.leaveWorkspace();
    $(this.block).empty();
    workspaceMetadata.setCardMasterScreen(isForLandingPage);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
publish('vq.lib.AppContainer', ApplicationContainer);
