import type { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import type { LandingPageName } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { LaunchData, WorkspaceConfig } from '#workspace/contract/containers';
import type { LandingPageConfig } from '#workspace/contract/viewport';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { isDesignSet } from '../../layouts/landingPage';
import { announcements } from '../../views/viewAnnouncements';
import { ownElement } from '../elements/ownElement';
import { $ } from '../jquery';
import { announceScreen } from '../page/announceScreen';

/** The element in which an application container shows a workspace, or the landing page. */
export class WorkspaceHost {
  /** True from the first workspace or landing page on, even while that loads. */
  private isInUse = false;

  constructor(
    private readonly container: Component & { wsManager: WSManager },
    readonly element: HTMLElement,
  ) {
    ownElement(container, element);
  }

  /**
   * The manager removes the old widgets first, because the next workspace may register its own at
   * once.
   */
  clear(): void {
    this.container.wsManager.leaveWorkspace();
    $(this.element).empty();
  }

  /** Returns the configuration with which the workspace is built. */
  configFor(wsMD: WorkspaceDefinition, uData?: LaunchData): WorkspaceConfig {
    this.isInUse = true;
    const { element: elem, container: appContainerConfig } = this;
    const { WORKSPACE_ID, SYSTEM_WORKSPACE_IND } = wsMD;
    return { elem, appContainerConfig, WORKSPACE_ID, SYSTEM_WORKSPACE_IND, wsMD, uData };
  }

  /**
   * An old link may name a workspace that the user no longer has. It changes nothing, and at the start it opens the
   * first screen.
   */
  passOverLost(
    workspaceId: string,
    openFirst = () => this.container.wsManager.handleWsLaunch({}),
  ): void {
    LOGGER.error(`There is no workspace ${workspaceId}.`);
    if (!this.isInUse) openFirst();
  }

  drawLandingPage(
    criteria: { COMPONENT: LandingPageName; APPLICATION_FW: string },
    own: Pick<LandingPageConfig, 'uData' | 'config' | 'parentElem'>,
  ): void {
    this.isInUse = true;
    const page = VLCR.createInstance(criteria, {
      elem: this.element,
      appContainer: this.container,
      isDesignSet: isDesignSet(),
      wsArr: workspaceMetadata.getWorkspaces(),
      ...own,
    });
    page?.getLandingDOM?.();
    announceScreen();
    announcements.raiseEvent('firstdrawing');
  }
}
