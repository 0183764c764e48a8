/*
 * Gives one workspace a span of its own in the page and a layout manager that fills it. The
 * container makes itself the current workspace in the shared metadata before it creates the layout
 * manager, so whatever runs during that creation already finds this workspace there. Widgets are
 * reached through the layout manager, which holds the widget container.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { DocumentLayer } from '#kit/document/elements/layer';
import { ownElement } from '#kit/document/elements/ownElement';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { LaunchData, WidgetContainer } from '#workspace/contract/containers';
import { LayoutManager } from '#workspace/managers/layoutManager';
import './layoutContainer';

/** Holds the layouts of one workspace. */
export class WorkspaceContainer extends Component {
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  layoutManager?: LayoutManager;

  override initialize(): void {
    const { WORKSPACE_ID, wsMD, uData } = this;
    // With a WORKSPACE_ID of HOME the span has the item id WS_CONTAINER_HOME.
    const ITEM_ID = `WS_CONTAINER_${WORKSPACE_ID}`;
    const elem = new DocumentLayer({ eleType: 'span', ITEM_ID }).getLayer();
    this.elem.append(elem);
    ownElement(this, elem);
    workspaceMetadata.setCurrentWorkspace(this);
    this.layoutManager = new LayoutManager({ elem, WORKSPACE_ID, wsMD, uData });
  }

  /** Returns undefined for a closed workspace, which stays the current one until the next one opens. */
  getWidgetContainer(): WidgetContainer | undefined {
    // It is undefined before initialize has run, too.
    return this.layoutManager?.widgetContainer;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, WorkspaceContainer);
publish('vq.lib.workspaceContainer', WorkspaceContainer);
