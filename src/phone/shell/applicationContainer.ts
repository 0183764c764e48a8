/*
 * Decides what fills the main area: a workspace, the landing page, an embedded page or what a
 * handler draws. switchWorkspace looks up the id, clears the screen and takes the first that
 * applies of handler, landing page and workspace. The host owns the element that is drawn into,
 * while the workspace manager opens the workspaces. A flag in workspaceMetadata records whether
 * the landing page is showing.
 */
import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { isEmpty, isFunction, isObject } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { embedPage, isPageAddress } from '#kit/document/frames/embeddedPage';
import { WorkspaceHost } from '#kit/document/workspaces/workspaceHost';
import { hasLandingPage } from '#kit/layouts/landingPage';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LaunchData, WorkspaceConfig } from '#workspace/contract/containers';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { showCurrentWorkspace } from '../heads/currentWorkspace';

declare global {
  interface VqLib {
    AppContainer: typeof ApplicationContainer;
  }
}

const logoEvent = 'clickheaderlogo';

/** Shows a workspace, the landing page, or what a handler puts on the screen instead. */
export class ApplicationContainer extends Component {
  /**
   * These lines only declare types. A real field would be set up after the parent's constructor
   * and could wipe what that had stored.
   */
  declare elem: HTMLElement;
  declare config: typeof applicationLayout;
  declare wsManager: WSManager;
  declare private host: WorkspaceHost;

  override initialize(): void {
    this.wsManager = workspaceMetadata.getWorkspaceManager() as WSManager;
    this.host = new WorkspaceHost(this, element('div', { id: 'applicationContainer' }));
    this.elem.append(this.host.element, element('div', { 'data-item-id': 'floating-widget' }));
  }

  indexOfWorkspaceId(wsId?: string): number {
    return workspaceMetadata.getWorkspaces().findIndex(({ WORKSPACE_ID }) => WORKSPACE_ID === wsId);
  }

  /** Opens a workspace by its id, or the landing page by its name. */
  switchWorkspace(wsId?: string, uData: LaunchData = {}, ignoreMaster = false): void {
    const workspaces = workspaceMetadata.getWorkspaces();
    // An unknown id gives the index -1, which reads as undefined, so wsMD also tells whether the
    // workspace exists.
    const wsMD = workspaces[this.indexOfWorkspaceId(wsId)];
    const landingPage = this.config.getLandingPageComponentName();
    // Returning before the clearing keeps the present screen. With an empty list the call goes on,
    // since the landing page can still be shown.
    if (!wsMD && wsId && wsId !== landingPage && workspaces.length > 0) {
      this.host.passOverLost(wsId);
      return;
    }
    // Read before a workspace opens, because the event at the end reports the one that was left.
    const PREVIOUS_WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId();
    this.host.clear();
    const workspace = wsMD && this.host.configFor(wsMD, uData);
    if (workspace && this.activateOtherwise(wsMD.WORKSPACE_ACTIVATE_HANDLER, workspace)) return;
    const showsLandingPage = this.needsLandingPage(uData, ignoreMaster);
    // Data with a LAYOUT_ID isn't empty, so this second condition matters only when there are no
    // workspaces.
    if (showsLandingPage && !uData.LAYOUT_ID) {
      this.showLandingPage(uData);
      return;
    }
    const [first] = workspaces;
    // The landing page was asked for by name but isn't wanted, as with A as the only workspace.
    // The second call finds A, and true keeps it from choosing the landing page.
    if (first && !workspace && wsId === landingPage) {
      this.switchWorkspace(first.WORKSPACE_ID, uData, true);
      return;
    }
    workspaceMetadata.setCardMasterScreen(false);
    workspaceMetadata.getAppDock()?.showAppDock?.();
    if (workspace) this.wsManager.wsSelectionHandler(workspace);
    const CURRENT_WORKSPACE_ID = uData.WORKSPACE_ID;
    CommManager.raiseEvent('onWorkspaceSwitch', { PREVIOUS_WORKSPACE_ID, CURRENT_WORKSPACE_ID });
  }

  /**
   * A workspace may name a handler or a page that is shown instead of it. Returns whether it does. If the handler
   * fails, the workspace opens.
   */
  private activateOtherwise(handler = '', workspace: WorkspaceConfig): boolean {
    if (!isEmpty(VGH.getData(handler))) {
      // The array makes the result truthy even if the handler returns nothing, so only a failure
      // counts as false.
      if (!runSafely(() => [VGH.executeHandler(handler, workspace)])) return false;
    } else if (isPageAddress(handler)) embedPage(this.host.element, handler);
    else return false;
    showCurrentWorkspace(workspace.WORKSPACE_ID);
    return true;
  }

  private needsLandingPage(uData: LaunchData, ignoreMaster: boolean): boolean {
    if (workspaceMetadata.getWorkspaces().length === 0) return true;
    const isNamed = !isEmpty(this.config.getLandingPageComponentName());
    // Launch data rules the landing page out: {} allows it, { tabId: '1' } does not.
    return isEmpty(uData) && !ignoreMaster && isNamed && hasLandingPage();
  }

  private showLandingPage(uData: LaunchData): void {
    const COMPONENT = this.config.getLandingPageComponentName();
    if (COMPONENT) this.host.drawLandingPage({ COMPONENT, APPLICATION_FW: 'JQTBS' }, { uData });
    workspaceMetadata.setCardMasterScreen(true);
  }

  /** Returns whether the header is to show the app's first page. */
  logoHandler(config?: unknown): boolean | undefined {
    // The registered entry decides: false keeps the header from acting, no entry leads home, a
    // function or object is run, and another value such as a text gives undefined.
    const handler = VGH.getData(logoEvent);
    if (handler === false) return false;
    if (isEmpty(handler)) vq.HashManager?.setHash();
    else if (isFunction(handler) || isObject(handler)) VGH.executeHandler(logoEvent, config);
    else return undefined;
    return true;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
vq.lib.AppContainer = ApplicationContainer;
