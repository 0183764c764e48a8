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
  /** The view is drawn into this element of its frame. */
  elem: HTMLElement;
  portlet: WidgetFrame;
  /** For a widget inside another one, this is the frame of the other. */
  parentPortlet?: WidgetFrame;
  rb?: Record<string, string>;
  wdManager?: unknown;
  widgetInitialized?: boolean;
}

/** With "Y", an export goes to the receivers instead of the user. */
export interface Mail {
  isEmail?: string;
  SEND_TO?: string;
}

export type ExportOperation = 'exportToPDF' | 'exportToRTF' | 'exportToExcel' | 'exportToCSV';

/** Draws a widget's records. The frame's tools use those operations that a kind of view offers. */
export interface View extends Component, Mail, Partial<Record<ExportOperation, () => void>> {
  widgetId: string;
  md: WidgetMetadata;
  elem: HTMLElement;
  commManager?: AppMVRegistry;
  /** The store's `params` are the fields of the last request. */
  store?: { params?: RequestParams };

  refresh?(): void;
  /** Charts offer this in place of `refresh`. */
  reloadData?(): void;
  print?(): void;
  /** Returns the drawing of a chart, from which the server makes a document. */
  getExportContent?(): string;
  getSelectedData?(): unknown;
  getModifiedData?(): unknown;
  updateRemoveView?(viewId: string, action: 'update' | 'remove'): void;
  maximizeOpen?(): void;
  refreshViewAfterModalClose?(): void;
}

/** The app loader builds a view from this. */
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

/** Most such views draw themselves. Those of forms and of app containers hand over what they made. */
export type LoadedView = object & {
  renderFormView?(): { getFormView(): Item };
  getGroupViewComponent?(): Item;
};
