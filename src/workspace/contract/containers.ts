import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { Component } from '#core/components/component';
import type { applicationLayout, SidePage } from '#metadata/holders/applicationLayout';
import type { WidgetEntry, WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { Placement } from '../managers/appLoader';
import type { LayoutManager } from '../managers/layoutManager';
import type { ChildWidget } from '../widgets/widgetRecords';

// The containers nest in this order: application, workspace, layouts, columns, widgets.

/** Holds the pairs of the URL hash, or what a launch wants to open. */
export interface LaunchData {
  WORKSPACE_ID?: string;
  LAYOUT_ID?: string;
  [field: string]: unknown;
}

/** A part of the desktop's page, which takes components and draws them itself. */
export interface Region {
  add(component: unknown): unknown;
  doLayout(): void;
}

export interface ApplicationConfig {
  elem: HTMLElement | Region;
  /** The web binding's container does not need this. */
  config?: typeof applicationLayout;
}

export interface ApplicationContainer extends Partial<Pick<Component, 'getItem' | 'own'>> {
  /** Calls the manager's `leaveWorkspace` before it clears the screen. */
  switchWorkspace?(workspaceId: string, data?: LaunchData): void;
  /** Returns true if the header should show the app's first page. */
  logoHandler?(source: unknown): boolean | undefined;
}

export interface WorkspaceConfig {
  elem?: HTMLElement | Region;
  appContainerConfig?: ApplicationContainer;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  WORKSPACE_ID: string;
  /** "Y" for a workspace of the system. Any other value means that the user has made it. */
  SYSTEM_WORKSPACE_IND?: string;
}

export interface WorkspaceContainer extends Pick<Component, 'getItem'> {
  getWidgetContainer(): WidgetContainer | undefined;
}

/** The configuration of every layout container in a workspace. */
export interface LayoutContainerConfig {
  /** The workspace owns this element. */
  elem: HTMLElement;
  WORKSPACE_ID: string;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  layoutManager: LayoutManager;
}

/** Holds the layouts of a workspace. Each kind has only some of these operations. */
export interface LayoutContainer {
  /** Returns the component that shows a widget, or else the widget's elements. */
  find?(property: string, widgetId: string): unknown;
  reload?(): void;
  resetUiData?(layoutId: string): void;
  indexOfLayoutId?(layoutId: string): number;
  switchLayout?(layoutId: string, data?: unknown): void;
  tabSelectionHandler?(panel: unknown): void;
  tabDeSelectionHandler?(panel: unknown): void;
  getContextApp?(): unknown;
}

/** The configuration of a layout's columns, and then of its widgets. */
export interface LayoutConfig {
  elem: HTMLElement;
  parent?: HTMLElement;
  LAYOUT_ID: string;
  WORKSPACE_ID: string;
  layout?: string;
  layoutProportion?: string;
  uData?: LaunchData;
  /** The columns, once they are built. */
  layoutType?: Columns;
  layoutManager?: LayoutManager;
}

/** Item 0 is the row with the columns. */
export interface Columns extends Pick<Component, 'getItem'> {
  /** Adds a widget's element to its column. */
  createColComps(record: WidgetEntry, widget: Element): void;
}

/** Holds the widgets of one layout. They find each other in its registry. */
export interface WidgetContainer {
  appMVRegistry?: AppMVRegistry;
  /** Opens a closed widget again. */
  addApps?(widgetId: string, layoutId?: string): void;
}

// The following parts are for layouts and widgets that start through the app loader.

export interface LoadedLayoutConfig {
  workspaceID: string;
  layoutId: string;
  /** The arrangement of the widgets, such as "TWO-COLUMN". */
  layoutType?: string;
  /** The width of each column in per cent, joined by ",". */
  proportion?: string;
  layoutManager: LayoutManager;
}

export interface LoadedLayout extends LayoutContainer {
  readonly portal: Portal | null;
  getLayoutContainer(): HTMLElement;
}

export interface PortalConfig {
  parent: Pick<LoadedLayoutConfig, 'workspaceID' | 'layoutId' | 'layoutType'>;
  itemId?: string;
  proportion?: string;
}

/** Arranges the widgets of a layout. Item 0 is the element that holds them. */
export interface Portal extends Pick<Component, 'getItem'> {
  /** Receives the widgets in place of item 0, as in a pop-up. */
  container?: Element;
  /** Adds the widgets in this order, and starts them. */
  addApps(placements: Placement[]): void;
}

export interface LoadedWidgetsConfig {
  layoutID: string;
  workspaceID: string;
  portal: Portal | null;
  /** If this is set, it is shown alone, in place of the layout's widgets. */
  lookupWidgetConfig?: WidgetEntry;
  layoutManager?: LayoutManager;
  /** The pairs of the address that has opened the workspace. */
  uData?: LaunchData;
}

/** An application layout describes this panel, or a layout container requests its own. */
export interface ContextAppConfig extends Omit<SidePage, 'elem'> {
  elem?: string | HTMLElement;
  layoutContainer?: LayoutContainer | null;
}

export interface ChildColumnsConfig {
  /** The width of each column in per cent. */
  proportion: (number | string)[];
  parentContainer: Element;
}

export interface ColumnChildren {
  CHILDAPPS: ChildWidget[];
  /** The children's ids begin with this text. */
  PARENTDATAWIDGETID: string;
  PARENTID: string;
}

/** Shows the children of a container widget side by side. */
export interface ChildColumns {
  renderMultiApps(children: ColumnChildren): void;
}
