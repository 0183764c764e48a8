import type { RequestParams } from '#core/server/requestConfig';
import type { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { MultiViewHeader, ViewSlot } from '../header/headerTypes';
import type { WidgetPanel } from '../widget';

type ExtraParamsHandler = (fields: RequestParams) => RequestParams | undefined;

/** The settings of a widget. */
export interface MultiViewSettings extends PanelSettings {
  /** The id of the widget. */
  id: string;
  versionNo?: string | number;
  extraParamsHandler?: ExtraParamsHandler;
  /** Functions that the widget offers to other code, by name. */
  services?: Record<string, unknown>;
  /** With false the metadata is loaded from the server even if it is already there. */
  cacheMetaData?: boolean;
  /** Fields of the request for the metadata. If they name a view, it opens first. */
  reqParms?: RequestParams & { VIEW_ID?: string };
  /** The key of a bundle that replaces the view's own. */
  bundle?: string;
}

/** The records that a lookup has chosen so far, by one of their fields. */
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
  /** Settings that a widget passes on to the widgets inside it. */
  additionalConfig?: object;
  applyParentHeight?: boolean;
  /** The list serves a lookup, and ignores the user's arrangement of the widget itself. */
  isLookup?: boolean;
  /** The list opens with these rows selected. */
  showselectedRowsinLookUp?: ChosenRecords;
  /** The views of the widget are printed without asking. */
  printPage?: boolean;
  /** Makes a copy of the widget for another window. */
  pullOutWidget?: new () => { widgetId: string };
}

/** The panel of a single widget. All events of the widget are raised on it. */
export interface MultiView extends WidgetPanel, MultiViewFlags {
  itemId: string;
  mvh?: MultiViewHeader;
  /** An empty panel below the view, which business code fills. */
  snt?: Panel;
  versionNo?: string | number;
  services?: Record<string, unknown>;
  cacheMetaData?: boolean;
  reqParms: RequestParams & { VIEW_ID?: string };
  bundle?: string;
  /** Adds fields to the widget's requests for data. */
  extraParamsHandler?: ExtraParamsHandler;
  loadHandler?(...given: unknown[]): unknown;
  /** True if Enter on a row counts as a click. */
  enableEnterkey?: boolean;
  /** Returns the height that the widget needs for so many rows. */
  computeHeight(rows?: number | string): number;
  updateHeight(height: number): void;
  updateOwner(): void;
  reRenderWidget(widgetId?: string): void;
  getCurrentViewObj(): ViewSlot | undefined;
  /** Returns a panel with the apps of a record, for use in another widget. */
  createContentPanel(
    bundle: unknown,
    record: unknown,
    source: MultiView,
    appWidget: MultiView,
    title: string,
  ): Panel;
}
