/*
 * Builds the view of a workspace's layouts and fills it with a panel for each. A LayoutContainer
 * looks up the kind of its workspace, has a matching box built and asks its layout manager for the
 * component of each layout. That component is a LayoutContainerComp, whose first item is the panel
 * built from the layout's definition. The events of a panel then lead to selectLayout and
 * leaveLayout, which show and remove its widgets.
 */
import { Component } from '#core/components/component';
import { untypedRegistry } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceKind } from '#metadata/holders/workspaces/definitions';
import type { LayoutManager } from '#workspace/managers/layoutManager';
import { findBuilder } from '../shell/builders';
import { holdComponent } from '../shell/holdComponent';
import type { Container } from '../toolkit/base/container';
import type { WorkspaceLayout } from './layoutPanel';
import './layoutPanel';
import { leaveLayout, selectLayout } from './layoutSwitching';
import type { LayoutBox, LayoutPanel } from './layouts';
import './stackLayouts';
import './tabLayouts';

declare global {
  interface VqLib {
    LayoutContainer: typeof LayoutContainer;
    LayoutContainerComp: typeof LayoutContainerComp;
  }
}

/** Makes the container for a kind of workspace, with a panel for each of its layouts. */
export class LayoutContainer extends Component {
  declare itemId: string;
  declare layoutManager: LayoutManager;
  declare rb: ReturnType<typeof VRB.getFWBundle>;
  containerLayout?: WorkspaceKind;

  override initialize(): void {
    this.rb = VRB.getFWBundle();
    this.containerLayout = workspaceMetadata.getWorkSpaceById(this.itemId)?.WORKSPACE_LAYOUT;
    const build = findBuilder<[LayoutContainer], LayoutBox>({
      COMPONENT: 'LAYOUT_CONTAINER',
      LAYOUT: this.containerLayout,
    });
    const box = build?.(this);
    if (!box) return;
    // The panels go in before the box is held, because a menu opens its first layout as soon as it
    // is drawn and looks for it among the panels it has by then.
    this.addItems(box, this.containerLayout);
    holdComponent(this, box);
  }

  addItems(box: LayoutBox, kind?: WorkspaceKind): void {
    for (const layout of workspaceMetadata.getLayoutsForWS(this.itemId)) {
      // The manager only passes this on, and the desktop's panels need no element.
      const definition = { ...layout, WORKSPACE_ID: this.itemId };
      const holder = this.layoutManager.getLayoutContainerComponent(definition as never);
      const panel = (holder as LayoutContainerComp | undefined)?.getItem(0) as unknown as
        | LayoutPanel
        | undefined;
      if (!panel) continue;
      this.followPanel(panel, kind);
      containerOf(box, kind)?.add(panel);
    }
  }

  private followPanel(panel: LayoutPanel, kind?: WorkspaceKind): void {
    // The layouts of a stack show at the same time, so each is filled once it is drawn, and no
    // deactivation empties it.
    if (kind === 'STACK') {
      panel.on('afterrender', () => this.stackHandler(panel));
      return;
    }
    panel.on('activate', () => {
      if (kind === 'TAB') this.layoutSelectionHandler(panel);
      else selectLayout(panel);
    });
    panel.on('deactivate', () => this.layoutDeSelectionHandler(panel));
  }

  stackHandler(panel: LayoutPanel): void {
    selectLayout(panel);
  }

  layoutSelectionHandler(panel: LayoutPanel): void {
    panel.reloadWidgetCatalog?.();
    selectLayout(panel);
  }

  layoutDeSelectionHandler(panel: LayoutPanel): void {
    leaveLayout(panel);
  }

  /** Shows the menu of layouts again, with its first layout. */
  menuLayoutSelectionHandler(panel: LayoutPanel): void {
    panel.reloadWidgetCatalog?.();
    // MenuLayouts gives itself this id. Outside a menu the search finds no owner, and nothing
    // happens.
    const menu = panel.findOwner(({ itemId }) => itemId === 'MENU-LAYOUT-CNTNR');
    (menu as LayoutBox | undefined)?.renderWidgets();
  }
}

/** Returns the container for the layouts. A menu has them as tabs beside its tree. */
function containerOf(box: LayoutBox, kind?: WorkspaceKind): Container | undefined {
  if (kind !== 'L-MENU' && kind !== 'R-MENU') return box;
  // The first pane holds the tabs and the second one the tree, so the layouts belong in the first
  // item of the first pane.
  const [pane] = box.items as Container[];
  return pane?.items[0] as Container | undefined;
}

/** Contains the panel of one layout. */
export class LayoutContainerComp extends Component {
  declare rb: ReturnType<typeof VRB.getFWBundle>;

  override initialize(): void {
    this.rb = VRB.getFWBundle();
    const build = findBuilder<[WorkspaceLayout], LayoutPanel>({
      COMPONENT: 'LAYOUT_CONTAINER_COMPONENT',
    });
    // The component itself serves as the definition, so it must carry LAYOUT_ID, WORKSPACE_ID and
    // the other fields that the panel reads when it renders its widgets.
    const panel = build?.(this as unknown as WorkspaceLayout);
    if (panel) holdComponent(this, panel);
  }
}

// In this registry LAYOUT_CONTAINER means the component of one layout, while findBuilder takes the
// same text for the box around all of them.
untypedRegistry.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, LayoutContainer);
untypedRegistry.registerCmp({ COMP_TYPE: 'LAYOUT_CONTAINER' }, LayoutContainerComp);
vq.lib.LayoutContainer = LayoutContainer;
vq.lib.LayoutContainerComp = LayoutContainerComp;
