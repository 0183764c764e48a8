/*
 * Builds the screen of one workspace: a root element is made, a layout manager is created for each
 * layout definition, and the elements of the layouts are stacked in the root. The root then
 * replaces what the application container held. The getters answer from the layout manager that
 * was built last, so with several layouts they speak for the last one only.
 */
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { ownElement } from '#kit/document/elements/ownElement';
import { partWithId } from '#kit/document/elements/partWithId';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import type { LaunchData, LoadedLayout, WorkspaceConfig } from '#workspace/contract/containers';
import { LayoutManager } from '#workspace/managers/layoutManager';
import { hideContextApp } from '../hideContextApp';

/** Shows a workspace: its layouts stand one below the other. */
export class WorkspaceContainer extends Component {
  declare workspaceID: string;
  declare containerObj: HTMLElement;
  /** The widgets of all layouts find one another through this. */
  declare appMVRegistry: AppMVRegistry;
  /** The manager of the layout that was built last. */
  layoutManager?: LayoutManager;

  override initialize({ WORKSPACE_ID, uData }: WorkspaceConfig): void {
    this.workspaceID = WORKSPACE_ID;
    this.appMVRegistry = new AppMVRegistry();
    // Comes before the layouts are built, since code that starts during the build may ask for the
    // current workspace, as PlacedWidget does.
    workspaceMetadata.setCurrentWorkspace(this);
    const id = `${WORKSPACE_ID}_WORKSPACE_CONTAINER`;
    this.containerObj = element('div', { id, 'data-type': 'workspaceContainer' });
    this.addItem(this.containerObj);
    ownElement(this, this.containerObj);
    hideContextApp();
    workspaceMetadata.setCurrentWorkspaceId(WORKSPACE_ID);
    for (const layout of workspaceMetadata.getLayoutsForWS(WORKSPACE_ID)) {
      this.addLayout(layout, uData);
    }
    // The root goes in once the loop is through, so the application container isn't emptied here
    // before the layouts are ready.
    partWithId('applicationContainer').empty().append(this.containerObj);
  }

  private addLayout(
    { LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION }: LayoutDefinition,
    uData?: LaunchData,
  ): void {
    const { workspaceID } = this;
    // Replaces the manager of the previous layout even if this one turns out to have no container
    // and is skipped below.
    this.layoutManager = new LayoutManager({
      workspaceID,
      layoutId: LAYOUT_ID,
      layoutType: LAYOUT_LAYOUT,
      proportion: LAYOUT_PROPORTION,
    });
    const layout = this.layoutManager.getContainer() as LoadedLayout | null;
    if (!layout) return;
    // The layout's element joins the root first, so the widgets requested next have their place in
    // it.
    this.containerObj.append(layout.getLayoutContainer());
    this.layoutManager.getWidgetContainer({
      layoutID: LAYOUT_ID,
      workspaceID,
      portal: layout.portal,
      uData,
    });
  }

  getWSContainer(): HTMLElement {
    return this.containerObj;
  }

  getLayoutManagerObject() {
    return this.layoutManager;
  }

  getLayoutManagerDOM() {
    return this.layoutManager?.getContainer();
  }

  getWorkspaceWidgets() {
    return this.layoutManager?.getWidgetContainerComponent();
  }

  getWidgetContainer() {
    return this.layoutManager?.widgetContainer;
  }

  /**
   * Gives the same widget container as getWidgetContainer, not the layout's element.
   */
  getLayoutContainer() {
    return this.getWidgetContainer();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, WorkspaceContainer);
publish('vq.lib.workspaceContainer', WorkspaceContainer);
