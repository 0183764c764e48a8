import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { Component } from '../toolkit/base/component';
import type { ButtonSettings } from '../toolkit/buttons/button';
import type { Menu } from '../toolkit/menu/menu';
import type { Panel } from '../toolkit/panel/panel';

/** The methods that the tools of a frame call on its widget. A widget has those that make sense for it. */
export interface ToolTarget {
  getToolsMenuItems?(): Menu | undefined;
  /** Runs "HELP", "EXCEL", "PDF", "CSV", "RTF", "FILTER", "REFRESH" or "PRINT" on the view on show. */
  handleToolAction?(action: string): void;
  getCustomToolsMenuItems?(actionId: string): Menu | undefined;
  /** Without an element, the action gets the header of the widget. */
  handleCustomToolAction?(actionId: string, toolElement?: HTMLElement): void;
  getPreferenceMenuItems?(): Menu | undefined;
  /** Returns the buttons of the bar that shows the tools. */
  getTbarConf?(): ButtonSettings[] | undefined;
  getSwitchChartIcon?(): Menu | undefined;
  getSwitchViewIcon?(): void;
  /** Returns a menu with the widgets among which the user switches, and their views. */
  getSwitchMenu?(): Menu | undefined;
}

/** The component with the views of a single widget. */
export interface WidgetHeader extends Component {
  getSelectedViewMd?(): { VIEW_MD?: { FLD_VIEW_TYPE?: string } } | undefined;
}

/** The component with the children of a multi-widget. */
export interface WidgetLayout {
  updateHeight?(height: number): void;
  /** Returns the child on which the tools of the frame work. */
  getActiveChild?(): WidgetPanel | undefined;
}

/** The panel of a widget, which stands in a frame, a window or another widget. */
export interface WidgetPanel extends Panel, ToolTarget {
  /** Set once business code can find the widget. */
  widgetId?: string;
  /** The id of the layout with the widget. */
  LAYOUT_ID?: string;
  isDefaultWidget?: Flag;
  /** True if the panel is a direct child of a frame, which then shows its title. */
  isParentPortlet?: boolean;
  titleText?: string;
  mvh?: WidgetHeader | null;
  /** The layout of a multi-widget's children. */
  mwc?: WidgetLayout;
  /** Returns the height that the widget needs for so many rows. */
  computeHeight?(rows?: number | string): number;
  /** Passes title, tools and buttons to the owner. */
  updateOwner?(): void;
  /** Fits the content into the new height. */
  updateHeight?(height: number): void;
}

/** Built for a widget id, by the widget factory or by a function of business code. */
export interface Widget {
  mv: WidgetPanel;
  isContainer?: boolean;
  setParentHeight?(height: number): void;
}

/** The settings of a widget that is to be built. */
export interface WidgetSettings extends WidgetEntry {
  /** True for a closed widget, which isn't built. */
  isClosed?: boolean;
  height?: number;
  addIconToCatlog?: boolean;
  /** The widget's title, set when it has been built. */
  LABEL?: string;
}
