import type { Component, ComponentSettings } from '../toolkit/base/component';
import type { Row } from '../toolkit/data/row';

/** The name of a stored column, from the left of the screen to its right. */
export type Block = 'LEFT' | 'CENTER' | 'RIGHT';

export type ColumnCount = 1 | 2 | 3;

/** A widget that the user may put into a workspace, as the cards show it. */
export interface StoreWidget {
  WIDGET_ID: string;
  /** Unique in the store, so the panels find a widget by it. */
  WGT_INDEX: number | string;
  PRODUCT_CATEGORY?: string;
  WIDGET_NAME?: string;
  SHORT_DESC?: string;
  /** Only a widget of a stored workspace has a column. */
  BLOCK_POSITION?: Block | '';
}

export interface WidgetCategory {
  PRODUCT_CATEGORY: string;
  /** A key of the bundle, or the caption itself. */
  PRODUCT_CATEGORY_DISPLAY_NM: string;
  BUNDLE_KEY?: string;
  WIDGETS: StoreWidget[];
}

export interface StoredWidget {
  WIDGET_ID: string;
  /** Counts from 1, from the top of the column. */
  POSITION: number;
  BLOCK_POSITION: '';
  CLOSED_IND: 'N';
}

/** The arrangement of the widgets in the format of the server, which spells the key so. */
export interface LayoutData {
  PROPORTION: string | number;
  CHILD_WIDGETS: Record<Block, StoredWidget[]>;
  LAYOUT_CATAGORY: string;
}

/** The settings with which the panel of the chosen widgets creates the editor. */
export interface EditorSettings extends ComponentSettings {
  /** The least height of the editor. */
  containerHeight: number;
  /** The widths in per cent, from the left. A stored workspace may have fewer than three. */
  proportion: number[];
  totalColumns: ColumnCount;
  /** Draws the card of a widget. Its tools are the buttons that `toolOf` recognises. */
  tpl: (widget: object) => HTMLElement;
  /** "removewgt" passes the number of the removed widget. */
  listeners?: { removewgt(index: number): void };
}

/** The methods of the editor that the panel of the chosen widgets calls. */
export interface LayoutEditor extends Component {
  /** Makes the card of a widget. The row contains the widget as it was given. */
  panelCreator(record: Row): Component;
  /** Adds a card to the column of a stored widget, or else to the one with the fewest cards. */
  addItem(card: Component, widget?: StoreWidget): void;
  convertTo1column(): void;
  convertTo2column(): void;
  convertTo3column(): void;
  getLayoutData(): LayoutData;
}

/** The data for the panels. Methods with "Selected" are about a workspace that the user is changing. */
export interface StoreModel {
  isUpdate(): boolean;
  getProductCategory(): WidgetCategory[];
  getLayoutCategory(): { LAYOUT_ID: string }[];
  getSelectedWorkspaceLayoutCategory(): string;
  getSelectedWorkspaceDisplayName(): string;
  /** The widths of the columns in per cent, from the left, joined by ",". */
  getSelectedWorkspaceLayoutProportion(): string;
  getSelectedWorkspaceLayoutwidget(): StoreWidget[];
}

/** The settings that the store's window passes to each of its five panels. */
export interface StorePanelSettings {
  dataModel: StoreModel;
  varnel: StoreRelay;
  height: number;
}

/** One of the five panels. It draws itself into the component, whose `holder` points back to it. */
export interface WorkingPanel {
  getPanel(): Component;
}

export type PanelName =
  | 'propertyPanel'
  | 'categoryPanel'
  | 'LayoutListPanel'
  | 'availableWidgetPanel'
  | 'selectedWidgetPanel';

/** Passes the calls between the panels, which don't know each other. */
export interface StoreRelay {
  communicate(panel: PanelName, operation: string, given?: unknown[]): void;
}

/** The argument of `selWidgetLoader` in the panel of the chosen widgets. */
export type ChosenWidget = [record: Row, count: number];
