import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { opensElsewhere } from '#kit/actions/addresses';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { WorkspaceHost } from '#kit/document/workspaces/workspaceHost';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { LaunchData } from '#workspace/contract/containers';
import type { WSManager } from '#workspace/managers/workspaceManager';
import { HashManager, hashOf, withoutEarlierPairs } from '../routing/router';
import { markEntry } from './markEntry';
import './workspaceContainer';

const appName = document.title;

/** Shows a workspace, and marks its tab in the header. */
export class ApplicationContainer extends Component {
  declare elem: HTMLElement;
  declare wsManager: WSManager;
  /** The element for the tabs. The viewport sets it once the header is there, and calls `createTabs`. */
  subNav?: JQuery;
  /** Tells screen readers which workspace is open. The widgets have headings of their own. */
  declare private title: HTMLElement;
  declare private host: WorkspaceHost;
  private openId?: string;

  override initialize(): void {
    this.wsManager = workspaceMetadata.getWorkspaceManager() as WSManager;
    this.host = new WorkspaceHost(this, element('span', { class: 'applicationContainer' }));
    this.title = element('h1', { class: 'sr-only' });
    this.elem.append(this.title, this.host.element);
  }

  indexOfWorkspaceId(workspaceId?: string): number {
    return workspaceMetadata
      .getWorkspaces()
      .findIndex(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
  }

  /** Opens a workspace, also if it is open already. */
  switchWorkspace(workspaceId: string, uData: LaunchData = {}): void {
    const workspace = workspaceMetadata.getWorkspaces()[this.indexOfWorkspaceId(workspaceId)];
    if (!workspace) {
      this.host.passOverLost(workspaceId, () => this.activateCurrentWorkspace());
      return;
    }
    this.host.clear();
    // Pairs of earlier addresses would filter the lists of this one.
    this.open(workspace, { uData: withoutEarlierPairs(uData) });
  }

  /** Opens the first workspace without changing the address. */
  activateCurrentWorkspace(): void {
    const [first] = workspaceMetadata.getWorkspaces();
    if (first) this.open(first, { proportion: first.LAYOUT_PROPORTION });
  }

  /** Draws a tab for each workspace. */
  createTabs(): void {
    const { subNav } = this;
    if (!subNav) return;
    for (const workspace of workspaceMetadata.getWorkspaces()) {
      const { WORKSPACE_ID, WORKSPACE_ACTIVATE_HANDLER, WORKSPACE_DISPLAY_NM } = workspace;
      $('<a>', { text: workspaceDisplayName(WORKSPACE_ID, WORKSPACE_DISPLAY_NM) })
        .attr({
          href: hashOf({ WORKSPACE_ID }),
          ITEM_ID: WORKSPACE_ID,
          ...(!isEmpty(WORKSPACE_ACTIVATE_HANDLER) && { WORKSPACE_ACTIVATE_HANDLER }),
        })
        .data('wsMD', workspace)
        .on(
          'click',
          onFirstTap((event) => this.tabSelectionHandler(event)),
        )
        .appendTo(subNav);
    }
    this.markTab();
  }

  /** Changes the address only. The workspace opens when the router reports that. */
  tabSelectionHandler(event: JQuery.ClickEvent): void {
    if (opensElsewhere(event)) return;
    event.preventDefault();
    HashManager.setHash({ WORKSPACE_ID: event.currentTarget.getAttribute('ITEM_ID') });
  }

  private open(wsMD: WorkspaceDefinition, given: object): void {
    const { WORKSPACE_ID, WORKSPACE_DISPLAY_NM } = wsMD;
    this.openId = WORKSPACE_ID;
    const name = workspaceDisplayName(WORKSPACE_ID, WORKSPACE_DISPLAY_NM);
    this.title.textContent = name;
    // The user may have several tabs of the browser, and finds this one by its title.
    document.title = `${name} - ${appName}`;
    this.markTab();
    this.wsManager.wsSelectionHandler({ ...this.host.configFor(wsMD), ...given });
  }

  private markTab(): void {
    const [first] = workspaceMetadata.getWorkspaces();
    if (this.subNav) markEntry(this.subNav, this.openId ?? first?.WORKSPACE_ID);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
publish('vq.lib.AppContainer', ApplicationContainer);
