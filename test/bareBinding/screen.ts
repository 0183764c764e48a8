/*
 * Registers bare components for the outer levels of the screen, so that the real managers work on
 * simple boxes. Viewport starts a WSManager, and ApplicationContainer hands it the chosen
 * workspace. WorkspaceContainer then creates a LayoutManager, through which LayoutContainer asks
 * for the widgets of a layout. The levels find each other's data in workspaceMetadata, which also
 * holds the current workspace.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  ApplicationConfig,
  ContextAppConfig,
  LaunchData,
  LayoutContainerConfig,
  WorkspaceConfig,
} from '#workspace/contract/containers';
import { LayoutManager } from '#workspace/managers/layoutManager';
import { WSManager } from '#workspace/managers/workspaceManager';
import { drawBox } from './box';

class Viewport {
  constructor({ elem }: { elem: HTMLElement }) {
    drawBox(elem, 'viewport', 'viewport');
    new WSManager({ elem, config: applicationLayout });
  }
}

class ApplicationContainer {
  private readonly box: HTMLElement;

  constructor({ elem }: ApplicationConfig) {
    this.box = drawBox(elem as Element, 'applicationContainer', 'application');
  }

  /** The name of the landing page stands in place of a workspace id. */
  switchWorkspace(workspaceId: string, uData?: LaunchData): void {
    const manager = workspaceMetadata.getWorkspaceManager() as WSManager;
    // The old workspace is left while its boxes are still on the page; they are removed only
    // afterwards.
    manager.leaveWorkspace();
    this.box.replaceChildren();
    const wsMD = workspaceMetadata
      .getWorkspaces()
      .find(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
    // An id without metadata gets a box of its own and no workspace. The previous workspace has
    // already been left by then.
    if (!wsMD) {
      drawBox(this.box, workspaceId, 'landing-page');
      return;
    }
    const { SYSTEM_WORKSPACE_IND } = wsMD;
    manager.wsSelectionHandler({
      elem: this.box,
      appContainerConfig: this,
      wsMD,
      uData,
      WORKSPACE_ID: workspaceId,
      SYSTEM_WORKSPACE_IND,
    });
  }
}

class WorkspaceContainer extends Component {
  /**
   * Only declared, because a real class field would be initialised after the base constructor and
   * could wipe a value that construct had set by then.
   */
  declare layoutManager: LayoutManager;

  override construct({ elem, WORKSPACE_ID, wsMD }: WorkspaceConfig): void {
    super.construct();
    const box = drawBox(elem as Element, WORKSPACE_ID, 'workspace');
    this.addItem(box);
    // The workspace becomes current before its LayoutManager is made, so code that runs in that
    // constructor can already find it. Its layoutManager is still unset at that moment, so
    // getWidgetContainer works only afterwards.
    workspaceMetadata.setCurrentWorkspace(this);
    this.layoutManager = new LayoutManager({ elem: box, WORKSPACE_ID, wsMD });
  }

  getWidgetContainer() {
    return this.layoutManager.widgetContainer;
  }
}

/** Shows the workspace's first layout. */
class LayoutContainer {
  constructor({ elem, WORKSPACE_ID, layoutManager }: LayoutContainerConfig) {
    const [layout] = workspaceMetadata.getLayoutsForWS(WORKSPACE_ID);
    // A workspace without layouts stays empty: no box is drawn and no widgets are requested.
    if (!layout) return;
    const box = drawBox(elem, layout.LAYOUT_ID, 'layout');
    const { LAYOUT_ID } = layout;
    layoutManager.widgetSelectionHandler({ elem: box, LAYOUT_ID, WORKSPACE_ID });
  }

  getContextApp(): Element | null {
    return document.querySelector('#contextApp');
  }
}

class ContextAppPanel {
  constructor({ elem }: ContextAppConfig) {
    drawBox(elem as HTMLElement, 'contextApp', 'context-app');
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
VLCR.registerCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' }, ApplicationContainer);
VLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, WorkspaceContainer);
VLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, LayoutContainer);
VLCR.registerCmp({ COMP_TYPE: 'CONTEXT_APP_PANEL' }, ContextAppPanel);
