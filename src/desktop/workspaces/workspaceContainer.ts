/*
 * Assembles an open workspace from a menu bar and the box with its layouts, and registers the
 * component that does so. Initializing builds the content panel, adds the bar, and only then lets
 * the layout manager produce the box. Later calls to render, remove or find widgets are passed to
 * that box, which is found by its position after the bar.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import { LayoutManager } from '#workspace/managers/layoutManager';
import { getMenuTools } from '../menus/menuTools';
import { findBuilder, registerBuilder } from '../shell/builders';
import { holdComponent } from '../shell/holdComponent';
import type { Container } from '../toolkit/base/container';
import { Panel } from '../toolkit/panel/panel';
import type { WidgetContainer } from '../widgets/widgetContainer';
import type { LayoutBox } from './layouts';
import { buildMenuBar } from './menuBar';
import './layoutContainer';
import './layouts.css';

declare global {
  interface VqLib {
    WorkspaceContainer: typeof WorkspaceContainer;
  }
}

interface ContentPanel extends Panel {
  wsConf?: WorkspaceDefinition | null;
}

type ContentBuilder = (settings: { itemId: string }) => ContentPanel;

const contentCriteria = { COMPONENT: 'WORKSPACE_CONTAINER', LAYOUT_TYPE: 'ANCHOR' };

const buildContent: ContentBuilder = ({ itemId }) => new Panel({ itemId, cls: 'vq-workspace' });

/** Shows an open workspace: its menu, and the layouts below. */
export class WorkspaceContainer extends Component {
  declare WORKSPACE_ID: string;
  declare layoutManager: LayoutManager;
  declare private content: ContentPanel;

  override initialize(): void {
    const itemId = this.WORKSPACE_ID;
    // A builder registered for the same criteria takes precedence, and the plain panel is the
    // fallback.
    const build: ContentBuilder = findBuilder(contentCriteria) ?? buildContent;
    this.content = build({ itemId });
    this.content.wsConf = workspaceMetadata.getWorkSpaceById(itemId);
    holdComponent(this, this.content);
    // The menu is added first, since the layouts read the height that it leaves.
    this.content.add(...this.createItems());
    // The manager only passes this on, and the desktop's layouts need no element.
    this.layoutManager = new LayoutManager({ itemId } as never);
    const layouts = this.layoutManager.getContainer() as Component | null;
    const box = layouts?.getItem(0) as unknown as Container | undefined;
    // If the manager yields no container or an empty one, the content has just the menu, and the
    // later calls for widgets do nothing.
    if (box) this.content.add(box);
  }

  /**
   * This has to return exactly one panel, since the layouts are looked up at index 1. A second
   * panel would be taken for them.
   */
  createItems(): Panel[] {
    return [this.getMenuPanel(workspaceMetadata.getCurrentWorkspaceId() ?? this.WORKSPACE_ID)];
  }

  getWidgetContainer(): WidgetContainer | undefined {
    return this.layouts?.getWidgetContainer();
  }

  removeWidgets(): void {
    this.layouts?.removeWidgets();
  }

  /** Shows the widgets of the present metadata. */
  renderWidgets(): void {
    // The definition is read again, because the metadata may have changed since the workspace was
    // opened.
    this.content.wsConf = workspaceMetadata.getWorkSpaceById(this.WORKSPACE_ID);
    this.layouts?.renderWidgets();
  }

  /**
   * Building a bar also has a side effect: its height is stored, and for the current workspace
   * even if the bar belongs to another one. A menu without entries stores the height of an empty
   * bar.
   */
  getMenuPanel(workspaceId: string, panelId?: string): Panel {
    const bar = buildMenuBar(getMenuTools(workspaceId, panelId));
    const current = workspaceMetadata.getCurrentWorkspaceId() ?? workspaceId;
    preferences.setMenuPanelHeightByWorkspaceId(current, bar.getHeight());
    return bar;
  }

  /**
   * Relies on the order in which the content was filled: the bar at index 0, the layouts at index
   * 1.
   */
  private get layouts(): LayoutBox | undefined {
    return this.content.items[1] as LayoutBox | undefined;
  }
}

registerBuilder(contentCriteria, buildContent);
VLCR.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, WorkspaceContainer);
vq.lib.WorkspaceContainer = WorkspaceContainer;
