import type { RequestParams } from '#core/server/requestConfig';
import type { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { MultiViewHeader, ViewPlace } from '../header/headerTypes';
import type { WidgetPanel } from '../widget';

type ExtraParamsHandler = (fields: RequestParams) => RequestParams | undefined;

/** A widget is built from these. */
export interface MultiViewSettings extends PanelSettings {
  /** Is the id of the widget. */
  id: string;
  versionNo?: string | number;
  extraParamsHandler?: ExtraParamsHandler;
  /** Holds what the widget can do for others, by name. */
  services?: Record<string, unknown>;
  /** With false the server is asked even for metadata that is there already. */
  cacheMetaData?: boolean;
  /** Go with the request for the metadata. The view that they name opens first. */
  reqParms?: RequestParams & { VIEW_ID?: string };
  /** Is the key of a bundle that takes the place of the view's own. */
  bundle?: string;
}

/** Says which records a lookup has chosen so far, by one of their fields. */
export interface ChosenRecords {
  COLUMN_ID: string;
  VALUES: unknown[];
}

/** Other widgets and windows set these before the widget is drawn. */
export interface MultiViewFlags {
  /** The view has a title bar of its own, with the tools. */
  isLoadingToolsInside?: boolean;
  loadingInContainer?: boolean;
  /** The owner switches between several widgets, and takes the title of the view. */
  enableWidgetSwitch?: boolean;
  /** The owner shows the bottom buttons itself. */
  ownerAcceptBBar?: boolean;
  /** Settings that a widget hands down to those that it holds. */
  additionalConfig?: object;
  applyParentHeight?: boolean;
  /** The list serves a lookup, and has nothing to do with how the user has left the widget itself. */
  isLookup?: boolean;
  /** The list opens with these rows selected. */
  showselectedRowsinLookUp?: ChosenRecords;
  /** The views of the widget are printed without a question. */
  printPage?: boolean;
  /** Makes a copy of the widget that stands elsewhere. */
  pullOutWidget?: new () => { widgetId: string };
}

/** The panel of a single widget. All events of the widget are raised on it. */
export interface MultiView extends WidgetPanel, MultiViewFlags {
  itemId: string;
  mvh?: MultiViewHeader;
  /** Is empty. Business code fills it, and it stands below the view. */
  snt?: Panel;
  versionNo?: string | number;
  services?: Record<string, unknown>;
  cacheMetaData?: boolean;
  reqParms: RequestParams & { VIEW_ID?: string };
  bundle?: string;
  /** Adds fields to the widget's requests for data. */
  extraParamsHandler?: ExtraParamsHandler;
  loadHandler?(...given: unknown[]): unknown;
  /** Enter on a row counts as a click. */
  enableEnterkey?: boolean;
  /** Returns the height that the widget needs for so many rows. */
  computeHeight(rows?: number | string): number;
  updateHeight(height: number): void;
  updateOwner(): void;
  reRenderWidget(widgetId?: string): void;
  getCurrentViewObj(): ViewPlace | undefined;
  /** Returns a panel with the apps of a record, which shows in another widget. */
  createContentPanel(
    bundle: unknown,
    record: unknown,
    source: MultiView,
    appWidget: MultiView,
    title: string,
  ): Panel;
}
