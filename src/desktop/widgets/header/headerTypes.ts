import type { RequestParams } from '#core/server/requestConfig';
import type { Flag } from '#core/values/flags';
import type { FormManager } from '#forms/manager/formManager';
import type { ChosenRange } from '#kit/widgets/dateRange';
import type { SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Component } from '../../toolkit/base/component';
import type { DropDown } from '../../toolkit/fields/dropDown';
import type { Menu } from '../../toolkit/menu/menu';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { DesktopView, ViewRenderer } from '../../views/view';
import type { MultiView } from '../multiView/multiViewTypes';
import type { BottomBarButton } from '../owner';
import type { CustomTool } from '../tools/customTools';
import type { ToolFlags } from '../tools/toolTable';

type Bundle = Record<string, string>;

/** What takes the place of a view for a while: another widget, or the apps of a record. */
export interface Substitute {
  widget: unknown;
  newItem: Component;
  options: {
    /** The substitute is a widget of its own, which the widget remembers. */
    isWUXContainer?: boolean;
    type?: 'W' | 'C';
    callback?(newItem: Component, widget: unknown, place: ViewPlace, scope?: unknown): void;
  };
}

/** The place of the view inside the header. Its item id names the view. */
export interface ViewPlace extends Panel {
  renderer?: ViewRenderer | Component;
  /** Draws the view again although it is on show. */
  changeView?: boolean;
  /** Chooses the currency of a view that has a title bar of its own. */
  ccySelector?: DropDown;
  getWrapperContainer(): Component | undefined;
  setWrapperContainer(container?: Component | null): void;
  /** Waits until the view is there. */
  activateContainer(
    newItem: Component,
    widget: unknown,
    options: Substitute['options'],
    scope?: unknown,
  ): void;
}

/** A widget builds its header from these. */
export interface HeaderSettings {
  mvConf: MultiView;
  /** Is the model's own list of the widget's views. */
  allViews: SavedView[];
  /** Is the key of the widget's bundle. */
  bundle?: string;
  /** The widget opens on this view, unless the user has chosen one. It counts once. */
  defaultLaunchViewId?: string;
}

/** The header's parts share these. */
export interface HeaderState extends HeaderSettings {
  viewsTitles: Record<string, string>;
  /** Describes the view on show. */
  vmd?: WidgetRecord;
  /** Is the id of the view that was last chosen, and of the one that was last drawn. */
  selectedView?: string;
  preView?: string;
  IND: ToolFlags;
  /** These hold the texts of the widget, and of the framework. */
  rb: Bundle;
  cmRb: Bundle;
  /** Holds the currency by the ids of widget and view, joined by "_". */
  ccyViewMap: Record<string, string>;
  /** These fields go with the next requests for data. */
  dateFilters: RequestParams;
  /** The owner shows the buttons and tools of the widget as its own. */
  ownerAcceptBBar?: boolean;
}

/** The state store has this under the id of the header. */
export interface HeaderRecord {
  _mvhOpt?: { sel_vw?: string };
}

/** Tells of a saved view that the user has changed. */
export interface PreferenceChange {
  WIDGET_ID?: string;
  VIEW_ID?: string;
  /** The view is to be drawn anew at once. */
  RENDER_FLG?: Flag;
  /** The view is to be drawn anew when the user next chooses it. */
  VIEW_RENDER?: Flag;
}

/** A search widget asks for records in a form of this kind. */
export interface SearchFormSettings {
  id: string;
  mvConf: MultiView;
  vmd: WidgetRecord;
  name: string;
}

/** Holds the ids of the views, and their names. The first of each stands for "select". */
export type ViewChoices = [ids: string[], names: string[]];

/** Chooses the view of the widget, and shows it. */
export interface HeaderViews {
  createViewItems(): ViewPlace[];
  /** Shows a view. Only the newest choice is drawn. */
  setViewToViewSelector(viewId: string): void;
  /** Shows the view that the item id of the place names. */
  viewSelectionHandler(place?: ViewPlace): void;
  fetchViewMetaData(viewId: string): void;
  renderView(): void;
  /** Draws the chosen view. A search widget does so once the user has asked for records. */
  drawView(): void;
  setDefaultView(viewId: string): void;
  /** Is undefined until the place of the view is on show. */
  getSelectedPanel(): ViewPlace | undefined;
  getSelectedViewMd(): WidgetRecord | undefined;
  setSelectedViewMd(view?: WidgetRecord): void;
  /** Returns the id of the view on show. */
  getSelectedViewId(): string | undefined;
  findSystemViewId(view?: WidgetRecord): string | undefined;
  /** Says whether the user can save views of the widget. */
  isCustomizedView(view?: WidgetRecord): boolean;
  doAfterPrefChange(change: PreferenceChange): void;
  updateViewSelector(choices: ViewChoices, change: PreferenceChange): void;
  /** The widget opens on its default view the next time. */
  removeViewIdFromState(): void;
  getLastState(): HeaderRecord | undefined;
  isLastSateValid(): boolean;
  /** Keeps the currency of a view, whose key is made of the ids of widget and view, joined by "_". */
  ccySelectHandler(key: string, currency: string): void;
  destroyCCYSelector(): void;
}

/** Names the views for the user. */
export interface HeaderTitles {
  getViewSelectorVals(): ViewChoices;
  /** Returns the id that stands for "select", which no view has. */
  getSelectViewId(): string;
  getSystemViewTitle(): string;
  getViewTitle(): string;
  updateOwnerTitle(): void;
  updateViewTitle(title: string): void;
}

/** Works on the view on show. */
export interface HeaderContent {
  /** Returns the id of the widget. */
  removeIdSuffix(): string;
  /** Returns what the renderer shows, whatever kind of view it is. */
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

/** The widget hands the header over as the first argument. */
export interface HeaderTools {
  isToolsAvailable(): ToolFlags;
  /** Returns the tools for the title bar of the view's place, when that has one. */
  getTools(header?: MultiViewHeader): ToolSettings[];
  getToolsMenuItems(header?: MultiViewHeader): Menu | undefined;
  /** Returns the tools for a window that shows the widget alone. */
  getMaxWinTools(): ToolSettings[];
  getCustomToolsMenuItems(header: MultiViewHeader, rootId: string): Menu | undefined;
  /** Adds the entry of a tool to a list. */
  getCustomTools(tool: CustomTool, entries: object[]): void;
  /** Adds a tool for each leaf below another one to a list. */
  getCustomToolsLinear(tool: CustomTool, tools: ToolSettings[]): void;
  getPreferenceMenuItems(header?: MultiViewHeader): Menu | undefined;
  getSwitchChartIcon(header?: MultiViewHeader): Menu | undefined;
  getSwitchViewIcon(header?: MultiViewHeader): void;
  handleToolAction(header: MultiViewHeader, action: string): void;
  handleCustomToolAction(header: MultiViewHeader, toolId: string, toolScope: unknown): void;
  /** Opens the help page of the widget. */
  handlehelp(): void;
  /** Loads what a collapsed widget has not loaded yet. */
  widgetExpand(): void;
  refresh(): void;
  getToolbar(): void;
  switchMore(): void;
  showNoDataErrWin(toolKey: string): void;
  showSimulationAlertWin(): void;
}

export interface HeaderExports {
  /** Says whether the view can be exported. Unless asked with "VALIDATE", it tells the user why not. */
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
  /** Has a copy of the widget open on the view on show. */
  pullout(): void;
}

/** Describes what a view shows. The operations that begin with "append" add that to a request or an address. */
export interface HeaderExportFields {
  /** Returns the fields of a request for a document with the records of the view. */
  export_grid(format: string, bundleKey?: string): RequestParams;
  /** Says how the user has arranged the grid. A chart has none. */
  getGridState(): object | undefined;
  /** Returns the fields that the grid sends with each request: the live record, no copy. */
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
  /** Prints the view without a question. */
  processPrint(): void;
  /** Opens the page that shows the view as it is printed, in the order of the server. */
  printImage(): void;
  /** Prints an organisation chart as it stands on the page. */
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
  /** Returns what the user has chosen in the form above the views. Without values it stands for all days. */
  getChosenRange(): ChosenRange | undefined;
  /** Lets the next view show the same days as the one before it. */
  passOnDateFilter(): void;
}

/** Saves the view as the user has arranged it, and goes to such views. */
export interface HeaderPreferences {
  savePreference(): void;
  updatePreference(viewId: string): void;
  removePreference(viewId: string): void;
  /** Opens the window in which the user changes columns, grouping, filters and sort of the view on show. */
  openPreferences(): void;
  switchPreference(viewId: string): void;
}

export interface HeaderCurrency {
  /** The user has chosen a currency. */
  onCurrChange(currency: string): void;
  /** Says whether the user can read the view in another currency. */
  getCurrencyInd(): boolean;
  showCurrencyInd(): void;
  /** Shows the currency of the view, or the one in which its list has the amounts. */
  setCurrency(chosen?: string): void;
  /** Returns undefined for a view that knows no other currencies. */
  getCurrencyValueForView(): string | undefined;
}

/** Stands between a widget's frame and its view. Its parts own the operations; the header only names them. */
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
