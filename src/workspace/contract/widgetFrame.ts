import type { Component } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { Apps } from '../managers/appLoader';
import type { ViewMetadata } from '../widgets/viewRecords';
import type { ViewType } from '../widgets/viewTypes';
import type { WidgetMetadata } from '../widgets/widgetMetadata';
import type { WidgetRecord } from '../widgets/widgetRecords';
import type { Mail, View } from './view';
import type { WidgetApp, WidgetAppConfig } from './widgetApp';

export interface FrameConfig extends WidgetAppConfig {
  md: WidgetMetadata;
  viewConf: WidgetApp;
  /** The texts of the widget's bundle. */
  rb?: Record<string, string>;
  widgetInitialized: boolean;
}

/** Draws the title, the tools and the buttons around a widget's view. */
export interface WidgetFrame extends Component, Mail {
  widgetId: string;
  CONTAINER_FLAG?: Flag;
  /** "Y" if the widget is in the dock and not drawn. */
  CLOSED_IND?: Flag;
  md: WidgetMetadata;
  viewMd: WidgetMetadata;
  viewConf: WidgetApp;
  renderer?: View;
  /** True until the widget has announced its first drawing. */
  widgetInitialized?: boolean;
  /** The fields that are sent with each request of the view. */
  dateFilters?: RequestParams;
  /** Gets the values of the date filter's form. */
  applyDateFilter?(values: object, reloads?: boolean): void;
  clearDateFilter?(reloads?: boolean): void;
  /** The saved view that the user has chosen last. */
  viewId?: string;
  /** The part of the window that holds the frame while it is maximised. */
  readonly maximizedIn?: HTMLElement;

  getViewType(): ViewType | undefined;
  /** Returns additional fields for the requests of the lists inside the frame. */
  alterReqParams?(): RequestParams | undefined;
  /** Shows another view of the same widget. */
  refreshView(view: WidgetRecord & { WIDGET_ID: string }): void;
  /** Offers these views of the widget from now on. The one on show stays. */
  listViews?(views: WidgetRecord['VIEWS_LIST']): void;
  updatePortletHeaderTitle(): void;
  updatePortletHeaderFooter(md: WidgetMetadata): void;
}

/** The configuration with which the app loader builds a frame. */
export interface LoadedFrameConfig {
  widgetConfig: WidgetEntry;
  viewConf: Apps;
  workspaceID?: string;
  widgetMD: WidgetRecord | ViewMetadata;
  fullMD: WidgetMetadata;
}

/** Item 0 is the frame's element. */
export interface LoadedFrame extends Pick<Component, 'getItem' | 'destroy' | 'hasEnded'> {
  /** The widget's multi-view, once the widget has started. */
  mvConf?: unknown;
  /** Starts the view, or the container of the children. */
  initiateWidget(app: Apps): void;
}

/** The configuration of a widget that is shown on demand. */
export interface DynamicWidgetConfig {
  itemId: string;
  widgetHeaderInd: boolean;
  height?: number;
  /** The widget into whose element this one is drawn. */
  containerId: string | null;
  container?: Element | string;
  isContainer: Flag;
  /** The title, or its key in the bundle. */
  label: string;
  bundleKey: string;
  extraParamsHandler: unknown;
  extraParams: unknown;
  scope: unknown;
  renderEle: unknown;
  widgetIdSwitchFrom?: string;
  widgetIdSwitchTo?: string;
}

/** What a frame passes to the customizer and to the handlers of custom tools. */
export interface ToolConfiguration {
  VIEW_MD?: ViewMetadata;
  widgetID: string;
}
