import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { ChildWidget } from '../widgets/widgetRecords';
import type { LaunchData } from './containers';
import type { View } from './view';
import type { WidgetFrame } from './widgetFrame';

/** Whoever shows a widget builds its app from the widget's entry and these members. */
export interface WidgetAppConfig extends ChildWidget {
  /** The widget is drawn into this element, or into the one that this text selects. */
  elem?: Element | ArrayLike<Element> | string | null;
  /** True asks for a frame with a header. */
  PORTLET_REQ?: boolean;
  LAYOUT_ID?: string;
  uData?: LaunchData;
  /** A widget inside another one gets the id and the frame of that one. */
  parentAppId?: string;
  parentPortlet?: WidgetFrame;
  ptScope?: unknown;
  wdManager?: unknown;
}

/** Stands for one widget on the screen, and hands the events of its view to business code. */
export interface WidgetApp extends Component, Pick<WidgetEntry, 'JSON_STRING' | 'CONFIG_TYPE'> {
  WIDGET_ID: string;
  /** Is set when a container widget's app is registered for business code. */
  widgetId?: string;
  CONTAINER_FLAG?: Flag;
  elem?: HTMLElement;
  initialConfig: WidgetAppConfig;
  enableEvents: boolean;
  portlet?: WidgetFrame;
  /** This frame shows the view. For a widget inside another one it is the frame of the other. */
  parentPortlet?: WidgetFrame;
  renderer?: View;
  appMVReg?: AppMVRegistry;
  wdManager?: unknown;

  /** Whoever shows the widget for a purpose of their own may want its events for themselves. */
  setEnableEvents(isEnabled: boolean): void;
  attachHandlerFor(event: string, scope?: unknown, jsonKey?: string, handler?: Listener): void;
}

/** Views and rules need no more of the app than this. */
export type WidgetOwner = Pick<WidgetApp, 'raiseEvent'>;
