import type { Component } from '#core/components/component';
import type { Registration } from '#core/registries/componentMap';
import type { ColumnsKind, WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { LaunchData, WidgetContainer } from '#workspace/contract/containers';

/** The columns of a layout are built from this. */
export interface ColumnsConfig {
  parent: JQuery;
  LAYOUT_ID: string;
  /** The widths of the columns in per cent, joined by ",". */
  layoutProportion?: string;
}

/** Item 0 is the element that holds the columns. */
export interface LayoutColumns extends Pick<Component, 'getItem'> {
  /** Puts a widget's element into its column. */
  createColComps(record: WidgetEntry, widget: Element): void;
}

/** The widgets of a layout are built from this. */
export interface WidgetsConfig {
  elem: JQuery;
  LAYOUT_ID: string;
  WORKSPACE_ID: string;
  layout?: ColumnsKind;
  /** Missing where the binding has no such layout. */
  layoutType?: LayoutColumns;
  /** The pairs of the address, and what a launch has added. */
  uData: LaunchData;
}

/** A single widget is built from this. */
export interface ChildWidgetConfig {
  elem: JQuery;
  WIDGET_ID: string;
  uData: LaunchData;
}

declare global {
  interface VqComponents {
    webColumns: Registration<{ COMP_TYPE: ColumnsKind }, ColumnsConfig, LayoutColumns>;
    webWidgets: Registration<{ CONTAINER_TYPE: 'WIDGET' }, WidgetsConfig, WidgetContainer>;
    webChildWidget: Registration<{ CONTAINER_TYPE: 'CHILDWIDGET' }, ChildWidgetConfig, object>;
  }
}
