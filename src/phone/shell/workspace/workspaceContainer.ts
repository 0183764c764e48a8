import { MessageBus } from '#core/bus/messageBus';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { ownElement } from '#kit/document/elements/ownElement';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { announceScreen } from '#kit/document/page/announceScreen';
import { isDesigner } from '#kit/layouts/designer';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { menuTrees } from '#kit/menus/menuTrees';
import { drawTemplate } from '#kit/views/drawTemplate';
import { whenLoaded } from '#kit/windows/failedModule';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { WorkspaceConfig } from '#workspace/contract/containers';
import { LayoutManager } from '#workspace/managers/layoutManager';
import { showCurrentWorkspace } from '../../heads/currentWorkspace';
import { isAccordion, isRedesigned } from './menuKind';
import './workspaceContainer.css';

declare global {
  interface VqLib {
    workspaceContainer: typeof WorkspaceContainer;
  }
}

/** Draws the screen of one workspace: its menu, its name and its layouts. */
export class WorkspaceContainer extends Component {
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  SYSTEM_WORKSPACE_IND?: string;
  wsMD?: WorkspaceDefinition;
  declare uData: WorkspaceConfig['uData'];
  layoutManager?: LayoutManager;
  declare private block: JQuery;

  override initialize(): void {
    this.block = $('<div id="workspaceContainer">').append(
      '<div id="workspaceMenu"></div>',
      '<div id="breadCrumb" data-item-id="sub-workspace-container"></div>',
    );
    $(this.elem).empty().append(this.block);
    const elem = this.block[0] as HTMLElement;
    workspaceMetadata.setCurrentWorkspace(this);
    this.setCurrentWorkspaceHeader();
    ownElement(this, elem);
    MessageBus.publish('WORKSPACE_CHANGE', {});
    const { WORKSPACE_ID, wsMD, uData } = this;
    const layoutConfiguration = { elem, WORKSPACE_ID, wsMD, uData };
    this.layoutManager = new LayoutManager(layoutConfiguration);
    MessageBus.publish('LAYOUT_CHANGE', layoutConfiguration);
    this.prepareDesign();
  }

  setCurrentWorkspaceHeader(): void {
    showCurrentWorkspace(this.WORKSPACE_ID);
  }

  private prepareDesign(): void {
    if (isRedesigned() && !isDesigner(this.WORKSPACE_ID)) {
      partWithId('vq-dock').show();
      this.startRedesign();
      return;
    }
    // The designer uses the space of the dock.
    if (isDesigner(this.WORKSPACE_ID)) {
      $('[data-item-id="floating-container"]').remove();
      partWithId('vq-dock').hide();
    }
    this.renderWorkspaceMenus();
  }

  /** Draws the menus last, since the redesign's panel holds a menu that is an accordion. */
  private startRedesign(): void {
    const loading = import('../../designer/redesign/redesign');
    void whenLoaded("A workspace's panel", loading, ({ Redesign }) => {
      if (this.hasEnded) return;
      new Redesign(this);
      this.renderWorkspaceMenus();
    });
  }

  renderWorkspaceMenus(): void {
    const { WORKSPACE_ID, wsMD } = this;
    const bundle_key = wsMD?.BUNDLE_KEY;
    const template = isAccordion() ? 'accordionMenu.vqtpl' : 'menuLayer.vqtpl';
    for (const tree of menuTrees()) {
      if (tree.item_id !== WORKSPACE_ID) continue;
      tree.bundle_key = bundle_key;
      drawTemplate(template, tree, (markup) => this.applyTemplate(markup));
    }
    const WS_NAME =
      bundleText(bundle_key, WORKSPACE_ID) ||
      workspaceDisplayName(WORKSPACE_ID, wsMD?.WORKSPACE_DISPLAY_NM);
    drawTemplate('al-menu-wsname.vqtpl', { WS_NAME }, (markup) =>
      this.wsMenuNameMobileTemplate(markup),
    );
  }

  /** The element around the workspace's menu. */
  get parentEle(): JQuery {
    return isAccordion() ? $('.workspace-accordion-menu') : this.find('#workspaceMenu');
  }

  /** Loads the code of menus, since most workspaces have none. The user may have left by the time it arrives. */
  applyTemplate(markup: string): Promise<void> {
    return this.withMenu(({ showMenu }) => {
      if (!this.hasEnded) showMenu(this.parentEle, markup);
    });
  }

  /** Lets the user tap entries that a script has added to the menu. */
  addClickToMenu(): Promise<void> {
    return this.withMenu(({ bindEntries }) => bindEntries(this.parentEle));
  }

  /** Does the same as a tap on an entry of the menu. */
  executeWSMenuHandler(menuId: string): Promise<void> {
    return this.withMenu(({ runMenuEntry }) => runMenuEntry(menuId));
  }

  private withMenu(run: (code: typeof import('./workspaceMenu')) => void): Promise<void> {
    return whenLoaded("A workspace's menu", import('./workspaceMenu'), run);
  }

  wsMenuNameMobileTemplate(markup: string): void {
    if (this.hasEnded) return;
    this.find('[data-item-id="sub-workspace-container"]').prepend(markup);
    announceScreen();
  }

  private find(selector: string): JQuery {
    return this.block.children(selector);
  }

  /** Returns undefined for a closed workspace, which stays the current one until the next one opens. */
  getWidgetContainer() {
    return this.layoutManager?.widgetContainer;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, WorkspaceContainer);
vq.lib.workspaceContainer = WorkspaceContainer;
