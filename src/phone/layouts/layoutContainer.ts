import { Component } from '#core/components/component';
import { $ } from '#kit/document/jquery';
import { buildLayout, nameInAddress } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import type { Columns, LaunchData, LayoutContainerConfig } from '#workspace/contract/containers';

/**
 * This is the base class of the layout containers. It knows the workspace and builds its layouts.
 */
export class LayoutContainer extends Component {
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  declare uData: LaunchData;
  declare layoutManager: LayoutContainerConfig['layoutManager'];
  /** Holds the columns of the layout that was built last. */
  declare layoutType?: Columns;
  declare itemId?: string;
  declare private hasOpened?: boolean;

  protected get layouts(): LayoutDefinition[] {
    return workspaceMetadata.getLayoutsForWS(this.WORKSPACE_ID);
  }

  protected placeOf(layoutId: string): number {
    return this.layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
  }

  /** Returns the component that shows a widget, else the widget's elements. */
  find(_property: string, widgetId: string): (Component | Element)[] | undefined {
    const selector = `[data-widgetid="${CSS.escape(widgetId)}"]`;
    const found = [...this.elem.querySelectorAll(selector)];
    const owner = found[0]?.parentCt;
    if (owner) return [owner];
    return found.length > 0 ? found : undefined;
  }

  protected addLayout(layout: LayoutDefinition, place: HTMLElement, data?: LaunchData) {
    this.layoutType = buildLayout(this, layout, place, data);
  }

  /** Opens one layout in place of the last, and names it in the address. */
  protected openLayout(layout: LayoutDefinition, place: HTMLElement): void {
    nameInAddress(layout, !this.hasOpened);
    this.hasOpened = true;
    $(place).empty();
    this.addLayout(layout, place);
  }
}
