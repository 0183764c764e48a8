import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { WidgetMetadata } from '../widgets/widgetMetadata';
import type { ChildWidget } from '../widgets/widgetRecords';
import type { LaunchData } from './containers';
import type { View } from './view';
import type { WidgetFrame } from './widgetFrame';

/** The configuration of a widget's app. It consists of the widget's entry and these members. */
export interface WidgetAppConfig extends ChildWidget {
  /** The element into which the widget is drawn, or a selector for it. */
  elem?: Element | ArrayLike<Element> | string | null;
  /** With true, the widget has a frame with a header. */
  PORTLET_REQ?: boolean;
  LAYOUT_ID?: string;
  uData?: LaunchData;
  /** The id and the frame of the container, for a widget inside another one. */
  parentAppId?: string;
  parentPortlet?: WidgetFrame;
  ptScope?: unknown;
  wdManager?: unknown;
}

/** Represents one widget on the screen, and passes the events of its view on to business code. */
export interface WidgetApp extends Component, Pick<WidgetEntry, 'JSON_STRING' | 'CONFIG_TYPE'> {
  WIDGET_ID: string;
  /** Set when a container widget's app is registered for business code. */
  widgetId?: string;
  CONTAINER_FLAG?: Flag;
  /** Only a container widget's app has the metadata, since there may be no frame for it. */
  md?: WidgetMetadata;
  elem?: HTMLElement;
  initialConfig: WidgetAppConfig;
  enableEvents: boolean;
  portlet?: WidgetFrame;
  /**
   * The frame that shows the view. For a widget inside another one, it is the container's frame.
   */
  parentPortlet?: WidgetFrame;
  renderer?: View;
  appMVReg?: AppMVRegistry;
  wdManager?: unknown;

  /** Code that shows a widget for its own purpose may need the widget's events itself. */
  setEnableEvents(isEnabled: boolean): void;
  attachHandlerFor(event: string, scope?: unknown, jsonKey?: string, handler?: Listener): void;
}

/** What views and rules need of the app. */
export type WidgetOwner = Pick<WidgetApp, 'raiseEvent'>;
