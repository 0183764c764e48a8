import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { Component } from '#core/components/component';
import type { applicationLayout, SidePage } from '#metadata/holders/applicationLayout';
import type { WidgetEntry, WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { Placement } from '../managers/appLoader';
import type { LayoutManager } from '../managers/layoutManager';
import type { ChildWidget } from '../widgets/widgetRecords';

// The containers nest in this order: application, workspace, layouts, columns, widgets.

/** Holds the pairs of the URL hash, or what a launch says of the place to open. */
export interface LaunchData {
  WORKSPACE_ID?: string;
  LAYOUT_ID?: string;
  [field: string]: unknown;
}

/** A part of the desktop's page takes components, and draws them itself. */
export interface Region {
  add(component: unknown): unknown;
  doLayout(): void;
}

export interface ApplicationConfig {
  elem: HTMLElement | Region;
  /** The web binding's container does without. */
  config?: typeof applicationLayout;
}

export interface ApplicationContainer extends Partial<Pick<Component, 'getItem' | 'own'>> {
  /** Tells the manager by `leaveWorkspace` before it clears the screen. */
  switchWorkspace?(workspaceId: string, data?: LaunchData): void;
  /** Returns true when the header is to show the app's first page. */
  logoHandler?(source: unknown): boolean | undefined;
}

export interface WorkspaceConfig {
  elem?: HTMLElement | Region;
  appContainerConfig?: ApplicationContainer;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  WORKSPACE_ID: string;
  /** Is "Y" for a workspace of the system, and anything else for one that the user made. */
  SYSTEM_WORKSPACE_IND?: string;
}

export interface WorkspaceContainer extends Pick<Component, 'getItem'> {
  getWidgetContainer(): WidgetContainer | undefined;
}

/** Every layout container of a workspace is built from this. */
export interface LayoutContainerConfig {
  /** The workspace owns this element. */
  elem: HTMLElement;
  WORKSPACE_ID: string;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  layoutManager: LayoutManager;
}

/** Holds the layouts of a workspace. Each kind offers the operations that make sense for it. */
export interface LayoutContainer {
  /** Returns the component that shows a widget, else the widget's elements. */
  find?(property: string, widgetId: string): unknown;
  reload?(): void;
  resetUiData?(layoutId: string): void;
  indexOfLayoutId?(layoutId: string): number;
  switchLayout?(layoutId: string, data?: unknown): void;
  tabSelectionHandler?(panel: unknown): void;
  tabDeSelectionHandler?(panel: unknown): void;
  getContextApp?(): unknown;
}

/** The columns of a layout, and then its widgets, are built from this. */
export interface LayoutConfig {
  elem: HTMLElement;
  parent?: HTMLElement;
  LAYOUT_ID: string;
  WORKSPACE_ID: string;
  layout?: string;
  layoutProportion?: string;
  uData?: LaunchData;
  /** Holds the columns, once they are built. */
  layoutType?: Columns;
  layoutManager?: LayoutManager;
}

/** Item 0 is the row that holds the columns. */
export interface Columns extends Pick<Component, 'getItem'> {
  /** Puts a widget's element into its column. */
  createColComps(record: WidgetEntry, widget: Element): void;
}

/** Holds the widgets of one layout, which find each other through its directory. */
export interface WidgetContainer {
  appMVRegistry?: AppMVRegistry;
  /** Opens a closed widget again. */
  addApps?(widgetId: string, layoutId?: string): void;
}

// Where widgets start through the app loader, layouts and their widgets have the following parts.

export interface LoadedLayoutConfig {
  workspaceID: string;
  layoutId: string;
  /** Says how the widgets are arranged, such as "TWO-COLUMN". */
  layoutType?: string;
  /** Gives each column its width in per cent, joined by ",". */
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
  /** Places the widgets in this order, and starts them. */
  addApps(placements: Placement[]): void;
}

export interface LoadedWidgetsConfig {
  layoutID: string;
  workspaceID: string;
  portal: Portal | null;
  /** Stands alone here, in place of the layout's widgets. */
  lookupWidgetConfig?: WidgetEntry;
  layoutManager?: LayoutManager;
}

/** An application layout describes the panel, or a layout container asks for one of its own. */
export interface ContextAppConfig extends Omit<SidePage, 'elem'> {
  elem?: string | HTMLElement;
  layoutContainer?: LayoutContainer | null;
}

export interface ChildColumnsConfig {
  /** Gives each column its width in per cent. */
  proportion: (number | string)[];
  parentContainer: Element;
}

export interface ColumnChildren {
  CHILDAPPS: ChildWidget[];
  /** The children's ids begin with this text. */
  PARENTDATAWIDGETID: string;
  PARENTID: string;
}

/** Lays the children of a container widget out side by side. */
export interface ChildColumns {
  renderMultiApps(children: ColumnChildren): void;
}
