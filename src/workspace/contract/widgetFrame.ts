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
  /** Holds the texts of the widget's bundle. */
  rb?: Record<string, string>;
  widgetInitialized: boolean;
}

/** Draws the title, the tools and the buttons around a widget's view. */
export interface WidgetFrame extends Component, Mail {
  widgetId: string;
  CONTAINER_FLAG?: Flag;
  /** Is "Y" when the widget has gone to the dock instead of being drawn. */
  CLOSED_IND?: Flag;
  md: WidgetMetadata;
  viewMd: WidgetMetadata;
  viewConf: WidgetApp;
  renderer?: View;
  /** Stays true until the widget has announced its first drawing. */
  widgetInitialized?: boolean;
  /** These fields go with each request of the view. */
  dateFilters?: RequestParams;
  /** Takes the values of the date filter's form. */
  applyDateFilter?(values: object, reloads?: boolean): void;
  clearDateFilter?(reloads?: boolean): void;
  /** Names the saved view that the user has picked last. */
  viewId?: string;
  /** While the frame is maximised, it stands in this part of the window. */
  readonly maximizedIn?: HTMLElement;

  getViewType(): ViewType | undefined;
  /** Returns fields for the requests of the lists inside the frame. */
  alterReqParams?(): RequestParams | undefined;
  /** Shows another view of the same widget. */
  refreshView(view: WidgetRecord & { WIDGET_ID: string }): void;
  updatePortletHeaderTitle(): void;
  updatePortletHeaderFooter(md: WidgetMetadata): void;
}

/** The app loader builds a frame from this. */
export interface LoadedFrameConfig {
  widgetConfig: WidgetEntry;
  viewConf: Apps;
  workspaceID?: string;
  widgetMD: WidgetRecord | ViewMetadata;
  fullMD: WidgetMetadata;
}

/** Item 0 is the frame's element. */
export interface LoadedFrame extends Pick<Component, 'getItem' | 'destroy' | 'hasEnded'> {
  /** Holds the widget's multi-view, once the widget has started. */
  mvConf?: unknown;
  /** Starts the view, or what holds the children. */
  initiateWidget(app: Apps): void;
}

/** A widget that is placed on demand is built from this. */
export interface DynamicWidgetConfig {
  itemId: string;
  widgetHeaderInd: boolean;
  height?: number;
  /** Names the widget whose element to draw into. */
  containerId: string | null;
  container?: Element | string;
  isContainer: Flag;
  /** Is the title, or its key in the bundle. */
  label: string;
  bundleKey: string;
  extraParamsHandler: unknown;
  extraParams: unknown;
  scope: unknown;
  renderEle: unknown;
  widgetIdSwitchFrom?: string;
  widgetIdSwitchTo?: string;
}

/** A frame gives this to the customizer and to the handlers of custom tools. */
export interface ToolConfiguration {
  VIEW_MD?: ViewMetadata;
  widgetID: string;
}
