import type { Component as FrameworkComponent } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListView } from '#workspace/contract/listView';
import type { View } from '#workspace/contract/view';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { SortInfo } from '../toolkit/data/store';
import type { MultiViewHeader } from '../widgets/header/headerTypes';
import type { MultiView } from '../widgets/multiView/multiViewTypes';

/** The settings from which the header builds the renderer of a view. */
export interface RendererSettings {
  /** The record of the view. The header may already have another one. */
  viewConf: WidgetRecord;
  mvh: MultiViewHeader;
  mvConf: MultiView;
  /** The id of the widget. */
  itemId: string;
  /** Sets the currency of the amounts. Without one, the list has that of the view again. */
  ccySelectHandler(key: string, currency?: string): void;
}

/** The settings from which the renderer builds a view. */
export interface ViewSettings extends Omit<RendererSettings, 'itemId'> {
  widgetId: string;
  conf: RendererSettings;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
}

/** The members that the frame of a widget, its tools and its exports use. Each kind of view has some of them. */
export interface ViewOperations
  extends Partial<Omit<View, keyof FrameworkComponent>>,
    Pick<ListView, 'finishFilter'> {
  updateHeight?(height: number): void;
  /** Says whether there are records to export, or to refresh. */
  isDataAvailable?(): boolean;
  isFormAvailable?(): boolean;
  isOrgAvailable?(): boolean;
  reloadOrgData?(): void;
  /** Loads the view again. A tree and a page have this method for that. */
  reload?(): void;
  setSrc?(address?: string): void;
  /** Opens the default app of a record. Returns true if there was one. */
  evaluator?: { doSelect(view: unknown): boolean };

  isChartAvailable?(): boolean;
  getChartTypes?(): string[];
  /** Returns the id of the element with the drawing. */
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

/** The store of a grid holds the fields of its requests, and sends them with each load. */
export interface StoreWithRequests {
  baseParams?: RequestParams;
  sortInfo?: SortInfo;
}
