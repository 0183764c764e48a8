import { Component } from '#core/components/component';
import { $ } from '#kit/document/jquery';
import { buildLayout, nameInAddress } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import type { Columns, LaunchData, LayoutContainerConfig } from '#workspace/contract/containers';

/** The base class of the layout containers. It knows the workspace and builds its layouts. */
export class LayoutContainer extends Component {
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  declare uData: LaunchData;
  declare layoutManager: LayoutContainerConfig['layoutManager'];
  /** The columns of the layout that was built last. */
  layoutType?: Columns;
  itemId?: string;
  private hasOpened?: boolean;

  protected get layouts(): LayoutDefinition[] {
    return workspaceMetadata.getLayoutsForWS(this.WORKSPACE_ID);
  }

  protected indexOf(layoutId: string): number {
    return this.layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
  }

  /** Returns the component that shows a widget, or else the widget's elements. */
  find(_property: string, widgetId: string): (Component | Element)[] | undefined {
    const selector = `[data-widgetid="${CSS.escape(widgetId)}"]`;
    const found = [...this.elem.querySelectorAll(selector)];
    const owner = found[0]?.parentCt;
    if (owner) return [owner];
    return found.length > 0 ? found : undefined;
  }

  protected addLayout(layout: LayoutDefinition, container: HTMLElement, data?: LaunchData) {
    this.layoutType = buildLayout(this, layout, container, data);
  }

  /** Opens a layout in place of the previous one, and adds it to the address. */
  protected openLayout(layout: LayoutDefinition, container: HTMLElement): void {
    nameInAddress(layout, !this.hasOpened);
    this.hasOpened = true;
    $(container).empty();
    this.addLayout(layout, container);
  }
}
