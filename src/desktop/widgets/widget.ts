import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { Component } from '../toolkit/base/component';
import type { Menu } from '../toolkit/menu/menu';
import type { Panel } from '../toolkit/panel/panel';

/** The tools of a frame work on its widget through these. A widget offers those that make sense for it. */
export interface ToolTarget {
  getToolsMenuItems?(): Menu | undefined;
  /** Runs "HELP", "EXCEL", "PDF", "CSV", "RTF", "FILTER", "REFRESH" or "PRINT" on the view on show. */
  handleToolAction?(action: string): void;
  getCustomToolsMenuItems?(actionId: string): Menu | undefined;
  handleCustomToolAction?(actionId: string, toolElement: HTMLElement): void;
  getPreferenceMenuItems?(): Menu | undefined;
  getSwitchChartIcon?(): Menu | undefined;
  getSwitchViewIcon?(): void;
  /** Lists the widgets among which the user switches, with their views. */
  getSwitchMenu?(): Menu | undefined;
}

/** Holds the views of a single widget. */
export interface WidgetHeader extends Component {
  getSelectedViewMd?(): { VIEW_MD?: { FLD_VIEW_TYPE?: string } } | undefined;
}

/** Shows the children of a multi-widget. */
export interface WidgetLayout {
  updateHeight?(height: number): void;
  /** Returns the child on which the tools of the frame work. */
  getActiveChild?(): WidgetPanel | undefined;
}

/** The panel of a widget, which stands in a frame, a window or another widget. */
export interface WidgetPanel extends Panel, ToolTarget {
  /** Is written once business code can reach the widget. */
  widgetId?: string;
  /** Names the layout in which the widget stands. */
  LAYOUT_ID?: string;
  isDefaultWidget?: Flag;
  /** Says that the panel stands directly in a frame, which then shows its title. */
  isParentPortlet?: boolean;
  titleText?: string;
  mvh?: WidgetHeader | null;
  /** Holds the children of a multi-widget. */
  mwc?: WidgetLayout;
  /** Returns the height that the widget needs for so many rows. */
  computeHeight?(rows?: number | string): number;
  /** Hands title, tools and buttons to the owner. */
  updateOwner?(): void;
  /** Fits what the widget shows into its new height. */
  updateHeight?(height: number): void;
}

/** Is built for a widget id, by the widget factory or by a function of business code. */
export interface Widget {
  mv: WidgetPanel;
  isContainer?: boolean;
  setParentHeight?(height: number): void;
}

/** Describes a widget that is to be built. */
export interface WidgetSettings extends WidgetEntry {
  /** Nothing is built for a closed widget. */
  isClosed?: boolean;
  height?: number;
  addIconToCatlog?: boolean;
  /** Holds the widget's title, once it has been built. */
  LABEL?: string;
}
