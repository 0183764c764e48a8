import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { Component, Item } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import type { AppEventRegistry } from '../widgets/appEvents';
import type { ViewMetadata } from '../widgets/viewRecords';
import type { WidgetMetadata } from '../widgets/widgetMetadata';
import type { WidgetApp } from './widgetApp';
import type { WidgetFrame } from './widgetFrame';

export interface ViewConfig {
  md: WidgetMetadata;
  viewConf: WidgetApp;
  /** The element of the frame into which the view is drawn. */
  elem: HTMLElement;
  portlet: WidgetFrame;
  /** The frame of the container, for a widget inside another one. */
  parentPortlet?: WidgetFrame;
  rb?: Record<string, string>;
  wdManager?: unknown;
  widgetInitialized?: boolean;
}

/** With "Y", an export is sent to the receivers instead of the user. */
export interface Mail {
  isEmail?: string;
  SEND_TO?: string;
}

export type ExportOperation = 'exportToPDF' | 'exportToRTF' | 'exportToExcel' | 'exportToCSV';

/** Draws a widget's records. The frame's tools use those operations that the kind of view has. */
export interface View extends Component, Mail, Partial<Record<ExportOperation, () => void>> {
  widgetId: string;
  md: WidgetMetadata;
  elem: HTMLElement;
  commManager?: AppMVRegistry;
  /** The `params` of the store are the fields of the last request. */
  store?: { params?: RequestParams };

  refresh?(): void;
  /** Charts have this instead of `refresh`. */
  reloadData?(): void;
  print?(): void;
  /** Returns the drawing of a chart, with which the server makes a document. */
  getExportContent?(): string;
  getSelectedData?(): unknown;
  getModifiedData?(): unknown;
  updateRemoveView?(viewId: string, action: 'update' | 'remove'): void;
  maximizeOpen?(): void;
  refreshViewAfterModalClose?(): void;
}

/** The configuration with which the app loader builds a view. */
export interface LoadedViewConfig {
  appendTO: Element;
  parentContainer: Element;
  md: ViewMetadata;
  viewMD: ViewMetadata;
  formId?: string;
  widgetId: string;
  workspaceId?: string;
  isLookup?: unknown;
  appEvents: AppEventRegistry;
  scope: unknown;
  extraParamsHandler: unknown;
  extraParams: unknown;
}

/**
 * Most of these views draw themselves. Those of forms and of app containers return what they have
 * built.
 */
export type LoadedView = object & {
  renderFormView?(): { getFormView(): Item };
  getGroupViewComponent?(): Item;
};
