import type { Component as FrameworkComponent } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import type { View } from '#workspace/contract/view';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { SortInfo } from '../toolkit/data/store';
import type { MultiViewHeader } from '../widgets/header/headerTypes';
import type { MultiView } from '../widgets/multiView/multiViewTypes';

/** The header builds the renderer of a view from this. */
export interface RendererSettings {
  /** Describes the view that is drawn. The header may have moved on to another one. */
  viewConf: WidgetRecord;
  mvh: MultiViewHeader;
  mvConf: MultiView;
  /** Is the id of the widget. */
  itemId: string;
  /** Is called without a currency when the list has amounts in that of the view again. */
  ccySelectHandler(key: string, currency?: string): void;
}

/** The renderer builds a view from this. */
export interface ViewSettings extends Omit<RendererSettings, 'itemId'> {
  widgetId: string;
  conf: RendererSettings;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
}

/** The frame of a widget, its tools and its exports use what a kind of view offers of this. */
export interface ViewOperations extends Partial<Omit<View, keyof FrameworkComponent>> {
  updateHeight?(height: number): void;
  /** Says whether there are records to export, or to refresh. */
  isDataAvailable?(): boolean;
  isFormAvailable?(): boolean;
  isOrgAvailable?(): boolean;
  reloadOrgData?(): void;
  /** A tree and a page have their own ways to begin anew. */
  reload?(): void;
  setSrc?(address?: string): void;
  /** Opens the default app of a record. Returns true when there was one. */
  evaluator?: { doSelect(view: unknown): boolean };

  isChartAvailable?(): boolean;
  getChartTypes?(): string[];
  /** Names the element in which the drawing stands. */
  getChartcmpId?(): string;
  switchChart?(change: { isChartTypeBeingChanged: boolean; switchChartTo: string }): void;
  /** Returns the type in which the chart is drawn. */
  getChartType?(): string | undefined;
  /** Shows the records of a chart as a table. */
  loadGrid?(): void;
  /** Shows the chart again in place of the table. */
  loadChart?(): void;
  isTableShown?(): boolean;
  disposeAvailable?(): void;
  getState?(change?: { isMaximized?: boolean }): object | undefined;
}

export interface DesktopView extends Component, ViewOperations {
  getState(change?: { isMaximized?: boolean }): object | undefined;
}

/** Draws one view of a widget. Its first child is the view. */
export interface ViewRenderer extends Container, Pick<ViewOperations, 'evaluator'> {
  mvh: MultiViewHeader;
  updateHeight(height: number): void;
}

/** Grids keep the fields of their requests in the store, and send them with each load. */
export interface StoreWithRequests {
  baseParams?: RequestParams;
  sortInfo?: SortInfo;
}
