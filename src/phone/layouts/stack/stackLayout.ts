import type { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { launchState } from '#kit/layouts/launchState';
import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LaunchData } from '#workspace/contract/containers';
import { LayoutContainer } from '../layoutContainer';
import { createLayoutElement } from '../layoutElement';

/** A tab that shows the layout with its id. */
interface LayoutPanel extends HTMLElement {
  itemId: string;
  add(element: unknown): void;
  doLayout(): void;
  removeAll(destroy: boolean): void;
}

declare global {
  interface VqLib {
    stackLayoutContainer: typeof StackLayout;
  }
}

/** Shows all layouts of a workspace below each other, or a single one instead. */
export class StackLayout extends LayoutContainer {
  /** The data with which each layout was last opened. */
  declare uiDataMap: Record<string, LaunchData | undefined>;
  declare private container: HTMLElement;

  override initialize(): void {
    this.uiDataMap = Object.create(null);
    this.container = createLayoutElement();
    this.elem.append(this.container);
    ownElement(this, this.container);
    this.createItems();
    launchState.newLayoutId = '';
    workspaceMetadata.setCurrentLayoutObj(this);
  }

  createItems(): void {
    for (const layout of this.layouts) this.addLayout(layout, this.container, this.uData);
  }

  reload(): void {
    const [first] = this.layouts;
    if (first) this.switchLayout(first.LAYOUT_ID);
  }

  resetUiData(layoutId: string): void {
    delete this.uiDataMap[layoutId];
  }

  indexOfLayoutId(layoutId: string): number {
    return this.indexOf(layoutId);
  }

  /** The layouts form a sequence. Returning to one clears the data of those after it. */
  switchLayout(layoutId: string, data = this.uiDataMap[layoutId]): void {
    const position = this.indexOf(layoutId);
    const keepData = () => {
      for (const { LAYOUT_ID } of this.layouts.slice(position + 1)) this.resetUiData(LAYOUT_ID);
      this.uiDataMap[layoutId] = data;
    };
    const layout = this.layouts[position];
    if (!layout) {
      keepData();
      LOGGER.error(
        `No layout for ID: ${layoutId} is configured with in workspace ID: ${this.WORKSPACE_ID}`,
      );
      return;
    }
    leave(() => {
      keepData();
      $(this.container).empty();
      this.addLayout(layout, this.container, data);
    }, this.container);
  }

  tabSelectionHandler(panel: LayoutPanel): void {
    const { WORKSPACE_ID, layoutManager } = this;
    const config = { elem: panel, LAYOUT_ID: panel.itemId, WORKSPACE_ID };
    const widgets = layoutManager.widgetSelectionHandler(config) as Component | undefined;
    panel.add(widgets?.getCmp());
    panel.doLayout();
  }

  tabDeSelectionHandler(panel: LayoutPanel): void {
    panel.removeAll(true);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'STACK_LAYOUT_CONTAINER' }, StackLayout);
vq.lib.stackLayoutContainer = StackLayout;
