import type { Component, ComponentSettings } from '../toolkit/base/component';
import type { Row } from '../toolkit/data/row';

/** Names a column as it is stored, from the left of the screen to its right. */
export type Block = 'LEFT' | 'CENTER' | 'RIGHT';

export type ColumnCount = 1 | 2 | 3;

/** A widget that the user may put into a workspace, as the cards show it. */
export interface StoreWidget {
  WIDGET_ID: string;
  /** Is unique in the store, so the panels know a widget by it. */
  WGT_INDEX: number | string;
  PRODUCT_CATEGORY?: string;
  WIDGET_NAME?: string;
  SHORT_DESC?: string;
  /** Only a widget of a stored workspace has its column. */
  BLOCK_POSITION?: Block | '';
}

export interface WidgetCategory {
  PRODUCT_CATEGORY: string;
  /** Is a key of the bundle, or the caption itself. */
  PRODUCT_CATEGORY_DISPLAY_NM: string;
  BUNDLE_KEY?: string;
  WIDGETS: StoreWidget[];
}

export interface PlacedWidget {
  WIDGET_ID: string;
  /** Counts from 1, from the top of the column. */
  POSITION: number;
  BLOCK_POSITION: '';
  CLOSED_IND: 'N';
}

/** The arrangement of the widgets, as the server stores it. The misspelt key is the server's. */
export interface LayoutData {
  PROPORTION: string | number;
  CHILD_WIDGETS: Record<Block, PlacedWidget[]>;
  LAYOUT_CATAGORY: string;
}

/** The panel of the chosen widgets creates the editor with these. */
export interface EditorSettings extends ComponentSettings {
  /** Is the least height that the editor takes. */
  containerHeight: number;
  /** Has the widths in per cent, from the left. A stored workspace may have fewer than three. */
  proportion: number[];
  totalColumns: ColumnCount;
  /** Draws the card of a widget. Its tools are the buttons that `toolOf` recognises. */
  tpl: (widget: object) => HTMLElement;
  /** "removewgt" tells the number of the removed widget. */
  listeners?: { removewgt(index: number): void };
}

/** The panel of the chosen widgets asks this of the editor. */
export interface LayoutEditor extends Component {
  /** Makes the card of a widget, which the row holds as it was given. */
  panelCreator(record: Row): Component;
  /** Places a card in the column that a stored widget has, or else in the least filled one. */
  addItem(card: Component, widget?: StoreWidget): void;
  convertTo1column(): void;
  convertTo2column(): void;
  convertTo3column(): void;
  getLayoutData(): LayoutData;
}

/** Answers what the panels show. Only a workspace that is being changed has been selected before. */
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

/** The store's window hands this to each of its five panels. */
export interface PanelSettings {
  dataModel: StoreModel;
  varnel: StoreRelay;
  height: number;
}

/** Is one of the five panels. It draws itself into the component, whose `holder` points back to it. */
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

/** What `selWidgetLoader` of the chosen widgets' panel takes. */
export type ChosenWidget = [record: Row, count: number];
