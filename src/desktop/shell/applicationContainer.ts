import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { embedPage, isPageAddress } from '#kit/document/frames/embeddedPage';
import { hasLandingPage } from '#kit/layouts/landingPage';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceContainer } from '#workspace/contract/containers';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { byId } from '../toolkit/base/componentTable';
import type { Container, Item } from '../toolkit/base/container';
import { findBuilder } from './builders';
import { holdComponent } from './holdComponent';
import type { PageRegions } from './pageRegions';
import { WorkspaceTab } from './workspaceTab';
import { type TabBuilder, workspaceTabs } from './workspaceTabs';
import { showWorkspaceTitle } from './workspaceTitle';
import './applicationContainer.css';

declare global {
  interface VqLib {
    ApplicationContainer: typeof ApplicationContainer;
  }
}

/** In milliseconds. After this time, code may leave the new workspace again, since the last one is gone. */
const changeDelay = 100;

const showFooter = (isShown: boolean) =>
  (byId('vpContainer') as PageRegions | undefined)?.regions.footer.setVisible(isShown);

/** Contains the workspaces of the desktop, each in a tab of its own. */
export class ApplicationContainer extends Component {
  declare elem: Container;
  declare wsManager: WSManager;
  declare masterScreenRequired: boolean;
  declare workspaceSwitchInfo: {
    PREV_WORKSPACE_ID: string | null;
    CURRENT_WORKSPACE_ID: string | null;
  };

  override initialize(): void {
    this.wsManager = workspaceMetadata.getWorkspaceManager() as WSManager;
    this.workspaceSwitchInfo = { PREV_WORKSPACE_ID: null, CURRENT_WORKSPACE_ID: null };
    const buildTabs: TabBuilder | undefined = findBuilder(workspaceTabs);
    const tabs = buildTabs?.(this.elem, this.createItems());
    if (!tabs) return;
    workspaceMetadata.setWorkspaceComponent(tabs);
    workspaceMetadata.setWorkspaceManager(tabs);
    holdComponent(this, tabs);
  }

  createItems(): Item[] {
    applicationLayout.setApplicationLayoutComponent(this);
    this.masterScreenRequired = applicationLayout.isLandingPageRequired();
    const tabs = workspaceMetadata.getWorkspaces().map((workspace) => {
      const tab = new WorkspaceTab({ workspace });
      tab.on('activate', () => this.tabSelectionHandler(tab));
      tab.on('deactivate', () => this.tabDeSelectionHandler(tab));
      return tab;
    });
    return hasLandingPage() ? [this.createLandingTab(), ...tabs] : tabs;
  }

  private createLandingTab(): Item {
    return {
      itemId: 'MASTER_PANEL',
      title: '',
      layout: 'fit',
      wsManager: this,
      items: { xtype: 'master-screen' },
      listeners: {
        afterrender: ({ items: [page] }: Container) =>
          (page as { renderWidgets?(): void } | undefined)?.renderWidgets?.(),
        activate: () => this.activateMaster(),
        deactivate: () => this.deActivateMaster(),
      },
    };
  }

  /** Opens a workspace, unless its own handler does that. */
  tabSelectionHandler(tab: WorkspaceTab): void {
    const { itemId, title, WORKSPACE_ACTIVATE_HANDLER = '' } = tab;
    showFooter(true);
    workspaceMetadata.setCurrentWorkspace(tab);
    LOGGER.info('tabSelectionHandler');
    this.announceSwitch(itemId);
    if (activateOtherwise(WORKSPACE_ACTIVATE_HANDLER, tab)) return;
    showWorkspaceTitle(title);
    if (tab.openWorkspace) tab.openWorkspace.renderWidgets();
    else this.openWorkspace(tab);
  }

  /** Closes a workspace, which is built again each time that it opens. */
  tabDeSelectionHandler(tab: WorkspaceTab): void {
    showFooter(false);
    LOGGER.info('tabDeSelectionHandler');
    tab.removeAll(true);
    this.wsManager.leaveWorkspace();
    showWorkspaceTitle();
    tab.later(changeDelay, () => workspaceMetadata.setWorkspaceChangeAcceptable(true));
    this.workspaceSwitchInfo.PREV_WORKSPACE_ID = tab.itemId;
  }

  activateMaster(): void {}

  deActivateMaster(): void {}

  /** Raises the event for a new workspace. The first one after the start replaces no other, so it has none. */
  private announceSwitch(workspaceId: string): void {
    const { workspaceSwitchInfo } = this;
    const { PREV_WORKSPACE_ID } = workspaceSwitchInfo;
    workspaceSwitchInfo.CURRENT_WORKSPACE_ID = workspaceId;
    if (PREV_WORKSPACE_ID === null) return;
    CommManager.raiseEvent('onWorkspaceSwitch', {
      ...workspaceSwitchInfo,
      PREVIOUS_WORKSPACE_ID: PREV_WORKSPACE_ID,
    });
  }

  private openWorkspace(tab: WorkspaceTab): void {
    const { itemId: WORKSPACE_ID, SYSTEM_WORKSPACE_IND } = tab;
    const settings = { elem: tab, WORKSPACE_ID, SYSTEM_WORKSPACE_IND };
    // Passes a callback and no panel: the manager would fill that even if the user has already left the workspace.
    this.wsManager.wsSelectionHandler(settings, null, (workspace) => {
      tab.add((workspace as WorkspaceContainer).getItem(0) as unknown as Item);
      tab.doLayout();
    });
  }
}

/**
 * Runs the handler of a workspace, which decides whether that opens, or shows a page in its place. If the handler
 * fails, the workspace opens.
 */
function activateOtherwise(handler: string, tab: WorkspaceTab): boolean {
  if (!isEmpty(VGH.getData(handler))) {
    const answers = runSafely(() => [VGH.executeHandler(handler, [tab, true])]);
    if (!answers) return false;
    const [answer] = answers;
    return !answer || !['string', 'number', 'boolean'].includes(typeof answer);
  }
  if (!isPageAddress(handler)) return false;
  const host = tab.add({ xtype: 'component', cls: 'vq-page-place' });
  tab.doLayout();
  if (host) embedPage(host.element, handler);
  return true;
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
vq.lib.ApplicationContainer = ApplicationContainer;
