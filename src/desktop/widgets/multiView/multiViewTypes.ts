import type { RequestParams } from '#core/server/requestConfig';
import type { MultiViewHeader, ViewPlace } from '../header/headerTypes';
import type { WidgetPanel } from '../widget';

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
}

/** The panel of a single widget. All events of the widget are raised on it. */
export interface MultiView extends Omit<WidgetPanel, 'mvh'>, MultiViewFlags {
  itemId: string;
  mvh?: MultiViewHeader;
  /** Adds fields to the widget's requests for data. */
  extraParamsHandler?(fields: RequestParams): RequestParams | undefined;
  loadHandler?(...given: unknown[]): unknown;
  /** Enter on a row counts as a click. */
  enableEnterkey?: boolean;
  /** Returns the height that the widget needs for so many rows. */
  computeHeight(rows?: number | string): number;
  updateHeight(height: number): void;
  updateOwner(): void;
  reRenderWidget(widgetId: string): void;
  getCurrentViewObj(): ViewPlace | undefined;
}
