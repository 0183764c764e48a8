import type { RequestParams } from '#core/server/requestConfig';
import type { Flag } from '#core/values/flags';
import type { FormManager } from '#forms/manager/formManager';
import type { ChosenRange } from '#kit/widgets/dateRange';
import type { SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import type { ButtonSettings } from '../../toolkit/buttons/button';
import type { DropDown } from '../../toolkit/fields/dropDown';
import type { Menu } from '../../toolkit/menu/menu';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { DesktopView, ViewRenderer } from '../../views/view';
import type { MultiView } from '../multiView/multiViewTypes';
import type { BottomBarButton } from '../owner';
import type { ViewTool } from '../tools/customTools';
import type { ToolFlags } from '../tools/toolTable';

type Bundle = Record<string, string>;

/** Shown in place of a view for a while: another widget, or the apps of a record. */
export interface Substitute {
  widget: unknown;
  newItem: Component;
  options: {
    /** True for a widget, which the slot remembers. */
    isWUXContainer?: boolean;
    type?: 'W' | 'C';
    callback?(newItem: Component, widget: unknown, slot: ViewSlot, scope?: unknown): void;
  };
}

/** The panel in the header that shows the view. Its item id is that of the view. */
export interface ViewSlot extends Panel {
  renderer?: ViewRenderer | Component;
  /** True if the view has to be drawn again although it is on show. */
  changeView?: boolean;
  /** The selector of the currency, if the view has a title bar of its own. */
  ccySelector?: DropDown;
  getWrapperContainer(): Component | undefined;
  setWrapperContainer(container?: Component | null): void;
  /** Shows a component in place of the view, once that is there. */
  activateContainer(
    newItem: Component,
    widget: unknown,
    options: Substitute['options'],
    scope?: unknown,
  ): void;
}

/** The settings of a widget's header. */
export interface HeaderSettings {
  mvConf: MultiView;
  /** The model's own list of the widget's views. */
  allViews: SavedView[];
  /** The key of the widget's bundle. */
  bundle?: string;
  /** The view with which the widget opens the first time, unless the user has chosen one. */
  defaultLaunchViewId?: string;
}

/** The members that the header's parts share. */
export interface HeaderState extends HeaderSettings {
  viewsTitles: Record<string, string>;
  /** The record of the view on show. */
  vmd?: WidgetRecord;
  /** The id of the view that was last chosen, and of the one that was last drawn. */
  selectedView?: string;
  preView?: string;
  IND: ToolFlags;
  /** The texts of the widget, and of the framework. */
  rb: Bundle;
  cmRb: Bundle;
  /** The currencies by the ids of widget and view, joined by "_". */
  ccyViewMap: Record<string, string>;
  /** Fields for the next requests for data. */
  dateFilters: RequestParams;
  /** True if the owner shows the buttons and tools of the widget as its own. */
  ownerAcceptBBar?: boolean;
}

/** The state of the header in the state store. */
export interface StoredHeader {
  _mvhOpt?: { sel_vw?: string };
}

/** A change of a saved view. */
export interface PreferenceChange {
  WIDGET_ID?: string;
  VIEW_ID?: string;
  /** With "Y" the view has to be drawn again at once. */
  RENDER_FLG?: Flag;
  /** With "Y" the view has to be drawn again when the user next chooses it. */
  VIEW_RENDER?: Flag;
}

/** The form with which the user of a search widget requests records. */
export interface SearchFormSettings {
  id: string;
  mvConf: MultiView;
  vmd: WidgetRecord;
  name: string;
}

/** The ids of the views, and their names. The first of each stands for "select". */
export type ViewChoices = [ids: string[], names: string[]];

/** Chooses the view of the widget, and shows it. */
export interface HeaderViews {
  createViewItems(): ViewSlot[];
  /** Shows a view. Only the newest choice is drawn. */
  setViewToViewSelector(viewId: string): void;
  /** Shows the view with the item id of the slot. */
  viewSelectionHandler(slot?: ViewSlot): void;
  fetchViewMetaData(viewId: string): void;
  /** Lets the menu of views mark the view on show again, whatever has been chosen since. */
  setDefaultValueToViewer(): void;
  renderView(): void;
  /** Draws the chosen view. A search widget does so once the user has requested records. */
  drawView(): void;
  setDefaultView(viewId: string): void;
  /** Returns the panel of the view, or nothing until it is on show. */
  getSelectedPanel(): ViewSlot | undefined;
  getSelectedViewMd(): WidgetRecord | undefined;
  setSelectedViewMd(view?: WidgetRecord): void;
  /** Returns the id of the view on show. */
  getSelectedViewId(): string | undefined;
  findSystemViewId(view?: WidgetRecord): string | undefined;
  /** Says whether the user can save views of the widget. */
  isCustomizedView(view?: WidgetRecord): boolean;
  doAfterPrefChange(change: PreferenceChange): void;
  updateViewSelector(choices: ViewChoices, change: PreferenceChange): void;
  /** After this the widget opens with its default view the next time. */
  removeViewIdFromState(): void;
  getLastState(): StoredHeader | undefined;
  isLastSateValid(): boolean;
  /** Stores the currency of a view. The key contains the ids of widget and view, joined by "_". */
  ccySelectHandler(key: string, currency: string): void;
  destroyCCYSelector(): void;
}

/** The names of the views for the user. */
export interface HeaderTitles {
  getViewSelectorVals(): ViewChoices;
  /** Returns the id that stands for "select", which no view has. */
  getSelectViewId(): string;
  getSystemViewTitle(): string;
  getViewTitle(): string;
  updateOwnerTitle(): void;
  updateViewTitle(title: string): void;
}

/** What other code may do with the view on show. */
export interface HeaderContent {
  /** Returns the id of the widget. */
  removeIdSuffix(): string;
  /** Returns the component of the view, whatever its kind. */
  getPanelCmp(): DesktopView | undefined;
  getGridCmp(): DesktopView | undefined;
  getTreeCmp(): DesktopView | undefined;
  getIframeCmp(): DesktopView | undefined;
  /** Returns the manager of the form on show. */
  getFormPanel(): FormManager | undefined;
  updateHeight(height: number): void;
  alterReqParams<Fields extends RequestParams>(fields: Fields): Fields;
  createBBarButtons(): BottomBarButton[];
  raiseBBarClickEvent(button: Pick<BottomBarButton, 'buttonId' | 'isSystemButton'>): void;
}

/** The tools of the widget. It passes the header as the first argument. */
export interface HeaderTools {
  isToolsAvailable(): ToolFlags;
  /** Returns the tools for the title bar of the view, if it has one. */
  getTools(header?: MultiViewHeader): ToolSettings[];
  getToolsMenuItems(header?: MultiViewHeader): Menu | undefined;
  /** Returns the tools for a window that shows the widget alone. */
  getMaxWinTools(): ToolSettings[];
  getCustomToolsMenuItems(header: MultiViewHeader, rootId: string): Menu | undefined;
  /** Adds the entry of a tool to a list. */
  getCustomTools(tool: ViewTool, entries: object[]): void;
  /** Adds a tool for each leaf below another one to a list. */
  getCustomToolsLinear(tool: ViewTool, tools: ToolSettings[]): void;
  getPreferenceMenuItems(header?: MultiViewHeader): Menu | undefined;
  getSwitchChartIcon(header?: MultiViewHeader): Menu | undefined;
  getSwitchViewIcon(header?: MultiViewHeader): void;
  handleToolAction(header: MultiViewHeader, action: string): void;
  handleCustomToolAction(header: MultiViewHeader, toolId: string, toolScope?: unknown): void;
  /** Opens the help page of the widget. */
  handlehelp(): void;
  /** Loads the records of a widget that was collapsed until now. */
  widgetExpand(): void;
  refresh(): void;
  /** Returns the buttons of the bar that shows the tools. */
  getTbarConf(header?: MultiViewHeader): ButtonSettings[];
  getToolbar(): void;
  switchMore(): void;
  showNoDataErrWin(toolKey: string): void;
  showSimulationAlertWin(): void;
}

export interface HeaderExports {
  /** Says whether the view can be exported. Except for "VALIDATE", it tells the user why not. */
  validateExportRequest(action?: string): boolean;
  exportTemplate(format: string): void;
  excelExport(): void;
  pdfExport(): void;
  csvExport(): void;
  rtfExport(): void;
  getHtmlExportContentPathParamsForForms(
    handler: (fields: object[]) => void,
    scope?: unknown,
  ): void;
  /** Opens a copy of the widget with the view on show. */
  pullout(): void;
}

/** Describes the records of a view. The methods that begin with "append" add this to a request or an address. */
export interface HeaderExportFields {
  /** Returns the fields of a request for a document with the records of the view. */
  export_grid(format: string, bundleKey?: string): RequestParams;
  /** Returns how the user has arranged the grid, or nothing for a chart. */
  getGridState(): object | undefined;
  /** Returns the fields that the grid sends with each request. This is the grid's own object and no copy. */
  getAppliedFilters(): RequestParams | undefined;
  appendFiltersParamsIfAny(fields: RequestParams): RequestParams;
  appendSortByParamsIfAny(fields: RequestParams): RequestParams;
  appendColumnPropertiesParamsIfAny(fields: RequestParams): RequestParams;
  appendFiltersParamsIfAnyForFormExport(fields: RequestParams): RequestParams;
  appendSortByParamsIfAnyForFormExport(fields: RequestParams): RequestParams;
  appendColumnPropertiesParamsIfAnyForFormExport(fields: RequestParams): RequestParams;
  appendFiltersIfAny(address: string): string;
  appendSortByIfAny(address: string): string;
  appendColumnPropertiesIfAny(address: string): string;
}

export interface HeaderPrint {
  print(): void;
  /** Prints the view without asking. */
  processPrint(): void;
  /** Opens the page with the view for printing, in the order of the server. */
  printImage(): void;
  /** Prints an organisation chart as it shows on the page. */
  orgPrint(): void;
  getPrintMap(): RequestParams;
}

export interface HeaderFilters {
  clearFilters(): void;
  /** Shows only the records whose field contains the id. */
  applyFilterFromTree(id: string, field: string): void;
  /** Returns the fields of the view's requests, among them the filters of its columns. */
  getColumnFilters(): RequestParams;
  /** Loads the view with these filters of its columns, in place of the earlier ones. */
  applyColumnFilters(fields: RequestParams): void;
  /** Returns the filters that no grid sends by itself. */
  getPendingFilters(): RequestParams;
  /** Draws the view of a search widget with the records that pass these filters. */
  search(fields: RequestParams): void;
  /** Opens the window in which the user filters the view. */
  filter(): void;
  showHighlightInd(): void;
  applyDateFilter(values: ChosenRange, reloads?: boolean): void;
  clearDateFilter(reloads?: boolean): void;
  /** Runs a step of the user's that loads the records again. If that costs entries, it waits until they agree. */
  replaceRecords(step: () => void): void;
  /** Returns the range that the user has chosen in the form above the views. An empty one stands for all days. */
  getChosenRange(): ChosenRange | undefined;
  /** Gives the next view the same range of dates. */
  passOnDateFilter(): void;
}

/** Saves the view as the user has arranged it, and opens such views. */
export interface HeaderPreferences {
  savePreference(): void;
  updatePreference(viewId: string): void;
  removePreference(viewId: string): void;
  /** Opens the window in which the user changes columns, grouping, filters and sort of the view on show. */
  openPreferences(): void;
  switchPreference(viewId: string): void;
}

export interface HeaderCurrency {
  /** Runs when the user has chosen a currency. */
  onCurrChange(currency: string): void;
  /** Says whether the user can read the view in another currency. */
  getCurrencyInd(): boolean;
  showCurrencyInd(): void;
  /** Shows the currency of the view, or the one in which its list has the amounts. */
  setCurrency(chosen?: string): void;
  /** Returns the currency of the view, or nothing if it has only one. */
  getCurrencyValueForView(): string | undefined;
}

/**
 * The component between a widget's frame and its view. Its parts have the methods, and the header only passes calls
 * on to them.
 */
export interface MultiViewHeader
  extends Panel,
    HeaderState,
    HeaderViews,
    HeaderTitles,
    HeaderContent,
    HeaderTools,
    HeaderExports,
    HeaderExportFields,
    HeaderPrint,
    HeaderFilters,
    HeaderPreferences,
    HeaderCurrency {}
